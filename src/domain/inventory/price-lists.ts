import { type DecimalString, moneyAmountSchema, positiveQuantitySchema } from '../core/common';
import { coercedWholeNumber, id, partialOf, schema } from '../core/common/schema';
import { currencyText, requiredText } from '../core/common/texts';
import { z } from '../core/common/zod';

/** The company's sale price levels. Level 1 is a product's default sale price. */
export const PRICE_LEVELS = [1, 2, 3] as const;
export type PriceLevel = (typeof PRICE_LEVELS)[number];

/** In level order, until the company names its levels. */
export const DEFAULT_PRICE_LEVEL_NAMES = ['Fiyat 1', 'Fiyat 2', 'Fiyat 3'] as const;

export const priceLevelNamesSchema = schema(() => {
  const name = z.string().trim().min(1).max(40);
  return z.object({ names: z.tuple([name, name, name]) });
});
export type PriceLevelNamesRequest = z.input<typeof priceLevelNamesSchema>;

type LevelPrices = {
  defaultSalePrice?: DecimalString | null;
  salePrice2?: DecimalString | null;
  salePrice3?: DecimalString | null;
};

/** The sale price of a level; a level without a price of its own has the default one. */
export function productPriceForLevel(product: LevelPrices, level: number) {
  const own = level === 2 ? product.salePrice2 : level === 3 ? product.salePrice3 : null;
  return own ?? product.defaultSalePrice;
}

export const priceListTypeSchema = schema(() => z.enum(['PURCHASE', 'SALES']));
export type PriceListType = z.infer<typeof priceListTypeSchema>;

export const createPriceListRequestSchema = schema(() =>
  z.object({
    name: requiredText(150),
    type: priceListTypeSchema,
    currency: currencyText().default('TRY'),
    isTaxInclusive: z.boolean().default(false),
    /** The customer group that the list is for. */
    currentAccountGroupId: id().nullish(),
    startDate: z.string().trim().optional(),
    endDate: z.string().trim().optional(),
    priority: coercedWholeNumber().min(0).max(100_000).default(100),
    isActive: z.boolean().default(true),
  }),
);
export type CreatePriceListRequest = z.input<typeof createPriceListRequestSchema>;

export const updatePriceListRequestSchema = schema(() => partialOf(createPriceListRequestSchema));
export type UpdatePriceListRequest = z.input<typeof updatePriceListRequestSchema>;

export const upsertPriceListItemRequestSchema = schema(() =>
  z.object({
    productId: id(),
    productVariantId: id().optional(),
    unitId: id(),
    minQuantity: positiveQuantitySchema.default('1'),
    price: moneyAmountSchema,
    isActive: z.boolean().default(true),
  }),
);
export type UpsertPriceListItemRequest = z.input<typeof upsertPriceListItemRequestSchema>;

/** Asks for the price that applies to one sale or purchase. */
export const effectivePriceQuerySchema = schema(() =>
  z.object({
    productId: id(),
    productVariantId: id().optional(),
    type: priceListTypeSchema,
    quantity: positiveQuantitySchema.default('1'),
    currentAccountGroupId: id().optional(),
    currentAccountId: id().optional(),
    date: z.string().trim().optional(),
  }),
);
export type EffectivePriceQuery = z.input<typeof effectivePriceQuerySchema>;
