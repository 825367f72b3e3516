/*
 * Manages the sales channels: adding and editing them, connecting a marketplace API and sharing a
 * product list as CSV. CrudScreen handles the list and the edit sheet and passes its own actions
 * to each card, where this screen appends two more. The API sheet is separate from that cycle and
 * is rendered beside the list, driven by the channel held in `connecting`.
 */
import { useState } from 'react';
import { Permission, usePermissions, useQuery } from '@/data';
import { ECOMMERCE_PLATFORM_LABELS, MARKETPLACE_API_SPECS } from '@/domain';
import { ChannelSheet } from '@/features/ecommerce/channel-sheet';
import {
  type ChannelIntegration,
  type EcommerceChannel,
  ecommerceApi,
} from '@/features/ecommerce/ecommerce-api';
import { IntegrationSheet } from '@/features/ecommerce/integration-sheet';
import { shareProductFeed } from '@/features/ecommerce/product-feed';
import {
  type Actions,
  CrudScreen,
  Explanation,
  KeyValues,
  percent,
  RecordCard,
  StatusBadge,
  useAction,
} from '@/ui';

export default function EcommerceChannelsScreen() {
  // One permission governs adding, editing and connecting. The CSV list stays available without
  // it.
  const mayManage = usePermissions().can(Permission.ECOMMERCE_MANAGE);
  const { busy, run } = useAction();
  // Keeps the channel as it was when its button was pressed. Undefined means that the sheet is
  // closed.
  const [connecting, setConnecting] = useState<EcommerceChannel>();
  // The platform decides which spec the sheet gets. The sheet is rendered only when both channel
  // and spec exist, so a platform without a spec opens nothing.
  const spec = connecting && MARKETPLACE_API_SPECS[connecting.platform];

  return (
    <>
      <CrudScreen
        query={useQuery(ecommerceApi.channels())}
        header={
          <Explanation>
            Pazaryeri ve web sitenizi kanal olarak tanımlayın. Trendyol, Hepsiburada, n11, Çiçeksepeti,
            Pazarama ve StockMount için “API bağlantısı” ile siparişler otomatik gelir, stok ve fiyat
            pazaryerine gönderilir. Diğer kanallarda siparişleri satıcı panelinden indirdiğiniz dosyayla
            aktarın veya ürün listesi CSV’sini yükleyin.
          </Explanation>
        }
        empty={{
          title: 'Kanal yok',
          description: 'Trendyol, Hepsiburada veya kendi web sitenizi ekleyerek başlayın.',
        }}
        addLabel={mayManage && 'Kanal ekle'}
        canEdit={mayManage}
        sheet={(channel, onClose) => <ChannelSheet channel={channel} onClose={onClose} />}
        testID="ecommerce-channels"
      >
        {(channel, actions) => (
          <ChannelCard
            channel={channel}
            actions={[
              ...actions,
              mayManage &&
                channel.integration.supported && {
                  label: channel.integration.configured ? 'API bağlantısını yönet' : 'API bağla',
                  // This entry is false, not an action, when the user may not manage channels or
                  // the platform has no supported API, so the list of actions must tolerate such
                  // gaps.
                  onPress: () => setConnecting(channel),
                },
              {
                label: 'Ürün listesi (CSV)',
                busy: busy === channel.id,
                // The channel's id is the key of the action, so only the card whose list is being
                // prepared shows as busy.
                onPress: () =>
                  run(channel.id, () => shareProductFeed(channel), {
                    fallback: 'Ürün listesi hazırlanamadı.',
                  }),
              },
            ]}
          />
        )}
      </CrudScreen>
      {connecting && spec && (
        <IntegrationSheet channel={connecting} spec={spec} onClose={() => setConnecting(undefined)} />
      )}
    </>
  );
}

/**
 * A channel without a current account for its invoices says so in words instead of leaving the row
 * empty.
 */
function ChannelCard({ channel, actions }: { channel: EcommerceChannel; actions: Actions }) {
  const { name, platform, isActive, commissionRate, priceMarkup, currentAccount, openOrders } = channel;
  return (
    <RecordCard
      title={name}
      badge={<StatusBadge label={isActive ? 'Aktif' : 'Pasif'} tone={isActive ? 'success' : 'neutral'} />}
      lines={[
        ECOMMERCE_PLATFORM_LABELS[platform],
        <KeyValues
          key="values"
          values={{
            'Komisyon / fiyat farkı': `${percent(commissionRate)} / ${percent(priceMarkup)}`,
            'Fatura carisi': currentAccount?.name ?? 'Seçilmedi',
            'Açık sipariş': openOrders,
            'API bağlantısı': connectionText(channel.integration),
          }}
        />,
      ]}
      actions={actions}
    />
  );
}

/**
 * The order of the checks matters, as the first match wins and each later one relies on those
 * before it. A supported, enabled channel with autoSync on and a last sync of 'ERROR' reads "API
 * hatası", not "API otomatik".
 */
function connectionText({ supported, configured, enabled, autoSync, lastSyncStatus }: ChannelIntegration) {
  if (!supported) return 'Dosya / web servis';
  // Being switched off comes before the last sync, so a disabled channel doesn't show an old
  // error. The text only tells whether it was ever set up.
  if (!enabled) return configured ? 'API kapalı' : 'API kurulmadı';
  if (lastSyncStatus === 'ERROR') return 'API hatası';
  return autoSync ? 'API otomatik' : 'API açık';
}
