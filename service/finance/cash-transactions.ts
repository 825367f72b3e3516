import type { z } from 'zod';
import {
  type CashTransactionType,
  cashTransactionListQuerySchema,
  createCashCounterpartyBulkRequestSchema,
  createCashCounterpartyTransactionRequestSchema,
  createCashIncomeExpenseRequestSchema,
  createCashTransferRequestSchema,
  reverseCashTransactionRequestSchema,
  type Undoing,
} from '@/domain';
import { turkishDay } from '@/lib';
import { doOrHold, heldPayment, settleOrPassOn } from '../approvals/approvals';
import { reopenLoan, undoingOfLoanPayment } from '../cards/loans';
import { closedDayText } from '../company/fiscal-periods';
import { takeNumber } from '../company/numbering';
import { reverseEntry } from '../current-accounts/ledger';
import { conflict, invalid } from '../http';
import { total } from '../money';
import { ownerOfCash, refuseOwned } from '../owning-record';
import type { CompanyRecords } from '../records';
import { get, type MemberContext, post, requireMember } from '../route';
import { matching, now, Page, type Stored } from '../store';
import { asRecord } from '../trade/cancelling';
import { bookCash, type CashTransaction, isCashReversed, netOf, settle, usableAccount } from './cash';
import { differenceInvoicesOn } from './claims';

/** Whether an entry stands: it is no reversal and has none. */
export const isStandingCash = (records: CompanyRecords, { id, reversalOfId }: Stored<CashTransaction>) =>
  !reversalOfId && !isCashReversed(records, id);

/** What was paid for a document by name, and not taken back. */
export const paymentsFor = (records: CompanyRecords, documentId: string) =>
  records.cashTransactions
    .with('tradeDocumentId', documentId)
    .filter((payment) => isStandingCash(records, payment));

/**
 * What entries come to in reports. One that was taken back counts nowhere, unless its period was closed by
 * then: there it stays, and counts against it on the day on which it was taken back.
 */
export const countedEntries = <Entry extends Stored<CashTransaction>>(
  { cashTransactions }: CompanyRecords,
  entries: readonly Entry[],
): Entry[] =>
  entries.flatMap((entry) => {
    const [reversal] = cashTransactions.with('reversalOfId', entry.id);
    if (!reversal) return [entry];
    if (!reversal.undoesClosed) return [];
    const { transactionDate } = reversal;
    const [amount, taxAmount] = [entry.amount, entry.taxAmount ?? 0].map((one) => String(-Number(one)));
    return [entry, { ...entry, transactionDate, amount, taxAmount }];
  });

/** What counts as collected or paid: the money of a cheque, too, once it has moved. */
export const SETTLEMENT_TYPES: Record<'COLLECTION' | 'PAYMENT', readonly CashTransactionType[]> = {
  COLLECTION: ['COLLECTION', 'CHEQUE_COLLECTION'],
  PAYMENT: ['PAYMENT', 'CHEQUE_PAYMENT'],
};

/** All that was collected from current accounts, or paid to them, as reports count it. */
export const settlements = (records: CompanyRecords, type: keyof typeof SETTLEMENT_TYPES) =>
  countedEntries(
    records,
    SETTLEMENT_TYPES[type].flatMap((each) => [...records.cashTransactions.with('type', each)]),
  );

/** What taking an entry back comes to, beside the money: what it had settled is open again. */
function undoingOfCash(records: CompanyRecords, { id, documentNumber }: Stored<CashTransaction>): Undoing {
  const { obstacle, reopened = [] } = undoingOfLoanPayment(records, documentNumber);
  const claims = records.expenseClaims
    .with('cashTransactionId', id)
    .map((claim) => ({ type: 'EXPENSE_CLAIM' as const, id: claim.id, number: claim.description }));
  return {
    obstacle,
    reopened: [...reopened, ...claims],
    kept: differenceInvoicesOn(records, id).map(asRecord),
  };
}

const named = (record: { name: string } | undefined) => record && { name: record.name };

/** The transactions of one account, the newest first, each with the balance once it was booked. */
function list({ records, param, query }: MemberContext) {
  const { id, currency } = records.cashAccounts.get(param('id'));
  let balance = 0;
  const rows = records.cashTransactions.with('cashAccountId', id).map((transaction) => {
    const { currentAccountId, categoryId, tradeDocumentId } = transaction;
    balance = total([balance, netOf([transaction])]);
    return {
      ...transaction,
      currency,
      currentAccount: named(records.currentAccounts.find(currentAccountId ?? '')),
      category: named(records.incomeExpenseCategories.find(categoryId ?? '')),
      tradeDocument: tradeDocumentId ? { id: tradeDocumentId } : null,
      isReversed: isCashReversed(records, transaction.id),
      belongsTo: ownerOfCash(records, transaction),
      undoing: undoingOfCash(records, transaction),
      balanceAfter: balance.toFixed(2),
    };
  });
  const asked = query(cashTransactionListQuerySchema);
  const filters = {
    dateFrom: ({ transactionDate }: (typeof rows)[number], from: string) => transactionDate >= from,
    dateTo: ({ transactionDate }: (typeof rows)[number], to: string) => transactionDate <= to,
  };
  const search = ({ documentNumber, description }: (typeof rows)[number]) => [documentNumber, description];
  return new Page(matching(rows, asked, { search, filters }), asked);
}

