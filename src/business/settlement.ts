import { type TradeDocument, useOutbox } from '@/data';
import {
  createCashCounterpartyTransactionRequestSchema,
  type DecimalString,
  TRADE_DOCUMENT_KIND_META,
  type TradeDocumentKind,
} from '@/domain';
import { subtractDecimal, sum } from '@/lib';

/** Whether a document of the kind is paid by the other party, rather than to it. */
export const isReceivable = (kind: TradeDocumentKind) =>
  TRADE_DOCUMENT_KIND_META[kind].accountDirection === 'DEBIT';

/** What is still to be collected or paid; nothing for a document on which no money is owed. */
export function remainingOf({ kind, status, grandTotal, paidAmount }: TradeDocument): DecimalString | null {
  if (status !== 'POSTED' || !TRADE_DOCUMENT_KIND_META[kind].accountDirection) return null;
  const remaining = subtractDecimal(grandTotal, paidAmount);
  return Number(remaining) > 0 ? remaining : '0.00';
}

/** What was collected or paid for a document without a connection, and waits on the device. */
export function useWaitingPayments({ id }: { id?: string }): DecimalString {
  const amounts = useOutbox().flatMap(({ status, body }) => {
    const payment = createCashCounterpartyTransactionRequestSchema.safeParse(body).data;
    return status !== 'failed' && id && payment?.tradeDocumentId === id ? Number(payment.amount) : [];
  });
  return sum(amounts).toFixed(2);
}

/** What can still be collected or paid for a document, beside what is under way; undefined where no money is owed. */
export function useOpenAmount(document: TradeDocument | undefined): DecimalString | undefined {
  const waiting = useWaitingPayments({ id: document?.id });
  const remaining = document && remainingOf(document);
  if (!remaining) return undefined;
  const open = subtractDecimal(subtractDecimal(remaining, waiting), document.awaitedPayment ?? '0');
  return Number(open) > 0 ? open : '0.00';
}
