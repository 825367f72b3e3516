/*
 * Reads and changes account groups, account balances and payment plans, and gives the shapes of
 * the answers. Reads go through one set of queries whose keys start with `finance:accounts:`, and
 * the writes name key prefixes that cover it, so a change to a group or a plan reaches the
 * summaries and statements as well. A payment plan is found in the list or made with `create`,
 * which both give its id; that id opens the whole plan, whose installments carry the ids that
 * `updateInstallment` needs.
 */
import type {
  AccountStatementQuery,
  AccountSummaryListQuery,
  ChequeNoteKind,
  CreatePaymentPlanRequest,
  DecimalString,
  InstallmentStatus,
  InvoiceAgingBucket,
  PaymentPlanDirection,
  PaymentPlanListQuery,
  PaymentPlanStatus,
  PayPaymentPlanRequest,
  UpdateCurrentAccountGroupRequest,
  UpdateInstallmentRequest,
} from '@/domain';
import { apiPath } from '../../http/api-path';
import { createQueries, type ListFilters } from '../../queries/queries';
import { createWrites } from '../../queries/writes';

export type AccountGroupStats = {
  id: string;
  name: string;
  code: string;
  /**
   * Nesting is told by reference, since the groups come as one flat array: a group at depth 2
   * names one at depth 1 here.
   */
  parentId?: string | null;
  /** The names from the top group down to this one. */
  path: string;
  /** 0 at the top. */
  depth: number;
  /**
   * Leaves out the groups below: with 3 accounts of its own and 2 in a subgroup, a group has 3
   * here and 5 in the total.
   */
  accountCount: number;
  /** With the accounts of the groups below. */
  totalAccountCount: number;
  /** Null, like `payable`, for users who may not see balances. */
  receivable?: DecimalString | null;
  payable?: DecimalString | null;
};

/** Opening and closing balances above 0 are owed to the company. */
export type AccountSummaryRow = {
  id: string;
  name: string;
  code: string;
  groupName?: string | null;
  currency: string;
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
  pagination: { total: number };
};

export type AccountStatementData = {
  account: {
    id: string;
    code: string;
    name: string;
    legalName?: string | null;
    groupName?: string | null;
    taxIdentifier?: string | null;
    currency: string;
    riskLimit?: DecimalString | null;
  };
  currentBalance: DecimalString;
  /** The balance in percent of the risk limit. */
  riskUsage: number;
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
    documentNumber?: string | null;
    description: string;
    debit: DecimalString;
    credit: DecimalString;
    /** After this row. */
    balance: DecimalString;
    reversed: boolean;
  }[];
  /**
   * Both sides and each bucket are required keys, so a screen can read `aging.payable[bucket]`
   * without testing for a gap.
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
    number?: string | null;
    dueDate: string;
    amount: DecimalString;
  }[];
};

type PlanTotals = { remaining: DecimalString; overdue: DecimalString };

export type PaymentPlanSummary = { currency: string; receivable: PlanTotals; payable: PlanTotals };

/** What a plan shows in the list and on its own. */
type PaymentPlanHead = {
  planNumber: string;
  currentAccount: { name: string };
  title: string;
  direction: PaymentPlanDirection;
  status: PaymentPlanStatus;
  currency: string;
  totalAmount: DecimalString;
  remainingAmount: DecimalString;
  nextDueAmount?: DecimalString | null;
};

export type PaymentPlanListItem = PaymentPlanHead & {
  id: string;
  paidInstallmentCount: number;
  installmentCount: number;
  nextDueDate?: string | null;
  overdueCount: number;
};

export type PaymentPlanPayment = {
  id: string;
  date: string;
  documentNumber: string;
  amount: DecimalString;
  reversed: boolean;
};

export type PaymentPlanInstallment = {
  id: string;
  /** 0 is the down payment. */
  sequence: number;
  dueDate: string;
  amount: DecimalString;
  paidAmount: DecimalString;
  remaining: DecimalString;
  status: InstallmentStatus;
  payments: PaymentPlanPayment[];
};

export type PaymentPlan = PaymentPlanHead & {
  /** The surcharge for paying later, which the total includes. */
  interestAmount: DecimalString;
  paidAmount: DecimalString;
  overdueAmount: DecimalString;
  installments: PaymentPlanInstallment[];
};

const { get, list, rows } = createQueries('finance:accounts:');
/**
 * Narrower than the writes below: a changed group touches the account keys and the group
 * references, not the rest of `finance:`, such as `finance:cash:`.
 */
const groupWrites = createWrites('finance:accounts:', 'ref:account-groups:');
/**
 * `finance:` is the start of the other finance keys too, so paying or cancelling a plan also
 * covers reads such as `finance:cash:` and not just the accounts.
 */
const { post, patch } = createWrites('finance:');

/**
 * `save` tests whether the id is truthy, so an empty id creates a group just as undefined does.
 * `moveMembers` alone marks its post as idempotent.
 */
export const groups = {
  // With `staleMs` 0 an earlier answer has no time in which it counts as fresh, which matters for
  // counts and balances that change with work done elsewhere.
  stats: () => get<AccountGroupStats[]>('current-account-groups/stats', { staleMs: 0 }),
  /** Changes the group of this id, or makes a new one. */
  save: (id: string | undefined, body: UpdateCurrentAccountGroupRequest) =>
    id
      ? groupWrites.patch(apiPath`current-account-groups/${id}`, body)
      : groupWrites.post('current-account-groups', body),
  /** With null the accounts end up without a group. */
  moveMembers: (id: string, targetGroupId: string | null) =>
    groupWrites.post(
      apiPath`current-account-groups/${id}/move-members`,
      { targetGroupId },
      { idempotent: true },
    ),
  remove: (id: string) => groupWrites.remove(apiPath`current-account-groups/${id}`),
};

export const summary = {
  // Uses `rows`, not `list`, because the answer brings its own totals beside `rows` and
  // `pagination`. The plans below have no such totals and use `list`.
  list: (query: ListFilters<AccountSummaryListQuery>) =>
    rows<AccountSummaryData>('current-account-summary', { query }),
  statement: (accountId: string, query: AccountStatementQuery) =>
    get<AccountStatementData>(apiPath`current-account-summary/${accountId}`, { query }),
};

export const plans = {
  list: (query: ListFilters<PaymentPlanListQuery>) =>
    list<PaymentPlanListItem>('current-account-payment-plans', { query }),
  summary: () => get<PaymentPlanSummary>('current-account-payment-plans/summary'),
  get: (id: string) => get<PaymentPlan>(apiPath`current-account-payment-plans/${id}`),
  // Answers with no more than the id, so the plan with its installments has to be read through
  // `get`.
  create: (body: CreatePaymentPlanRequest) => post<{ id: string }>('current-account-payment-plans', body),
  pay: (id: string, body: PayPaymentPlanRequest) =>
    post(apiPath`current-account-payment-plans/${id}/pay`, body),
  updateInstallment: (id: string, installmentId: string, body: UpdateInstallmentRequest) =>
    patch(apiPath`current-account-payment-plans/${id}/installments/${installmentId}`, body),
  cancel: (id: string, reason: string) =>
    post(apiPath`current-account-payment-plans/${id}/cancel`, { reason }),
};
