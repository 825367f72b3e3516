import type {
  CashAccountKind,
  CashHandoverRequest,
  CashTransactionListQuery,
  CashTransactionType,
  CreateCashCounterpartyBulkRequest,
  CreateCashCounterpartyTransactionRequest,
  CreateCashIncomeExpenseRequest,
  CreateCashTransferRequest,
  DateRangeQuery,
  DecimalString,
  IncomeExpenseKind,
  NamedRecord,
  SetCashOpeningRequest,
  Undoing,
} from '@/domain';
import { apiPath } from '../../http/api-path';
import { createQueries, type ListFilters } from '../../queries/queries';
import { createWrites } from '../../queries/writes';

export type CashAccount = {
  id: string;
  name: string;
  kind: CashAccountKind;
  currency: string;
  balance: DecimalString;
  isActive: boolean;
  bankName?: string;
  /** Only when the account is read alone. */
  iban?: string;
  /** Whether its opening balance was taken back, and none has been entered since. */
  lacksOpening?: boolean;
};

export type CashAccountsSummary = {
  accounts: CashAccount[];
  /** One for each currency. */
  totals: { currency: string; cash: DecimalString; bank: DecimalString }[];
};

export type CashTransaction = {
  id: string;
  type: CashTransactionType;
  /** Gives the amount, which is always above 0, its sign. */
  direction: 'IN' | 'OUT';
  amount: DecimalString;
  currency: string;
  transactionDate: string;
  documentNumber: string;
  description: string;
  currentAccount?: { name: string };
  category?: { name: string };
  isReversed: boolean;
  /** On a reversal, the transaction that it undoes. */
  reversalOfId?: string;
  /** The document that it settles. */
  tradeDocument?: object;
  /** Absent for what is taken back by itself, also where it settles an invoice. */
  belongsTo?: NamedRecord;
  undoing?: Undoing;
  balanceAfter: DecimalString;
};

/** A payment that waits for an approval has no number yet; the other rows are booked. */
type BulkRow = { documentNumber?: string };
/** What has come of the rows, by itself or in a record. */
type BulkResult = BulkRow[] | { transactions: BulkRow[] };

export type CashHandoverResult = {
  bookBalance: DecimalString;
  countedAmount: DecimalString;
  difference: DecimalString;
  balanceAfter: DecimalString;
};

type IncomeExpenseCategory = { id: string; name: string; kind: IncomeExpenseKind; isActive: boolean };

export type IncomeExpenseSummary = {
  currency?: string;
  income: DecimalString;
  expense: DecimalString;
  net: DecimalString;
  /** The VAT inside the expenses. */
  expenseTax: DecimalString;
  byCategory: {
    kind: IncomeExpenseKind;
    categoryId?: string;
    name: string;
    count: number;
    total: DecimalString;
  }[];
  /** The entries in other currencies, which no sum holds. */
  otherCurrencyCount?: number;
};

export type IncomeExpenseEntry = {
  id: string;
  kind: IncomeExpenseKind;
  description: string;
  transactionDate: string;
  category?: { name: string };
  cashAccount: { name: string };
  /** The photo of the receipt. */
  attachment?: { originalName: string };
  amount: DecimalString;
  currency: string;
  taxAmount: DecimalString;
  isReversed: boolean;
};

const cashQueries = createQueries('finance:cash:');
const { post } = createWrites('finance:');

export const cash = {
  summary: () => cashQueries.get<CashAccountsSummary>('cash-accounts'),
  account: (id: string) => cashQueries.get<CashAccount>(apiPath`cash-accounts/${id}`),
  transactions: (id: string, query: ListFilters<CashTransactionListQuery> = {}) =>
    cashQueries.list<CashTransaction>(apiPath`cash-accounts/${id}/transactions`, {
      query: { pageSize: 30, ...query },
    }),
  counterparty: (body: CreateCashCounterpartyTransactionRequest) =>
    post('cash-transactions/counterparty', body),
  incomeExpense: (body: CreateCashIncomeExpenseRequest) => post('cash-transactions/income-expense', body),
  transfer: (body: CreateCashTransferRequest) => post('cash-transactions/transfer', body),
  setOpening: (accountId: string, body: SetCashOpeningRequest) =>
    post(apiPath`cash-accounts/${accountId}/opening`, body),
  reverse: (id: string, reason: string) => post(apiPath`cash-transactions/${id}/reverse`, { reason }),
  bulk: (rows: CreateCashCounterpartyBulkRequest['rows']) =>
    post<BulkResult>('cash-transactions/counterparty-bulk', { rows }),
  handover: (accountId: string, body: CashHandoverRequest) =>
    post<CashHandoverResult>(apiPath`cash-accounts/${accountId}/handover`, body),
};

const incomeExpenseQueries = createQueries('finance:income-expense:');

export const incomeExpense = {
  categories: () => incomeExpenseQueries.get<IncomeExpenseCategory[]>('income-expense-categories'),
  /** Those of expenses alone, which needn't say so of themselves. */
  expenseCategories: () =>
    incomeExpenseQueries.get<Omit<IncomeExpenseCategory, 'kind'>[]>('income-expense-categories', {
      query: { kind: 'EXPENSE' },
    }),
  summary: (range: DateRangeQuery) =>
    incomeExpenseQueries.get<IncomeExpenseSummary>('income-expense/summary', { query: range }),
  transactions: (range: DateRangeQuery, kind?: IncomeExpenseKind) =>
    incomeExpenseQueries.list<IncomeExpenseEntry>('income-expense/transactions', {
      query: { ...range, kind, pageSize: 30 },
    }),
};
