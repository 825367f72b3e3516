/*
 * Holds the statuses, labels and request shapes of service tickets for repairs. A ticket is
 * created with a customer and a complaint, edited through the update schema, and moved on by a
 * separate status request. That request names the target status alone, so whether the move is
 * allowed has to be looked up in SERVICE_TRANSITIONS under the ticket's current status. The
 * exported request types describe the input before parsing, where fields with a default may still
 * be missing.
 */
import { isoDateSchema, paginationQuerySchema } from '../core/common';
import { centAmount, positiveQuantityText } from '../core/common/decimals';
import { labelled, openTable } from '../core/common/open-table';
import { id, schema } from '../core/common/schema';
import { nullableText, optionalText } from '../core/common/texts';
import { z } from '../core/common/zod';

/**
 * Type, labels, filter and status schema derive from this tuple. A new status also needs a
 * decision on whether it belongs in OPEN_SERVICE_STATUSES, which is kept by hand.
 */
export const SERVICE_STATUSES = [
  'RECEIVED',
  'DIAGNOSING',
  'WAITING_APPROVAL',
  'WAITING_PARTS',
  'IN_REPAIR',
  'READY',
  'DELIVERED',
  'CANCELLED',
] as const;
export type ServiceStatus = (typeof SERVICE_STATUSES)[number];

export const SERVICE_STATUS_LABELS = labelled<ServiceStatus>({
  RECEIVED: 'Teslim alındı',
  DIAGNOSING: 'Arıza tespiti',
  WAITING_APPROVAL: 'Müşteri onayı bekleniyor',
  WAITING_PARTS: 'Parça bekleniyor',
  IN_REPAIR: 'Onarımda',
  READY: 'Teslime hazır',
  DELIVERED: 'Teslim edildi',
  CANCELLED: 'İptal',
});
export const serviceStatusSchema = schema(() => z.enum(SERVICE_STATUSES));

/**
 * The statuses that still have a way forward; DELIVERED and CANCELLED are left out, as they allow
 * no further transition.
 */
export const OPEN_SERVICE_STATUSES: readonly ServiceStatus[] = [
  'RECEIVED',
  'DIAGNOSING',
  'WAITING_APPROVAL',
  'WAITING_PARTS',
  'IN_REPAIR',
  'READY',
];

/** Where a ticket may go from each status. */
export const SERVICE_TRANSITIONS = openTable<ServiceStatus, readonly ServiceStatus[]>(() => [], {
  RECEIVED: ['DIAGNOSING', 'CANCELLED'],
  DIAGNOSING: ['WAITING_APPROVAL', 'WAITING_PARTS', 'IN_REPAIR', 'READY', 'CANCELLED'],
  WAITING_APPROVAL: ['WAITING_PARTS', 'IN_REPAIR', 'READY', 'CANCELLED'],
  WAITING_PARTS: ['IN_REPAIR', 'CANCELLED'],
  IN_REPAIR: ['WAITING_PARTS', 'READY', 'CANCELLED'],
  READY: ['DELIVERED', 'IN_REPAIR'],
  DELIVERED: [],
  CANCELLED: [],
});

/** What was done to the device. */
export const SERVICE_OPERATIONS = ['REPAIR', 'REPLACEMENT', 'UPGRADE', 'NO_FAULT'] as const;
export type ServiceOperation = (typeof SERVICE_OPERATIONS)[number];

export const SERVICE_OPERATION_LABELS = labelled<ServiceOperation>({
  REPAIR: 'Onarım',
  REPLACEMENT: 'Ürün değişimi',
  UPGRADE: 'Yükseltme',
  NO_FAULT: 'Arıza bulunamadı',
});

/**
 * Requests don't carry this state; they send a warrantyEndDate at most.
 */
export type WarrantyState = 'IN_WARRANTY' | 'EXPIRED' | 'UNKNOWN';

export const WARRANTY_LABELS = labelled<WarrantyState>({
  IN_WARRANTY: 'Garanti kapsamında',
  EXPIRED: 'Garanti süresi dolmuş',
  UNKNOWN: 'Garanti bilgisi yok',
});

/**
 * 'OPEN' is a filter value and not a status of a ticket: serviceStatusSchema refuses it.
 */
