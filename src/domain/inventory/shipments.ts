/*
 * Defines what a shipment request may contain and how carriers and statuses are shown. The union
 * types, the display tables and the enum checks of the schemas come from two constant lists, so a
 * new carrier or status starts in its list. Request data passes through a schema that trims text,
 * turns blank optional fields into absent ones and fills in defaults. A carrier and a tracking
 * number become a link in trackingUrlOf, which keeps no state and reads only the carrier table.
 */
import { labelled, openTable } from '../core/common/open-table';
import { blankToAbsent, coercedWholeNumber, id, schema } from '../core/common/schema';
import { optionalText } from '../core/common/texts';
import { z } from '../core/common/zod';

export const CARRIERS = [
  'YURTICI',
  'ARAS',
  'MNG',
  'SURAT',
  'PTT',
  'UPS',
  'DHL',
  'HEPSIJET',
  'OTHER',
] as const;
export type Carrier = (typeof CARRIERS)[number];

type CarrierMeta = {
  label: string;
  /** The carrier's public tracking page, where "{no}" stands for the tracking number. */
  trackingUrl: string | null;
};

/**
 * The Record type demands an entry for each carrier, so a key added to CARRIERS alone stops the
 * build here.
 */
export const CARRIER_META: Record<Carrier, CarrierMeta> = {
  YURTICI: {
    label: 'Yurtiçi Kargo',
    trackingUrl: 'https://www.yurticikargo.com/tr/online-servisler/gonderi-sorgula?code={no}',
  },
  ARAS: { label: 'Aras Kargo', trackingUrl: 'https://kargotakip.araskargo.com.tr/mainpage.aspx?code={no}' },
  MNG: { label: 'MNG Kargo', trackingUrl: 'https://www.mngkargo.com.tr/gonderi-takip?takipNo={no}' },
  SURAT: { label: 'Sürat Kargo', trackingUrl: 'https://www.suratkargo.com.tr/KargoTakip/?kargotakipno={no}' },
  PTT: { label: 'PTT Kargo', trackingUrl: 'https://gonderitakip.ptt.gov.tr/Track/Verify?q={no}' },
  UPS: { label: 'UPS', trackingUrl: 'https://www.ups.com/track?loc=tr_TR&tracknum={no}' },
  DHL: {
    label: 'DHL',
    trackingUrl: 'https://www.dhl.com/tr-tr/home/tracking/tracking-express.html?submit=1&tracking-id={no}',
  },
  HEPSIJET: { label: 'HepsiJET', trackingUrl: 'https://www.hepsijet.com/gonderi-takibi/{no}' },
  OTHER: { label: 'Diğer / Kendi aracımız', trackingUrl: null },
};

export const SHIPMENT_STATUSES = [
  'PREPARING',
  'SHIPPED',
  'IN_TRANSIT',
  'DELIVERED',
  'RETURNED',
  'CANCELLED',
] as const;
export type ShipmentStatus = (typeof SHIPMENT_STATUSES)[number];

export const SHIPMENT_STATUS_LABELS = labelled<ShipmentStatus>({
  PREPARING: 'Hazırlanıyor',
  SHIPPED: 'Kargoya verildi',
  IN_TRANSIT: 'Yolda',
  DELIVERED: 'Teslim edildi',
  RETURNED: 'İade döndü',
  CANCELLED: 'İptal',
});

/** The statuses allowed next. */
export const SHIPMENT_TRANSITIONS = openTable<ShipmentStatus, readonly ShipmentStatus[]>(() => [], {
  PREPARING: ['SHIPPED', 'CANCELLED'],
  SHIPPED: ['IN_TRANSIT', 'DELIVERED', 'RETURNED'],
  IN_TRANSIT: ['DELIVERED', 'RETURNED'],
  DELIVERED: [],
  RETURNED: [],
  CANCELLED: [],
});

