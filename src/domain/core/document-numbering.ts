/*
 * Lists the record types that get running numbers, with their default prefix and digit count, and
 * checks a company's change to them. The entity types and the enum schema are both derived from
 * that one list, so a new type is added there and nowhere else in this module. The update schema
 * covers only prefix and digit count; the running value is not part of a request.
 */
import { coercedWholeNumber, schema } from './common/schema';
import { z } from './common/zod';
import type { CompanyModuleKey } from './company-modules';

/** The records that the service numbers: a prefix and a running number filled with zeros. */
export const DOCUMENT_NUMBER_TYPES = [
  {
    entityType: 'CURRENT_ACCOUNT',
    label: 'Cari hesap kodu',
    defaultPrefix: 'CARI',
    defaultPadding: 6,
    module: 'currentAccounts',
  },
  { entityType: 'PRODUCT', label: 'Ürün kodu', defaultPrefix: 'URN', defaultPadding: 6, module: 'inventory' },
  {
    entityType: 'STOCK_MOVEMENT',
    label: 'Stok hareketi belge no',
    defaultPrefix: 'STK',
    defaultPadding: 6,
    module: 'inventory',
  },
  {
    entityType: 'STOCK_TRANSFER',
    label: 'Transfer no',
    defaultPrefix: 'TRF',
    defaultPadding: 6,
    module: 'inventory',
  },
  {
    entityType: 'STOCK_COUNT',
    label: 'Sayım no',
    defaultPrefix: 'SAY',
    defaultPadding: 6,
    module: 'inventory',
  },
  {
    entityType: 'VEHICLE_STOCK_CHECK',
    label: 'Araç stok kontrolü no',
    defaultPrefix: 'VSC',
    defaultPadding: 6,
    module: 'vehicles',
  },
  { entityType: 'SALES_QUOTE', label: 'Teklif no', defaultPrefix: 'TKL', defaultPadding: 6, module: 'sales' },
  {
    entityType: 'SALES_ORDER',
    label: 'Sipariş no',
    defaultPrefix: 'SIP',
    defaultPadding: 6,
    module: 'sales',
  },
  {
    entityType: 'SALES_INVOICE',
    label: 'Satış faturası no',
    defaultPrefix: 'SFT',
    defaultPadding: 6,
    module: 'sales',
  },
  {
    entityType: 'SALES_RETURN',
    label: 'Satış iadesi no',
    defaultPrefix: 'SIA',
    defaultPadding: 6,
    module: 'sales',
  },
  {
    entityType: 'PURCHASE_INVOICE',
    label: 'Alış faturası no',
    defaultPrefix: 'AFT',
    defaultPadding: 6,
    module: 'sales',
  },
  {
    entityType: 'PURCHASE_RETURN',
    label: 'Alış iadesi no',
    defaultPrefix: 'AIA',
    defaultPadding: 6,
    module: 'sales',
  },
  {
    entityType: 'PURCHASE_QUOTE',
    label: 'Alış teklifi no',
    defaultPrefix: 'ATK',
    defaultPadding: 6,
    module: 'sales',
  },
  {
    entityType: 'PURCHASE_ORDER',
    label: 'Alış siparişi no',
    defaultPrefix: 'ASP',
    defaultPadding: 6,
    module: 'sales',
  },
  {
    entityType: 'SALES_DELIVERY',
    label: 'Satış irsaliyesi no',
    defaultPrefix: 'SIR',
    defaultPadding: 6,
    module: 'sales',
  },
  {
    entityType: 'SALES_DELIVERY_RETURN',
    label: 'Satış iade irsaliyesi no',
    defaultPrefix: 'SII',
    defaultPadding: 6,
    module: 'sales',
  },
  {
    entityType: 'PURCHASE_DELIVERY',
    label: 'Alış irsaliyesi no',
    defaultPrefix: 'AIR',
    defaultPadding: 6,
    module: 'sales',
  },
  {
    entityType: 'PURCHASE_DELIVERY_RETURN',
    label: 'Alış iade irsaliyesi no',
    defaultPrefix: 'AII',
    defaultPadding: 6,
    module: 'sales',
  },
  {
    entityType: 'JOURNAL_ENTRY',
    label: 'Yevmiye fişi no',
    defaultPrefix: 'YVM',
    defaultPadding: 6,
    module: 'finance',
  },
  {
    entityType: 'CASH_TRANSACTION',
    label: 'Kasa/banka fiş no',
    defaultPrefix: 'KB',
    defaultPadding: 6,
    module: 'finance',
  },
] as const satisfies readonly {
  /**
   * `satisfies` checks every entry against this shape, including that `module` is a real module
   * key, yet keeps the literal types of `as const`. A plain type annotation would widen
   * `entityType` to string, and the union taken from it below would be lost.
   */
  entityType: string;
  label: string;
  defaultPrefix: string;
  /** How many digits the running number has at least. */
  defaultPadding: number;
  /** The company module whose records are numbered so. */
  module: CompanyModuleKey;
}[];

export type DocumentNumberType = (typeof DOCUMENT_NUMBER_TYPES)[number];
export type DocumentNumberEntityType = DocumentNumberType['entityType'];

/** How a company numbers one type; the next code uses `currentValue` + 1. */
export type DocumentNumberingSetting = {
  /**
   * Narrower than the plain string in the shape above: only the entity types that occur in the
   * list are accepted.
   */
  entityType: DocumentNumberEntityType;
  label: string;
  prefix: string;
  padding: number;
  /**
   * The last number given out. At 41 the next one is 42, which reads 000042 with a `padding` of 6;
   * a number that has outgrown the padding keeps all its digits.
   */
  currentValue: number;
};

/**
 * Maps the list to its entity types, so the values accepted at run time and the
 * `DocumentNumberEntityType` union cannot drift apart.
 */
export const documentNumberEntityTypeSchema = schema(() =>
  z.enum(DOCUMENT_NUMBER_TYPES.map(({ entityType }) => entityType)),
);

/**
 * Trimming comes first, so spaces at the ends count neither toward the 12 characters nor against
 * the pattern: " A/B-1 " is stored as "A/B-1". Lower case is refused, not raised. `padding` may
 * arrive as text: "6" becomes 6, and an empty text becomes 0 and fails the minimum of 3.
 */
export const updateDocumentNumberingRequestSchema = schema(() =>
  z.object({
    prefix: z
      .string()
      .trim()
      .min(1, 'Önek boş olamaz.')
      .max(12, 'Önek en fazla 12 karakter olabilir.')
      .regex(
        /^[A-Z0-9][A-Z0-9/-]*$/,
        'Önek yalnızca büyük harf, rakam, tire (-) ve eğik çizgi (/) içerebilir.',
      ),
    padding: coercedWholeNumber().min(3, 'En az 3 hane.').max(10, 'En fazla 10 hane.'),
  }),
);
/**
 * The type before parsing, in which `padding` may still be a text; the parsed result holds a
 * number.
 */
export type UpdateDocumentNumberingRequest = z.input<typeof updateDocumentNumberingRequestSchema>;
