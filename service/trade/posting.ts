/*
 * Posts and cancels trade documents and keeps the current account, the stock and the till in step
 * with their status. postDocument checks the draft, books the entry, moves the goods, settles what
 * is paid on the spot and only then sets POSTED. cancelDocument takes back the entry and the
 * goods, then releases what hangs on the document, such as parcels, e-documents and payment links.
 * The routes add what these two functions do not check themselves: permission, a warehouse for
 * stocked goods, approval and ownership by another record.
 */
import type { z } from 'zod';
import {
  type CurrentAccountTransactionType,
  cancelTradeDocumentRequestSchema,
  postTradeDocumentRequestSchema,
  type StockMovementType,
  TRADE_DOCUMENT_KIND_META,
  type TradeDocumentKind,
} from '@/domain';
import { sum } from '@/lib';
import { doOrHold, heldDocument, settleOrPassOn, withdrawRequests } from '../approvals/approvals';
import { cancellation, requireOpenDay } from '../company/fiscal-periods';
import { bookOnAccount, reverseEntry } from '../current-accounts/ledger';
import { reverseCash } from '../finance/cash-transactions';
import { conflict, invalid } from '../http';
import { moveStock, reverseMovementsOf } from '../inventory/stock';
import { ownerOfDocument, refuseOwned } from '../owning-record';
import type { CompanyRecords } from '../records';
import { post } from '../route';
import type { Stored } from '../store';
import { releaseImport } from '../trade-files/trade-files';
import { eDocumentsOf, linksFor, parcelsOf, tillRefundsOf, undoingOfDocument } from './cancelling';
import { unitCostOf, valueDelivered } from './delivered-goods';
import { documentCard } from './document-card';
import { goodsToMove, type TradeDocument, totalsOf } from './documents';
import { setEDocumentStatus } from './e-documents';
import { documentFor, trader } from './permissions';
import { releaseRun } from './recurring-invoices';
import { settleSource } from './taken-over';

/** What posting writes to the current account and to the stock. */
const EFFECTS: {
  /**
   * A kind that is missing here, such as PURCHASE_ORDER, cannot be posted. Deliveries have no
   * entry, because they move goods without touching the account.
   */
  [Kind in TradeDocumentKind]?: { entry?: CurrentAccountTransactionType; movement: StockMovementType };
} = {
  SALES_INVOICE: { entry: 'SALES_INVOICE_DEBIT', movement: 'SALES_INVOICE_OUT' },
  SALES_RETURN: { entry: 'SALES_RETURN_CREDIT', movement: 'SALES_RETURN_IN' },
  PURCHASE_INVOICE: { entry: 'PURCHASE_INVOICE_CREDIT', movement: 'PURCHASE_INVOICE_IN' },
  PURCHASE_RETURN: { entry: 'PURCHASE_RETURN_DEBIT', movement: 'PURCHASE_RETURN_OUT' },
  SALES_DELIVERY: { movement: 'WAYBILL_OUT' },
  SALES_DELIVERY_RETURN: { movement: 'WAYBILL_IN' },
  PURCHASE_DELIVERY: { movement: 'WAYBILL_IN' },
  PURCHASE_DELIVERY_RETURN: { movement: 'WAYBILL_OUT' },
};

/** The goods that posting moves, at what they cost the company in lira. */
function goodsOf(records: CompanyRecords, document: Stored<TradeDocument>) {
  const { stockDirection: direction, side } = TRADE_DOCUMENT_KIND_META[document.kind];
  const { warehouseId } = document;
  // Without a warehouse nothing moves and posting goes on; it is requireWarehouse, called by the
  // route, that turns such a draft away.
  if (!direction || !warehouseId) return [];
  return goodsToMove(records, document).map((line) => {
    const { id, productId = '', productVariantId, quantity, lotCode, serialNumbers } = line;
    // What customers get or bring back costs what it did before, and not what they pay.
    const unitCost = side === 'PURCHASE' ? unitCostOf(document, line) : undefined;
    const goods = { id, productId, productVariantId, quantity, lotCode, serialNumbers };
    return { ...goods, warehouseId, direction, unitCost };
  });
}

type Payments = NonNullable<z.output<typeof postTradeDocumentRequestSchema>['payments']>;

/** Books what is collected or paid on the spot. */
function payAtOnce(records: CompanyRecords, document: Stored<TradeDocument>, payments: Payments) {
  const { id, kind, currentAccountId, documentNumber, documentDate } = document;
  const { accountDirection } = TRADE_DOCUMENT_KIND_META[kind];
  if (payments.length > 0 && !accountDirection) throw invalid('Bu belgeye ödeme girilemez.');
  const paid = sum(payments.map(({ amount }) => Number(amount)));
  // Half a cent of tolerance absorbs floating-point remainders: for a total of 100, payments of
  // 100.004 pass and 100.01 is refused.
  if (paid > totalsOf(document).grandTotal + 0.005) {
    throw invalid('Ödemeler toplamı belge tutarını aşıyor.');
  }
  const isIncoming = accountDirection === 'DEBIT';
  for (const payment of payments) {
    // The payment is spread first, so that it cannot override the account, the date or the
    // document it is booked for.
    settleOrPassOn(records, {
      ...payment,
      type: isIncoming ? 'COLLECTION' : 'PAYMENT',
      currentAccountId,
      transactionDate: documentDate,
      tradeDocumentId: id,
      description: `${documentNumber} ${isIncoming ? 'tahsilatı' : 'ödemesi'}`,
    });
  }
}

