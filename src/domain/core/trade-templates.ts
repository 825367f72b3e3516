/*
 * Checks the request that saves a reusable trade document template: a head with name, kind,
 * account and notes, and the lines below it. The line schema is built first, as the request schema
 * nests it in its array, so a bad line fails the whole request. Texts are trimmed before their
 * lengths are measured.
 */
import { id, schema } from './common/schema';
import { nullableText, optionalText } from './common/texts';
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
    discountRate: optionalText(10),
    taxRate: optionalText(10),
  }),
);
/**
 * The shape before parsing, so ids may be left out or null and the texts may still carry outer
 * spaces.
 */
export type TradeTemplateLine = z.input<typeof tradeTemplateLineSchema>;

/**
 * Trimming runs before the minimum, so a name of three spaces becomes empty and fails with its
 * message. A template holds 1 to 300 lines. The kind is free text of 1 to 40 characters here, so a
 * misspelt one passes this schema. A line may leave both product ids out and have an empty
 * description or quantity, as those texts have an upper limit but no lower one.
 */
export const upsertTradeTemplateRequestSchema = schema(() =>
  z.object({
    name: z.string().trim().min(1, 'Şablon adı zorunludur.').max(120),
    kind: z.string().trim().min(1).max(40),
    currentAccountId: id().nullish(),
    notes: nullableText(1000),
    lines: z.array(tradeTemplateLineSchema).min(1, 'Şablonda en az bir satır olmalı.').max(300),
  }),
);
/**
 * Taken from the schema, so a field added there reaches callers without a second edit here.
 */
export type UpsertTradeTemplateRequest = z.input<typeof upsertTradeTemplateRequestSchema>;
