/*
 * Checks the requests that create and update a recurring invoice schedule. Both spread the same
 * fields and end with the same date rule, and differ in one field: creating names the template
 * document, updating says whether the schedule is active.
 */
import { isoDateSchema } from '../core/common';
import { labelled } from '../core/common/open-table';
import { id, schema, wholeNumber } from '../core/common/schema';
import { z } from '../core/common/zod';

export const recurringFrequencySchema = schema(() => z.enum(['WEEKLY', 'MONTHLY', 'QUARTERLY', 'YEARLY']));
export type RecurringFrequency = z.infer<typeof recurringFrequencySchema>;

export const RECURRING_FREQUENCY_LABELS = labelled<RecurringFrequency>({
  WEEKLY: 'Haftalık',
  MONTHLY: 'Aylık',
  QUARTERLY: '3 ayda bir',
  YEARLY: 'Yıllık',
});

/**
 * Both schemas call this, so a field added here is accepted on create and on update. A `dueDays`
 * of 0 is valid and differs from null, which sets no number.
 */
const scheduleFields = () => ({
  name: z.string().trim().min(2, 'Ad en az 2 karakter olmalıdır.').max(120),
  frequency: recurringFrequencySchema,
  nextRunDate: isoDateSchema,
  endDate: isoDateSchema.nullish(),
  /** Days from the date of each invoice to its due date. */
  dueDays: wholeNumber().min(0).max(365).nullish(),
});

/**
 * ISO dates sort as text in calendar order: "2025-02-28" is less than "2025-03-01" and fails. A
 * missing or null end passes as open.
 */
const endsInTime = ({ nextRunDate, endDate }: { nextRunDate: string; endDate?: string | null }) =>
  !endDate || endDate >= nextRunDate;
const endsTooEarly = { path: ['endDate'], error: 'Bitiş tarihi ilk fatura tarihinden önce olamaz.' };

export const createRecurringInvoiceRequestSchema = schema(() =>
  z
    .object({
      ...scheduleFields(),
      /** The trade document that every invoice copies. */
      templateDocumentId: id(),
    })
    .refine(endsInTime, endsTooEarly),
);
export type CreateRecurringInvoiceRequest = z.input<typeof createRecurringInvoiceRequestSchema>;

/** Carries the whole schedule; the template stays the one that it began with. */
export const updateRecurringInvoiceRequestSchema = schema(() =>
  z.object({ ...scheduleFields(), isActive: z.boolean() }).refine(endsInTime, endsTooEarly),
);
/**
 * `isActive` has no default, so an update without it is refused and can't switch a schedule on or
 * off by omission.
 */
export type UpdateRecurringInvoiceRequest = z.input<typeof updateRecurringInvoiceRequestSchema>;
