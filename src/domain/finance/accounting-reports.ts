import { isoDateSchema } from '../core/common';
import { coercedNumber, coercedWholeNumber, id, queryFlag, schema } from '../core/common/schema';
import { z } from '../core/common/zod';
import { calendarYear } from './field-rules';

/** The days of a journal book or an income statement. */
export const accountingRangeQuerySchema = schema(() =>
  z.object({ dateFrom: isoDateSchema, dateTo: isoDateSchema }),
);
export type AccountingRangeQuery = z.input<typeof accountingRangeQuerySchema>;

export const trialBalanceQuerySchema = schema(() =>
  z.object({
    ...accountingRangeQuerySchema.shape,
    /** Accounts down to this level of their code: 1 for main accounts only, 0 for all. */
    level: coercedWholeNumber().min(0).max(5).default(0),
    /** Also shows accounts without movement. */
    includeZero: queryFlag(),
  }),
);
export type TrialBalanceQuery = z.input<typeof trialBalanceQuerySchema>;

export const ledgerQuerySchema = schema(() =>
  z.object({ ...accountingRangeQuerySchema.shape, ledgerAccountId: id() }),
);
export type LedgerQuery = z.input<typeof ledgerQuerySchema>;

export const balanceSheetQuerySchema = schema(() => z.object({ date: isoDateSchema }));
export type BalanceSheetQuery = z.input<typeof balanceSheetQuerySchema>;

/** The monthly notifications of purchases (Ba) and sales (Bs). */
export const baBsQuerySchema = schema(() =>
  z.object({
    year: calendarYear(),
    month: coercedWholeNumber().min(1).max(12),
    /** The lira amount without VAT from which a party is reported. */
    threshold: coercedNumber().min(0).default(5000),
  }),
);
export type BaBsQuery = z.input<typeof baBsQuerySchema>;
