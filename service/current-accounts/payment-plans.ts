/*
 * Splits a debt into dated instalments, takes payments against them and reports how far each plan
 * has come. A plan stores its instalments and which cash transaction went to which of them; paid
 * amounts, statuses and totals are worked out from these and from the cash records at every read.
 * A cash transaction that is reversed therefore opens its instalment again without any write to
 * the plan. Paying runs from the check for approval to the cash booking and ends with the update
 * of the plan.
 */
import { randomUUID } from 'node:crypto';
import type { z } from 'zod';
import {
  cancelPaymentPlanRequestSchema,
  createPaymentPlanRequestSchema,
  type DecimalString,
  type InstallmentStatus,
  type PaymentPlanStatus,
  paymentPlanListQuerySchema,
  payPaymentPlanRequestSchema,
  spreadPayments,
  updateInstallmentRequestSchema,
} from '@/domain';
import { sum, turkishDay } from '@/lib';
import { doOrHold, heldPayment } from '../approvals/approvals';
import { isCashReversed, settle } from '../finance/cash';
import { conflict, invalid } from '../http';
import type { CompanyRecords } from '../records';
import { resource } from '../resource';
import { get, type MemberContext, patch, post, requireMember } from '../route';
import { notFound, now, type Stored } from '../store';

type PlanRequest = z.output<typeof createPaymentPlanRequestSchema>;

/** The down payment is number 0. */
type Installment = {
  id: string;
  sequence: number;
  dueDate: string;
  amount: DecimalString;
  note?: string | null;
};

/**
 * What was asked for, with the instalments replaced by ones that carry an id and a number. Status
 * and totals are not kept here, as planCard works them out.
 */
export type PaymentPlan = Omit<PlanRequest, 'installments'> & {
  planNumber: string;
  isCancelled: boolean;
  currency: string;
  installments: Installment[];
  /** Which part of a cash transaction went to which instalment. */
  payments: { cashTransactionId: string; installmentId: string; amount: number }[];
};

/**
 * Builds the record and returns it without writing anything. The currency is taken from the
 * account and not from the request.
 */
export function startPlan(records: CompanyRecords, { installments, ...request }: PlanRequest): PaymentPlan {
  const { downPayment, downPaymentDate, currentAccountId } = request;
  // A down payment without a day of its own is due today, by the Turkish calendar.
  const dueDate = downPaymentDate ?? turkishDay(now());
  // The down payment becomes an instalment like the others, so that paying, summing and overdue
  // checks need no special case. If it is zero, the list starts with number 1.
  const first =
    Number(downPayment) > 0 ? [{ id: randomUUID(), sequence: 0, dueDate, amount: downPayment }] : [];
  // Payments point to instalments by id, so each gets one here. Numbers start at 1 because 0
  // belongs to the down payment.
  const rest = installments.map((installment, index) => ({
    ...installment,
    id: randomUUID(),
    sequence: index + 1,
  }));
  return {
    ...request,
    planNumber: `PLN${String(records.paymentPlans.all().length + 1).padStart(6, '0')}`,
    isCancelled: false,
    currency: records.currentAccounts.get(currentAccountId).currency,
    installments: [...first, ...rest],
    payments: [],
  };
}

/**
 * The order of the checks decides. What was paid stays PAID in a cancelled plan, and an instalment
 * of 100 with 40 paid is OVERDUE, not PARTIAL, once its day has passed.
 */
function statusOf(
  plan: PaymentPlan,
  { dueDate }: Installment,
  paid: number,
  remaining: number,
): InstallmentStatus {
  // Amounts are subtracted as floating-point numbers, so less than half a cent counts as nothing
  // left. A missing cent still keeps the instalment open.
  if (remaining < 0.005) return 'PAID';
  if (plan.isCancelled) return 'CANCELLED';
  // Days are compared as text. An instalment due today is not overdue yet.
  if (dueDate < turkishDay(now())) return 'OVERDUE';
  return paid > 0 ? 'PARTIAL' : 'PENDING';
}

