/*
 * Describes vehicles that carry stock and the requests around them: master data, stock targets,
 * replenishment from a warehouse, and stock checks. A check is created for a vehicle, filled by
 * scans that add or take back quantities, and corrected line by line; a rejection needs a reason.
 * Quantities travel as decimal text and not as numbers, so no digits are lost to floating point.
 * Three small factories keep paging, quantities and operation keys alike across the schemas.
 */
import { codeSchema } from '../core/common';
import { coercedWholeNumber, id, partialOf, schema } from '../core/common/schema';
import { nullableText, optionalText, requiredText } from '../core/common/texts';
import { z } from '../core/common/zod';
import { flagText, recordVersion } from './field-rules';

/** A vehicle carries stock of its own, in a warehouse of its own. */
export const createVehicleRequestSchema = schema(() =>
  z.object({
    code: codeSchema.max(30),
    plateNumber: requiredText(20),
    displayName: requiredText(150),
    brand: optionalText(80),
    model: optionalText(80),
    branchId: id().nullish(),
    assignedUserId: id().nullish(),
    responsibleUserId: id().nullish(),
    isActive: z.boolean().default(true),
    notes: optionalText(2000),
  }),
);
export type CreateVehicleRequest = z.input<typeof createVehicleRequestSchema>;

/**
 * As with warehouses, only the fields that were sent may come out. A default left in place would
 * set isActive to true on a change of the brand. The version is added last, so partialOf leaves it
 * as it is.
 */
export const updateVehicleRequestSchema = schema(() =>
  partialOf(createVehicleRequestSchema).extend({ version: recordVersion() }),
);
export type UpdateVehicleRequest = z.input<typeof updateVehicleRequestSchema>;

/**
 * Gives page 1 with 25 rows where nothing is sent. A size above 100 is refused and not cut down,
 * so 150 is an error.
 */
const paging = () => ({
  page: coercedWholeNumber().min(1).default(1),
  pageSize: coercedWholeNumber().min(1).max(100).default(25),
});

/**
 * Sorting is limited to four named fields, so other text never gets through as a sort key. The
 * flag arrives as text, and "false" is read as false.
 */
export const vehicleListQuerySchema = schema(() =>
  z.object({
    ...paging(),
    search: optionalText(100),
    branchId: id().optional(),
    assignedUserId: id().optional(),
    isActive: flagText().optional(),
    sort: z.enum(['displayName', 'plateNumber', 'code', 'updatedAt']).default('displayName'),
    order: z.enum(['asc', 'desc']).default('asc'),
  }),
);
export type VehicleListQuery = z.input<typeof vehicleListQuerySchema>;

/**
 * Takes digits with up to six decimals after a point. "0" and "2.5" pass; "-1", "1,5", ".5" and "
 * 1" don't, as nothing is trimmed or converted.
 */
const plainQuantity = () => z.string().regex(/^\d+(\.\d{1,6})?$/);
/**
 * Needs eight characters after trimming, so a short key can't be padded with spaces. It is
 * required as it stands; callers that can do without one add optional().
 */
const operationKey = () => z.string().trim().min(8).max(100);

/** How much of a variant a vehicle should carry. */
export const vehicleStockTargetItemSchema = schema(() =>
  z.object({
    productId: id(),
    productVariantId: id(),
    minimumQuantity: plainQuantity(),
    targetQuantity: plainQuantity(),
    maximumQuantity: plainQuantity().nullish(),
    isActive: z.boolean().default(true),
  }),
);
export type VehicleStockTargetItem = z.input<typeof vehicleStockTargetItemSchema>;

/**
 * An empty list passes, unlike the line lists of vouchers and movements, which need at least one
 * entry.
 */
export const upsertVehicleStockTargetsRequestSchema = schema(() =>
  z.object({ targets: z.array(vehicleStockTargetItemSchema).max(500) }),
);
export type UpsertVehicleStockTargetsRequest = z.input<typeof upsertVehicleStockTargetsRequestSchema>;

/** Tops a vehicle up to its targets from a warehouse. */
export const createReplenishmentTransferRequestSchema = schema(() =>
  z.object({
    sourceWarehouseId: id(),
    /** Limits the transfer to these variants. */
    productVariantIds: z.array(id()).optional(),
    /** Proposes the transfer and moves nothing. */
    dryRun: z.boolean().default(true),
    idempotencyKey: operationKey().optional(),
  }),
);
export type CreateReplenishmentTransferRequest = z.input<typeof createReplenishmentTransferRequestSchema>;

/**
 * Lists the states that exist. Which state may follow which isn't expressed by this schema.
 */
export const vehicleStockCheckStatusSchema = schema(() =>
  z.enum(['DRAFT', 'IN_PROGRESS', 'SUBMITTED', 'APPROVED', 'REJECTED', 'CANCELLED']),
);
export type VehicleStockCheckStatus = z.infer<typeof vehicleStockCheckStatusSchema>;

export const vehicleStockCheckLineStatusSchema = schema(() =>
  z.enum(['UNSCANNED', 'PRESENT', 'MISSING', 'EXCESS', 'UNKNOWN']),
);
export type VehicleStockCheckLineStatus = z.infer<typeof vehicleStockCheckLineStatusSchema>;

export const createVehicleStockCheckRequestSchema = schema(() =>
  z.object({ vehicleId: id(), notes: optionalText(2000), idempotencyKey: operationKey().optional() }),
);
export type CreateVehicleStockCheckRequest = z.input<typeof createVehicleStockCheckRequestSchema>;

/**
 * The quantity needs a pattern of its own, because plainQuantity allows no minus sign. "-2" takes
 * two back, and a scan without a quantity counts as "1". The default is text, like the values that
 * are sent.
 */
export const vehicleStockCheckScanRequestSchema = schema(() =>
  z.object({
    /** Made for each scan. A scan that is sent again with the same id counts once. */
    clientOperationId: operationKey(),
    code: z.string().trim().min(1).max(200),
    /** A negative quantity takes scans back. */
    quantityDelta: z
      .string()
      .regex(/^-?\d+(\.\d{1,6})?$/)
      .default('1'),
  }),
);
export type VehicleStockCheckScanRequest = z.input<typeof vehicleStockCheckScanRequestSchema>;

/**
 * The counted quantity has no sign, in contrast to the delta of a scan.
 */
export const updateVehicleStockCheckLineRequestSchema = schema(() =>
  z.object({
    countedQuantity: plainQuantity().optional(),
    note: nullableText(500),
    status: vehicleStockCheckLineStatusSchema.optional(),
  }),
);
export type UpdateVehicleStockCheckLineRequest = z.input<typeof updateVehicleStockCheckLineRequestSchema>;

export const rejectVehicleStockCheckRequestSchema = schema(() => z.object({ reason: requiredText(1000) }));
export type RejectVehicleStockCheckRequest = z.input<typeof rejectVehicleStockCheckRequestSchema>;

/**
 * Shares its paging limits with the vehicle list through paging(), so a change there reaches both.
 */
export const vehicleStockCheckListQuerySchema = schema(() =>
  z.object({
    ...paging(),
    vehicleId: id().optional(),
    status: vehicleStockCheckStatusSchema.optional(),
  }),
);
export type VehicleStockCheckListQuery = z.input<typeof vehicleStockCheckListQuerySchema>;
