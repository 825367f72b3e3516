import { type CurrentAccountTransactionType, roundMoney } from '@/domain';
import { derived, type Stored } from '../store';
import type { AccountTransaction } from './ledger';

/** The types that settle what stands on the other side of an account. */
const payments: ReadonlySet<CurrentAccountTransactionType> = new Set([
  'COLLECTION_CREDIT',
  'PAYMENT_DEBIT',
  'CHECK_CREDIT',
  'CHECK_DEBIT',
  'PROMISSORY_NOTE_CREDIT',
  'PROMISSORY_NOTE_DEBIT',
]);

type Side = AccountTransaction['direction'];
type Payment = { date: string; amount: number };

/** What stands open on one side of an account: of a document, or of money and balances that belong to none. */
type Open = {
  documentId?: string;
  dueDate: string;
  remaining: number;
  /** What has settled the rest, and when. */
  payments: Payment[];
  /** For a return, the day on which it counts, and the invoice whose goods came back. */
  returned?: { date: string; invoiceId?: string };
};

const isOpen = ({ remaining }: Open) => remaining > 0;

/** Settles what an amount is meant for and then what is due first. Answers what is left of it. */
function settle(open: readonly Open[], { date, amount }: Payment, documentId?: string): number {
  const isMeant = (debt: Open) => documentId !== undefined && debt.documentId === documentId;
  const inOrder = [...open].sort(
    (a, b) =>
      Number(isMeant(b)) - Number(isMeant(a)) ||
      Number(a.dueDate > b.dueDate) - Number(a.dueDate < b.dueDate),
  );
  let left = amount;
  for (const debt of inOrder) {
    const part = Math.min(left, debt.remaining);
    debt.remaining = roundMoney(debt.remaining - part);
    left = roundMoney(left - part);
    if (part > 0) debt.payments.push({ date, amount: part });
  }
  return left;
}

/** Sets returns off against what is still owed the other way, unless they were refunded. */
function settleReturns(own: readonly Open[], other: readonly Open[]) {
  for (const debt of own) {
    if (!debt.returned || !isOpen(debt)) continue;
    const { date, invoiceId } = debt.returned;
    debt.remaining = settle(other, { date, amount: debt.remaining }, invoiceId);
  }
}

/**
 * The posted documents of which something is unpaid, by their ids. Whatever an account pays settles
 * its debts, also when it names no document or came before it; an opening balance is one of them.
 */
export const openDebts = derived((transactions: readonly Stored<AccountTransaction>[]) => {
  const reversed = new Set(transactions.map(({ reversedId }) => reversedId));
  const accounts = new Map<string, Record<Side, Open[]>>();
  for (const transaction of transactions) {
    const { id, reversedId, currentAccountId, type, direction, tradeDocumentId, date } = transaction;
    if (reversedId || reversed.has(id)) continue;
    const account = accounts.get(currentAccountId) ?? { DEBIT: [], CREDIT: [] };
    accounts.set(currentAccountId, account);

    const other = direction === 'DEBIT' ? 'CREDIT' : 'DEBIT';
    const documentId = payments.has(type) ? undefined : tradeDocumentId;
    const isReturn = type === 'SALES_RETURN_CREDIT' || type === 'PURCHASE_RETURN_DEBIT';
    // Money and balances settle each other and documents. A return waits: it may be refunded yet.
    const payable = account[other].filter((debt) => !documentId || (!debt.documentId && !isReturn));
    const amount = Number(transaction.amount);
    const remaining = settle(payable, { date, amount }, tradeDocumentId);
    account[other] = account[other].filter(isOpen);
    if (remaining === 0) continue;
    account[direction].push({
      documentId,
      dueDate: transaction.dueDate ?? date,
      remaining,
      payments: remaining < amount ? [{ date, amount: roundMoney(amount - remaining) }] : [],
      returned: isReturn ? { date, invoiceId: transaction.returnedInvoiceId } : undefined,
    });
  }
  for (const { DEBIT, CREDIT } of accounts.values()) {
    settleReturns(DEBIT, CREDIT);
    settleReturns(CREDIT, DEBIT);
  }
  return new Map(
    [...accounts.values()]
      .flatMap(({ DEBIT, CREDIT }) => [...DEBIT, ...CREDIT])
      .flatMap((debt) => (debt.documentId && isOpen(debt) ? [[debt.documentId, debt]] : [])),
  );
});
