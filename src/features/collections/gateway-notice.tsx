/*
 * Warns that online payment is off or, if it is on, mentions test mode; otherwise it shows
 * nothing.
 */
import { finance, Permission, usePermissions, useQuery } from '@/data';
import { PAYMENT_GATEWAY_INFO } from '@/domain';
import { Notice } from '@/ui';

/** Says so when customers can't pay yet, or pay no real money. */
export function GatewayNotice() {
  const { can } = usePermissions();
  // Users without this permission don't trigger the request, and without data no notice appears.
  const { data } = useQuery(finance.paymentLinks.setting(), { enabled: can(Permission.SETTINGS_VIEW) });
  if (!data) return null;
  const { isEnabled, testMode, provider } = data;
  if (!isEnabled) {
    return (
      <Notice tone="warning">
        Online ödeme henüz açık değil; müşteri linkle ödeme yapamaz. Ayarlar › Online Ödeme ekranından açın.
      </Notice>
    );
  }
  // The fallback word keeps the sentence whole when no provider is set.
  const name = provider ? PAYMENT_GATEWAY_INFO[provider].label : 'sağlayıcının';
  return testMode && <Notice>{`Test modu açık: ödemeler ${name} test ortamında yapılır.`}</Notice>;
}
