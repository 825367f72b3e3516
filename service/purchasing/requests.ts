/*
 * Takes a purchase request from submission through approval and supplier quotes to draft orders,
 * and serves the routes for it. Quotes and orders are trade documents; the request keeps their
 * ids, and sourceLineId ties their lines together. The stored status can lag behind, since an
 * order may be cancelled or deleted on its own, so checks after the approval go through statusOf
 * instead of reading the field. The functions above the routes check the state of a request, and
 * the routes check who may act on it.
 */
import { randomUUID } from 'node:crypto';
import type { z } from 'zod';
import {
  calcTradeLine,
  createPurchaseRequestSchema,
  createTradeDocumentRequestSchema,
  type PurchaseRequestStatus,
  purchaseRequestDecisionSchema,
  purchaseRequestListQuerySchema,
  purchaseRequestOrderSchema,
  purchaseRequestQuotesSchema,
} from '@/domain';
import { turkishDay } from '@/lib';
import { nextInTurn } from '../company/numbering';
import { conflict, forbidden, invalid } from '../http';
import { taxOf } from '../inventory/price-lists';
import { total } from '../money';
import type { CompanyRecords } from '../records';
import { get, type MemberContext, post, requireMember } from '../route';
import { matching, notFound, now, type Stored } from '../store';
import { convertDocument } from '../trade/conversions';
import { documentRow } from '../trade/document-card';
import { createDocument, type TradeDocument, type TradeLine } from '../trade/documents';

type Request = z.output<typeof createPurchaseRequestSchema>;

/**
 * A request as stored. Its lines get ids of their own, so that quote lines can point back to them.
 */
export type PurchaseRequest = Omit<Request, 'lines'> & {
  number: string;
  status: PurchaseRequestStatus;
  lines: (Request['lines'][number] & { id: string })[];
  /** The user who has approved or rejected it. */
  decidedBy?: string;
  /**
   * Required for a rejection, optional for an approval.
   */
  decisionNote?: string;
  /** The quotes of the suppliers, and the orders made of them. */
  documentIds: string[];
  /** The lines that were ordered. */
  orderedLineIds: string[];
};

/**
 * Starts a request with no documents and nothing ordered. The status is set after the spread, so
 * the input can't choose it.
 */
export const submitRequest = ({ purchaseRequests }: CompanyRecords, { lines, ...request }: Request) =>
  purchaseRequests.create({
    ...request,
    number: nextInTurn(purchaseRequests, 'ST'),
    status: 'SUBMITTED',
    lines: lines.map((line) => ({ ...line, id: randomUUID() })),
    documentIds: [],
    orderedLineIds: [],
  });

export function decideRequest(
  { purchaseRequests }: CompanyRecords,
  { id, status, createdBy }: Stored<PurchaseRequest>,
  decision: { status: 'APPROVED' | 'REJECTED'; decidedBy: string; decisionNote?: string },
) {
  // A request is decided once. A second decision is a conflict, even if it is the same.
  if (status !== 'SUBMITTED') throw conflict('Bu talep için karar verilmiş.');
  // Holds for everyone, whatever their permissions: the person who asks can't also approve.
  if (createdBy === decision.decidedBy) throw forbidden();
  // An empty note counts as none.
  if (decision.status === 'REJECTED' && !decision.decisionNote) throw invalid('Red nedenini yazın.');
  return purchaseRequests.update(id, decision);
}

/**
 * The request may still hold the id of a deleted document. It is skipped here, so callers see the
 * documents that exist.
 */
const documentsOf = ({ tradeDocuments }: CompanyRecords, { documentIds }: PurchaseRequest) =>
  documentIds.flatMap((id) => tradeDocuments.find(id) ?? []);

