import { apiClient, apiPath, createQueries, createWrites, type ListFilters } from '@/data';
import type {
  AccountingRangeQuery,
  CreateJournalEntryRequest,
  CreateLedgerAccountRequest,
  DecimalString,
  IntegrateRequest,
  JournalDocumentType,
  JournalEntryListQuery,
  JournalEntryStatus,
  JournalEntryType,
  LedgerExportQuery,
  LedgerQuery,
  TrialBalanceQuery,
  UpdateAccountingSettingsRequest,
  UpdateLedgerAccountRequest,
} from '@/domain';

export type LedgerAccount = {
  id: string;
  code: string;
  name: string;
  /** 1 for a main account. */
  level: number;
  /** Whether entries may name it: none lies below it. */
  isPostable: boolean;
  isActive: boolean;
  debit: DecimalString;
  credit: DecimalString;
  /** Whose account it is, for that of a customer, a supplier, a till or a bank account. */
  currentAccountId?: string;
  cashAccountId?: string;
};

export type JournalEntrySummary = {
  id: string;
  /** The entry's place in the journal, which it gets when it is posted. */
  journalNo?: number;
  entryNumber: string;
  entryDate: string;
  type: JournalEntryType;
  status: JournalEntryStatus;
  /** What the integration made the entry of; none when it was typed by hand. */
  sourceType?: string;
  description: string;
  totalDebit: DecimalString;
};

export type JournalLine = {
  ledgerAccountId: string;
  description: string;
  debit: DecimalString;
  credit: DecimalString;
  documentType?: JournalDocumentType;
  documentNumber?: string;
  documentDate?: string;
};

export type JournalEntry = JournalEntrySummary & { cancelReason?: string; lines: JournalLine[] };

export type IntegrationResult = {
  created: number;
  /** Records that were integrated before. */
  skipped: number;
  errors: { reference: string; message: string }[];
};

export type YearCloseResult = {
  /** Negative for a loss. */
  netProfit: DecimalString;
  entries: { id: string; entryNumber: string; description: string }[];
};

export type JournalBookLine = {
  id: string;
  ledgerAccountCode: string;
  ledgerAccountName: string;
  description: string;
  documentNumber?: string;
  debit: DecimalString;
  credit: DecimalString;
};

export type JournalBookEntry = Omit<JournalEntrySummary, 'status' | 'totalDebit'> & {
  lines: JournalBookLine[];
};

export type JournalBookReport = {
  entries: JournalBookEntry[];
  totalDebit: DecimalString;
  totalCredit: DecimalString;
};

export type LedgerLine = {
  entryId: string;
  entryDate: string;
  journalNo?: number;
  entryNumber: string;
  /** The account that was posted to, which may lie below the one that is shown. */
  accountCode: string;
  description: string;
  debit: DecimalString;
  credit: DecimalString;
  balance: DecimalString;
};

/** Balances above 0 are debit balances, those below 0 credit balances. */
export type LedgerReport = {
  account: Pick<LedgerAccount, 'code' | 'name' | 'level'>;
  openingBalance: DecimalString;
  lines: LedgerLine[];
  totalDebit: DecimalString;
  totalCredit: DecimalString;
  closingBalance: DecimalString;
};

export type TrialBalanceTotals = {
  openingDebit: DecimalString;
  openingCredit: DecimalString;
  debit: DecimalString;
  credit: DecimalString;
  balanceDebit: DecimalString;
  balanceCredit: DecimalString;
};

export type TrialBalanceRow = TrialBalanceTotals &
  Pick<LedgerAccount, 'code' | 'name' | 'level'> & { ledgerAccountId: string };

export type TrialBalanceReport = { rows: TrialBalanceRow[]; totals: TrialBalanceTotals };

export type AccountAmount = { code: string; name: string; amount: DecimalString };

export type BalanceSheetClass = {
  classCode: string;
  name: string;
  amount: DecimalString;
  groups: (AccountAmount & { accounts: AccountAmount[] })[];
};

export type BalanceSheetReport = {
  date: string;
  isBalanced: boolean;
  assets: BalanceSheetClass[];
  liabilities: BalanceSheetClass[];
  totalAssets: DecimalString;
  totalLiabilities: DecimalString;
};

