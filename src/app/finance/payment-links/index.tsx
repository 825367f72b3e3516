/*
 * Lists payment links sent to customers, filtered by status, and lets pending ones be shared or
 * cancelled. The screen decides which actions a link gets and passes them to the card, which only
 * displays them. Cancelling goes through a confirmation: the pressed link is put into state, the
 * dialog appears in the list header, and closing it clears the state again. Creating a link
 * happens on a screen of its own.
 */
import { useRouter } from 'expo-router';
import { useState } from 'react';
import { finance, type PaymentLink, Permission, usePermissions, useQuery } from '@/data';
import { PAYMENT_LINK_STATUS_LABELS, type PaymentLinkStatus } from '@/domain';
import { GatewayNotice } from '@/features/collections/gateway-notice';
import { sharePaymentLink } from '@/features/collections/share-payment-link';
import {
  type Actions,
  Button,
  ConfirmAction,
  date,
  EnumBadge,
  Explanation,
  FilterChips,
  Highlight,
  joinSentences,
  joinTexts,
  Muted,
  money,
  QueryList,
  RecordCard,
  showError,
} from '@/ui';

/**
 * Needs an entry for every status the badge can show, next to the labels that come from the
 * domain.
 */
const STATUS_TONES = { PENDING: 'info', PAID: 'success', CANCELLED: 'neutral', EXPIRED: 'warning' } as const;

export default function PaymentLinksScreen() {
  const router = useRouter();
  const { can } = usePermissions();
  // Governs creating and cancelling. Sharing a pending link is open to whoever sees the list.
  const mayTransact = can(Permission.CASH_TRANSACT);
  const [status, setStatus] = useState<PaymentLinkStatus | null>(null);
  // Set as soon as cancelling is asked for, not when it is done. It holds both whether the dialog
  // is shown and which link it concerns, so the two cannot disagree.
  const [cancelled, setCancelled] = useState<PaymentLink>();
  // Null from the chips means all statuses and is passed on as undefined.
  const links = useQuery(finance.paymentLinks.list(status ?? undefined));
  // Catches the failure here because the press handler does not wait for the promise; otherwise a
  // rejection would go unhandled and the user would see nothing.
  const share = (link: PaymentLink) =>
    sharePaymentLink(link).catch(() => showError('Bağlantı paylaşılamadı.'));

  return (
    <QueryList
      query={links}
      empty={{
        title: 'Ödeme linki yok',
        description: mayTransact ? 'Aşağıdaki düğmeyle bir cariye ödeme linki gönderin.' : undefined,
      }}
      header={
        <>
          <Explanation>
            Müşteri linkten kartıyla öder; ödeme onaylanınca cariye tahsilat ve banka hesabına giriş otomatik
            yazılır.
          </Explanation>
          <GatewayNotice />
          <FilterChips
            label="Durum"
            labels={PAYMENT_LINK_STATUS_LABELS}
            value={status}
            onChange={setStatus}
          />
          {cancelled && (
            <ConfirmAction
              visible
              title="Ödeme linki iptal edilsin mi?"
              description="Müşteri bu linkle artık ödeme yapamaz."
              confirmLabel="İptal et"
              destructive
              action={() => finance.paymentLinks.cancel(cancelled.id)}
              success="Link iptal edildi."
              fallback="Link iptal edilemedi."
              onClose={() => setCancelled(undefined)}
            />
          )}
        </>
      }
      footer={
        mayTransact && (
          <Button label="Ödeme linki oluştur" onPress={() => router.push('/finance/payment-links/new')} />
        )
      }
      testID="payment-links"
    >
      {(link) => (
        <LinkCard
          link={link}
          actions={
            link.status === 'PENDING'
              ? [
                  { label: 'Paylaş', onPress: () => share(link) },
                  mayTransact && { label: 'İptal et', destructive: true, onPress: () => setCancelled(link) },
                ]
              : []
          }
        />
      )}
    </QueryList>
  );
}

/**
 * The second line depends on the status: a paid link tells how it was paid, any other shows its
 * last day, even when cancelled or expired. A link without an invoice shows its description
 * instead, and the last error appears whatever the status.
 */
function LinkCard({ link, actions }: { link: PaymentLink; actions: Actions }) {
  const { currentAccount, tradeDocument, description, amount, currency, status, lastError } = link;
  return (
    <RecordCard
      title={currentAccount.name}
      amount={money(amount, currency)}
      badge={<EnumBadge value={status} labels={PAYMENT_LINK_STATUS_LABELS} tones={STATUS_TONES} />}
      lines={[
        tradeDocument ? `Fatura ${tradeDocument.documentNumber}` : description,
        status === 'PAID' ? describePayment(link) : `Son gün ${date(link.expiresAt)}`,
        lastError && (
          <Muted key="error">
            <Highlight error>{lastError}</Highlight>
          </Muted>
        ),
      ]}
      actions={actions}
    />
  );
}

/**
 * Parts that are missing drop out, down to the bare word "Ödendi". Installments are named from two
 * upwards: 3 gives "3 taksit", while 1 or null gives nothing. As a constant it is not hoisted like
 * the functions above, which is fine because the card calls it at render, after the module has
 * loaded.
 */
const describePayment = ({ paidAt, cardLastFour, installment }: PaymentLink) =>
  joinTexts(
    joinSentences('Ödendi', paidAt && date(paidAt)),
    cardLastFour && `****${cardLastFour}`,
    Number(installment) > 1 && `${installment} taksit`,
  );
