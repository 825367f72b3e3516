/*
 * Defines a bulk change of product prices, from the request that describes it to the new price of
 * a single product. The request schema fills in defaults and refuses combinations that make no
 * sense; computeBulkPrice applies the operation to the current or source price, rounds the result
 * and holds it at 0 or above. Null runs through the calculation as the mark of a missing price,
 * distinct from a price of 0. A new operation or rounding needs a label and a case in its switch
 * as well as its place in the list.
 */
import { roundHalfUp } from '@/lib';
import { labelled } from '../core/common/open-table';
import { coercedNumber, id, schema } from '../core/common/schema';
import { optionalText } from '../core/common/texts';
import { z } from '../core/common/zod';

/** The prices of a product card that can be changed in bulk. */
export const BULK_PRICE_FIELDS = ['PURCHASE', 'SALE1', 'SALE2', 'SALE3'] as const;
export type BulkPriceField = (typeof BULK_PRICE_FIELDS)[number];

export const BULK_PRICE_FIELD_LABELS = labelled<BulkPriceField>({
  PURCHASE: 'Alış fiyatı',
  SALE1: 'Satış fiyatı 1',
  SALE2: 'Satış fiyatı 2',
  SALE3: 'Satış fiyatı 3',
});

export const BULK_PRICE_OPERATIONS = ['PERCENT', 'AMOUNT', 'SET', 'FROM_FIELD'] as const;
export type BulkPriceOperation = (typeof BULK_PRICE_OPERATIONS)[number];

export const BULK_PRICE_OPERATION_LABELS = labelled<BulkPriceOperation>({
  PERCENT: 'Yüzde artır / azalt',
  AMOUNT: 'Tutar ekle / çıkar',
  SET: 'Sabit fiyat yap',
  FROM_FIELD: 'Başka fiyattan hesapla (kâr marjı / iskonto)',
});

export const BULK_PRICE_ROUNDINGS = ['NONE', 'CENT', 'INTEGER', 'HALF', 'X99', 'FIVE', 'TEN'] as const;
export type BulkPriceRounding = (typeof BULK_PRICE_ROUNDINGS)[number];

export const BULK_PRICE_ROUNDING_LABELS = labelled<BulkPriceRounding>({
  NONE: 'Yuvarlama yok (4 hane)',
  CENT: 'Kuruş (2 hane)',
  INTEGER: 'Tam sayı',
  HALF: '0,50 katı',
  X99: ',99 ile bitir',
  FIVE: '5 katı',
  TEN: '10 katı',
});

/** Selects the products that meet every condition given. */
export const bulkPriceFilterSchema = schema(() =>
  z.object({
    categoryId: id().optional(),
    includeSubcategories: z.boolean().default(true),
    brandId: id().optional(),
    tagId: id().optional(),
    supplierId: id().optional(),
    search: optionalText(100),
    productIds: z.array(id()).max(5000).optional(),
  }),
);
export type BulkPriceFilter = z.input<typeof bulkPriceFilterSchema>;

/**
 * The refinements see parsed fields, with value already a number. A sourceField sent with another
 * operation passes and plays no part in them.
 */
export const bulkPriceRequestSchema = schema(() =>
  z
    .object({
      filter: bulkPriceFilterSchema,
      field: z.enum(BULK_PRICE_FIELDS),
      operation: z.enum(BULK_PRICE_OPERATIONS),
      /** A percentage for PERCENT and FROM_FIELD, an amount for AMOUNT, the price for SET. */
      value: coercedNumber().min(-1_000_000).max(1_000_000),
      /** The price that FROM_FIELD starts from. */
      sourceField: z.enum(BULK_PRICE_FIELDS).optional(),
      rounding: z.enum(BULK_PRICE_ROUNDINGS).default('CENT'),
      /** Also changes the prices that variants have of their own. */
      includeVariants: z.boolean().default(true),
      note: optionalText(200),
    })
    .refine(
      ({ operation, sourceField, field }) =>
        operation !== 'FROM_FIELD' || (sourceField !== undefined && sourceField !== field),
      { path: ['sourceField'], error: 'Kaynak fiyatı hedeften farklı seçin.' },
    )
    .refine(({ operation, value }) => operation !== 'SET' || value >= 0, {
      path: ['value'],
      error: 'Fiyat negatif olamaz.',
    })
    .refine(({ operation, value }) => operation !== 'PERCENT' || value > -100, {
      path: ['value'],
      error: 'Yüzde -100’den büyük olmalı.',
    }),
);
export type BulkPriceRequest = z.input<typeof bulkPriceRequestSchema>;

/**
 * Halves go up, as Math.round takes them: 12.5 / 5 is 2.5, which gives 3 × 5 = 15.
 */
const toMultipleOf = (step: number, price: number) => Math.round(price / step) * step;

/** The next whole number at or above the price, less a cent; never below 0. */
function endingIn99(price: number): number {
  // Without this step Math.ceil would lift a trace such as 12.00004 to 13; at four decimals it is
  // 12 and ends as 11.99, while 12.0001 still gives 12.99.
  const exact = roundHalfUp(price, 4);
  return exact > 0 ? roundHalfUp(Math.ceil(exact) - 0.01) : 0;
}

export function roundPrice(price: number, rounding: BulkPriceRounding): number {
  // NaN has to leave here: it fails the test for above zero in endingIn99, which would turn it
  // into a price of 0.
  if (!Number.isFinite(price)) return price;
  switch (rounding) {
    case 'NONE':
      return roundHalfUp(price, 4);
    case 'CENT':
      return roundHalfUp(price);
    case 'INTEGER':
      return Math.round(price);
    case 'HALF':
      return toMultipleOf(0.5, price);
    case 'X99':
      return endingIn99(price);
    case 'FIVE':
      return toMultipleOf(5, price);
    case 'TEN':
      return toMultipleOf(10, price);
  }
}

type BulkPriceChange = {
  operation: BulkPriceOperation;
  value: number;
  rounding: BulkPriceRounding;
};

type Price = number | null | undefined;

function changedPrice(current: Price, source: Price, { operation, value }: BulkPriceChange): number | null {
  // The loose comparison catches undefined too and lets 0 through as a real price. A value of 25
  // on 80 gives 80 × 1.25 = 100, and -10 gives 72.
  const raised = (price: Price) => (price == null ? null : price * (1 + value / 100));
  switch (operation) {
    case 'PERCENT':
      return raised(current);
    case 'AMOUNT':
      return current == null ? null : current + value;
    case 'SET':
      return value;
    case 'FROM_FIELD':
      return raised(source);
  }
}

/** The new price, or null where the price that the change starts from is missing. */
export function computeBulkPrice(current: Price, source: Price, change: BulkPriceChange): number | null {
  const price = changedPrice(current, source, change);
  // Null is tested first because Math.max(0, null) is 0, which would turn a missing price into a
  // free product. The floor comes after rounding, so 100 with -150 added ends at 0.
  return price === null ? null : Math.max(0, roundPrice(price, change.rounding));
}
