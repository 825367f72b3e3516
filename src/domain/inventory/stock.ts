/*
 * Holds the vocabulary of stock keeping and the shapes of the requests that create, reverse,
 * transfer, reserve, count and list stock. The movement types come first, because the labels, the
 * list filter and the voucher kinds of the neighbouring module rest on them. Create schemas fill
 * in defaults, and update schemas are derived from them without those defaults. Small factories
 * and one private line schema supply the fields that several requests share. The schemas judge a
 * request by itself; nothing here looks up stored records.
 */
import {
  codeSchema,
  messages,
  moneyAmountSchema,
  nonNegativeQuantitySchema,
  paginationQuerySchema,
  positiveQuantitySchema,
} from '../core/common';
import { labelled } from '../core/common/open-table';
import { coercedNumber, id, partialOf, schema } from '../core/common/schema';
import { currencyText, optionalText, requiredText } from '../core/common/texts';
import { z } from '../core/common/zod';
import { idempotencyKey, recordVersion, withoutControls } from './field-rules';

/**
 * "as const" keeps the literal names. Without it the union type below would widen to string and
 * the compiler would no longer notice a misspelt type.
 */
export const STOCK_MOVEMENT_TYPES = [
  'OPENING',
  'MANUAL_IN',
  'MANUAL_OUT',
  'TRANSFER_OUT',
  'TRANSFER_IN',
  'COUNT_SURPLUS',
  'COUNT_DEFICIT',
  'RETURN_IN',
  'RETURN_OUT',
  'REVERSAL',
  'RESERVATION',
  'RESERVATION_RELEASE',
  'SALES_INVOICE_OUT',
  'SALES_RETURN_IN',
  'PURCHASE_INVOICE_IN',
  'PURCHASE_RETURN_OUT',
  'PRODUCTION_CONSUME',
  'PRODUCTION_YIELD',
  'WAYBILL_OUT',
  'WAYBILL_IN',
] as const;
export type StockMovementType = (typeof STOCK_MOVEMENT_TYPES)[number];

export const STOCK_MOVEMENT_TYPE_LABELS = labelled<StockMovementType>({
  OPENING: 'Açılış',
  MANUAL_IN: 'Manuel Giriş',
  MANUAL_OUT: 'Manuel Çıkış',
  TRANSFER_OUT: 'Transfer Çıkış',
  TRANSFER_IN: 'Transfer Giriş',
  COUNT_SURPLUS: 'Sayım Fazlası',
  COUNT_DEFICIT: 'Sayım Eksiği',
  RETURN_IN: 'İade Giriş',
  RETURN_OUT: 'İade Çıkış',
  REVERSAL: 'Ters Kayıt',
  RESERVATION: 'Rezervasyon',
  RESERVATION_RELEASE: 'Rezervasyon Serbest',
  SALES_INVOICE_OUT: 'Satış Faturası',
  SALES_RETURN_IN: 'Satış İadesi',
  PURCHASE_INVOICE_IN: 'Alış Faturası',
  PURCHASE_RETURN_OUT: 'Alış İadesi',
  PRODUCTION_CONSUME: 'Üretim Sarfı',
  PRODUCTION_YIELD: 'Üretim Girişi',
  WAYBILL_OUT: 'İrsaliye Çıkış',
  WAYBILL_IN: 'İrsaliye Giriş',
});

/**
 * Accepts all twenty types and serves for filtering. Entry by hand has its own list of five in
 * createManualStockMovementRequestSchema.
 */
export const stockMovementTypeSchema = schema(() => z.enum(STOCK_MOVEMENT_TYPES));

export const negativeStockPolicySchema = schema(() => z.enum(['INHERIT', 'ALLOW', 'DENY']));
/**
 * A plain enum has the same input and output, so z.infer is enough here. The request types use
 * z.input, since defaults make the two sides differ.
 */
export type NegativeStockPolicy = z.infer<typeof negativeStockPolicySchema>;

export const warehouseTypeSchema = schema(() => z.enum(['MAIN', 'BRANCH', 'VEHICLE', 'TRANSIT']));
export type WarehouseType = z.infer<typeof warehouseTypeSchema>;

export const reservationStatusSchema = schema(() => z.enum(['ACTIVE', 'RELEASED', 'EXPIRED', 'CONSUMED']));
export type ReservationStatus = z.infer<typeof reservationStatusSchema>;

/**
 * Only the code and the name have to be sent. Defaults give an active BRANCH warehouse that is
 * open for sales, isn't the main one and has the policy INHERIT. The nullish ids accept null as
 * well as absence.
 */
