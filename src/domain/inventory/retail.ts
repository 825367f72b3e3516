import { isoDateSchema, moneyAmountSchema } from '../core/common';
import { positiveQuantityText } from '../core/common/decimals';
import { id, schema } from '../core/common/schema';
import { cancelReason, nullableText, optionalText } from '../core/common/texts';
import { z } from '../core/common/zod';

/** What the till books its sales to. Null clears a field. */
export const updateRetailSettingsRequestSchema = schema(() =>
  z.object({
    /** The current account of sales without a customer. */
    defaultCustomerId: id().nullish(),
    warehouseId: id().nullish(),
    cashAccountId: id().nullish(),
    /** The bank or card account that takes card payments. */
    cardAccountId: id().nullish(),
  }),
);
export type UpdateRetailSettingsRequest = z.input<typeof updateRetailSettingsRequestSchema>;

export const retailSaleLineInputSchema = schema(() =>
  z.object({
    productId: id(),
    productVariantId: id().optional(),
    quantity: positiveQuantityText(3),
    /** The service prices a line that has none. */
    unitPriceGross: moneyAmountSchema.optional(),
    discountRate: z
      .string()
      .trim()
      .regex(/^(\d{1,2}(\.\d{1,2})?|100(\.0{1,2})?)$/)
      .default('0'),
  }),
);

export const createRetailSaleRequestSchema = schema(() =>
  z.object({
    lines: z.array(retailSaleLineInputSchema).min(1, 'Sepet boş.').max(300),
    currentAccountId: id().nullish(),
    cashAmount: moneyAmountSchema.default('0'),
    cardAmount: moneyAmountSchema.default('0'),
    note: nullableText(500),
    applyCampaigns: z.boolean().default(false),
  }),
);
export type CreateRetailSaleRequest = z.input<typeof createRetailSaleRequestSchema>;

export const cancelRetailSaleRequestSchema = schema(() => z.object({ reason: cancelReason() }));
export type CancelRetailSaleRequest = z.input<typeof cancelRetailSaleRequestSchema>;

/** The end of a day, today's unless a date is given. */
export const retailDayQuerySchema = schema(() => z.object({ date: isoDateSchema.optional() }));
export type RetailDayQuery = z.input<typeof retailDayQuerySchema>;

export const retailProductQuerySchema = schema(() =>
  z.object({
    search: optionalText(100),
    barcode: optionalText(64),
  }),
);
export type RetailProductQuery = z.input<typeof retailProductQuerySchema>;
