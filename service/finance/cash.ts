/*
 * Keeps the cash and bank accounts and books what moves on them. No balance is stored: it is the
 * sum of the transactions of an account, and an opening balance is a transaction like the others.
 * Opening an account, settling with a current account, and the transfers, incomes and reversals of
 * other modules all end in bookCash, which checks the day and writes the entry. What was booked is
 * taken back by an opposite entry that points to it, so both stay on the account.
 */
import { z } from 'zod';
import {
  type CashTransactionType,
  createCashAccountRequestSchema,
  type createCashCounterpartyTransactionRequestSchema,
  DEFAULT_INCOME_EXPENSE_CATEGORIES,
  type DecimalString,
  type IncomeExpenseKind,
  incomeExpenseKindSchema,
  type PaymentChannel,
  setCashOpeningRequestSchema,
} from '@/domain';
import { sum, turkishDay } from '@/lib';
import { requireOpenDay } from '../company/fiscal-periods';
import { takeNumber } from '../company/numbering';
import { bookOnAccount } from '../current-accounts/ledger';
import { conflict, invalid } from '../http';
import { total } from '../money';
import type { CompanyRecords } from '../records';
import { get, type MemberContext, post, requireMember } from '../route';
import { Collection, now, type Stored } from '../store';

/**
 * The opening balance is left out because it is booked as a transaction of type OPENING. Kept here
 * as well, it could come to differ from the entries.
 */
export type CashAccount = Omit<z.output<typeof createCashAccountRequestSchema>, 'openingBalance'> & {
  isActive: boolean;
};

export type CashTransaction = {
  cashAccountId: string;
  /**
   * Shared by all that was booked together, such as both sides of a transfer, and by the entry on
   * the current account. A reversal finds what belongs together by it, so it isn't unique to one
   * transaction.
   */
  documentNumber: string;
  type: CashTransactionType;
  /** Gives the amount, which is always above 0, its sign. */
  direction: 'IN' | 'OUT';
  /**
   * Kept as decimal text and turned into a number only for adding up.
   */
  amount: DecimalString;
  transactionDate: string;
  description: string;
  channel?: PaymentChannel;
  currentAccountId?: string;
  /** The document that the transaction settles. */
  tradeDocumentId?: string;
  categoryId?: string;
  /** The VAT inside the amount of an income or expense. */
  taxAmount?: DecimalString;
  /** The photo of the receipt. */
  attachmentFileId?: string;
  projectId?: string;
  departmentId?: string;
  /** On a reversal, the transaction that it undoes. */
  reversalOfId?: string;
  /** Whether the period of that was closed by then, where it stays. */
  undoesClosed?: boolean;
};

type IncomeExpenseCategory = { kind: IncomeExpenseKind; name: string; isActive: boolean };

export function createIncomeExpenseCategories() {
  const categories = new Collection<IncomeExpenseCategory>();
  for (const kind of ['INCOME', 'EXPENSE'] as const) {
    for (const name of DEFAULT_INCOME_EXPENSE_CATEGORIES[kind])
      categories.create({ kind, name, isActive: true });
  }
  return categories;
}

/** Where a transaction with a current account stands there. */
const accountEntries = {
  COLLECTION: { type: 'COLLECTION_CREDIT', direction: 'CREDIT' },
  PAYMENT: { type: 'PAYMENT_DEBIT', direction: 'DEBIT' },
} as const;

/** Books a transaction, and its other side where it settles something with a current account. */
export function bookCash(
  records: CompanyRecords,
  transaction: Omit<CashTransaction, 'documentNumber'>,
  documentNumber = takeNumber(records, 'CASH_TRANSACTION'),
) {
  // Only these two types are booked on the current account here. A REVERSAL may name a current
  // account as well, but reverseCash undoes the entries there itself; booking them here too would
  // count them twice.
  const { type, currentAccountId, tradeDocumentId, amount, transactionDate: date, description } = transaction;
  // Has to come before both bookings, so that a closed day leaves neither the current account nor
  // the cash account with half of the transaction.
  requireOpenDay(records, date);
  if (currentAccountId && (type === 'COLLECTION' || type === 'PAYMENT')) {
    const entry = { currentAccountId, tradeDocumentId, amount, date, documentNumber, description };
    bookOnAccount(records, { ...accountEntries[type], ...entry });
  }
  return records.cashTransactions.create({ ...transaction, documentNumber });
}

type Counterparty = z.output<typeof createCashCounterpartyTransactionRequestSchema>;

/** A cash account that still takes entries, in the given currency if one is given. */
export function usableAccount(
  { cashAccounts }: CompanyRecords,
  id: string,
  currency?: string,
): Stored<CashAccount> {
  const account = cashAccounts.get(id);
  // An inactive account is refused before anything is booked. Its older entries stay and still
  // count in its balance.
  if (!account.isActive) throw invalid(`${account.name} kullanımda değil.`);
  if (currency && currency !== account.currency) throw invalid(`${account.name} ${currency} hesabı değil.`);
  return account;
}

