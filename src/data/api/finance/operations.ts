/*
 * Reads three reports: daily activity, the balances of current accounts, and collections. The
 * service works out the sums, and the types describe its answers. Each call passes the caller's
 * query on unchanged. Two of the reads share the reports family, whereas the balances are kept
 * with the accounts.
 */
import type {
  CashAccountKind,
  ChequeNoteAction,
  ChequeNoteDirection,
  ChequeNoteKind,
  CollectionReportQuery,
  CurrentAccountBalanceReportQuery,
  CurrentAccountType,
  DailyActivityQuery,
  DecimalString,
  PaymentChannel,
  StockMovementType,
  TradeDocumentKind,
  TradeDocumentStatus,
} from '@/domain';
import { createQueries } from '../../queries/queries';
import type { CashTransaction } from './cash';

/** Holds only the parts that the user may see. */
export type DailyActivityResult = {
  /**
   * Undefined and empty differ in this and the other parts: an empty array is still a part that
   * the user may see.
   */
  cash?: {
    accountId: string;
    name: string;
    kind: CashAccountKind;
    currency: string;
    opening: DecimalString;
    totalIn: DecimalString;
    totalOut: DecimalString;
    closing: DecimalString;
    /**
     * Picked from `CashTransaction`, so renaming one of these fields there stops this type from
     * compiling.
     */
    transactions: Pick<
      CashTransaction,
      'id' | 'documentNumber' | 'type' | 'transactionDate' | 'description' | 'direction' | 'amount'
    >[];
  }[];
  documents?: { kind: TradeDocumentKind; currency: string; count: number; total: DecimalString }[];
  documentList?: {
    id: string;
    documentNumber: string;
    currentAccountName: string;
    kind: TradeDocumentKind;
    status: TradeDocumentStatus;
    grandTotal: DecimalString;
    currency: string;
  }[];
  currentAccounts?: { currency: string; count: number; debit: DecimalString; credit: DecimalString }[];
  stock?: { type: StockMovementType; count: number; quantity: DecimalString }[];
  cheques?: {
    id: string;
    portfolioNumber: string;
    kind: ChequeNoteKind;
    direction: ChequeNoteDirection;
    eventDate: string;
    /** The last two are the entry of a paper. */
    action: ChequeNoteAction | 'RECEIVE' | 'ISSUE';
    currentAccountName: string;
    amount: DecimalString;
    currency: string;
  }[];
};

export type AccountBalanceRow = {
  id: string;
  code: string;
  name: string;
  type: CurrentAccountType;
  salesRepName?: string;
  overRisk: boolean;
  debit: DecimalString;
  credit: DecimalString;
  /** Above 0 the account owes the company. */
  balance: DecimalString;
  currency: string;
  riskLimit?: DecimalString;
};

export type AccountBalanceReport = {
  /**
   * Each entry names its currency, so amounts from different entries must not be added up. The
   * totals of a group follow the same rule.
   */
  totals: { currency: string; receivable: DecimalString; payable: DecimalString; balance: DecimalString }[];
  groups: {
    key: string;
    label: string;
    rows: AccountBalanceRow[];
    totals: { currency: string; debit: DecimalString; credit: DecimalString; balance: DecimalString }[];
  }[];
};

type CollectionTotals = {
  /**
   * A channel may be missing, so whoever reads one has to allow for undefined.
   */
  byChannel: Partial<Record<PaymentChannel, DecimalString>>;
  count: number;
  total: DecimalString;
};

export type CollectionReportRow = CollectionTotals & { currentAccountId: string; code: string; name: string };

export type CollectionReport = {
  /**
   * Rows and totals name no currency of their own; their amounts are in this one.
   */
  reportCurrency: string;
  /** Transactions left out because their day has no rate. */
  unconverted: number;
  rows: CollectionReportRow[];
  totals: CollectionTotals;
};

const { get } = createQueries('finance:reports:');

export const operations = {
  dailyActivity: (query: DailyActivityQuery) =>
    get<DailyActivityResult>('operations-reports/daily-activity', { query }),
  // Uses the accounts' family instead of the `get` above. A write that names `finance:reports:`
  // but no accounts, like those of the grouped products, therefore does not name this report.
  balances: (query: CurrentAccountBalanceReportQuery) =>
    createQueries('finance:accounts:').get<AccountBalanceReport>(
      'operations-reports/current-account-balances',
      {
        query,
      },
    ),
  collections: (query: CollectionReportQuery) =>
    get<CollectionReport>('operations-reports/collections', { query }),
};
