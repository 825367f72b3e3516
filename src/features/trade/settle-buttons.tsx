/*
 * Works out what can still be settled on a document and offers buttons that open the cash form or
 * the payment link form with that amount filled in. Nothing is booked here: the buttons only
 * navigate and hand the values on as route params.
 */
import { useRouter } from 'expo-router';
import type { TradeDocument } from '@/data';
import { subtractDecimal } from '@/lib';
import { Button } from '@/ui';
import { isReceivable, remainingOf, useWaitingPayments } from './settlement';

/** Ways to settle what is still open on a document. */
export function SettleButtons({ document }: { document: TradeDocument }) {
  const { id, kind, documentNumber, currentAccountId, currentAccountName, currency } = document;
  const router = useRouter();
  const waiting = useWaitingPayments(document);
  // With 1000 remaining and 400 waiting, 600 is offered. A missing remainder counts as zero.
  const amount = subtractDecimal(remainingOf(document) ?? '0', waiting);
  // Covers a negative amount too, and stands after the hooks because React needs them to run on
  // every render.
  if (Number(amount) <= 0) return null;

  const isIncoming = isReceivable(kind);
  const payment = { currentAccountId, currentAccountName, tradeDocumentId: id, documentNumber, amount };
  return (
    <>
      <Button
        label={isIncoming ? 'Tahsilat al' : 'Ödeme yap'}
        onPress={() =>
          router.push({
            pathname: '/finance/cash/new',
            params: { type: isIncoming ? 'COLLECTION' : 'PAYMENT', ...payment },
          })
        }
      />
      {kind === 'SALES_INVOICE' && (
        <Button
          label="Ödeme linki gönder"
          variant="secondary"
          onPress={() =>
            router.push({ pathname: '/finance/payment-links/new', params: { ...payment, currency } })
          }
        />
      )}
    </>
  );
}
