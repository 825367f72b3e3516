/*
 * Keeps cash accounts and the transactions on them. settle and openCashAccount both end in
 * bookCash, which numbers a transaction, writes the matching entry on a current account where
 * there is one and stores it. Balances are not stored anywhere: netOf adds them up from the
 * transactions, so booking one is enough to change them. bookCash checks neither the account nor
 * its currency, so its callers have to do that first.
 */
import type { z } from 'zod';
import {
  type CashTransactionType,
  createCashAccountRequestSchema,
  createCashCounterpartyTransactionRequestSchema,
  DEFAULT_INCOME_EXPENSE_CATEGORIES,
  type DecimalString,
  type IncomeExpenseKind,
  type PaymentChannel,
} from '@/domain';
import { turkishDay } from '@/domain/core/calendar';
import { sum } from '@/domain/core/sum';
import { bookOnAccount } from './current-accounts/ledger';
import { invalid } from './http';
import { takeNumber } from './numbering';
import type { CompanyRecords } from './records';
import { get, member, post } from './route';
import { Collection, now, type Stored } from './store';

/**
 * The opening balance is left out because openCashAccount turns it into a transaction. Kept here
 * too, it would be a second source for the same money.
 */
export type CashAccount = Omit<z.output<typeof createCashAccountRequestSchema>, 'openingBalance'> & {
  isActive: boolean;
};

export type CashTransaction = {
  cashAccountId: string;
  /**
   * Also stands on the current account's entry and on a loan payment, which is how records of the
   * same event are matched.
   */
  documentNumber: string;
  type: CashTransactionType;
  /** Gives the amount, which is always above 0, its sign. */
  direction: 'IN' | 'OUT';
  /**
   * A decimal string without a sign. netOf reads the direction for that, so a negative amount
   * would turn an inflow into an outflow.
   */
  amount: DecimalString;
  transactionDate: string;
  description: string;
  channel?: PaymentChannel;
  currentAccountId?: string;
  /** The document that the transaction settles. */
  tradeDocumentId?: string;
  categoryId?: string;
};

export type IncomeExpenseCategory = { kind: IncomeExpenseKind; name: string; isActive: boolean };

export function createIncomeExpenseCategories() {
  // Each call builds a collection of its own, so changes to one don't show in another.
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
export function bookCash(records: CompanyRecords, transaction: Omit<CashTransaction, 'documentNumber'>) {
  const { type, currentAccountId, amount, transactionDate: date, description } = transaction;
  // Taken before anything is written, because both sides have to carry the same number.
  const documentNumber = takeNumber(records, 'CASH_TRANSACTION');
  // A transaction of another type is booked as cash alone, even if it names a current account. The
  // test on the type also narrows it to the two keys of accountEntries.
  if (currentAccountId && (type === 'COLLECTION' || type === 'PAYMENT')) {
    const entry = { currentAccountId, amount, date, documentNumber, description };
    // A collection of 250.00 comes IN to the till and is credited to the current account under the
    // same number, date and description.
    bookOnAccount(records, { ...accountEntries[type], ...entry });
  }
  return records.cashTransactions.create({ ...transaction, documentNumber });
}

type Counterparty = z.output<typeof createCashCounterpartyTransactionRequestSchema>;

/** Collects from a current account or pays it, in its own currency. */
export function settle(records: CompanyRecords, { description, ...payment }: Counterparty) {
  const { name, currency, isActive } = records.cashAccounts.get(payment.cashAccountId);
  const account = records.currentAccounts.get(payment.currentAccountId);
  // An account out of use keeps its transactions and balance but takes no new settlement.
  if (!isActive) throw invalid(`${name} kullanımda değil.`);
  // Nothing is converted here: one amount is booked on both sides, so the two accounts must share
  // a currency.
  if (currency !== account.currency) throw invalid(`${name} ${account.currency} hesabı değil.`);
  const isCollection = payment.type === 'COLLECTION';
  // The direction follows from the type, so the two can't contradict each other. A missing
  // description is made up from the account's name.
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
  // Comes first because the opening transaction needs the id of the account.
  const opened = records.cashAccounts.create({ ...account, isActive: true });
  // With no opening balance, or one of 0, nothing is booked, as an amount has to be above 0. The
  // account then starts with no transactions and a balance of 0.
  if (Number(openingBalance ?? 0) > 0) {
    bookCash(records, {
      cashAccountId: opened.id,
      type: 'OPENING',
      direction: 'IN',
      amount: openingBalance ?? '0',
      transactionDate: turkishDay(now()),
      description: 'Açılış bakiyesi',
    });
  }
  return opened;
}

/** What came in less what went out. */
export const netOf = (transactions: readonly CashTransaction[]) =>
  sum(transactions.map(({ direction, amount }) => (direction === 'IN' ? 1 : -1) * Number(amount)));

/**
 * Read from all transactions of the account each time, so there is no stored balance that could
 * drift from them.
 */
export const cashBalance = ({ cashTransactions }: CompanyRecords, { id }: Stored<CashAccount>) =>
  netOf(cashTransactions.with('cashAccountId', id));

/** One row for each currency, with the money in tills and in banks. */
export function cashTotals(records: CompanyRecords) {
  const accounts = records.cashAccounts.all();
  // The set keeps each currency once, in the order in which the accounts first show it. Different
  // currencies are never added up: two lira tills and a euro bank account give two rows, the lira
  // row with a bank of 0.00 and the euro row with a cash of 0.00.
  return [...new Set(accounts.map(({ currency }) => currency))].map((currency) => {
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
 * Reading is open to members who see or move cash, but opening an account takes a right of its
 * own.
 */
export const cashRoutes = [
  get('cash-accounts', member(['cash.view', 'cash.transact']), ({ records }) => ({
    accounts: records.cashAccounts
      .all()
      .map((account) => ({ ...account, balance: cashBalance(records, account).toFixed(2) })),
    totals: cashTotals(records),
  })),
  post('cash-transactions/counterparty', member('cash.transact'), ({ records, body }) =>
    settle(records, body(createCashCounterpartyTransactionRequestSchema)),
  ),
  post('cash-accounts', member('cash.manage'), ({ records, body }) =>
    openCashAccount(records, body(createCashAccountRequestSchema)),
  ),
];
