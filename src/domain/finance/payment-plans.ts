import { addDays, addMonths, isCalendarDay, roundHalfUp } from '@/lib';
import { type DecimalString, isoDateSchema, moneyAmountSchema, paginationQuerySchema } from '../core/common';
import { labelled } from '../core/common/open-table';
import { id, schema } from '../core/common/schema';
import { cancelReason, nullableText, optionalText } from '../core/common/texts';
import { z } from '../core/common/zod';
import { positiveMoney } from './field-rules';
import { paymentChannelSchema } from './trade-documents';

export const PAYMENT_PLAN_FREQUENCIES = [
  'WEEKLY',
  'BIWEEKLY',
  'MONTHLY',
  'BIMONTHLY',
  'QUARTERLY',
  'CUSTOM',
] as const;
export type PaymentPlanFrequency = (typeof PAYMENT_PLAN_FREQUENCIES)[number];

export const PAYMENT_PLAN_FREQUENCY_LABELS = labelled<PaymentPlanFrequency>({
  WEEKLY: 'Haftalık',
  BIWEEKLY: '2 haftada bir',
  MONTHLY: 'Aylık',
  BIMONTHLY: '2 ayda bir',
  QUARTERLY: '3 ayda bir',
  CUSTOM: 'Serbest (elle)',
});

const planDirections = ['RECEIVABLE', 'PAYABLE'] as const;
export type PaymentPlanDirection = (typeof planDirections)[number];

export const PAYMENT_PLAN_DIRECTION_LABELS = labelled<PaymentPlanDirection>({
  RECEIVABLE: 'Tahsilat planı',
  PAYABLE: 'Ödeme planı',
});

const planStatuses = ['ACTIVE', 'COMPLETED', 'CANCELLED'] as const;
export type PaymentPlanStatus = (typeof planStatuses)[number];

export const PAYMENT_PLAN_STATUS_LABELS = labelled<PaymentPlanStatus>({
  ACTIVE: 'Devam ediyor',
  COMPLETED: 'Tamamlandı',
  CANCELLED: 'İptal',
});

export type InstallmentStatus = 'PENDING' | 'PARTIAL' | 'PAID' | 'OVERDUE' | 'CANCELLED';

export const INSTALLMENT_STATUS_LABELS = labelled<InstallmentStatus>({
  PENDING: 'Bekliyor',
  PARTIAL: 'Kısmi ödendi',
  PAID: 'Ödendi',
  OVERDUE: 'Gecikti',
  CANCELLED: 'İptal',
});

export type InstallmentScheduleInput = {
  /** What is to be paid in all, the down payment included and the surcharge not. */
  principal: number;
  downPayment: number;
  count: number;
  /** The surcharge for paying later, in percent a month. */
  monthlyRate: number;
  frequency: PaymentPlanFrequency;
  /** "YYYY-MM-DD" */
  firstDueDate: string;
};

export type InstallmentScheduleRow = {
  dueDate: string;
  amount: number;
};

export type InstallmentSchedule = {
  /** What the down payment leaves. */
  financed: number;
  /** The surcharge on it. */
  interest: number;
  /** Both, and the down payment. */
  total: number;
  /** In the order of their due dates, without the down payment. */
  installments: InstallmentScheduleRow[];
};

/** The months that a period counts for the surcharge. Due dates follow them unless days are given. */
const periods: Record<PaymentPlanFrequency, { months: number; days?: number }> = {
  WEEKLY: { months: 0.25, days: 7 },
  BIWEEKLY: { months: 0.5, days: 14 },
  MONTHLY: { months: 1 },
  BIMONTHLY: { months: 2 },
  QUARTERLY: { months: 3 },
  CUSTOM: { months: 1 },
};

/**
 * The due date of the instalment at `index`, from 0. It is counted from the first one, so that
 * a plan that begins on the 31st returns to it after a short month.
 */
export function installmentDueDate(first: string, frequency: PaymentPlanFrequency, index: number): string {
  const { months, days } = periods[frequency];
  return days === undefined ? addMonths(first, months * index) : addDays(first, days * index);
}

/**
 * Spreads an amount over equal instalments with simple interest. The last one takes the cents
 * that the division leaves. While `firstDueDate` is no date yet, there are no instalments.
 */