export const createWarehouseRequestSchema = schema(() =>
  z.object({
    code: codeSchema.max(30),
    name: requiredText(150),
    branchId: id().nullish(),
    warehouseType: warehouseTypeSchema.default('BRANCH'),
    addressLine1: optionalText(255),
    city: optionalText(100),
    responsibleUserId: id().nullish(),
    isMain: z.boolean().default(false),
    isSalesEnabled: z.boolean().default(true),
    negativeStockPolicy: negativeStockPolicySchema.default('INHERIT'),
    isActive: z.boolean().default(true),
    description: optionalText(2000),
  }),
);
/**
 * The caller's side of the schema: fields with a default may be left out here, although they are
 * present after parsing.
 */
export type CreateWarehouseRequest = z.input<typeof createWarehouseRequestSchema>;

/**
 * partialOf must leave no defaults behind. Otherwise an update that names only the city would also
 * set isActive to true and isMain to false. The version is added after that step, so that
 * partialOf doesn't make it optional.
 */
export const updateWarehouseRequestSchema = schema(() =>
  partialOf(createWarehouseRequestSchema).extend({ version: recordVersion() }),
);
export type UpdateWarehouseRequest = z.input<typeof updateWarehouseRequestSchema>;

/** Locations form a tree inside one warehouse. */
export const createWarehouseLocationRequestSchema = schema(() =>
  z.object({
    code: codeSchema.max(30),
    name: requiredText(100),
    parentLocationId: id().nullish(),
    isActive: z.boolean().default(true),
  }),
);
export type CreateWarehouseLocationRequest = z.input<typeof createWarehouseLocationRequestSchema>;

/** A location keeps the code that it was created with. */
export const updateWarehouseLocationRequestSchema = schema(() =>
  partialOf(createWarehouseLocationRequestSchema.omit({ code: true })),
);
export type UpdateWarehouseLocationRequest = z.input<typeof updateWarehouseLocationRequestSchema>;

/**
 * Asks for some text after trimming, so spaces alone fail. The result is still text, and its
 * format isn't tested at this point.
 */
const dateText = () => z.string().trim().min(1, messages.date);
/**
 * Trimming comes before the length check, so a blank serial number fails the whole list instead of
 * passing as an empty entry.
 */
const serialNumbers = () => z.array(z.string().trim().min(1).max(100)).max(1000).optional();

/**
 * The warehouse stands on the line, so one movement can touch several warehouses, unlike a
 * transfer, which names its two once. The currency falls back to TRY. The exchange rate has no
 * default, and zero or less is refused where it is given.
 */
const movementLineSchema = schema(() =>
  z.object({
    productId: id(),
    productVariantId: id().optional(),
    warehouseId: id(),
    locationId: id().nullish(),
    lotCode: optionalText(60),
    expiryDate: z.string().trim().optional(),
    serialNumbers: serialNumbers(),
    quantity: positiveQuantitySchema,
    unitId: id(),
    unitCost: moneyAmountSchema.optional(),
    currency: currencyText().default('TRY'),
    exchangeRate: coercedNumber().positive().optional(),
    note: optionalText(255),
  }),
);

/** Only these types are written by hand; the service writes the others for its own records. */
export const createManualStockMovementRequestSchema = schema(() =>
  z.object({
    type: z.enum(['OPENING', 'MANUAL_IN', 'MANUAL_OUT', 'RETURN_IN', 'RETURN_OUT']),
    documentDate: dateText(),
    description: optionalText(1000),
    externalReference: optionalText(60),
    idempotencyKey: idempotencyKey(),
    lines: z.array(movementLineSchema).min(1).max(200),
  }),
);
export type CreateManualStockMovementRequest = z.input<typeof createManualStockMovementRequestSchema>;

/**
 * The five characters are counted after trimming, so " iade " has four and is refused.
 */
export const reverseStockMovementRequestSchema = schema(() =>
  z.object({ reason: z.string().trim().min(5, 'Gerekçe en az 5 karakter olmalıdır.').max(500) }),
);
export type ReverseStockMovementRequest = z.input<typeof reverseStockMovementRequestSchema>;

/**
 * The spread copies the paging fields into a new object, so the filters stand beside them at one
 * level, as they do in a query string. The ids, the type and the dates can be left out
 * independently.
 */
export const stockMovementListQuerySchema = schema(() =>
  z.object({
    ...paginationQuerySchema.shape,
    productId: id().optional(),
    productVariantId: id().optional(),
    warehouseId: id().optional(),
    type: stockMovementTypeSchema.optional(),
    dateFrom: z.string().trim().optional(),
    dateTo: z.string().trim().optional(),
    createdBy: id().optional(),
    /** Movements never reversed, movements that were, or the reversing ones. */
    reversalState: z.enum(['ORIGINAL', 'REVERSED', 'REVERSAL']).optional(),
    /** The kind of record that produced the movement. */
    referenceType: optionalText(40),
  }),
);
export type StockMovementListQuery = z.input<typeof stockMovementListQuerySchema>;

/**
 * The two warehouses hold for the whole transfer, while the locations inside them can differ from
 * line to line. A line has no cost field, so a caller can't set a new cost by moving stock.
 */