/** The instalments with what has been paid of them. */
export const installmentsOf = (records: CompanyRecords, plan: PaymentPlan) =>
  plan.installments.map((installment) => {
    // A reversed payment stays in the list, marked as such, but counts as 0. With 200 and a
    // reversed 300 paid on an instalment of 500, 200 is paid and 300 remains.
    const payments = plan.payments
      .filter(({ installmentId }) => installmentId === installment.id)
      .map((payment) => ({ ...payment, reversed: isCashReversed(records, payment.cashTransactionId) }));
    const paid = sum(payments.map(({ amount, reversed }) => (reversed ? 0 : amount)));
    const remaining = Number(installment.amount) - paid;
    return {
      ...installment,
      paidAmount: paid.toFixed(2),
      remaining: remaining.toFixed(2),
      status: statusOf(plan, installment, paid, remaining),
      payments: payments.map(({ cashTransactionId: id, amount, reversed }) => {
        // Day and document number are read from the cash transaction; the plan holds only its id.
        const { transactionDate: date, documentNumber } = records.cashTransactions.get(id);
        return { id, date, documentNumber, amount: amount.toFixed(2), reversed };
      }),
    };
  });

const isOpen = ({ status }: { status: InstallmentStatus }) => status !== 'PAID' && status !== 'CANCELLED';

/** A plan is completed once all of it is paid, and open again when a payment is taken back. */
function planStatusOf(records: CompanyRecords, plan: PaymentPlan): PaymentPlanStatus {
  // Must come first: in a cancelled plan no instalment counts as open, so the next line would call
  // it COMPLETED.
  if (plan.isCancelled) return 'CANCELLED';
  return installmentsOf(records, plan).some(isOpen) ? 'ACTIVE' : 'COMPLETED';
}

/** What will be paid for a plan once somebody has approved it. */
const awaitedPayments = ({ approvalRequests }: CompanyRecords, { id }: Stored<PaymentPlan>) =>
  approvalRequests
    .with('status', 'PENDING')
    .flatMap(({ amount, plan }) => (plan?.id === id ? { amount, installmentId: plan.installmentId } : []));

/**
 * Works out all that is shown of a plan. It asks for nothing but the records, so that the summary
 * can use it too.
 */
function planCard(plan: Stored<PaymentPlan>, { records }: Pick<MemberContext, 'records'>) {
  const { currentAccountId, principalAmount } = plan;
  const installments = installmentsOf(records, plan);
  // The first of these gives the next due day and amount. Filtering makes a new array, so sorting
  // it leaves the instalments above in the order of the plan.
  const open = installments.filter(isOpen).sort((a, b) => (a.dueDate < b.dueDate ? -1 : 1));
  const overdue = open.filter(({ status }) => status === 'OVERDUE');
  // Includes the down payment. What exceeds the principal is shown as interest: 200 down and five
  // times 180 make 1100, which is 100 of interest on a principal of 1000.
  const total = sum(installments.map(({ amount }) => Number(amount)));
  const paid = sum(installments.map(({ paidAmount }) => Number(paidAmount)));
  // Payments waiting for approval are shown beside their instalments but are not part of the paid
  // amount.
  const awaited = spreadPayments(open, awaitedPayments(records, plan));
  return {
    ...plan,
    status: planStatusOf(records, plan),
    currentAccount: { name: records.currentAccounts.get(currentAccountId).name },
    installments: installments.map((one) => ({
      ...one,
      awaitedPayment: awaited.get(one.id)?.toFixed(2) ?? null,
    })),
    totalAmount: total.toFixed(2),
    interestAmount: (total - Number(principalAmount)).toFixed(2),
    paidAmount: paid.toFixed(2),
    remainingAmount: (total - paid).toFixed(2),
    overdueAmount: sum(overdue.map(({ remaining }) => Number(remaining))).toFixed(2),
    overdueCount: overdue.length,
    paidInstallmentCount: installments.filter(({ status }) => status === 'PAID').length,
    installmentCount: installments.length,
    nextDueDate: open[0]?.dueDate ?? null,
    nextDueAmount: open[0]?.remaining ?? null,
  };
}

/**
 * Adds up active plans in TRY only, since amounts in different currencies cannot be summed.
 */
function summary({ records }: MemberContext) {
  const plans = records.paymentPlans
    .all()
    .map((plan) => planCard(plan, { records }))
    .filter(({ status, currency }) => status === 'ACTIVE' && currency === 'TRY');
  const totals = (side: PaymentPlan['direction']) => {
    const of = (name: 'remainingAmount' | 'overdueAmount') =>
      sum(plans.flatMap((plan) => (plan.direction === side ? Number(plan[name]) : []))).toFixed(2);
    return { remaining: of('remainingAmount'), overdue: of('overdueAmount') };
  };
  return { currency: 'TRY', receivable: totals('RECEIVABLE'), payable: totals('PAYABLE') };
}

