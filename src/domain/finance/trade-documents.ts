/*
 * Holds the fixed rules for trade documents as tables keyed by kind: what a kind is called,
 * whether it posts, which way it moves stock and the account, which statuses can be set by hand
 * and what it converts into. The key lists come first, and the types, schemas and label tables are
 * derived from them, so a new key has to be added to its list before anything else accepts it.
 * allowedSourceKinds and supportsWithholding compute their answers from the tables and keep no
 * lists of their own, so a change in a table reaches them by itself.
 */
import { labelled, openTable } from '../core/common/open-table';
import { schema } from '../core/common/schema';
import { z } from '../core/common/zod';

/**
 * The order shows in results: allowedSourceKinds filters this list, so its answer follows it.
 * TRADE_DOCUMENT_KIND_META has an order of its own.
 */
export const TRADE_DOCUMENT_KINDS = [
  'SALES_QUOTE',
  'SALES_ORDER',
  'SALES_DELIVERY',
  'SALES_INVOICE',
  'SALES_DELIVERY_RETURN',
  'SALES_RETURN',
  'PURCHASE_QUOTE',
  'PURCHASE_ORDER',
  'PURCHASE_DELIVERY',
  'PURCHASE_INVOICE',
  'PURCHASE_DELIVERY_RETURN',
  'PURCHASE_RETURN',
] as const;
export type TradeDocumentKind = (typeof TRADE_DOCUMENT_KINDS)[number];

/**
 * Refuses a kind that isn't in the list, so parsed input can index the tables below.
 */
export const tradeDocumentKindSchema = schema(() => z.enum(TRADE_DOCUMENT_KINDS));

/** With a customer or with a supplier. */
export const TRADE_SIDES = ['SALES', 'PURCHASE'] as const;
export type TradeSide = (typeof TRADE_SIDES)[number];

/**
 * One row of the kind table. A kind that doesn't post has null for both directions; a delivery
 * posts and moves stock but leaves the account alone; an invoice or its return does both.
 */
export type TradeDocumentKindMeta = {
  /** A DELIVERY is a waybill. */
  category: 'QUOTE' | 'ORDER' | 'DELIVERY' | 'INVOICE';
  /**
   * A return shares the category of what it reverses, so category alone doesn't tell an invoice
   * from its return; test both, as supportsWithholding does.
   */
  isReturn: boolean;
  label: string;
  plural: string;
  /** Printed at the head of the document. */
  printTitle: string;
  /**
   * Conversions stay within one side: no entry in TRADE_CONVERSIONS leads from sales to purchase
   * or back.
   */
  side: TradeSide;
  /** The document numbering type that numbers this kind. */
  sequence: TradeDocumentKind;
  /**
   * Differs for each kind in the table, so numbers of two kinds stay apart while the defaults are
   * in use.
   */
  defaultPrefix: string;
  /** Only posted documents take effect on stock and on the current account. */
  posts: boolean;
  /**
   * A return turns the direction round: SALES_INVOICE is OUT and SALES_RETURN is IN, while
   * PURCHASE_INVOICE is IN and PURCHASE_RETURN is OUT.
   */
  stockDirection: 'IN' | 'OUT' | null;
  /**
   * Seen from the other party's account: a sales invoice debits the customer, a purchase invoice
   * credits the supplier, and each return does the opposite. Null for quotes, orders and
   * deliveries.
   */
  accountDirection: 'DEBIT' | 'CREDIT' | null;
  /** What the document's `dueDate` means for this kind. */
  dueDateLabel: string;
};

/**
 * Builds a neutral row from a label alone, for openTable to use beside the known kinds. It doesn't
 * post and has no directions, so code that goes by these fields gives it no effect on stock or
 * accounts. The side, category and sequence are fillers that the type requires.
 */
const unknownKind = (label: string): TradeDocumentKindMeta => ({
  category: 'QUOTE',
  isReturn: false,
  label,
  plural: label,
  printTitle: label,
  side: 'SALES',
  sequence: 'SALES_QUOTE',
  defaultPrefix: '',
  posts: false,
  stockDirection: null,
  accountDirection: null,
  dueDateLabel: 'Vade tarihi',
});

