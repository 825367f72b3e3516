/*
 * Describes the requests, list filters and Turkish labels of bills of materials and of the
 * production orders that carry them out. An order names a bill, a quantity and two warehouses;
 * completing it reports what was produced and, if wanted, what each line consumed, while
 * cancelling takes a reason. Quantities are validated as decimal texts. The exported request types
 * are the input side of the schemas, so callers may leave out fields that have defaults.
 */
import { isoDateSchema, paginationQuerySchema } from '../core/common';
import { centAmount, positiveQuantityText, quantityText } from '../core/common/decimals';
import { labelled } from '../core/common/open-table';
import { id, schema } from '../core/common/schema';
import { cancelReason, nullableText, optionalText } from '../core/common/texts';
import { z } from '../core/common/zod';

/**
 * The status type, the status schema and the list filter derive from this list. A new status
 * reaches them by itself, but `isOpenProductionOrder` treats it as closed until it is named there.
 */
export const PRODUCTION_ORDER_STATUSES = ['PLANNED', 'IN_PROGRESS', 'COMPLETED', 'CANCELLED'] as const;
export type ProductionOrderStatus = (typeof PRODUCTION_ORDER_STATUSES)[number];

export const PRODUCTION_ORDER_STATUS_LABELS = labelled<ProductionOrderStatus>({
  PLANNED: 'Planlandı',
  IN_PROGRESS: 'Üretimde',
  COMPLETED: 'Tamamlandı',
  CANCELLED: 'İptal',
});

/** Whether an order is still to be carried out, started or not. */
export const isOpenProductionOrder = ({ status }: { status: ProductionOrderStatus }) =>
  status === 'PLANNED' || status === 'IN_PROGRESS';

export const productionOrderStatusSchema = schema(() => z.enum(PRODUCTION_ORDER_STATUSES));

/** An assembly makes the product of a bill from its components; a disassembly takes it apart again. */
export const PRODUCTION_ORDER_KINDS = ['ASSEMBLY', 'DISASSEMBLY'] as const;
export type ProductionOrderKind = (typeof PRODUCTION_ORDER_KINDS)[number];

export const PRODUCTION_ORDER_KIND_LABELS = labelled<ProductionOrderKind>({
  ASSEMBLY: 'Üretim (montaj)',
  DISASSEMBLY: 'Demontaj (sökme)',
});

/**
 * The wastage pattern allows two digits before the dot and two after it: '7.5' and '99.99' pass,
 * while '100', '-1' and '7,5' don't.
 */
export const bomLineInputSchema = schema(() =>
  z.object({
    componentProductId: id(),
    quantity: positiveQuantityText(6),
    /** In percent of the quantity. */
    wastageRate: z
      .string()
      .trim()
      .regex(/^\d{1,2}(\.\d{1,2})?$/, 'Fire oranı 0–99 arasında olmalıdır.')
      .default('0'),
    note: nullableText(255),
  }),
);

/** A bill of materials: what it takes to make `outputQuantity` of a product. */
export const createBomRequestSchema = schema(() =>
  z.object({
    productId: id(),
    name: z.string().trim().min(2, 'Reçete adı en az 2 karakter olmalıdır.').max(200),
    outputQuantity: positiveQuantityText(6).default('1'),
    notes: nullableText(2000),
    lines: z.array(bomLineInputSchema).min(1, 'Reçetede en az bir bileşen olmalıdır.').max(200),
  }),
);
export type CreateBomRequest = z.input<typeof createBomRequestSchema>;

/** Replaces a bill as a whole; only its product stays. */
export const updateBomRequestSchema = schema(() =>
  createBomRequestSchema.omit({ productId: true }).extend({ isActive: z.boolean().default(true) }),
);
/**
 * The defaults apply to updates too: leaving out `isActive` parses as true and leaving out
 * `outputQuantity` as '1'. To keep a bill inactive, a caller has to send false.
 */
export type UpdateBomRequest = z.input<typeof updateBomRequestSchema>;

/**
 * `active` stays a text after parsing. Compare it with 'true' or 'false'; as a condition, 'false'
 * would count as true.
 */
export const bomListQuerySchema = schema(() =>
  z.object({
    ...paginationQuerySchema.shape,
    search: optionalText(100),
    productId: id().optional(),
    active: z.enum(['true', 'false']).optional(),
  }),
);
export type BomListQuery = z.input<typeof bomListQuerySchema>;

/**
 * 'OPEN' is a filter value and not a status, so it can't be compared with an order's status as it
 * stands.
 */
export const productionOrderListQuerySchema = schema(() =>
  z.object({
    ...paginationQuerySchema.shape,
    status: z.enum([...PRODUCTION_ORDER_STATUSES, 'OPEN']).optional(),
    search: optionalText(100),
  }),
);
export type ProductionOrderListQuery = z.input<typeof productionOrderListQuerySchema>;

/**
 * Both warehouses are required, though they may be the same one. Unlike a bill's output, the
 * quantity has no default.
 */
export const createProductionOrderRequestSchema = schema(() =>
  z.object({
    kind: z.enum(PRODUCTION_ORDER_KINDS).default('ASSEMBLY'),
    bomId: id(),
    quantity: positiveQuantityText(6),
    sourceWarehouseId: id(),
    targetWarehouseId: id(),
    plannedDate: isoDateSchema,
    notes: nullableText(2000),
  }),
);
export type CreateProductionOrderRequest = z.input<typeof createProductionOrderRequestSchema>;

/**
 * Consumption is reported by the id of a line, not by product. Leaving out `lines` is valid and
 * differs from sending an empty list, which parses as one.
 */
export const completeProductionOrderRequestSchema = schema(() =>
  z.object({
    producedQuantity: positiveQuantityText(6),
    lines: z
      .array(z.object({ lineId: id(), consumedQuantity: quantityText(6) }))
      .max(200)
      .optional(),
    documentDate: isoDateSchema.optional(),
    extraCost: centAmount().optional(),
  }),
);
export type CompleteProductionOrderRequest = z.input<typeof completeProductionOrderRequestSchema>;

export const cancelProductionOrderRequestSchema = schema(() => z.object({ reason: cancelReason() }));
export type CancelProductionOrderRequest = z.input<typeof cancelProductionOrderRequestSchema>;
