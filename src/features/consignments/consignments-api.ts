/*
 * Covers goods on consignment in both directions: sent out to customers (OUT) or taken in from
 * suppliers (IN). A file is created first; shipments, settlements and returns then refer to its id
 * and change the quantities that the next reading brings. The tables at the end translate a
 * direction into screen words, a trade side and permissions, so that one set of screens can serve
 * both.
 */
import { noTradePermissions, TRADE_PERMISSIONS } from '@/business/trade-permissions';
import { apiPath, createQueries, createWrites, type TradeDocumentSummary } from '@/data';
import {
  type ConsignmentDirection,
  type ConsignmentReturn,
  type ConsignmentSettle,
  type ConsignmentShipment,
  type ConsignmentStatus,
  type CreateConsignment,
  type DecimalString,
  openTable,
  type TradeDocumentKind,
} from '@/domain';

export type ConsignmentSummary = {
  id: string;
  number: string;
  currentAccountName: string;
  status: ConsignmentStatus;
  /** What is still with the customer, or of the supplier here. */
  remainingQty: DecimalString;
  invoicedQty: DecimalString;
  returnedQty: DecimalString;
  /** In lira. */
  remainingValue: DecimalString;
};

/** A product of a file, in one of its variants and units. */
export type ConsignmentPosition = {
  /**
   * Product, variant and unit together tell positions apart: two variants of one stool are two
   * positions, each with its own remaining quantity.
   */
  productId: string;
  productVariantId?: string;
  unitId?: string;
  productCode: string;
  productName: string;
  unitCode?: string;
  /**
   * The four quantities belong together: with 5 sent, 1.5 invoiced and 3 returned, 0.5 remains.
   */
  sent: DecimalString;
  invoiced: DecimalString;
  returned: DecimalString;
  remaining: DecimalString;
};

export type Consignment = ConsignmentSummary & {
  /** That of the account, in which its goods are priced, where it isn't lira. */
  currency?: string;
  direction: ConsignmentDirection;
  warehouseName: string;
  sentQty: DecimalString;
  positions: ConsignmentPosition[];
  /**
   * The account's name is left out of each document because the file carries it already.
   */
  documents: (Omit<TradeDocumentSummary, 'currentAccountName'> & { kind: TradeDocumentKind })[];
};

/**
 * An invoice exists in either case. With `posted` false, `error` tells a failed posting from a
 * draft that was asked for.
 */
export type Settlement = {
  documentId: string;
  documentNumber: string;
  posted: boolean;
  /** Why the invoice stayed a draft although it was to be posted. */
  error?: string;
};

const { get } = createQueries('finance:consignments:');
/**
 * The prefixes are wider than that of the queries above, since these writes also touch invoices
 * and stock.
 */
const { post } = createWrites('finance:', 'inv:');

export const consignments = {
  // With `staleMs` 0 an earlier answer counts as outdated at once, here and in `get`; quantities
  // change with each document.
  list: (direction: ConsignmentDirection) =>
    get<ConsignmentSummary[]>('consignments', { query: { direction }, staleMs: 0 }),
  get: (id: string) => get<Consignment>(apiPath`consignments/${id}`, { staleMs: 0 }),
  create: (body: CreateConsignment) => post<{ id: string }>('consignments', body),
  ship: (id: string, body: ConsignmentShipment) => post(apiPath`consignments/${id}/shipments`, body),
  settle: (id: string, body: ConsignmentSettle) =>
    post<Settlement>(apiPath`consignments/${id}/settlements`, body),
  takeBack: (id: string, body: ConsignmentReturn) => post(apiPath`consignments/${id}/returns`, body),
  // Closing and reopening send an empty body and name a state, not a quantity, so a repeat asks
  // for the same end. The calls that move or invoice goods go without this flag.
  close: (id: string) => post(apiPath`consignments/${id}/close`, {}, { idempotent: true }),
  reopen: (id: string) => post(apiPath`consignments/${id}/reopen`, {}, { idempotent: true }),
};

type Words = {
  account: string;
  warehouse: string;
  /** Where the goods wait to be sold. */
  place: string;
  goods: string;
  sent: string;
  ship: string;
  shipped: string;
  settle: string;
  takeBack: string;
};

/**
 * The first argument has to be a function: `WORDS` can't be read until this statement has
 * finished, and a plain `WORDS.OUT` here would throw.
 */
export const WORDS: Record<ConsignmentDirection, Words> = openTable(() => WORDS.OUT, {
  OUT: {
    account: 'Müşteri',
    warehouse: 'Çıkış deposu',
    place: 'Müşterilerde',
    goods: 'Müşterideki mal',
    sent: 'Gönderilen',
    ship: 'Mal gönder',
    shipped: 'Gönderim irsaliyesi kesildi.',
    settle: 'Satış bildirimi → fatura',
    takeBack: 'İade al',
  },
  IN: {
    account: 'Tedarikçi',
    warehouse: 'Giriş deposu',
    place: 'Bizde',
    goods: 'Bizdeki konsinye mal',
    sent: 'Alınan',
    ship: 'Mal kabul et',
    shipped: 'Konsinye mal depoya alındı.',
    settle: 'Satılanı faturala',
    takeBack: 'İade et',
  },
});

export const CONSIGNMENT_SIDES = { OUT: 'SALES', IN: 'PURCHASE' } as const;

/**
 * Pairs the directions as `CONSIGNMENT_SIDES` does; the two must stay in step, or a file would be
 * guarded by the permissions of the other side.
 */
export const CONSIGNMENT_PERMISSIONS = openTable(noTradePermissions, {
  OUT: TRADE_PERMISSIONS.SALES,
  IN: TRADE_PERMISSIONS.PURCHASE,
});

/**
 * Just OPEN has a tone; looking up another status gives undefined.
 */
export const CONSIGNMENT_TONES = { OPEN: 'info' } as const;