/** A request whose order was cancelled or deleted can be ordered again. */
function statusOf(records: CompanyRecords, request: PurchaseRequest): PurchaseRequestStatus {
  // Only ORDERED can be undone from outside the request; other statuses are taken as stored.
  if (request.status !== 'ORDERED') return request.status;
  const standing = documentsOf(records, request).filter(({ status }) => status !== 'CANCELLED');
  // Leads from a line of a document to the line it came from. For a quote, that is the line of the
  // request.
  const quotedLines = new Map(
    standing.flatMap(({ lines }) => lines.map(({ id, sourceLineId }) => [id, sourceLineId] as const)),
  );
  // Goes back two steps. If order line C comes from quote line B, and B from request line A,
  // looking up B gives A. The quote has to stand as well, because a cancelled one isn't in the
  // map.
  const ordered = standing
    .filter(({ kind }) => kind === 'PURCHASE_ORDER')
    .flatMap(({ lines }) => lines.map(({ sourceLineId }) => quotedLines.get(sourceLineId ?? '')));
  // Lines that were never chosen don't matter: a request of three lines with one ordered is
  // ORDERED. If one of the ordered lines loses its order, the whole request goes back to QUOTING.
  return request.orderedLineIds.every((id) => ordered.includes(id)) ? 'ORDERED' : 'QUOTING';
}

/**
 * Whether quotes and orders can still be made. A request stored as ORDERED passes again once its
 * order is cancelled.
 */
function isOpen(records: CompanyRecords, request: PurchaseRequest) {
  const status = statusOf(records, request);
  return status === 'APPROVED' || status === 'QUOTING';
}

/**
 * A rejected or cancelled quote drops out, so its supplier can be asked again and its prices can't
 * be ordered.
 */
const quotesOf = (records: CompanyRecords, request: PurchaseRequest) =>
  documentsOf(records, request).filter(
    ({ kind, status }) => kind === 'PURCHASE_QUOTE' && status !== 'CANCELLED' && status !== 'REJECTED',
  );

/** Opens a draft for each supplier who hasn't been asked before; the prices are entered there. */
export function askForQuotes(
  records: CompanyRecords,
  request: Stored<PurchaseRequest>,
  supplierIds: readonly string[],
) {
  if (!isOpen(records, request)) throw conflict('Yalnızca onaylı talep için teklif istenir.');
  const asked = quotesOf(records, request).map(({ currentAccountId }) => currentAccountId);
  // Removes duplicates and suppliers with a standing quote. With A already asked, a call for A, B
  // and B makes one quote, for B.
  const suppliers = [...new Set(supplierIds)].filter((id) => !asked.includes(id));
  // Reached when nobody new is left; otherwise those already asked are passed over silently.
  if (suppliers.length === 0) throw conflict('Seçilen tedarikçilerden zaten teklif istendi.');
  // Prices start at 0, which the comparison and the ordering both read as "no price yet". The id
  // of the request line goes along as sourceLineId, without which the quote couldn't be matched to
  // it later.
  const quotes = suppliers.map((currentAccountId) =>
    createDocument(
      records,
      createTradeDocumentRequestSchema.parse({
        kind: 'PURCHASE_QUOTE',
        currentAccountId,
        documentDate: turkishDay(now()),
        lines: request.lines.map(({ id, productId, unitId, description, quantity }) => ({
          productId,
          unitId,
          description,
          quantity,
          unitPrice: '0',
          taxRate: String(taxOf(records, records.products.find(productId ?? '')?.purchaseTaxRateId)),
          sourceLineId: id,
        })),
      }),
    ),
  );
  // New ids are added at the end, so earlier quotes and orders stay with the request.
  const documentIds = [...request.documentIds, ...quotes.map(({ id }) => id)];
  return records.purchaseRequests.update(request.id, { status: 'QUOTING', documentIds });
}

/** What a unit costs by a quote: in lira, after discounts and without VAT. */
const priceOf = (line: TradeLine, { exchangeRate }: TradeDocument) =>
  (calcTradeLine(line).net / Number(line.quantity)) * Number(exchangeRate ?? 1);

/**
 * Sets the quotes side by side for each line of the request, with the unit prices in lira so that
 * currencies can be compared.
 */