/** The link under which a shipment can be followed, or null where there is none. */
export function trackingUrlOf(carrier: string, trackingNumber?: string | null): string | null {
  // Narrows free text to a known key before the table is indexed. A name outside the list gives
  // undefined here, where direct indexing would hand back undefined and then fail on trackingUrl.
  const known = CARRIERS.find((key) => key === carrier);
  const template = known ? CARRIER_META[known].trackingUrl : null;
  // Covers an unknown carrier, a carrier without a tracking page (OTHER), and a number that is
  // null, absent or empty.
  if (!template || !trackingNumber) return null;
  // Encoding keeps the number inside its place in the URL: "AB 1/2" goes in as "AB%201%2F2". It
  // also turns "$" into "%24", which replace would otherwise read as a pattern.
  return template.replace('{no}', encodeURIComponent(trackingNumber));
}

/** A field that the form sends as an empty text, and the draft as null, where it is blank. */
const blankable = <T extends z.ZodType>(rule: T) =>
  blankToAbsent(rule.nullish().transform((value) => value ?? undefined));

/**
 * The length is measured after trimming, so 60 characters with a space at each end still fit a
 * limit of 60.
 */
const blankableText = (max: number) => blankable(z.string().trim().max(max));

/** Typed with a point or a comma, passed on with a point. */
const shipmentDecimal = () =>
  blankable(
    z
      .string()
      .trim()
      .regex(/^\d+([.,]\d{1,2})?$/, 'Geçerli bir sayı girin.')
      .overwrite((text) => text.replace(',', '.')),
  );

/**
 * Decimal fields stay text: "12,5" comes out as "12.5", while "1.234,50" and "-3" are refused.
 * Blankable fields accept null and pass on undefined, so code behind the schema has one form of
 * "not given" to handle.
 */
export const shipmentRequestSchema = schema(() =>
  z.object({
    tradeDocumentId: blankable(id()),
    currentAccountId: blankable(id()),
    carrier: z.enum(CARRIERS),
    trackingNumber: blankableText(60),
    receiverName: z.string().trim().min(2, 'Alıcı adı zorunlu.').max(200),
    receiverPhone: blankableText(32),
    receiverAddress: z.string().trim().min(5, 'Adres zorunlu.').max(500),
    receiverDistrict: blankableText(100),
    receiverCity: z.string().trim().min(2, 'İl zorunlu.').max(100),
    senderName: z.string().trim().min(2, 'Gönderen adı zorunlu.').max(200),
    senderPhone: blankableText(32),
    senderAddress: blankableText(500),
    senderCity: blankableText(100),
    packageCount: coercedWholeNumber().min(1).max(999).default(1),
    /** Volumetric weight. */
    desi: shipmentDecimal(),
    weightKg: shipmentDecimal(),
    /** What the carrier collects from the receiver on delivery. */
    codAmount: shipmentDecimal(),
    shippingCost: shipmentDecimal(),
    payer: z.enum(['SENDER', 'RECEIVER']).default('SENDER'),
    notes: blankableText(500),
  }),
);
export type ShipmentRequest = z.input<typeof shipmentRequestSchema>;

/**
 * Checks only that the status exists. Whether it may follow the present one depends on the
 * shipment's current status, which this request doesn't carry; SHIPMENT_TRANSITIONS holds that
 * rule.
 */
export const shipmentStatusRequestSchema = schema(() =>
  z.object({ status: z.enum(SHIPMENT_STATUSES), trackingNumber: blankableText(60) }),
);
export type ShipmentStatusRequest = z.input<typeof shipmentStatusRequestSchema>;

export const shipmentListQuerySchema = schema(() =>
  z.object({
    status: z.enum(SHIPMENT_STATUSES).optional(),
    search: optionalText(100),
    tradeDocumentId: id().optional(),
  }),
);
export type ShipmentListQuery = z.input<typeof shipmentListQuerySchema>;

export const shipmentNotifyRequestSchema = schema(() =>
  z.object({ email: z.string().trim().email('Geçerli e-posta girin.') }),
);
export type ShipmentNotifyRequest = z.input<typeof shipmentNotifyRequestSchema>;