/** Lists of kinds that are built from this table keep its order. */
export const TRADE_DOCUMENT_KIND_META = openTable<TradeDocumentKind, TradeDocumentKindMeta>(unknownKind, {
  SALES_QUOTE: {
    category: 'QUOTE',
    isReturn: false,
    label: 'Teklif',
    plural: 'Teklifler',
    printTitle: 'FİYAT TEKLİFİ',
    side: 'SALES',
    sequence: 'SALES_QUOTE',
    defaultPrefix: 'TKL',
    posts: false,
    stockDirection: null,
    accountDirection: null,
    dueDateLabel: 'Geçerlilik tarihi',
  },
  SALES_ORDER: {
    category: 'ORDER',
    isReturn: false,
    label: 'Sipariş',
    plural: 'Siparişler',
    printTitle: 'SİPARİŞ FORMU',
    side: 'SALES',
    sequence: 'SALES_ORDER',
    defaultPrefix: 'SIP',
    posts: false,
    stockDirection: null,
    accountDirection: null,
    dueDateLabel: 'Teslim tarihi',
  },
  SALES_INVOICE: {
    category: 'INVOICE',
    isReturn: false,
    label: 'Satış faturası',
    plural: 'Satış faturaları',
    printTitle: 'SATIŞ FATURASI',
    side: 'SALES',
    sequence: 'SALES_INVOICE',
    defaultPrefix: 'SFT',
    posts: true,
    stockDirection: 'OUT',
    accountDirection: 'DEBIT',
    dueDateLabel: 'Vade tarihi',
  },
  SALES_RETURN: {
    category: 'INVOICE',
    isReturn: true,
    label: 'Satış iadesi',
    plural: 'Satış iadeleri',
    printTitle: 'SATIŞ İADE FATURASI',
    side: 'SALES',
    sequence: 'SALES_RETURN',
    defaultPrefix: 'SIA',
    posts: true,
    stockDirection: 'IN',
    accountDirection: 'CREDIT',
    dueDateLabel: 'Vade tarihi',
  },
  PURCHASE_INVOICE: {
    category: 'INVOICE',
    isReturn: false,
    label: 'Alış faturası',
    plural: 'Alış faturaları',
    printTitle: 'ALIŞ FATURASI',
    side: 'PURCHASE',
    sequence: 'PURCHASE_INVOICE',
    defaultPrefix: 'AFT',
    posts: true,
    stockDirection: 'IN',
    accountDirection: 'CREDIT',
    dueDateLabel: 'Vade tarihi',
  },
  PURCHASE_RETURN: {
    category: 'INVOICE',
    isReturn: true,
    label: 'Alış iadesi',
    plural: 'Alış iadeleri',
    printTitle: 'ALIŞ İADE FATURASI',
    side: 'PURCHASE',
    sequence: 'PURCHASE_RETURN',
    defaultPrefix: 'AIA',
    posts: true,
    stockDirection: 'OUT',
    accountDirection: 'DEBIT',
    dueDateLabel: 'Vade tarihi',
  },
  PURCHASE_QUOTE: {
    category: 'QUOTE',
    isReturn: false,
    label: 'Alış teklifi',
    plural: 'Alış teklifleri',
    printTitle: 'SATIN ALMA TEKLİF TALEBİ',
    side: 'PURCHASE',
    sequence: 'PURCHASE_QUOTE',
    defaultPrefix: 'ATK',
    posts: false,
    stockDirection: null,
    accountDirection: null,
    dueDateLabel: 'Geçerlilik tarihi',
  },
  PURCHASE_ORDER: {
    category: 'ORDER',
    isReturn: false,
    label: 'Alış siparişi',
    plural: 'Alış siparişleri',
    printTitle: 'SATIN ALMA SİPARİŞİ',
    side: 'PURCHASE',
    sequence: 'PURCHASE_ORDER',
    defaultPrefix: 'ASP',
    posts: false,
    stockDirection: null,
    accountDirection: null,
    dueDateLabel: 'Teslim tarihi',
  },
  SALES_DELIVERY: {
    category: 'DELIVERY',
    isReturn: false,
    label: 'Satış irsaliyesi',
    plural: 'Satış irsaliyeleri',
    printTitle: 'SEVK İRSALİYESİ',
    side: 'SALES',
    sequence: 'SALES_DELIVERY',
    defaultPrefix: 'SIR',
    posts: true,
    stockDirection: 'OUT',
    accountDirection: null,
    dueDateLabel: 'Fiili sevk tarihi',
  },
  SALES_DELIVERY_RETURN: {
    category: 'DELIVERY',
    isReturn: true,
    label: 'Satış iade irsaliyesi',
    plural: 'Satış iade irsaliyeleri',
    printTitle: 'İADE İRSALİYESİ',
    side: 'SALES',
    sequence: 'SALES_DELIVERY_RETURN',
    defaultPrefix: 'SII',
    posts: true,
    stockDirection: 'IN',
    accountDirection: null,
    dueDateLabel: 'Fiili sevk tarihi',
  },
  PURCHASE_DELIVERY: {
    category: 'DELIVERY',
    isReturn: false,
    label: 'Alış irsaliyesi',
    plural: 'Alış irsaliyeleri',
    printTitle: 'ALIŞ İRSALİYESİ',
    side: 'PURCHASE',
    sequence: 'PURCHASE_DELIVERY',
    defaultPrefix: 'AIR',
    posts: true,
    stockDirection: 'IN',
    accountDirection: null,
    dueDateLabel: 'Fiili sevk tarihi',
  },
  PURCHASE_DELIVERY_RETURN: {
    category: 'DELIVERY',
    isReturn: true,
    label: 'Alış iade irsaliyesi',
    plural: 'Alış iade irsaliyeleri',
    printTitle: 'İADE İRSALİYESİ',
    side: 'PURCHASE',
    sequence: 'PURCHASE_DELIVERY_RETURN',
    defaultPrefix: 'AII',
    posts: true,
    stockDirection: 'OUT',
    accountDirection: null,
    dueDateLabel: 'Fiili sevk tarihi',
  },
});

