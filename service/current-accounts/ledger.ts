import {
  type CurrentAccountTransactionDirection,
  type CurrentAccountTransactionType,
  createManualAdjustmentRequestSchema,
  currentAccountStatementQuerySchema,
  type DecimalString,
  setOpeningBalanceRequestSchema,
} from '@/domain';
import { turkishDay } from '@/lib';
import { requireOpenDay } from '../company/fiscal-periods';
import { conflict } from '../http';
import { total } from '../money';
import { ownerOfEntry, refuseOwned } from '../owning-record';
import type { CompanyRecords } from '../records';
import { get, type MemberContext, post, requireMember } from '../route';
import { matching, notFound, now, Page, type Stored } from '../store';

export type AccountTransaction = {
  currentAccountId: string;
  type: CurrentAccountTransactionType;
  direction: CurrentAccountTransactionDirection;
  amount: DecimalString;
  description: string;
  /** The day that it counts for. */
  date: string;
  /** That of the document or payment behind it, which alone can take it back. */
  documentNumber?: string;
  /** The trade document that stands behind it or that it pays. */
  tradeDocumentId?: string;
  /** The invoice whose goods came back. */
  returnedInvoiceId?: string;
  /** When a document is to be paid. */
  dueDate?: string | null;
  /** The transaction that this one takes back. */
  reversedId?: string;
};

/** Writes a transaction on an account, today unless it names another day. */
export function bookOnAccount(
  records: CompanyRecords,
  transaction: Omit<AccountTransaction, 'date'> & { date?: string },
) {
  const dated = { date: turkishDay(now()), ...transaction };
  requireOpenDay(records, dated.date);
  return records.accountTransactions.create(dated);
}

/** Above 0 it moves the balance towards the account owing the company. */
export const signed = ({ direction, amount }: AccountTransaction) =>
  direction === 'DEBIT' ? Number(amount) : -Number(amount);

export const transactionsOf = ({ accountTransactions }: CompanyRecords, accountId: string) =>
  accountTransactions.with('currentAccountId', accountId);

/** Debit less credit: above 0 the account owes the company. */
export const balanceOf = (records: CompanyRecords, accountId: string) =>
  total(transactionsOf(records, accountId).map(signed));

/** The transactions, each with the balance after it. */
export function withBalances<Transaction extends AccountTransaction>(
  transactions: readonly Transaction[],
  opening = 0,
) {
  let balance = opening;
  return transactions.map((transaction) => {
    balance = total([balance, signed(transaction)]);
    return { ...transaction, balance };
  });
}

const totalOf = (transactions: readonly AccountTransaction[], side: AccountTransaction['direction']) =>
  total(transactions.map(({ direction, amount }) => (direction === side ? Number(amount) : 0)));

export type Period = { dateFrom?: string; dateTo?: string };

/** What the transactions come to in a period that began with this balance. */
export function movementOf(transactions: readonly AccountTransaction[], opening: number) {
  const debit = totalOf(transactions, 'DEBIT');
  const credit = totalOf(transactions, 'CREDIT');
  return { opening, debit, credit, closing: total([opening, debit, -credit]) };
}

/** An account's transactions of a period by their day, and the balance before them. */
export function inPeriod(
  records: CompanyRecords,
  accountId: string,
  { dateFrom = '', dateTo = '~' }: Period,
) {
  const until = transactionsOf(records, accountId).filter(({ date }) => date <= dateTo);
  return {
    opening: total(until.filter(({ date }) => date < dateFrom).map(signed)),
    transactions: until
      .filter(({ date }) => date >= dateFrom)
      .sort((a, b) => Number(a.date > b.date) - Number(a.date < b.date)),
  };
}

export const isReversed = ({ accountTransactions }: CompanyRecords, id: string) =>
  accountTransactions.with('reversedId', id).length > 0;

function list({ records, service, param, query }: MemberContext) {
  const { id } = records.currentAccounts.get(param('id'));
  const rows = withBalances(transactionsOf(records, id)).map(({ balance, ...transaction }) => ({
    ...transaction,
    balanceAfter: balance.toFixed(2),
    createdByName: service.nameOf(transaction.createdBy),
    isReversed: isReversed(records, transaction.id),
    belongsTo: ownerOfEntry(records, transaction),
  }));
  const asked = query(currentAccountStatementQuerySchema);
  return new Page(
    matching(rows, asked, {
      filters: { dateFrom: ({ date }, from) => date >= from, dateTo: ({ date }, to) => date <= to },
    }),
    asked,
  );
}

function setOpeningBalance({ records, param, body }: MemberContext) {
  const { id: currentAccountId } = records.currentAccounts.get(param('id'));
  const hasOpening = transactionsOf(records, currentAccountId).some(
    ({ id, type }) => type.startsWith('OPENING') && !isReversed(records, id),
  );
  if (hasOpening) throw conflict('Bu carinin açılış bakiyesi zaten girilmiş.');
  const { direction, ...opening } = body(setOpeningBalanceRequestSchema);
  return bookOnAccount(records, { ...opening, currentAccountId, direction, type: `OPENING_${direction}` });
}

/** Writes the opposite of a transaction, which undoes it, today unless it names another day. */
export const reverseEntry = (
  records: CompanyRecords,
  { id, currentAccountId, direction, amount, description, documentNumber }: Stored<AccountTransaction>,
  date = turkishDay(now()),
) =>
  bookOnAccount(records, {
    date,
    currentAccountId,
    type: 'REVERSAL',
    direction: direction === 'DEBIT' ? 'CREDIT' : 'DEBIT',
    amount,
    description: `Ters kayıt: ${description}`,
    documentNumber,
    reversedId: id,
  });

function reverse({ records, param }: MemberContext) {
  const transaction = transactionsOf(records, param('id')).find(({ id }) => id === param('transactionId'));
  if (!transaction) throw notFound();
  const { id, type } = transaction;
  if (type === 'REVERSAL' || isReversed(records, id)) throw conflict('Bu hareket zaten tersine çevrilmiş.');
  refuseOwned(ownerOfEntry(records, transaction));
  return reverseEntry(records, transaction);
}

const path = 'current-accounts/:id/transactions';

export const ledgerRoutes = [
  get(path, requireMember('currentAccount.viewStatement'), list),
  post(`${path}/opening-balance`, requireMember('currentAccount.setOpeningBalance'), setOpeningBalance),
  post(
    `${path}/manual-adjustment`,
    requireMember('currentAccount.manualAdjustment'),
    ({ records, param, body }) => {
      const { id: currentAccountId } = records.currentAccounts.get(param('id'));
      const { direction, ...adjustment } = body(createManualAdjustmentRequestSchema);
      const type = `MANUAL_${direction}_ADJUSTMENT` as const;
      return bookOnAccount(records, { ...adjustment, currentAccountId, direction, type });
    },
  ),
  post(`${path}/:transactionId/reverse`, requireMember('currentAccount.reverseTransaction'), reverse),
];
