/*
 * Describes stock vouchers, the user's view of certain stock movements, and the requests that
 * create and list them. Each voucher kind maps to one movement type, but several kinds share a
 * type, so the way back from a movement needs the stored kind as well. stockVoucherKindOf makes
 * that return trip with the same list and table that define the kinds. The schemas build on one
 * another: a voucher holds its kind, warehouse and date once, and its lines hold the products.
 */
import {
  isoDateSchema,
  moneyAmountSchema,
  paginationQuerySchema,
  positiveQuantitySchema,
} from '../core/common';
import { id, schema } from '../core/common/schema';
import { optionalText } from '../core/common/texts';
import { z } from '../core/common/zod';
import type { StockMovementType } from './stock';

/**
 * The order matters to stockVoucherKindOf. OUT must stand before WASTE, CONSUMPTION and SAMPLE,
 * because all four are written as MANUAL_OUT and the first match wins.
 */
export const STOCK_VOUCHER_KINDS = [
  'IN',
  'OUT',
  'WASTE',
  'CONSUMPTION',
  'SAMPLE',
  'OPENING',
  'RETURN_IN',
  'RETURN_OUT',
] as const;
export type StockVoucherKind = (typeof STOCK_VOUCHER_KINDS)[number];
export const stockVoucherKindSchema = schema(() => z.enum(STOCK_VOUCHER_KINDS));

type StockVoucherKindMeta = {
  label: string;
  /** The movements that a voucher of the kind is written as. */
  movementType: StockMovementType;
  /**
   * Agrees with the movement type: IN for kinds that add stock, OUT for kinds that take it away.
   */
  direction: 'IN' | 'OUT';
  description: string;
};

export const STOCK_VOUCHER_KIND_META: Record<StockVoucherKind, StockVoucherKindMeta> = {
  IN: {
    label: 'Giriş Fişi',
    movementType: 'MANUAL_IN',
    direction: 'IN',
    description: 'Faturasız mal girişi, bulunan veya üretim dışı gelen ürünler.',
  },
  OUT: {
    label: 'Çıkış Fişi',
    movementType: 'MANUAL_OUT',
    direction: 'OUT',
    description: 'Faturasız mal çıkışı.',
  },
  WASTE: {
    label: 'Fire Fişi',
    movementType: 'MANUAL_OUT',
    direction: 'OUT',
    description: 'Bozulan, kırılan, kaybolan veya tarihi geçen ürünler.',
  },
  CONSUMPTION: {
    label: 'Sarf Fişi',
    movementType: 'MANUAL_OUT',
    direction: 'OUT',
    description: 'İşletme içinde kullanılan malzeme (temizlik, kırtasiye, bakım).',
  },
  SAMPLE: {
    label: 'Numune / Promosyon',
    movementType: 'MANUAL_OUT',
    direction: 'OUT',
    description: 'Müşteriye bedelsiz verilen numune, hediye veya promosyon.',
  },
  OPENING: {
    label: 'Devir (Açılış) Fişi',
    movementType: 'OPENING',
    direction: 'IN',
    description: 'Döneme başlarken eldeki stoğun maliyetiyle girilmesi.',
  },
  RETURN_IN: {
    label: 'İade Giriş Fişi',
    movementType: 'RETURN_IN',
    direction: 'IN',
    description: 'Belgesiz iade alınan ürünler.',
  },
  RETURN_OUT: {
    label: 'İade Çıkış Fişi',
    movementType: 'RETURN_OUT',
    direction: 'OUT',
    description: 'Belgesiz iade edilen ürünler.',
  },
};

/**
 * The kind of a stored movement's voucher. Several kinds are written as the same type, so
 * the kind is stored beside it; a movement without one counts as the plain kind.
 */
export function stockVoucherKindOf(
  movementType: string,
  storedKind?: string | null,
): StockVoucherKind | null {
  // A known stored kind wins without a look at the movement type. For MANUAL_OUT with "BILINMEYEN"
  // the first search finds nothing and the second stops at OUT. TRANSFER_IN belongs to no kind, so
  // both searches fail and the result is null.
  return (
    STOCK_VOUCHER_KINDS.find((kind) => kind === storedKind) ??
    // The plain kind of each type stands first.
    STOCK_VOUCHER_KINDS.find((kind) => STOCK_VOUCHER_KIND_META[kind].movementType === movementType) ??
    null
  );
}

export const stockVoucherListQuerySchema = schema(() =>
  z.object({
    ...paginationQuerySchema.shape,
    kind: stockVoucherKindSchema.optional(),
    warehouseId: id().optional(),
    dateFrom: isoDateSchema.optional(),
    dateTo: isoDateSchema.optional(),
  }),
);
export type StockVoucherListQuery = z.input<typeof stockVoucherListQuerySchema>;

/**
 * A line names no warehouse, since the voucher's warehouseId holds for all its lines.
 */
export const stockVoucherLineInputSchema = schema(() =>
  z.object({
    productId: id(),
    productVariantId: id().optional(),
    quantity: positiveQuantitySchema,
    /** The average cost where absent. */
    unitCost: moneyAmountSchema.optional(),
    lotCode: optionalText(60),
    expiryDate: isoDateSchema.optional(),
    note: optionalText(255),
  }),
);
export type StockVoucherLineInput = z.input<typeof stockVoucherLineInputSchema>;

/**
 * The caller sends the kind and not a movement type, which follows from STOCK_VOUCHER_KIND_META.
 */
export const createStockVoucherRequestSchema = schema(() =>
  z.object({
    kind: stockVoucherKindSchema,
    warehouseId: id(),
    documentDate: isoDateSchema,
    description: optionalText(1000),
    externalReference: optionalText(60),
    lines: z.array(stockVoucherLineInputSchema).min(1, 'En az bir satır girilmelidir.').max(300),
  }),
);
export type CreateStockVoucherRequest = z.input<typeof createStockVoucherRequestSchema>;
