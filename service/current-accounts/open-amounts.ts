import { type CurrentAccountTransactionType, roundMoney } from '@/domain';
import { derived, type Stored } from '../store';
import { type AccountTransaction, signed } from './ledger';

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

/** What was owed for a document, and what was paid of it when. */
type Debt = {
  documentId: string;
  dueDate: string;
  remaining: number;
  payments: Payment[];
  /** For a return, the day on which it counts, and the invoice whose goods came back. */
  returned?: { date: string; invoiceId?: string };
};

/** The debts on one side of an account, and what was paid when none of them was open. */
type Debts = { open: Debt[]; advance: number };

/** Takes an amount off the document that it is meant for and then off those due first. Answers what is left. */
function payDebts(debts: Debts, { date, amount }: Payment, documentId?: string): number {
  const isMeant = (debt: Debt) => debt.documentId === documentId;
  const byDueDate = [...debts.open].sort(
    (a, b) => Number(a.dueDate > b.dueDate) - Number(a.dueDate < b.dueDate),
  );
  let left = amount;
  for (const debt of [...byDueDate.filter(isMeant), ...byDueDate.filter((debt) => !isMeant(debt))]) {
    const part = Math.min(left, debt.remaining);
    debt.remaining = roundMoney(debt.remaining - part);
    left = roundMoney(left - part);
    if (part > 0) debt.payments.push({ date, amount: part });
  }
  debts.open = debts.open.filter(({ remaining }) => remaining > 0);
  return left;
}

/** The most that is left of an invoice once all of it came back in parts, whose VAT is rounded one by one. */
const MOST_ROUNDING = 0.05;

/** Sets returns off against what is still owed the other way, unless they were refunded. */
function settleReturns(own: Debts, other: Debts) {
  const invoiceIds = new Set<string | undefined>();
  for (const debt of own.open) {
    if (!debt.returned) continue;
    const { date, invoiceId } = debt.returned;
    invoiceIds.add(invoiceId);
    debt.remaining = payDebts(other, { date, amount: debt.remaining }, invoiceId);
  }
  own.open = own.open.filter(({ remaining }) => remaining > 0);
  other.open = other.open.filter(
    ({ documentId, remaining }) => remaining > MOST_ROUNDING || !invoiceIds.has(documentId),
  );
}

/**
 * The posted documents of which something is unpaid, by their ids. Whatever an account pays settles
 * its debts, also when it names no document or came before it.
 */
export const openDebts = derived((transactions: readonly Stored<AccountTransaction>[]) => {
  const reversed = new Set(transactions.map(({ reversedId }) => reversedId));
  const accounts = new Map<string, Record<Side, Debts> & { balance: number }>();
  for (const transaction of transactions) {
    const { id, reversedId, currentAccountId, type, direction, tradeDocumentId, date } = transaction;
    if (reversedId || reversed.has(id)) continue;
    const account = accounts.get(currentAccountId) ?? {
      DEBIT: { open: [], advance: 0 },
      CREDIT: { open: [], advance: 0 },
      balance: 0,
    };
    accounts.set(currentAccountId, account);

    const amount = Number(transaction.amount);
    if (payments.has(type)) {
      const debts = account[direction === 'DEBIT' ? 'CREDIT' : 'DEBIT'];
      const left = payDebts(debts, { date, amount }, tradeDocumentId);
      debts.advance = roundMoney(debts.advance + left);
    } else if (tradeDocumentId) {
      const debts = account[direction];
      // An advance that has covered other debts meanwhile, such as an opening balance, is used up.
      const credit = Math.max(0, direction === 'DEBIT' ? -account.balance : account.balance);
      const paid = Math.min(debts.advance, credit, amount);
      debts.advance = roundMoney(debts.advance - paid);
      const remaining = roundMoney(amount - paid);
      const dueDate = transaction.dueDate ?? date;
      const inAdvance = paid > 0 ? [{ date, amount: paid }] : [];
      const isReturn = type === 'SALES_RETURN_CREDIT' || type === 'PURCHASE_RETURN_DEBIT';
      const returned = isReturn ? { date, invoiceId: transaction.returnedInvoiceId } : undefined;
      if (remaining > 0) {
        debts.open.push({ documentId: tradeDocumentId, dueDate, remaining, payments: inAdvance, returned });
      }
    }
    account.balance = roundMoney(account.balance + signed(transaction));
  }
  for (const { DEBIT, CREDIT } of accounts.values()) {
    settleReturns(DEBIT, CREDIT);
    settleReturns(CREDIT, DEBIT);
  }
  const open = [...accounts.values()].flatMap(({ DEBIT, CREDIT }) => [...DEBIT.open, ...CREDIT.open]);
  return new Map(open.map((debt) => [debt.documentId, debt]));
});
