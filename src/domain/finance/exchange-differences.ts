import { roundHalfUp } from '@/lib';
import { isoDateSchema, percentageSchema } from '../core/common';
import { id, queryFlag, schema } from '../core/common/schema';
import { z } from '../core/common/zod';

/** Collections against sales invoices, or payments against purchase invoices. */
export const EXCHANGE_DIFFERENCE_SIDES = ['SALES', 'PURCHASE'] as const;
export type ExchangeDifferenceSide = (typeof EXCHANGE_DIFFERENCE_SIDES)[number];

export const exchangeDifferenceQuerySchema = schema(() =>
  z.object({
    side: z.enum(EXCHANGE_DIFFERENCE_SIDES).default('SALES'),
    dateFrom: isoDateSchema,
    dateTo: isoDateSchema,
    currentAccountId: id().optional(),
    includeProcessed: queryFlag(),
  }),
);
export type ExchangeDifferenceQuery = z.input<typeof exchangeDifferenceQuerySchema>;

export const createExchangeDifferenceSchema = schema(() =>
  z.object({
    side: z.enum(EXCHANGE_DIFFERENCE_SIDES),
    cashTransactionIds: z.array(id()).min(1, 'En az bir satır seçin.').max(200),
    taxRate: percentageSchema.default(20),
    /** Whether the difference already holds the VAT. */
    taxIncluded: z.boolean().default(true),
    documentDate: isoDateSchema.optional(),
  }),
);
export type CreateExchangeDifference = z.input<typeof createExchangeDifferenceSchema>;

/**
 * What a lira payment gains (or loses, when negative) against an invoice in foreign currency
 * because the rate moved between the two days; 0 when a rate is missing.
 */
export function exchangeDifference(amount: number, oldRate: number, newRate: number): number {
  if (!(oldRate > 0 && newRate > 0)) return 0;
  return roundHalfUp(amount * (newRate / oldRate - 1));
}