/** Collects from a current account or pays it, in its own currency. */
export function settle(records: CompanyRecords, { description, ...payment }: Counterparty) {
  const account = records.currentAccounts.get(payment.currentAccountId);
  // The amount is booked on both accounts as it is, without conversion, so the cash account has to
  // be in the currency of the current account.
  usableAccount(records, payment.cashAccountId, account.currency);
  const isCollection = payment.type === 'COLLECTION';
  return bookCash(records, {
    ...payment,
    direction: isCollection ? 'IN' : 'OUT',
    description: description ?? `${account.name} ${isCollection ? 'tahsilatı' : 'ödemesi'}`,
  });
}

export function openCashAccount(
  records: CompanyRecords,
  { openingBalance, ...account }: z.output<typeof createCashAccountRequestSchema>,
) {
  // The account has to exist first, since the opening entry carries its id. With no opening
  // balance, or one of 0, no entry is booked, because amounts are above 0.
  const opened = records.cashAccounts.create({ ...account, isActive: true });
  if (Number(openingBalance ?? 0) > 0) {
    bookOpening(records, opened, { amount: openingBalance ?? '0', transactionDate: turkishDay(now()) });
  }
  return opened;
}

const bookOpening = (
  records: CompanyRecords,
  { id: cashAccountId }: Stored<CashAccount>,
  opening: z.output<typeof setCashOpeningRequestSchema>,
) =>
  bookCash(records, {
    ...opening,
    cashAccountId,
    type: 'OPENING',
    direction: 'IN',
    description: 'Açılış bakiyesi',
  });

/**
 * The entry that was taken back isn't marked itself; the reversal that points to it is the only
 * sign.
 */
export const isCashReversed = ({ cashTransactions }: CompanyRecords, id: string) =>
  cashTransactions.with('reversalOfId', id).length > 0;

/** Whether the opening balance of an account was taken back, and none has been entered since. */
function lacksOpening(records: CompanyRecords, { id }: Stored<CashAccount>) {
  const openings = records.cashTransactions
    .with('cashAccountId', id)
    .filter(({ type }) => type === 'OPENING');
  // The check of the length is needed because every() is true for an empty list. An account whose
  // opening was reversed and then entered again has one that still stands, so it lacks none.
  return openings.length > 0 && openings.every((opening) => isCashReversed(records, opening.id));
}

/** What came in less what went out. */
export const netOf = (transactions: readonly CashTransaction[]) =>
  total(transactions.map(({ direction, amount }) => (direction === 'IN' ? 1 : -1) * Number(amount)));

/**
 * Reversed entries must not be filtered out: 100 in and its reversal of 100 out come to 0, while
 * leaving out only the first would give −100.
 */
export const cashBalance = ({ cashTransactions }: CompanyRecords, { id }: Stored<CashAccount>) =>
  netOf(cashTransactions.with('cashAccountId', id));

/** One row for each currency, with the money in tills and in banks. */
export function cashTotals(records: CompanyRecords) {
  // Inactive accounts count as well, since money may still be on them. The currencies come in the
  // order in which they first appear among the accounts.
  const accounts = records.cashAccounts.all();
  return [...new Set(accounts.map(({ currency }) => currency))].map((currency) => {
    // Hides the imported total within this function, which is why the adding up is done with sum.
    const total = (kind: CashAccount['kind']) =>
      sum(
        accounts
          .filter((account) => account.currency === currency && account.kind === kind)
          .map((account) => cashBalance(records, account)),
      );
    return { currency, cash: total('CASH').toFixed(2), bank: total('BANK').toFixed(2) };
  });
}

/**
 * The balance is worked out from the transactions each time an account is shown, so it can't lag
 * behind them.
 */
const accountView = (account: Stored<CashAccount>, { records }: MemberContext) => ({
  ...account,
  balance: cashBalance(records, account).toFixed(2),
});

export const cashRoutes = [
  get('cash-accounts', requireMember(['cash.view', 'cash.transact']), (context) => ({
    accounts: context.records.cashAccounts.all().map((account) => accountView(account, context)),
    totals: cashTotals(context.records),
  })),
  get('cash-accounts/:id', requireMember('cash.view'), (context) => {
    const account = context.records.cashAccounts.get(context.param('id'));
    return { ...accountView(account, context), lacksOpening: lacksOpening(context.records, account) };
  }),
  post('cash-accounts/:id/opening', requireMember('cash.manage'), ({ records, param, body }) => {
    const account = usableAccount(records, param('id'));
    // A second opening would be added to the first, so a new one is taken only once the earlier
    // ones are reversed. The date comes from the request, and bookCash refuses it if that day is
    // closed.
    if (!lacksOpening(records, account)) throw conflict('Bu hesabın açılış bakiyesi zaten girilmiş.');
    return bookOpening(records, account, body(setCashOpeningRequestSchema));
  }),
  post('cash-accounts', requireMember('cash.manage'), ({ records, body }) =>
    openCashAccount(records, body(createCashAccountRequestSchema)),
  ),
  get(
    'income-expense-categories',
    requireMember(['cash.view', 'cash.transact', 'expenseClaim.create']),
    ({ records, query }) => {
      // Without a kind, the categories of both kinds are given, inactive ones included; whoever
      // asks can tell them by isActive.
      const { kind } = query(z.object({ kind: incomeExpenseKindSchema.optional() }));
      return kind
        ? records.incomeExpenseCategories.with('kind', kind)
        : records.incomeExpenseCategories.all();
    },
  ),
];