/** Makes a draft count: on the current account, in the warehouse and, where it is paid at once, in the till. */
export function postDocument(
  records: CompanyRecords,
  document: Stored<TradeDocument>,
  payments: Payments = [],
) {
  const { id, kind, status, currentAccountId, documentNumber, documentDate, dueDate, sourceId } = document;
  const { label, posts, accountDirection, isReturn } = TRADE_DOCUMENT_KIND_META[kind];
  const effect = EFFECTS[kind];
  // This also stops a second posting, which would book the entry and move the goods twice.
  if (status !== 'DRAFT' || !posts || !effect)
    throw conflict('Yalnızca taslak belgeler kesinleştirilebilir.');
  // Has to come before the bookings, which carry this same date.
  requireOpenDay(records, documentDate);
  const description = `${label} ${documentNumber}`;

  // Only a return passes its source on as the returned invoice. Other kinds can have a source too,
  // and theirs is not an invoice being returned.
  if (effect.entry && accountDirection) {
    bookOnAccount(records, {
      currentAccountId,
      type: effect.entry,
      direction: accountDirection,
      amount: totalsOf(document).grandTotal.toFixed(2),
      description,
      date: documentDate,
      dueDate,
      documentNumber,
      tradeDocumentId: id,
      returnedInvoiceId: isReturn ? sourceId : undefined,
    });
  }
  const lines = goodsOf(records, document);
  if (lines.length > 0) {
    moveStock(records, {
      type: effect.movement,
      documentDate,
      description,
      referenceType: 'TRADE_DOCUMENT',
      referenceId: id,
      lines,
    });
  }
  payAtOnce(records, document, payments);
  const posted = records.tradeDocuments.update(id, { status: 'POSTED' });
  // Takes the updated record, since the one passed in was read as a draft.
  valueDelivered(records, posted);
  return posted;
}

/**
 * Takes back what posting did. Money that was collected or paid stays, to the account's credit, unless a till
 * has given it back.
 */
export function cancelDocument(
  records: CompanyRecords,
  document: Stored<TradeDocument>,
  cancelReason: string,
) {
  const { id, kind, status, documentNumber, documentDate, sourceId } = document;
  if (status === 'CANCELLED' || status === 'CLOSED') throw conflict('Bu belge artık iptal edilemez.');
  // A draft has booked and moved nothing, so there is nothing to reverse.
  if (status === 'POSTED') {
    const { obstacle } = undoingOfDocument(records, document);
    // Obstacles are looked for before the first reversal, so a refused cancellation leaves the
    // books as they were.
    if (obstacle) throw conflict(obstacle.reason);
    for (const entry of records.accountTransactions.with('documentNumber', documentNumber)) {
      // The document number alone may find other entries as well; the type narrows them to the one
      // that posting made. For a delivery the type is undefined, which matches no entry.
      if (entry.type === EFFECTS[kind]?.entry) reverseEntry(records, entry);
    }
    reverseMovementsOf(records, id);
    for (const refund of tillRefundsOf(records, document)) reverseCash(records, refund, cancelReason);
  }
  // Inside this loop id is the parcel's and hides the document's. From here on the steps apply to
  // drafts too, apart from the valuation.
  for (const { id } of parcelsOf(records, document)) records.shipments.update(id, { status: 'CANCELLED' });
  const isPosted = status === 'POSTED';
  records.tradeDocuments.update(id, {
    ...(isPosted ? cancellation(records, documentDate) : { status: 'CANCELLED' }),
    cancelReason,
  });
  // A cancelled draft never counted as delivered, so only a posted document is valued again.
  if (isPosted) valueDelivered(records, document);
  settleSource(records, sourceId);
  releaseRun(records, id);
  withdrawRequests(records, id);
  releaseImport(records, id, cancelReason);
  for (const eDocument of eDocumentsOf(records, id)) {
    // Goes through setEDocumentStatus and not a plain update, so that the table of transitions
    // holds here too and the reason becomes the status message.
    setEDocumentStatus(records, eDocument, { status: 'CANCELLED', message: cancelReason });
  }
  for (const link of linksFor(records, id)) records.paymentLinks.update(link.id, { status: 'CANCELLED' });
}

/** Goods leave and enter a warehouse, which a new company may not have yet. */
function requireWarehouse(records: CompanyRecords, document: Stored<TradeDocument>) {
  const { kind, warehouseId } = document;
  const { stockDirection } = TRADE_DOCUMENT_KIND_META[kind];
  // Companies that do not use the inventory module may post without a warehouse.
  if (warehouseId || !stockDirection || !records.appearance.modules.inventory) return;
  if (goodsToMove(records, document).length > 0)
    throw invalid(
      'Belgede stoklu ürün var ama deposu yok. Stok › Depolar’da depo ekleyin, sonra taslağı düzenleyip depoyu seçin.',
    );
}

export const postingRoutes = [
  post('trade-documents/:id/post', trader('post'), (context) => {
    const { payments } = context.body(postTradeDocumentRequestSchema);
    const document = documentFor(context, 'post');
    requireWarehouse(context.records, document);
    // Posting is handed over as a function, so that doOrHold decides whether it runs now.
    return doOrHold(heldDocument(context.records, document), () =>
      documentCard(context.records, postDocument(context.records, document, payments)),
    );
  }),
  post('trade-documents/:id/cancel', trader('view'), (context) => {
    // The first look only needs the right to view and tells the status. That decides which right
    // cancelling takes: post for a posted document, manage for any other.
    const { status } = documentFor(context, 'view');
    const document = documentFor(context, status === 'POSTED' ? 'post' : 'manage');
    // cancelDocument does not ask about owners, so a caller other than this route has to do so
    // itself.
    refuseOwned(ownerOfDocument(context.records, document));
    cancelDocument(context.records, document, context.body(cancelTradeDocumentRequestSchema).reason);
  }),
];
