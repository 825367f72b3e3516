/*
 * Describes payment plans as the service sends them and wraps the requests that read and change
 * them. The reads return queries, which a caller fetches or passes to useQuery, while the writes
 * send their request when called. A plan comes in two shapes, a list row with counts and a full
 * plan with its instalments and their payments, built on a common head.
 */
import { apiPath, createQueries, createWrites, type ListFilters } from '@/data';
import type {
  CreatePaymentPlanRequest,
  DecimalString,
  InstallmentStatus,
  PaymentPlanDirection,
  PaymentPlanListQuery,
  PaymentPlanStatus,
  PayPaymentPlanRequest,
  UpdateInstallmentRequest,
} from '@/domain';

type PlanTotals = { remaining: DecimalString; overdue: DecimalString };

/**
 * Both directions are summed up in the one currency given here.
 */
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
  nextDueAmount?: DecimalString;
};

/**
 * Carries counts and the next due date where the full plan has the instalments themselves.
 */
export type PaymentPlanListItem = PaymentPlanHead & {
  id: string;
  paidInstallmentCount: number;
  installmentCount: number;
  nextDueDate?: string;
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
  /** What will be paid of it once somebody has approved that; absent where the service doesn't tell. */
  awaitedPayment?: DecimalString;
  payments: PaymentPlanPayment[];
};

/**
 * Has no id of its own, unlike a list row. Whoever fetched the plan has to keep the id, which is
 * why the payment sheet takes planId beside the plan.
 */
export type PaymentPlan = PaymentPlanHead & {
  /** The surcharge for paying later, which the total includes. */
  interestAmount: DecimalString;
  paidAmount: DecimalString;
  overdueAmount: DecimalString;
  installments: PaymentPlanInstallment[];
};

const { get, list } = createQueries('finance:accounts:');
const { post, patch } = createWrites('finance:');

export const paymentPlans = {
  list: (query: ListFilters<PaymentPlanListQuery>) =>
    list<PaymentPlanListItem>('current-account-payment-plans', { query }),
  summary: () => get<PaymentPlanSummary>('current-account-payment-plans/summary'),
  get: (id: string) => get<PaymentPlan>(apiPath`current-account-payment-plans/${id}`),
  // Answers with just the new plan's id; the plan itself has to be read with get.
  create: (body: CreatePaymentPlanRequest) => post<{ id: string }>('current-account-payment-plans', body),
  // The body may name an instalment to be paid first. The payment may also be held for an
  // approval, which the payment sheet finds out through takeOrHold.
  pay: (id: string, body: PayPaymentPlanRequest) =>
    post(apiPath`current-account-payment-plans/${id}/pay`, body),
  // The first id is the plan's and the second the instalment's; both are strings, so the compiler
  // won't notice a swap.
  updateInstallment: (id: string, installmentId: string, body: UpdateInstallmentRequest) =>
    patch(apiPath`current-account-payment-plans/${id}/installments/${installmentId}`, body),
  cancel: (id: string, reason: string) =>
    post(apiPath`current-account-payment-plans/${id}/cancel`, { reason }),
};