function comparison(records: CompanyRecords, request: PurchaseRequest) {
  const quotes = quotesOf(records, request);
  return {
    quotes: quotes.map(({ id, currentAccountId }) => ({
      id,
      supplierName: records.currentAccounts.get(currentAccountId).name,
    })),
    lines: request.lines.map(({ id, description, quantity, unitId }) => {
      const prices = quotes.flatMap((quote) => {
        const line = quote.lines.find(({ sourceLineId }) => sourceLineId === id);
        // A net of 900 for 10 units at a rate of 40 gives 900 / 10 × 40 = 3600. A quote that lacks
        // the line counts as 0.
        const price = line ? priceOf(line, quote) : 0;
        // Zero prices are left out, or they would win as the lowest. Of 0, 36.5 and 39.9, the best
        // is 36.5.
        return price > 0 ? [{ quoteId: quote.id, price }] : [];
      });
      // With no prices this is Infinity, which matches nothing, so bestQuoteId becomes null. On a
      // tie the earlier quote wins. The unrounded prices are compared; four decimals are for the
      // output.
      const lowest = Math.min(...prices.map(({ price }) => price));
      return {
        lineId: id,
        description,
        quantity,
        unitCode: records.units.find(unitId ?? '')?.code ?? null,
        prices: Object.fromEntries(prices.map(({ quoteId, price }) => [quoteId, price.toFixed(4)])),
        bestQuoteId: prices.find(({ price }) => price === lowest)?.quoteId ?? null,
      };
    }),
  };
}

/**
 * Lets each line go to a different supplier.
 */
type Selection = { lineId: string; quoteId: string };

/** Makes a draft order of each quote that was chosen for some of the lines. */
export function orderFromQuotes(
  records: CompanyRecords,
  request: Stored<PurchaseRequest>,
  selections: readonly Selection[],
) {
  if (!isOpen(records, request)) throw conflict('Yalnızca onaylı talep siparişe dönüşür.');
  const quotes = quotesOf(records, request);
  // Checked before any order is made: a quote of another request, or one that was rejected or
  // cancelled, stops the whole call.
  if (selections.some(({ quoteId }) => !quotes.some(({ id }) => id === quoteId))) throw notFound();
  // Goes by quote rather than by selection, so lines chosen from the same quote end up in one
  // order.
  const orders = quotes.flatMap((quote) => {
    const lines = selections
      .filter(({ quoteId }) => quoteId === quote.id)
      .map(({ lineId }) => {
        const line = quote.lines.find(({ sourceLineId }) => sourceLineId === lineId);
        // A line that the supplier left at 0 can't be ordered.
        if (!line || priceOf(line, quote) === 0) throw invalid('Bu kalem için teklif fiyatı yok.');
        // The quantity is that of the quote, which may differ from the request if the quote was
        // edited.
        return { sourceLineId: line.id, quantity: line.quantity };
      });
    // A quote that wasn't chosen for any line makes no order.
    return lines.length > 0 ? [convertDocument(records, quote, { targetKind: 'PURCHASE_ORDER', lines })] : [];
  });
  const documentIds = [...request.documentIds, ...orders.map(({ id }) => id)];
  // Joined as a set, because a line whose order was cancelled may be ordered a second time and
  // should be listed once.
  return records.purchaseRequests.update(request.id, {
    status: 'ORDERED',
    documentIds,
    orderedLineIds: [...new Set([...request.orderedLineIds, ...selections.map(({ lineId }) => lineId)])],
  });
}

/**
 * The request as the routes return it, with names, units and documents filled in. The status
 * worked out by statusOf replaces the stored one from the spread.
 */
function requestCard({ records, service, user }: MemberContext, request: Stored<PurchaseRequest>) {
  const { lines, createdBy, decidedBy } = request;
  // A line without an estimate adds 0, so the total may be too low: 4 × 1850 and 3 without a price
  // give 7400.00.
  const prices = lines.map((line) => Number(line.quantity) * Number(line.estimatedUnitPrice ?? 0));
  return {
    ...request,
    status: statusOf(records, request),
    requestedByName: service.nameOf(createdBy),
    isMine: createdBy === user.id,
    decidedByName: service.nameOf(decidedBy) || null,
    estimatedTotal: total(prices).toFixed(2),
    lines: lines.map((line) => ({ ...line, unitCode: records.units.find(line.unitId ?? '')?.code ?? null })),
    documents: documentsOf(records, request).map((document) => {
      const { currentAccountName: supplierName, ...row } = documentRow(records, document);
      return { ...row, supplierName };
    }),
  };
}