export const createStockTransferRequestSchema = schema(() =>
  z.object({
    sourceWarehouseId: id(),
    destinationWarehouseId: id(),
    transferDate: dateText(),
    description: optionalText(1000),
    externalReference: optionalText(60),
    idempotencyKey: idempotencyKey(),
    lines: z
      .array(
        z.object({
          productId: id(),
          productVariantId: id().optional(),
          quantity: positiveQuantitySchema,
          unitId: id(),
          lotCode: optionalText(60),
          serialNumbers: serialNumbers(),
          sourceLocationId: id().nullish(),
          destinationLocationId: id().nullish(),
        }),
      )
      .min(1)
      .max(200),
  }),
);
export type CreateStockTransferRequest = z.input<typeof createStockTransferRequestSchema>;

/** Stock held for a purpose until it is released, consumed or expired. */
export const createReservationRequestSchema = schema(() =>
  z.object({
    productId: id(),
    productVariantId: id().optional(),
    warehouseId: id(),
    quantity: positiveQuantitySchema,
    referenceType: optionalText(40),
    referenceId: id().optional(),
    idempotencyKey: idempotencyKey(),
    expiresAt: z.string().trim().optional(),
  }),
);
export type CreateReservationRequest = z.input<typeof createReservationRequestSchema>;

/**
 * Filters by the state a reservation has reached; without a status the request doesn't narrow by
 * state.
 */
export const reservationListQuerySchema = schema(() =>
  z.object({
    ...paginationQuerySchema.shape,
    status: reservationStatusSchema.optional(),
    warehouseId: id().optional(),
    productId: id().optional(),
  }),
);
export type ReservationListQuery = z.input<typeof reservationListQuerySchema>;

/** A count of one warehouse, limited to a location or to some variants where these are given. */
export const createStockCountRequestSchema = schema(() =>
  z.object({
    warehouseId: id(),
    locationId: id().optional(),
    notes: optionalText(1000),
    productVariantIds: z.array(id()).max(5000).optional(),
  }),
);
export type CreateStockCountRequest = z.input<typeof createStockCountRequestSchema>;

/**
 * Limits the cleaned note. Raw input may be twice as long, 1000 characters, to leave room for what
 * is removed, and abort stops the later steps beyond that. Cleaning runs before trimming, because
 * a space behind a leading control character only reaches the edge once that character is gone. An
 * empty result becomes null.
 */
export const STOCK_COUNT_LINE_NOTE_MAX = 500;

/** Scanners leave control characters in notes; only tabs and line breaks are kept. */
export const stockCountLineNoteSchema = schema(() =>
  z
    .string()
    .max(STOCK_COUNT_LINE_NOTE_MAX * 2, { abort: true })
    .overwrite((note) => withoutControls(note, '\t\n\r'))
    .trim()
    .max(STOCK_COUNT_LINE_NOTE_MAX, `Not en fazla ${STOCK_COUNT_LINE_NOTE_MAX} karakter olabilir.`)
    .transform((note) => note || null)
    .nullable(),
);

/**
 * A line that says nothing is refused. The rule compares with undefined, so a quantity of "0"
 * passes, and so does a blank note, which has become null by then. The error points at the line,
 * for example lines, 0, and not at one of its fields.
 */
export const submitStockCountLinesRequestSchema = schema(() =>
  z.object({
    lines: z
      .array(
        z
          .object({
            lineId: id(),
            countedQuantity: nonNegativeQuantitySchema.optional(),
            note: stockCountLineNoteSchema.optional(),
          })
          .refine(
            (line) => line.countedQuantity !== undefined || line.note !== undefined,
            'Her satırda sayılan miktar veya not bulunmalıdır.',
          ),
      )
      .min(1)
      .max(5000),
  }),
);
export type SubmitStockCountLinesRequest = z.input<typeof submitStockCountLinesRequestSchema>;

/** A variant that was counted but isn't on the count's list. */
export const addStockCountExtraLineRequestSchema = schema(() =>
  z.object({
    productVariantId: id(),
    countedQuantity: nonNegativeQuantitySchema.optional(),
    note: stockCountLineNoteSchema.optional(),
    lotId: id().optional(),
    serialId: id().optional(),
  }),
);
export type AddStockCountExtraLineRequest = z.input<typeof addStockCountExtraLineRequestSchema>;

export const lowStockQuerySchema = schema(() =>
  z.object({ ...paginationQuerySchema.shape, warehouseId: id().optional() }),
);
export type LowStockQuery = z.input<typeof lowStockQuerySchema>;

/**
 * Works like the low-stock query, with a category as a further filter.
 */
export const stockValueQuerySchema = schema(() =>
  z.object({
    ...paginationQuerySchema.shape,
    warehouseId: id().optional(),
    categoryId: id().optional(),
  }),
);
export type StockValueQuery = z.input<typeof stockValueQuerySchema>;
