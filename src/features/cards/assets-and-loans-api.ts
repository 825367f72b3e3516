/*
 * Describes fixed assets and loans as the service returns them, and offers the calls that read and
 * change them. Reads go through a query scope for each kind, while writes name the wider scope
 * 'finance:', with which both query scopes begin; keep these prefixes in step when changing one.
 * Assets get the whole set of card calls, loans a chosen few, and steps such as a disposal or a
 * payment are posts of their own below the record's path.
 */
import { apiPath, createQueries, createWrites, crudCalls } from '@/data';
import type {
  CloseLoanEarlyRequest,
  DecimalString,
  DepreciationRow,
  DisposeFixedAssetRequest,
  FixedAssetMethod,
  FixedAssetRequest,
  FixedAssetStatus,
  LoanRepayment,
  LoanRequest,
  LoanStatus,
  PayLoanInstallmentRequest,
} from '@/domain';

/**
 * What the list, the detail and the answer to a save have in common. Amounts are decimal strings,
 * so a caller has to convert them before calculating.
 */
export type FixedAsset = {
  id: string;
  code: string;
  name: string;
  category?: string;
  employeeName?: string;
  departmentName?: string;
  location?: string;
  acquisitionDate: string;
  /** Without VAT. */
  cost: DecimalString;
  netBookValue: DecimalString;
  status: FixedAssetStatus;
};

export type FixedAssetListItem = FixedAsset & { fullyDepreciated: boolean };

/**
 * Adds what the edit sheet and the detail screen need; a list entry doesn't carry these fields.
 */
export type FixedAssetDetail = FixedAsset & {
  brandModel?: string;
  serialNumber?: string;
  branchId?: string;
  branchName?: string;
  departmentId?: string;
  employeeId?: string;
  supplierAccountId?: string;
  invoiceNumber?: string;
  warrantyUntil?: string;
  salvageValue: DecimalString;
  usefulLifeYears: number;
  method: FixedAssetMethod;
  prorateFirstYear: boolean;
  notes?: string;
  currency?: string;
  accumulatedDepreciation: DecimalString;
  currentYearDepreciation: DecimalString;
  disposalDate?: string;
  disposalAmount?: DecimalString;
  disposalGainLoss?: DecimalString;
  /**
   * A year with fewer than 12 months counts in part, which yearText spells out.
   */
  schedule: Pick<DepreciationRow, 'year' | 'months' | 'depreciation' | 'closing'>[];
};

export type FixedAssetSummary = {
  netBookValue: DecimalString;
  totalCost: DecimalString;
  currentYearDepreciation: DecimalString;
  currency?: string;
  activeCount: number;
};

export type Loan = {
  id: string;
  code: string;
  name: string;
  status: LoanStatus;
  bankName?: string;
  /**
   * The payment sheet takes a missing currency as TRY when it looks for matching accounts.
   */
  currency?: string;
  principal: DecimalString;
  /** Rates are in percent. */
  annualRate: number;
  repayment: LoanRepayment;
  termMonths: number;
  /**
   * The amount that an early close starts from, before any commission.
   */
  remainingPrincipal: DecimalString;
  paidCount: number;
};

export type LoanListItem = Loan & {
  nextDueDate?: string;
  nextAmount?: DecimalString;
  overdueCount: number;
};

/**
 * What is still to pay is total less paidAmount: with 1000 due and 400 paid, the payment sheet
 * asks for 600.
 */
export type LoanInstallment = {
  id: string;
  sequence: number;
  dueDate: string;
  /** Due is this month's; waived is what an early close left open. */
  status: 'PAID' | 'OVERDUE' | 'DUE' | 'UPCOMING' | 'WAIVED';
  principal: DecimalString;
  interest: DecimalString;
  tax: DecimalString;
  total: DecimalString;
  paidAmount: DecimalString;
};

export type LoanPayment = {
  id: string;
  paymentDate: string;
  /** "EARLY_CLOSE", or else the payment of an instalment. */
  kind: string;
  installmentSequence?: number;
  cashAccountName?: string;
  documentNumber?: string;
  amount: DecimalString;
};

export type LoanDetail = Loan & {
  cashAccountId?: string;
  /** Whether its money was booked into the account; taken as true where it isn't said. */
  disburse?: boolean;
  cashAccountName?: string;
  fees: DecimalString;
  bsmvRate: number;
  kkdfRate: number;
  effectiveAnnualCost?: number;
  cancelReason?: string;
  remainingTotal: DecimalString;
  paidTotal: DecimalString;
  installments: LoanInstallment[];
  payments: LoanPayment[];
};

export type LoanSummary = {
  remainingPrincipal: DecimalString;
  dueThisMonth: DecimalString;
  overdueAmount: DecimalString;
  currency?: string;
  activeCount: number;
  overdueCount: number;
};

const assetQueries = createQueries('finance:assets:');
const writes = createWrites('finance:');
/**
 * Shared by the steps of assets and loans alike, so these have the same write scope.
 */
const { post } = writes;

export const fixedAssets = {
  list: (query: { status?: FixedAssetStatus | 'ALL'; search?: string }) =>
    assetQueries.get<FixedAssetListItem[]>('fixed-assets', { query }),
  summary: () => assetQueries.get<FixedAssetSummary>('fixed-assets/summary'),
  categories: () => assetQueries.get('fixed-assets/categories'),
  get: (id: string) => assetQueries.get<FixedAssetDetail>(apiPath`fixed-assets/${id}`),
  dispose: (id: string, body: DisposeFixedAssetRequest) => post(apiPath`fixed-assets/${id}/dispose`, body),
  // The body is empty because the path says everything. Afterwards the asset can be edited again.
  undo: (id: string) => post(apiPath`fixed-assets/${id}/undo-disposal`, {}),
  // The cards of branches count what belongs to them.
  ...crudCalls<FixedAssetRequest, FixedAsset>(
    assetQueries,
    createWrites('finance:', 'branches:'),
    'fixed-assets',
  ),
};

const loanQueries = createQueries('finance:loans:');
/**
 * Just these two are taken out of the card calls, so that loans offers no update or delete by
 * accident.
 */
const { nextCode, create } = crudCalls<LoanRequest, Loan>(loanQueries, writes, 'loans');

/** A loan stays as it was taken out: it is paid, closed or cancelled, never edited. */
export const loans = {
  list: (status?: LoanStatus | 'ALL') => loanQueries.get<LoanListItem[]>('loans', { query: { status } }),
  summary: () => loanQueries.get<LoanSummary>('loans/summary'),
  nextCode,
  get: (id: string) => loanQueries.get<LoanDetail>(apiPath`loans/${id}`),
  create,
  pay: (id: string, body: PayLoanInstallmentRequest) => post(apiPath`loans/${id}/pay`, body),
  // Takes the same payment as pay, but without an instalment, since it settles the loan as a
  // whole.
  closeEarly: (id: string, body: CloseLoanEarlyRequest) => post(apiPath`loans/${id}/close-early`, body),
  // The reason is wrapped into an object here, so callers pass plain text.
  cancel: (id: string, reason: string) => post(apiPath`loans/${id}/cancel`, { reason }),
};