/**
 * One list serves all kinds, but not every status suits each: the tables below use SENT, ACCEPTED
 * and REJECTED for quotes, CONFIRMED for orders, and POSTED for deliveries and invoices.
 */
export const TRADE_DOCUMENT_STATUSES = [
  'DRAFT',
  'SENT',
  'ACCEPTED',
  'REJECTED',
  'CONFIRMED',
  'POSTED',
  'CLOSED',
  'CANCELLED',
] as const;
export type TradeDocumentStatus = (typeof TRADE_DOCUMENT_STATUSES)[number];

/**
 * CLOSED is worded as "converted", so to the user it means that the document has been turned into
 * another one.
 */
export const TRADE_DOCUMENT_STATUS_LABELS = labelled<TradeDocumentStatus>({
  DRAFT: 'Taslak',
  SENT: 'Gönderildi',
  ACCEPTED: 'Kabul edildi',
  REJECTED: 'Reddedildi',
  CONFIRMED: 'Onaylandı',
  POSTED: 'Kesinleşti',
  CLOSED: 'Dönüştürüldü',
  CANCELLED: 'İptal edildi',
});

/**
 * Checks only that the status exists; whether a document may move to it depends on its kind and
 * current status, as in TRADE_STATUS_TRANSITIONS.
 */
export const tradeDocumentStatusSchema = schema(() => z.enum(TRADE_DOCUMENT_STATUSES));

/**
 * Maps a current status to the statuses that may follow it. A status without a key has no way on
 * by hand.
 */
type StatusChanges = Partial<Record<TradeDocumentStatus, readonly TradeDocumentStatus[]>>;

/**
 * A rejected quote can be sent again, so SENT and REJECTED may alternate. ACCEPTED has no key and
 * so is final here, though TRADE_CONVERSIONS still lets an accepted quote be converted.
 */
const quoteChanges: StatusChanges = {
  DRAFT: ['SENT'],
  SENT: ['ACCEPTED', 'REJECTED'],
  REJECTED: ['SENT'],
};

/**
 * Confirming can't be undone by hand. It isn't needed for a conversion either, which takes orders
 * in DRAFT as well.
 */
const orderChanges: StatusChanges = { DRAFT: ['CONFIRMED'] };

/**
 * The statuses that a user may set by hand, by kind and current status. A missing entry allows
 * none: posting, converting and cancelling have requests of their own.
 */
export const TRADE_STATUS_TRANSITIONS: Partial<Record<TradeDocumentKind, StatusChanges>> = {
  SALES_QUOTE: quoteChanges,
  SALES_ORDER: orderChanges,
  PURCHASE_QUOTE: quoteChanges,
  PURCHASE_ORDER: orderChanges,
};

/**
 * A conversion has to satisfy both lists: the wanted kind is among the targets and the source's
 * current status is among `fromStatuses`. A SALES_DELIVERY, for example, can become a
 * SALES_INVOICE or a SALES_DELIVERY_RETURN, but only once it is POSTED, whereas quotes and orders,
 * which never post, can be converted from DRAFT on.
 */