/**
 * Shared by paying, changing an instalment and cancelling. A plan that is cancelled or fully paid
 * is refused with a conflict.
 */
function activePlan({ records, param }: MemberContext) {
  const plan = records.paymentPlans.get(param('id'));
  if (planStatusOf(records, plan) !== 'ACTIVE') throw conflict('Bu plan artık açık değil.');
  return plan;
}

type PlanPayment = z.output<typeof payPaymentPlanRequestSchema>;

/**
 * The cash transaction for a payment. The approval check and the booking both build it here, so
 * they judge and book the same thing. The instalment is left out, as it matters to the plan only.
 */
const paymentOf = (
  { currentAccountId, direction, planNumber }: PaymentPlan,
  { installmentId: _, description, ...payment }: PlanPayment,
) => ({
  ...payment,
  currentAccountId,
  type: direction === 'RECEIVABLE' ? ('COLLECTION' as const) : ('PAYMENT' as const),
  description: description ?? `${planNumber} taksiti`,
});

export function payPlan(records: CompanyRecords, plan: Stored<PaymentPlan>, payment: PlanPayment) {
  const parts = [...spreadPayments(installmentsOf(records, plan).filter(isOpen), [payment])];
  // What found no place in the open instalments is too much: with 300 open, a payment of 350
  // leaves 50 and is refused. This has to come before the booking, or a refused payment would
  // leave a cash transaction behind.
  if (Number(payment.amount) - sum(parts.map(([, amount]) => amount)) >= 0.005) {
    throw invalid('Tutar, planın kalan borcundan fazla olamaz.');
  }
  // Cash is booked first because its id goes into every part. One transaction that covers two
  // instalments gives two entries with the same id.
  const { id: cashTransactionId } = settle(records, paymentOf(plan, payment));
  const paid = parts.map(([installmentId, amount]) => ({ installmentId, amount, cashTransactionId }));
  const payments = [...plan.payments, ...paid];
  return records.paymentPlans.update(plan.id, { payments });
}

const path = 'current-account-payment-plans';

export const paymentPlanRoutes = [
  ...resource(path, {
    collection: ({ paymentPlans }) => paymentPlans,
    view: planCard,
    can: { read: 'cash.view', write: 'cash.transact' },
    query: paymentPlanListQuerySchema,
    filters: {
      // OVERDUE is no status of a plan. Asking for it finds active plans with at least one overdue
      // instalment; these are also found under ACTIVE.
      status: ({ status, overdueCount }, asked) =>
        asked === 'OVERDUE' ? status === 'ACTIVE' && overdueCount > 0 : status === asked,
    },
    create: ({ records, body }) => startPlan(records, body(createPaymentPlanRequestSchema)),
  }),
  get(`${path}/summary`, requireMember('cash.view'), summary),
  post(`${path}/:id/pay`, requireMember('cash.transact'), (context) => {
    const { records } = context;
    const plan = activePlan(context);
    const request = context.body(payPaymentPlanRequestSchema);
    const { installmentId } = request;
    const held = heldPayment(records, paymentOf(plan, request), { id: plan.id, installmentId });
    // The payment is passed as a function, so payPlan books nothing until doOrHold calls it.
    return doOrHold(held, () => payPlan(records, plan, request));
  }),
  patch(`${path}/:id/installments/:installmentId`, requireMember('cash.transact'), (context) => {
    const plan = activePlan(context);
    const changes = context.body(updateInstallmentRequestSchema);
    // A stored instalment has no status, so it is looked up among the worked-out ones.
    const changed = installmentsOf(context.records, plan).find(
      ({ id }) => id === context.param('installmentId'),
    );
    if (!changed) throw notFound();
    if (changed.status === 'PAID') throw conflict('Ödenmiş taksit değiştirilemez.');
    // Starts from the stored instalments, so that paid amounts and statuses do not get written
    // into the plan.
    const installments = plan.installments.map((one) =>
      one.id === changed.id ? { ...one, ...changes } : one,
    );
    return context.records.paymentPlans.update(plan.id, { installments });
  }),
  post(`${path}/:id/cancel`, requireMember('cash.transact'), (context) => {
    // The body is checked, but nothing of it is kept. Cancelling sets a flag and leaves
    // instalments and payments as they are.
    context.body(cancelPaymentPlanRequestSchema);
    return context.records.paymentPlans.update(activePlan(context).id, { isCancelled: true });
  }),
];
