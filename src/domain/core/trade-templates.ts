import { id, schema } from './common/schema';
import { z } from './common/zod';

/** A line as it was typed: quantities, prices and rates are checked when a document uses them. */
export const tradeTemplateLineSchema = schema(() =>
  z.object({
    productId: id().nullish(),
    productVariantId: id().nullish(),
    description: z.string().trim().max(500),
    quantity: z.string().trim().max(30),
    unitId: id().nullish(),
    unitPrice: z.string().trim().max(30),
    discountRate: z.string().trim().max(10).optional(),
    taxRate: z.string().trim().max(10).optional(),
  }),
);

export const upsertTradeTemplateRequestSchema = schema(() =>
  z.object({
    name: z.string().trim().min(1, 'Şablon adı zorunludur.').max(120),
    kind: z.string().trim().min(1).max(40),
    currentAccountId: id().nullish(),
    notes: z.string().trim().max(1000).nullish(),
    lines: z.array(tradeTemplateLineSchema).min(1, 'Şablonda en az bir satır olmalı.').max(300),
  }),
);

export type TradeTemplateLine = z.input<typeof tradeTemplateLineSchema>;
export type UpsertTradeTemplateRequest = z.input<typeof upsertTradeTemplateRequestSchema>;