const mayDecide = 'purchaseRequest.approve';
const mayBuy = 'purchase.manage';
/**
 * The permissions that open the request routes. Whose requests are then visible is settled in
 * requestOf and in the list.
 */
const anybody = ['purchaseRequest.create', mayDecide, mayBuy] as const;

/** The request that the path names: one's own, or anybody's for those who decide and buy. */
function requestOf({ records, user, can, param }: MemberContext) {
  const request = records.purchaseRequests.get(param('id'));
  // Answers as if the request didn't exist, so its id isn't confirmed to someone who may not see
  // it.
  if (request.createdBy !== user.id && !can([mayDecide, mayBuy])) throw notFound();
  return request;
}

/**
 * Makes the route for one verdict. The path and the new status both come from it, and the user who
 * calls is entered as the one who decides.
 */
const decide = (verdict: 'approve' | 'reject') =>
  post(`purchase-requests/:id/${verdict}`, requireMember(mayDecide), (context) => {
    decideRequest(context.records, requestOf(context), {
      status: verdict === 'approve' ? 'APPROVED' : 'REJECTED',
      decidedBy: context.user.id,
      decisionNote: context.body(purchaseRequestDecisionSchema).note,
    });
  });

export const purchaseRequestRoutes = [
  get('purchase-requests', requireMember(anybody), (context) => {
    const { records, user, can, query } = context;
    const { box, status } = query(purchaseRequestListQuerySchema);
    // Asking for everybody's requests without the permission is refused, not narrowed to one's
    // own.
    if (box === 'all' && !can([mayDecide, mayBuy])) throw forbidden();
    const rows = records.purchaseRequests
      .all()
      .filter(({ createdBy }) => box === 'all' || createdBy === user.id)
      .map((request) => requestCard(context, request));
    // Filters the finished cards, so the status is the one that users see. By the stored field, a
    // request whose order was cancelled would still be found under ORDERED.
    return matching(rows, { status }, {});
  }),
  get('purchase-requests/:id', requireMember(anybody), (context) => requestCard(context, requestOf(context))),
  post('purchase-requests', requireMember('purchaseRequest.create'), (context) =>
    requestCard(context, submitRequest(context.records, context.body(createPurchaseRequestSchema))),
  ),
  decide('approve'),
  decide('reject'),
  post('purchase-requests/:id/quotes', requireMember(mayBuy), (context) => {
    const { supplierIds } = context.body(purchaseRequestQuotesSchema);
    askForQuotes(context.records, requestOf(context), supplierIds);
  }),
  get('purchase-requests/:id/comparison', requireMember([mayDecide, mayBuy]), (context) =>
    comparison(context.records, requestOf(context)),
  ),
  post('purchase-requests/:id/orders', requireMember(mayBuy), (context) => {
    // The schema also lets through selections without a quote; they are turned down here, before
    // anything is ordered.
    const selections = context.body(purchaseRequestOrderSchema).selections.map((selection) => {
      if ('quoteId' in selection) return selection;
      throw invalid('Her kalem için bir teklif seçin.');
    });
    orderFromQuotes(context.records, requestOf(context), selections);
  }),
  post('purchase-requests/:id/cancel', requireMember(anybody), (context) => {
    const request = requestOf(context);
    // Someone who may buy but not decide gets past requestOf and is stopped here, unless the
    // request is their own.
    if (request.createdBy !== context.user.id && !context.can(mayDecide)) throw forbidden();
    // Possible while the request waits for a decision or is open for quotes. A rejected, cancelled
    // or ordered one is refused.
    if (request.status !== 'SUBMITTED' && !isOpen(context.records, request))
      throw conflict('Bu talep artık iptal edilemez.');
    // Changes the request alone; the quotes already made for it keep their status.
    context.records.purchaseRequests.update(request.id, { status: 'CANCELLED' });
  }),
];
