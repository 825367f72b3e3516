/*
 * Manages the links through which a customer opens the portal without signing in. Anyone who can
 * open the screen sees the links and can share active ones; creating and cancelling need the right
 * to update accounts. A new link is either mailed as part of its creation or offered for sharing
 * right after. The cards derive their state from the link's own fields.
 */
import { useLocalSearchParams } from 'expo-router';
import { Permission, usePermissions, useQuery } from '@/data';
import { shareText } from '@/devices/share';
import { createPortalAccessRequestSchema } from '@/domain';
import { type PortalAccess, portal } from '@/features/current-accounts/customer-api';
import {
  type Actions,
  dateTime,
  FormPanel,
  joinTexts,
  Muted,
  pullToRefresh,
  QueryView,
  RecordCard,
  Screen,
  SectionTitle,
  StatusBadge,
  showError,
  showSuccess,
  TextField,
  Toggle,
  useAction,
  useForm,
  WholeNumberField,
} from '@/ui';

export default function CustomerPortalScreen() {
  const { id } = useLocalSearchParams<{ id: string }>();
  const { can } = usePermissions();
  // Guards both the panel for new links and the cancel action, so the two rights can't diverge.
  const mayChange = can(Permission.CURRENT_ACCOUNT_UPDATE);
  const links = useQuery(portal.list(id));
  const { busy, run } = useAction();

  // Failures are caught here, so callers can start sharing without awaiting it. The message can be
  // replaced, since after a creation the user must learn that the link exists even though sharing
  // it failed.
  const share = (url: string, failure = 'Bağlantı paylaşılamadı.') =>
    shareText(url).catch(() => showError(failure));
  // The link's id names the running action. Each card compares it with its own id, so only the
  // link being cancelled shows as busy.
  const revoke = (link: PortalAccess) =>
    run(link.id, () => portal.revoke(link.id), {
      success: 'Bağlantı iptal edildi.',
      fallback: 'İptal edilemedi.',
    });

  // An inactive link gets neither action: both entries turn into false, which the list of actions
  // accepts. For an active link, sharing is offered regardless of mayChange.
  return (
    <Screen {...pullToRefresh(links)} testID="customer-portal">
      <Muted>
        Müşteriniz bu gizli bağlantıyla giriş yapmadan bakiyesini, hareketlerini ve faturalarını görür; izin
        verirseniz online öder ve sipariş verir.
      </Muted>
      {mayChange && (
        <NewLinkPanel
          accountId={id}
          onCreated={({ url }, sentTo) => {
            showSuccess(
              sentTo ? `Bağlantı oluşturuldu ve ${sentTo} adresine gönderildi.` : 'Bağlantı oluşturuldu.',
            );
            // A mailed link has already reached the customer. Any other is handed to the share
            // dialog at once.
            if (!sentTo) share(url, 'Bağlantı oluşturuldu, ancak paylaşılamadı.');
          }}
        />
      )}
      <SectionTitle>Bağlantılar</SectionTitle>
      <QueryView query={links} empty={{ title: 'Henüz portal bağlantısı yok.' }}>
        {(all) =>
          all.map((link) => (
            <LinkCard
              key={link.id}
              link={link}
              actions={[
                link.active && { label: 'Paylaş', onPress: () => share(link.url) },
                link.active &&
                  mayChange && {
                    label: 'İptal et',
                    destructive: true,
                    busy: busy === link.id,
                    onPress: () => revoke(link),
                  },
              ]}
            />
          ))
        }
      </QueryView>
    </Screen>
  );
}

type NewLinkPanelProps = {
  accountId: string;
  /** Also receives the address that the link was mailed to, if any. */
  onCreated: (link: PortalAccess, sentTo: string) => void;
};

/**
 * Creates a link and reports it to the screen, which decides how to announce and share it.
 */
function NewLinkPanel({ accountId, onCreated }: NewLinkPanelProps) {
  const form = useForm({
    initialValues: { canOrder: true, canPay: true, validDays: 0, sendEmailTo: '' },
    schema: createPortalAccessRequestSchema,
    // Zero days stands for no limit and is sent as undefined, while 30 stays 30. validDays is
    // taken out of the values first; otherwise the spread that follows would put the 0 back.
    toRequest: ({ validDays, ...values }) => ({
      currentAccountId: accountId,
      validDays: validDays || undefined,
      ...values,
    }),
    submit: portal.create,
    fallback: 'Bağlantı oluşturulamadı.',
  });
  // The address isn't read from the created link but from the form, which therefore must still
  // hold it when onSaved runs. An address of spaces alone is trimmed to an empty string and counts
  // as not mailed.
  return (
    <FormPanel
      title="Yeni bağlantı"
      form={form}
      saveLabel="Bağlantı oluştur"
      onSaved={(link) => onCreated(link, form.values.sendEmailTo.trim())}
    >
      <Toggle label="Sipariş verebilsin" {...form.field('canOrder')} />
      <Toggle label="Online ödeyebilsin" {...form.field('canPay')} />
      <WholeNumberField label="Geçerlilik (gün, boş: süresiz)" maxLength={4} {...form.field('validDays')} />
      <TextField
        label="E-postayla gönder (isteğe bağlı)"
        keyboardType="email-address"
        {...form.field('sendEmailTo')}
      />
    </FormPanel>
  );
}

function LinkCard({ link, actions }: { link: PortalAccess; actions: Actions }) {
  const { canOrder, canPay, active, revokedAt, expiresAt, createdByName, createdAt } = link;
  // Rights that are not granted drop out of the text. A link with payment alone is titled "Ödeme",
  // and one with neither right falls back to the title for viewing only.
  const rights = joinTexts(canOrder && 'Sipariş', canPay && 'Ödeme');
  // The order of the checks matters: an inactive link with a revocation time is shown as cancelled
  // even if its expiry has passed too. Only an inactive one without that time is taken to have
  // expired.
  const state = active ? 'Aktif' : revokedAt ? 'İptal edildi' : 'Süresi doldu';
  return (
    <RecordCard
      title={rights || 'Yalnız görüntüleme'}
      badge={<StatusBadge label={state} tone={active ? 'success' : 'neutral'} />}
      lines={[
        joinTexts(createdByName, dateTime(createdAt)),
        joinTexts(
          expiresAt ? `Son geçerlilik ${dateTime(expiresAt)}` : 'Süresiz',
          `${link.viewCount} görüntüleme`,
          `${link.orderCount} sipariş`,
        ),
      ]}
      actions={actions}
    />
  );
}