/** Books an income or expense that no current account stands behind. */
export function bookIncomeExpense(
  records: CompanyRecords,
  entry: z.output<typeof createCashIncomeExpenseRequestSchema>,
) {
  const { type, cashAccountId, categoryId } = entry;
  usableAccount(records, cashAccountId);
  if (categoryId && records.incomeExpenseCategories.get(categoryId).kind !== type) {
    throw invalid('Kategori bu kayıt türüne ait değil.');
  }
  return bookCash(records, { ...entry, direction: type === 'INCOME' ? 'IN' : 'OUT' });
}

/** Moves money between two accounts. Both sides carry one number. */
export function transferCash(
  records: CompanyRecords,
  request: z.output<typeof createCashTransferRequestSchema>,
) {
  const { fromCashAccountId, toCashAccountId, ...entry } = request;
  const from = usableAccount(records, fromCashAccountId);
  const to = usableAccount(records, toCashAccountId);
  if (from.currency !== to.currency) throw invalid('Virman aynı para birimindeki hesaplar arasında yapılır.');
  const shared = { ...entry, description: entry.description ?? `${from.name} → ${to.name}` };
  const out = bookCash(records, {
    ...shared,
    type: 'TRANSFER_OUT',
    direction: 'OUT',
    cashAccountId: from.id,
  });
  bookCash(
    records,
    { ...shared, type: 'TRANSFER_IN', direction: 'IN', cashAccountId: to.id },
    out.documentNumber,
  );
  return out;
}

/** What an entry had settled is open again. */
function reopenSettled(records: CompanyRecords, { id, documentNumber }: Stored<CashTransaction>) {
  for (const line of records.bankStatementLines.with('cashTransactionId', id)) {
    records.bankStatementLines.update(line.id, { status: 'UNMATCHED', cashTransactionId: undefined });
  }
  for (const claim of records.expenseClaims.with('cashTransactionId', id)) {
    records.expenseClaims.update(claim.id, { status: 'APPROVED', cashTransactionId: undefined });
  }
  reopenLoan(records, documentNumber);
}

/** Books the opposite of a transaction and of all that was booked with it, on every account that they touched. */
export function reverseCash(records: CompanyRecords, transaction: Stored<CashTransaction>, reason: string) {
  const { documentNumber } = transaction;
  if (!isStandingCash(records, transaction)) throw conflict('Bu kayıt zaten tersine çevrilmiş.');
  const { obstacle } = undoingOfCash(records, transaction);
  if (obstacle) throw conflict(obstacle.reason);
  const number = takeNumber(records, 'CASH_TRANSACTION');
  for (const side of records.cashTransactions.with('documentNumber', documentNumber)) {
    const { cashAccountId, direction, amount, currentAccountId, tradeDocumentId } = side;
    const reversal = {
      type: 'REVERSAL',
      direction: direction === 'IN' ? 'OUT' : 'IN',
      cashAccountId,
      amount,
      currentAccountId,
      tradeDocumentId,
      transactionDate: turkishDay(now()),
      description: `${documentNumber} ters kaydı: ${reason}`,
      reversalOfId: side.id,
      undoesClosed: closedDayText(records, side.transactionDate) !== undefined,
    } as const;
    bookCash(records, reversal, number);
    reopenSettled(records, side);
  }
  for (const entry of records.accountTransactions.with('documentNumber', documentNumber)) {
    reverseEntry(records, entry);
  }
}

function reverse({ records, param, body }: MemberContext) {
  const { reason } = body(reverseCashTransactionRequestSchema);
  const transaction = records.cashTransactions.get(param('id'));
  refuseOwned(ownerOfCash(records, transaction));
  reverseCash(records, transaction, reason);
}

export const cashTransactionRoutes = [
  get('cash-accounts/:id/transactions', requireMember('cash.view'), list),
  post('cash-transactions/counterparty', requireMember('cash.transact'), ({ records, body }) => {
    const request = body(createCashCounterpartyTransactionRequestSchema);
    return doOrHold(heldPayment(records, request), () => settle(records, request));
  }),
  post('cash-transactions/counterparty-bulk', requireMember('cash.transact'), ({ records, body }) =>
    // What is held doesn't hold up the others: whoever sent them again later would pay twice.
    body(createCashCounterpartyBulkRequestSchema).rows.map(
      (row) => settleOrPassOn(records, row) ?? { documentNumber: null },
    ),
  ),
  post('cash-transactions/income-expense', requireMember('cash.transact'), ({ records, body }) =>
    bookIncomeExpense(records, body(createCashIncomeExpenseRequestSchema)),
  ),
  post('cash-transactions/transfer', requireMember('cash.transact'), ({ records, body }) =>
    transferCash(records, body(createCashTransferRequestSchema)),
  ),
  post('cash-transactions/:id/reverse', requireMember('cash.reverse'), reverse),
];
