import { isoDateSchema, moneyAmountSchema, percentageSchema, positiveQuantitySchema } from '../core/common';
import { labelled } from '../core/common/open-table';
import { id, schema } from '../core/common/schema';
import { nullableText, requiredText } from '../core/common/texts';
import { z } from '../core/common/zod';
import type { TradeDocumentKind } from './trade-documents';

/** Goods given to a customer, or taken from a supplier, that stay their owner's until sold. */
export const CONSIGNMENT_DIRECTIONS = ['OUT', 'IN'] as const;
export type ConsignmentDirection = (typeof CONSIGNMENT_DIRECTIONS)[number];

export const CONSIGNMENT_DIRECTION_LABELS = labelled<ConsignmentDirection>({
  OUT: 'Verilen konsinye (müşteriye)',
  IN: 'Alınan konsinye (tedarikçiden)',
});

export const CONSIGNMENT_DIRECTION_SHORT: Record<ConsignmentDirection, string> = {
  OUT: 'Verilen',
  IN: 'Alınan',
};

/** The documents that a consignment produces. */
export const CONSIGNMENT_KINDS: Record<
  ConsignmentDirection,
  Record<'shipment' | 'invoice' | 'return', TradeDocumentKind>
> = {
  OUT: { shipment: 'SALES_DELIVERY', invoice: 'SALES_INVOICE', return: 'SALES_DELIVERY_RETURN' },
  IN: { shipment: 'PURCHASE_DELIVERY', invoice: 'PURCHASE_INVOICE', return: 'PURCHASE_DELIVERY_RETURN' },
};

export const CONSIGNMENT_STATUSES = ['OPEN', 'CLOSED'] as const;
export type ConsignmentStatus = (typeof CONSIGNMENT_STATUSES)[number];

export const CONSIGNMENT_STATUS_LABELS = labelled<ConsignmentStatus>({
  OPEN: 'Açık',
  CLOSED: 'Kapandı',
});

export const createConsignmentSchema = schema(() =>
  z.object({
    direction: z.enum(CONSIGNMENT_DIRECTIONS),
    currentAccountId: id('Cari hesap seçin.'),
    /** The company's warehouse that the goods leave or enter. */
    warehouseId: id('Depo seçin.'),
    title: nullableText(150),
    note: nullableText(1000),
  }),
);
export type CreateConsignment = z.input<typeof createConsignmentSchema>;

export const consignmentListQuerySchema = schema(() =>
  z.object({
    direction: z.enum(CONSIGNMENT_DIRECTIONS).optional(),
    status: z.enum(CONSIGNMENT_STATUSES).optional(),
    currentAccountId: id().optional(),
  }),
);
export type ConsignmentListQuery = z.input<typeof consignmentListQuerySchema>;

export const consignmentShipmentSchema = schema(() =>
  z.object({
    documentDate: isoDateSchema,
    notes: nullableText(1000),
    lines: z
      .array(
        z.object({
          productId: id(),
          productVariantId: id().nullish(),
          unitId: id(),
          description: requiredText(500),
          quantity: positiveQuantitySchema,
          unitPrice: moneyAmountSchema,
          taxRate: percentageSchema.default(20),
        }),
      )
      .min(1, 'En az bir ürün ekleyin.')
      .max(200),
  }),
);
export type ConsignmentShipment = z.input<typeof consignmentShipmentSchema>;

/** One open position of the consignment, and how much of it was sold or comes back. */
const positionLine = () => ({
  productId: id(),
  productVariantId: id().nullish(),
  unitId: id().nullish(),
  quantity: positiveQuantitySchema,
});

export const consignmentSettleSchema = schema(() =>
  z.object({
    documentDate: isoDateSchema,
    /** Posts the invoice at once instead of leaving a draft. */
    post: z.boolean().default(false),
    lines: z
      .array(z.object({ ...positionLine(), unitPrice: moneyAmountSchema.optional() }))
      .min(1, 'Satılan miktarı girin.')
      .max(200),
  }),
);
export type ConsignmentSettle = z.input<typeof consignmentSettleSchema>;

export const consignmentReturnSchema = schema(() =>
  z.object({
    documentDate: isoDateSchema,
    lines: z.array(z.object(positionLine())).min(1, 'İade miktarını girin.').max(200),
  }),
);
export type ConsignmentReturn = z.input<typeof consignmentReturnSchema>;

/** Quantities have 6 decimals; what lies below is floating-point noise. */
const toQuantity = (value: number) => Number(value.toFixed(6));
const noise = 1e-9;

/** Takes the quantity from the rows in their order, oldest first; null when they can't cover it. */
export function allocateFifo<Row extends { remaining: number }>(
  rows: readonly Row[],
  quantity: number,
): { row: Row; quantity: number }[] | null {
  const pieces: { row: Row; quantity: number }[] = [];
  let left = quantity;
  for (const row of rows) {
    if (left <= noise) break;
    if (row.remaining <= noise) continue;
    const taken = Math.min(row.remaining, left);
    pieces.push({ row, quantity: toQuantity(taken) });
    left = toQuantity(left - taken);
  }
  return left > noise ? null : pieces;
}