export const serviceTicketListQuerySchema = schema(() =>
  z.object({
    ...paginationQuerySchema.shape,
    status: z.enum([...SERVICE_STATUSES, 'OPEN']).optional(),
    technicianId: id().optional(),
    search: optionalText(100),
  }),
);
export type ServiceTicketListQuery = z.input<typeof serviceTicketListQuerySchema>;

/**
 * Either currentAccountId or customerName is enough. The rule spans two fields, so it is a
 * refinement on the object, and its message is attached to customerName. A name of spaces counts
 * as missing.
 */
export const createServiceTicketRequestSchema = schema(() =>
  z
    .object({
      currentAccountId: id().nullish(),
      customerName: nullableText(200),
      customerPhone: nullableText(32),
      productId: id().nullish(),
      deviceName: z.string().trim().min(2, 'Cihaz / ürün adı zorunludur.').max(200),
      serialNumber: nullableText(100),
      accessories: nullableText(500),
      complaint: z.string().trim().min(3, 'Arıza tanımı en az 3 karakter olmalıdır.').max(2000),
      faultTypeId: id().nullish(),
      technicianId: id().nullish(),
      warrantyEndDate: isoDateSchema.nullish(),
      estimatedAmount: centAmount().nullish(),
      promisedDate: isoDateSchema.nullish(),
    })
    .refine((ticket) => ticket.currentAccountId || ticket.customerName, {
      path: ['customerName'],
      error: 'Cari seçin veya müşteri adını yazın.',
    }),
);
export type CreateServiceTicketRequest = z.input<typeof createServiceTicketRequestSchema>;

/**
 * Has no status, since that changes through changeServiceStatusRequestSchema, and no customer,
 * device name or complaint. A request without laborAmount parses to '0', not to an absent value,
 * so a caller that wants to keep an amount has to send it.
 */
export const updateServiceTicketRequestSchema = schema(() =>
  z.object({
    faultTypeId: id().nullish(),
    operation: z.enum(SERVICE_OPERATIONS).nullish(),
    diagnosis: nullableText(2000),
    resolution: nullableText(2000),
    technicianId: id().nullish(),
    warrantyEndDate: isoDateSchema.nullish(),
    laborAmount: centAmount().default('0'),
    estimatedAmount: centAmount().nullish(),
    promisedDate: isoDateSchema.nullish(),
    customerPhone: nullableText(32),
    accessories: nullableText(500),
  }),
);
export type UpdateServiceTicketRequest = z.input<typeof updateServiceTicketRequestSchema>;

export const changeServiceStatusRequestSchema = schema(() =>
  z.object({ status: serviceStatusSchema, note: nullableText(500) }),
);
export type ChangeServiceStatusRequest = z.input<typeof changeServiceStatusRequestSchema>;

/** A part or material that went into the repair. */
export const addServicePartRequestSchema = schema(() =>
  z.object({
    productId: id().nullish(),
    description: z.string().trim().min(1).max(300),
    quantity: positiveQuantityText(3),
    unitPrice: centAmount(),
    taxRate: z
      .string()
      .trim()
      .regex(/^\d{1,2}(\.\d{1,2})?$/)
      .default('20'),
  }),
);
/**
 * The tax rate may be left out and becomes '20' on parsing. It is text with at most two digits on
 * each side of a point: '8.5' passes, '8,5' and '100' do not.
 */
export type AddServicePartRequest = z.input<typeof addServicePartRequestSchema>;

/**
 * An omitted isActive means true, so switching a fault type off takes an explicit false.
 */
export const serviceFaultTypeRequestSchema = schema(() =>
  z.object({
    name: z.string().trim().min(2, 'Arıza sebebi en az 2 karakter olmalıdır.').max(120),
    isActive: z.boolean().default(true),
  }),
);
export type ServiceFaultTypeRequest = z.input<typeof serviceFaultTypeRequestSchema>;

/**
 * Both ends of the period are required; there is no default range.
 */
export const serviceReportQuerySchema = schema(() =>
  z.object({ dateFrom: isoDateSchema, dateTo: isoDateSchema }),
);
export type ServiceReportQuery = z.input<typeof serviceReportQuerySchema>;
