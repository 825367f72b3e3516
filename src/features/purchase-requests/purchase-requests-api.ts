/*
 * Reads and writes purchase requests through the one object `purchaseRequests`; its reads pass
 * `staleMs: 0` and its writes are posts. The list brings summaries, whose lines have a description
 * alone, while a single request also brings quantities, prices and the documents that belong to
 * it. The comparison is a function of its own because `order` needs its key as well as the screen
 * its data.
 */
import { apiPath, createQueries, createWrites } from '@/data';
import type {
  CreatePurchaseRequest,
  DecimalString,
  PurchaseRequestOrder,
  PurchaseRequestPriority,
  PurchaseRequestStatus,
} from '@/domain';

export type PurchaseRequestSummary = {
  id: string;
  number: string;
  status: PurchaseRequestStatus;
  priority: PurchaseRequestPriority;
  requestedByName: string;
  createdAt: string;
  /** In lira. */
  estimatedTotal: DecimalString;
  lines: { description: string }[];
};

/**
 * The summary's `lines` is taken out first, since an intersection would join the two array types
 * rather than replace one.
 */
export type PurchaseRequest = Omit<PurchaseRequestSummary, 'lines'> & {
  neededBy?: string;
  decidedByName?: string;
  decisionNote?: string;
  note?: string;
  /** Whether the signed-in user has made it. */
  isMine: boolean;
  lines: {
    id: string;
    description: string;
    quantity: DecimalString;
    unitCode?: string;
    estimatedUnitPrice?: DecimalString;
  }[];
  /** The suppliers' quotes, and the orders made of them. */
  documents: {
    id: string;
    kind: string;
    documentNumber: string;
    supplierName: string;
    grandTotal: DecimalString;
    currency: string;
  }[];
};

/** What the suppliers ask, in lira and without VAT. */
export type QuoteComparison = {
  quotes: { id: string; supplierName: string }[];
  lines: {
    lineId: string;
    description: string;
    quantity: DecimalString;
    unitCode?: string;
    /** The price of one unit by the id of its quote. */
    prices: Readonly<Record<string, DecimalString>>;
    /**
     * Without it, `chosenQuote` gives undefined unless the user has chosen a quote with a price,
     * so a line can end up with no quote.
     */
    bestQuoteId?: string;
  }[];
};

const { get } = createQueries('finance:purchase-requests:');
const { post } = createWrites('finance:');

/**
 * For the id `7`, approving posts to `purchase-requests/7/approve`.
 */
const pathOf = (id: string) => apiPath`purchase-requests/${id}`;

const comparison = (id: string) => get<QuoteComparison>(`${pathOf(id)}/comparison`, { staleMs: 0 });

export const purchaseRequests = {
  list: (box: 'all' | 'mine') =>
    get<PurchaseRequestSummary[]>('purchase-requests', { query: { box }, staleMs: 0 }),
  get: (id: string) => get<PurchaseRequest>(pathOf(id), { staleMs: 0 }),
  comparison,
  create: (body: CreatePurchaseRequest) => post<{ id: string }>('purchase-requests', body),
  approve: (id: string, note?: string) => post(`${pathOf(id)}/approve`, { note }),
  reject: (id: string, note: string) => post(`${pathOf(id)}/reject`, { note }),
  askForQuotes: (id: string, supplierIds: string[]) =>
    post(`${pathOf(id)}/quotes`, { supplierIds }, { about: null }),
  // `inv:` lies outside the `finance:` prefix of these writes, so it is named here. The comparison
  // has to be built with the same id for its key to match the one on screen.
  order: (id: string, selections: PurchaseRequestOrder['selections']) =>
    post(`${pathOf(id)}/orders`, { selections }, { changes: ['inv:'], about: comparison(id).key }),
  cancel: (id: string) => post(`${pathOf(id)}/cancel`, {}),
};

export const PURCHASE_REQUEST_TONES = {
  SUBMITTED: 'warning',
  APPROVED: 'info',
  REJECTED: 'error',
  QUOTING: 'info',
  ORDERED: 'success',
} as const;
