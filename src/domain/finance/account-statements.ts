import { isoDateSchema, paginationQuerySchema } from '../core/common';
import { id, schema } from '../core/common/schema';
import { optionalText } from '../core/common/texts';
import { z } from '../core/common/zod';
import { currentAccountTransactionTypeSchema } from './account-transactions';
import { currentAccountTypeSchema } from './current-accounts';
import { AGING_BUCKET_LABELS } from './open-invoices';

/** The transactions of one account, page by page. */
export const currentAccountStatementQuerySchema = schema(() =>
  z.object({
    ...paginationQuerySchema.shape,
    dateFrom: z.string().trim().optional(),
    dateTo: z.string().trim().optional(),
    type: currentAccountTransactionTypeSchema.optional(),
  }),
);
export type CurrentAccountStatementQuery = z.input<typeof currentAccountStatementQuerySchema>;

/** What every account brought into a period, moved in it and left with. */
export const accountSummaryListQuerySchema = schema(() =>
  z.object({
    ...paginationQuerySchema.shape,
    dateFrom: isoDateSchema.optional(),
    dateTo: isoDateSchema.optional(),
    type: currentAccountTypeSchema.optional(),
    groupId: id().optional(),
    /** OPEN: with a balance; MOVED: with transactions in the period. */
    balance: z.enum(['ALL', 'OPEN', 'DEBTOR', 'CREDITOR', 'MOVED']).default('ALL'),
    sortBy: z.enum(['name', 'code', 'closing', 'debit', 'credit']).default('name'),
  }),
);
export type AccountSummaryListQuery = z.input<typeof accountSummaryListQuerySchema>;

/** One account's statement over a period, with its aging, open invoices and next instalments. */
export const accountStatementQuerySchema = schema(() =>
  z.object({
    dateFrom: isoDateSchema.optional(),
    dateTo: isoDateSchema.optional(),
    /** Leaves out reversed transactions together with their reversals. */
    hideReversed: z.enum(['true', 'false']).default('false'),
  }),
);
export type AccountStatementQuery = z.input<typeof accountStatementQuerySchema>;

/** The aging of a statement shows the buckets of the open invoices. */
export const AGING_LABELS = AGING_BUCKET_LABELS;

/** A confirmation of the balance that the company sends to an account. */
export const reconciliationStatusSchema = schema(() => z.enum(['DRAFT', 'SENT', 'CANCELLED']));
export type ReconciliationStatus = z.infer<typeof reconciliationStatusSchema>;

export const createReconciliationRequestSchema = schema(() =>
  z.object({
    periodStart: z.string().trim(),
    periodEnd: z.string().trim(),
    note: optionalText(1000),
  }),
);
export type CreateReconciliationRequest = z.input<typeof createReconciliationRequestSchema>;