export type IncomeStatementReport = {
  lines: {
    key: string;
    label: string;
    amount: DecimalString;
    /** A result, which stands out. */
    strong: boolean;
    accounts?: AccountAmount[];
  }[];
};

export type BaBsRow = {
  currentAccountId: string;
  code: string;
  name: string;
  taxIdentifier?: string;
  documentCount: number;
  amount: DecimalString;
};

export type BaBsReport = { year: number; month: number; ba: BaBsRow[]; bs: BaBsRow[] };

/** The journal or the general ledger. */
export type EDefterKind = 'YEVMIYE' | 'KEBIR';

export type EDefterFile = {
  xml: string;
  fileName: string;
  entryCount: number;
  lineCount: number;
  totalDebit: DecimalString;
  totalCredit: DecimalString;
  warnings: string[];
};

const { get, list } = createQueries('accounting:');
const { post, put, remove } = createWrites('accounting:');

/** The service goes through a whole period record by record. */
const LONG = { timeoutMs: 120_000 };

export const accountingApi = {
  accounts: () => get<LedgerAccount[]>('accounting/accounts'),
  createAccount: (body: CreateLedgerAccountRequest) => post<LedgerAccount>('accounting/accounts', body),
  updateAccount: (id: string, body: UpdateLedgerAccountRequest) =>
    put<LedgerAccount>(apiPath`accounting/accounts/${id}`, body),
  deleteAccount: (id: string) => remove(apiPath`accounting/accounts/${id}`),

  entries: (query: ListFilters<JournalEntryListQuery>) =>
    list<JournalEntrySummary>('accounting/entries', { query: { ...query, pageSize: 30 } }),
  entry: (id: string) => get<JournalEntry>(apiPath`accounting/entries/${id}`),
  createEntry: (body: CreateJournalEntryRequest) => post<JournalEntry>('accounting/entries', body),
  updateEntry: (id: string, body: CreateJournalEntryRequest) =>
    put<JournalEntry>(apiPath`accounting/entries/${id}`, body),
  postEntry: (id: string) => post(apiPath`accounting/entries/${id}/post`, {}),
  cancelEntry: (id: string, reason: string) => post(apiPath`accounting/entries/${id}/cancel`, { reason }),
  deleteEntry: (id: string) => remove(apiPath`accounting/entries/${id}`),

  integrate: (body: IntegrateRequest) => post<IntegrationResult>('accounting/integrate', body, LONG),
  settings: () => get<UpdateAccountingSettingsRequest>('accounting/settings'),
  saveSettings: (body: UpdateAccountingSettingsRequest) =>
    put<UpdateAccountingSettingsRequest>('accounting/settings', body),
  closeYear: (year: number) => post<YearCloseResult>('accounting/close-year', { year }, LONG),

  journalBook: (range: AccountingRangeQuery) =>
    get<JournalBookReport>('accounting/reports/journal-book', { query: range }),
  ledger: (query: LedgerQuery) => get<LedgerReport>('accounting/reports/ledger', { query }),
  trialBalance: (query: TrialBalanceQuery) =>
    get<TrialBalanceReport>('accounting/reports/trial-balance', { query }),
  balanceSheet: (date: string) =>
    get<BalanceSheetReport>('accounting/reports/balance-sheet', { query: { date } }),
  incomeStatement: (range: AccountingRangeQuery) =>
    get<IncomeStatementReport>('accounting/reports/income-statement', { query: range }),
  /** Read again whenever the screen is: whoever has just entered a missing tax number hands in the forms next. */
  baBs: (query: { year: string; month: string; threshold: string }) =>
    get<BaBsReport>('accounting/reports/ba-bs', { query, staleMs: 0 }),
  /** Made afresh each time; a file kept on the device would be handed in as a new one. */
  eDefter: (query: { year: string; month: string; kind: EDefterKind }) =>
    get<EDefterFile>('e-documents/e-defter', { query, secret: true, staleMs: 0, ...LONG }),
  /** The posted entries as an Excel file that another accounting package reads. */
  exportJournal: (query: LedgerExportQuery) =>
    apiClient.getBinary('accounting/export/journal', { query, ...LONG }),
};