export function buildInstallmentSchedule(input: InstallmentScheduleInput): InstallmentSchedule {
  const { principal, downPayment, monthlyRate, frequency, firstDueDate } = input;
  const count = Math.max(1, Math.trunc(input.count));
  const financed = roundHalfUp(Math.max(principal - downPayment, 0));
  const months = periods[frequency].months * count;
  const interest = roundHalfUp((financed * monthlyRate * months) / 100);

  // Whole cents: dividing the amount itself could land just below a cent and lose it.
  const cents = Math.round((financed + interest) * 100);
  const regular = Math.floor(cents / count);
  const last = cents - regular * (count - 1);

  return {
    financed,
    interest,
    total: roundHalfUp(cents / 100 + downPayment),
    installments: isCalendarDay(firstDueDate)
      ? Array.from({ length: count }, (_, index) => ({
          dueDate: installmentDueDate(firstDueDate, frequency, index),
          amount: (index === count - 1 ? last : regular) / 100,
        }))
      : [],
  };
}

type OpenInstallment = { id: string; dueDate: string; remaining: DecimalString };

/** What payments settle of each instalment, by its id: of the one that they name, and then of those due next. */
export function spreadPayments(
  installments: readonly OpenInstallment[],
  payments: readonly { amount: DecimalString; installmentId?: string }[],
): Map<string, number> {
  const settled = new Map<string, number>();
  for (const { amount, installmentId } of payments) {
    const isNamed = ({ id }: OpenInstallment) => Number(id === installmentId);
    const inOrder = [...installments].sort(
      (a, b) => isNamed(b) - isNamed(a) || (a.dueDate < b.dueDate ? -1 : 1),
    );
    let left = Number(amount);
    for (const { id, remaining } of inOrder) {
      const before = settled.get(id) ?? 0;
      const part = Math.min(left, roundHalfUp(Number(remaining) - before));
      if (part <= 0) continue;
      settled.set(id, roundHalfUp(before + part));
      left = roundHalfUp(left - part);
    }
  }
  return settled;
}

export const paymentPlanInstallmentInputSchema = schema(() =>
  z.object({
    dueDate: isoDateSchema,
    amount: positiveMoney(),
    note: optionalText(255),
  }),
);
export type PaymentPlanInstallmentInput = z.input<typeof paymentPlanInstallmentInputSchema>;

export const createPaymentPlanRequestSchema = schema(() =>
  z.object({
    currentAccountId: id(),
    direction: z.enum(planDirections),
    title: z.string().trim().min(2, 'Plan adı en az 2 karakter olmalıdır.').max(150),
    principalAmount: positiveMoney(),
    downPayment: moneyAmountSchema.default('0'),
    downPaymentDate: isoDateSchema.optional(),
    /** Percent a month. */
    interestRate: z
      .string()
      .trim()
      .regex(/^\d{1,3}(\.\d{1,4})?$/, 'Vade farkı oranı geçersiz.')
      .default('0'),
    frequency: z.enum(PAYMENT_PLAN_FREQUENCIES),
    installments: z
      .array(paymentPlanInstallmentInputSchema)
      .min(1, 'En az bir taksit olmalıdır.')
      .max(120, 'En fazla 120 taksit.'),
    tradeDocumentId: id().optional(),
    notes: optionalText(2000),
  }),
);
export type CreatePaymentPlanRequest = z.input<typeof createPaymentPlanRequestSchema>;

export const updateInstallmentRequestSchema = schema(() =>
  z.object({
    dueDate: isoDateSchema.optional(),
    amount: positiveMoney().optional(),
    note: nullableText(255),
  }),
);
export type UpdateInstallmentRequest = z.input<typeof updateInstallmentRequestSchema>;

/** A collection or payment against a plan. */
export const payPaymentPlanRequestSchema = schema(() =>
  z.object({
    cashAccountId: id(),
    amount: positiveMoney(),
    transactionDate: isoDateSchema,
    channel: paymentChannelSchema.optional(),
    /** Paid first; what is left over goes to the open instalments that are due next. */
    installmentId: id().optional(),
    description: optionalText(300),
  }),
);
export type PayPaymentPlanRequest = z.input<typeof payPaymentPlanRequestSchema>;

export const cancelPaymentPlanRequestSchema = schema(() =>
  z.object({
    reason: cancelReason(),
  }),
);
export type CancelPaymentPlanRequest = z.input<typeof cancelPaymentPlanRequestSchema>;

export const paymentPlanListQuerySchema = schema(() =>
  z.object({
    ...paginationQuerySchema.shape,
    direction: z.enum(planDirections).optional(),
    /** OVERDUE: the active plans that are behind. */
    status: z.enum([...planStatuses, 'OVERDUE']).optional(),
    currentAccountId: id().optional(),
  }),
);
export type PaymentPlanListQuery = z.input<typeof paymentPlanListQuerySchema>;
