/*
 * Holds the request shapes of a purchase request through its stages: it is created with lines,
 * decided on, sent to suppliers for quotes and ordered line by line. The status and priority lists
 * feed both the types and the enums of the schemas, so a value is added in one place and its label
 * is then demanded by the type. Error messages are in Turkish because they are meant for the
 * user's form.
 */
import { isoDateSchema } from '../core/common';
import { decimalText, positiveQuantityText } from '../core/common/decimals';
import { labelled } from '../core/common/open-table';
import { id, schema } from '../core/common/schema';
import { optionalText } from '../core/common/texts';
import { z } from '../core/common/zod';

/**
 * Declared as const so that the status type is the union of these texts and not just string.
 */
export const PURCHASE_REQUEST_STATUSES = [
  'SUBMITTED',
  'APPROVED',
  'REJECTED',
  'QUOTING',
  'ORDERED',
  'CANCELLED',
] as const;
export type PurchaseRequestStatus = (typeof PURCHASE_REQUEST_STATUSES)[number];

export const PURCHASE_REQUEST_STATUS_LABELS = labelled<PurchaseRequestStatus>({
  SUBMITTED: 'Onay bekliyor',
  APPROVED: 'Onaylandı',
  REJECTED: 'Reddedildi',
  QUOTING: 'Teklif toplanıyor',
  ORDERED: 'Siparişe dönüştü',
  CANCELLED: 'İptal edildi',
});

export const PURCHASE_REQUEST_PRIORITIES = ['LOW', 'NORMAL', 'URGENT'] as const;
export type PurchaseRequestPriority = (typeof PURCHASE_REQUEST_PRIORITIES)[number];

export const PURCHASE_REQUEST_PRIORITY_LABELS = labelled<PurchaseRequestPriority>({
  LOW: 'Düşük',
  NORMAL: 'Normal',
  URGENT: 'Acil',
});

/**
 * Shared by the estimate on a line and the price in an order, so both allow up to four decimals:
 * 12.5 passes and 12.34567 is refused.
 */
const unitPrice = () => decimalText(4, 'Geçerli bir fiyat girin.');

/**
 * The description is required even when a product is given, and a line without a product is valid.
 * The quantity must be above zero with at most six decimals.
 */
export const purchaseRequestLineInputSchema = schema(() =>
  z.object({
    productId: id().optional(),
    description: z.string().trim().min(1, 'Ne istendiğini yazın.').max(500),
    quantity: positiveQuantityText(6, 'Miktar sıfırdan büyük olmalı.'),
    unitId: id().optional(),
    estimatedUnitPrice: unitPrice().optional(),
  }),
);

/**
 * A request needs 1 to 100 lines and gets the priority NORMAL when none is sent.
 */
export const createPurchaseRequestSchema = schema(() =>
  z.object({
    neededBy: isoDateSchema.optional(),
    priority: z.enum(PURCHASE_REQUEST_PRIORITIES).default('NORMAL'),
    departmentId: id().optional(),
    projectId: id().optional(),
    warehouseId: id().optional(),
    note: optionalText(1000),
    lines: z.array(purchaseRequestLineInputSchema).min(1, 'En az bir kalem ekleyin.').max(100),
  }),
);
export type CreatePurchaseRequest = z.input<typeof createPurchaseRequestSchema>;

/** For approvals and rejections alike. */
export const purchaseRequestDecisionSchema = schema(() => z.object({ note: optionalText(500) }));
export type PurchaseRequestDecision = z.input<typeof purchaseRequestDecisionSchema>;

/**
 * Between 1 and 10 suppliers are asked in one go.
 */
export const purchaseRequestQuotesSchema = schema(() =>
  z.object({ supplierIds: z.array(id()).min(1, 'En az bir tedarikçi seçin.').max(10) }),
);
export type PurchaseRequestQuotes = z.input<typeof purchaseRequestQuotesSchema>;

/** Each line is ordered by a supplier's quote, or from a supplier at a price. */
export const purchaseRequestOrderSchema = schema(() =>
  z.object({
    selections: z
      .array(
        z.union([
          z.object({ lineId: id(), quoteId: id() }),
          z.object({ lineId: id(), supplierId: id(), unitPrice: unitPrice() }),
        ]),
      )
      .min(1, 'En az bir kalem seçin.')
      .max(100),
  }),
);
/**
 * A selection holds either a quoteId or a supplierId with a unitPrice. The union tries the quote
 * form first, so a selection carrying both is parsed as a quote.
 */
export type PurchaseRequestOrder = z.input<typeof purchaseRequestOrderSchema>;

export const purchaseRequestListQuerySchema = schema(() =>
  z.object({
    /** The user's own requests, or everybody's. */
    box: z.enum(['mine', 'all']).default('mine'),
    status: z.enum(PURCHASE_REQUEST_STATUSES).optional(),
  }),
);
export type PurchaseRequestListQuery = z.input<typeof purchaseRequestListQuerySchema>;
