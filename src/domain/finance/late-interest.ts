import { daysBetween, roundHalfUp, sum } from '@/lib';
import { isoDateSchema, percentageSchema } from '../core/common';
import { coercedNumber, coercedWholeNumber, id, schema } from '../core/common/schema';
import { z } from '../core/common/zod';

export const lateInterestQuerySchema = schema(() =>
  z.object({
    /** The day up to which interest runs. */
    asOf: isoDateSchema,
    /** Percent per month. */
    monthlyRate: coercedNumber().min(0.01, 'Faiz oranı girin.').max(50),
    /** Days after the due date that bear no interest. */
    graceDays: coercedWholeNumber().min(0).max(365).default(0),
    currentAccountId: id().optional(),
    minAmount: coercedNumber().min(0).default(1),
  }),
);
export type LateInterestQuery = z.input<typeof lateInterestQuerySchema>;

export const createLateInterestSchema = schema(() =>
  z.object({
    ...lateInterestQuerySchema.shape,
    /** The overdue invoices. */
    documentIds: z.array(id()).min(1, 'En az bir fatura seçin.').max(500),
    taxRate: percentageSchema.default(20),
    /** Whether the interest already holds the VAT. */
    taxIncluded: z.boolean().default(true),
    documentDate: isoDateSchema.optional(),
  }),
);
export type CreateLateInterest = z.input<typeof createLateInterestSchema>;

/** Balances up to half a cent count as paid. */
const paidUpTo = 0.005;

/**
 * Simple interest on the unpaid balance of an invoice, by months of 30 days. `days` counts the
 * days that bore interest. A payment stops the interest on its amount from its own day on.
 */
export function lateInterest(
  invoiceAmount: number,
  payments: readonly { date: string; amount: number }[],
  dueDate: string,
  asOf: string,
  monthlyRate: number,
): { interest: number; days: number } {
  const lastDay = daysBetween(dueDate, asOf);
  if (!(lastDay > 0 && monthlyRate > 0)) return { interest: 0, days: 0 };

  // Days are counted from the due date. A payment without a readable date matches neither filter.
  const dated = payments.map(({ date, amount }) => ({ day: daysBetween(dueDate, date), amount }));
  const paidInTime = dated.filter(({ day }) => day <= 0);
  const paidLate = dated.filter(({ day }) => day > 0 && day < lastDay).sort((a, b) => a.day - b.day);

  let balance = invoiceAmount - sum(paidInTime.map((payment) => payment.amount));
  let interest = 0;
  let days = 0;
  let reached = 0;
  for (const { day, amount } of [...paidLate, { day: lastDay, amount: 0 }]) {
    if (balance > paidUpTo) {
      interest += (balance * (monthlyRate / 100) * (day - reached)) / 30;
      days += day - reached;
    }
    reached = day;
    balance -= amount;
  }
  return { interest: roundHalfUp(interest), days };
}
