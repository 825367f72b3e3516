/*
 * Describes and reads the summaries of current accounts: a list of rows with totals, and the
 * detailed statement of one account over a period. Both requests go to the same resource, the
 * second with the account's id in its path. The statement is reshaped on arrival, so that readers
 * find its figures in `period` wherever the service put them.
 */
import { apiPath, createQueries, type ListFilters, partOf } from '@/data';
import type {
  AccountStatementQuery,
  AccountSummaryListQuery,
  ChequeNoteKind,
  DecimalString,
  InvoiceAgingBucket,
} from '@/domain';

/** Opening and closing balances above 0 are owed to the company. */
export type AccountSummaryRow = {
  id: string;
  name: string;
  code: string;
  groupName?: string;
  currency: string;
  /**
   * Amounts are decimal strings, so they need decimal helpers for sums; `+` would join the text.
   */
  opening: DecimalString;
  debit: DecimalString;
  credit: DecimalString;
  closing: DecimalString;
  overdue: DecimalString;
};

export type AccountSummaryData = {
  /** Over every match, not only those of the page. */
  totals: { debtorTotal: DecimalString; creditorTotal: DecimalString; currency: string };
  rows: AccountSummaryRow[];
  /**
   * The count of all matches, which can exceed the length of `rows`.
   */
  pagination: { total: number };
};

export type AccountStatementData = {
  account: {
    id: string;
    code: string;
    name: string;
    legalName?: string;
    groupName?: string;
    taxIdentifier?: string;
    currency: string;
    riskLimit?: DecimalString;
  };
  currentBalance: DecimalString;
  /** The balance in percent of the risk limit. */
  riskUsage: number;
  /**
   * Filled from two places by `statement` below. If the answer has `opening: '100'` beside a
   * period with only `from` and `to`, `period.opening` becomes '100'; a figure inside the period
   * wins over one beside it.
   */
  period: {
    from: string;
    to: string;
    opening: DecimalString;
    closing: DecimalString;
    totals: { debit: DecimalString; credit: DecimalString };
  };
  rows: {
    id: string;
    date: string;
    typeLabel: string;
    documentNumber?: string;
    description: string;
    debit: DecimalString;
    credit: DecimalString;
    /** After this row. */
    balance: DecimalString;
    reversed: boolean;
  }[];
  /**
   * Read by side first and bucket second, as in `aging.receivable[bucket]`.
   */
  aging: Record<'receivable' | 'payable', Record<InvoiceAgingBucket, DecimalString>>;
  openInvoices: {
    id: string;
    documentNumber: string;
    dueDate: string;
    remaining: DecimalString;
    daysOverdue: number;
  }[];
  upcomingInstallments: {
    id: string;
    planId: string;
    planNumber: string;
    dueDate: string;
    remaining: DecimalString;
    overdue: boolean;
  }[];
  cheques: {
    id: string;
    kind: ChequeNoteKind;
    number?: string;
    dueDate: string;
    amount: DecimalString;
  }[];
};

const { get, rows } = createQueries('finance:accounts:');

export const accountSummaries = {
  list: (query: ListFilters<AccountSummaryListQuery>) =>
    rows<AccountSummaryData>('current-account-summary', { query }),
  /** The figures of the period may come in it or beside it. */
  statement: (accountId: string, query: AccountStatementQuery) =>
    partOf(
      get<AccountStatementData>(apiPath`current-account-summary/${accountId}`, { query }),
      (statement) => ({ ...statement, period: { ...statement, ...statement.period } }),
    ),
};