export type TradeConversion = {
  /**
   * Also read backwards by allowedSourceKinds, so a kind added here at once gains this source
   * there.
   */
  targets: readonly TradeDocumentKind[];
  /** The statuses of the source in which it may be converted. */
  fromStatuses: readonly TradeDocumentStatus[];
  /** Whether lines and quantities may be chosen. */
  partial: boolean;
};

/** What a kind may be turned into; a kind without an entry can't be converted. */
export const TRADE_CONVERSIONS: Partial<Record<TradeDocumentKind, TradeConversion>> = {
  SALES_QUOTE: {
    targets: ['SALES_ORDER', 'SALES_DELIVERY', 'SALES_INVOICE'],
    fromStatuses: ['DRAFT', 'SENT', 'ACCEPTED'],
    partial: true,
  },
  SALES_ORDER: {
    targets: ['SALES_DELIVERY', 'SALES_INVOICE'],
    fromStatuses: ['DRAFT', 'CONFIRMED'],
    partial: true,
  },
  SALES_DELIVERY: {
    targets: ['SALES_INVOICE', 'SALES_DELIVERY_RETURN'],
    fromStatuses: ['POSTED'],
    partial: true,
  },
  SALES_INVOICE: {
    targets: ['SALES_RETURN'],
    fromStatuses: ['POSTED'],
    partial: true,
  },
  PURCHASE_QUOTE: {
    targets: ['PURCHASE_ORDER', 'PURCHASE_DELIVERY', 'PURCHASE_INVOICE'],
    fromStatuses: ['DRAFT', 'SENT', 'ACCEPTED'],
    partial: true,
  },
  PURCHASE_ORDER: {
    targets: ['PURCHASE_DELIVERY', 'PURCHASE_INVOICE'],
    fromStatuses: ['DRAFT', 'CONFIRMED'],
    partial: true,
  },
  PURCHASE_DELIVERY: {
    targets: ['PURCHASE_INVOICE', 'PURCHASE_DELIVERY_RETURN'],
    fromStatuses: ['POSTED'],
    partial: true,
  },
  PURCHASE_INVOICE: {
    targets: ['PURCHASE_RETURN'],
    fromStatuses: ['POSTED'],
    partial: true,
  },
};

/** The kinds that can be converted into `kind`. */
export const allowedSourceKinds = (kind: TradeDocumentKind) =>
  TRADE_DOCUMENT_KINDS.filter((source) => TRADE_CONVERSIONS[source]?.targets.includes(kind));

/** The share of an invoice's VAT that the buyer withholds. */
export const WITHHOLDING_RATES = ['2/10', '3/10', '4/10', '5/10', '7/10', '9/10', '10/10'] as const;
/**
 * A fraction kept as text, not a number. On VAT of 200, `9/10` means that the buyer withholds 180
 * and 20 is left for the seller to charge.
 */
export type WithholdingRate = (typeof WITHHOLDING_RATES)[number];

/**
 * True for SALES_INVOICE and PURCHASE_INVOICE only. The answer comes from the kind's row, so a new
 * kind with category INVOICE that isn't a return would be included without a change here.
 */
export function supportsWithholding(kind: TradeDocumentKind): boolean {
  const { category, isReturn } = TRADE_DOCUMENT_KIND_META[kind];
  // The second test is needed because SALES_RETURN and PURCHASE_RETURN have the category INVOICE
  // as well.
  return category === 'INVOICE' && !isReturn;
}

/**
 * How a payment is made; the keys are shared by the labels and the schema below.
 */
export const PAYMENT_CHANNELS = ['CASH', 'TRANSFER', 'EFT', 'CREDIT_CARD', 'CHEQUE', 'OTHER'] as const;
export type PaymentChannel = (typeof PAYMENT_CHANNELS)[number];

export const PAYMENT_CHANNEL_LABELS = labelled<PaymentChannel>({
  CASH: 'Nakit',
  TRANSFER: 'Havale',
  EFT: 'EFT',
  CREDIT_CARD: 'Kredi kartı',
  CHEQUE: 'Çek / senet',
  OTHER: 'Diğer',
});

/**
 * Used for payments sent along with posting, where the channel may be left out.
 */
export const paymentChannelSchema = schema(() => z.enum(PAYMENT_CHANNELS));
