/*
 * Shapes a document for the outside: a short row for lists, and a full card that builds on that
 * row. Both work out the totals from the lines at the time of the call and give them as text with
 * two decimals. The card also gathers names, payments, approvals and links to related documents
 * from the other records.
 */
import { calcTradeLine, TRADE_DOCUMENT_KIND_META } from '@/domain';
import { awaitedPayment } from '../approvals/approvals';
import { ownerOfDocument } from '../owning-record';
import type { CompanyRecords } from '../records';
import type { Stored } from '../store';
import { undoingOfDocument } from './cancelling';
import { goodsToMove, type TradeDocument, totalsOf, wasDelivered } from './documents';
import { paidFor } from './open-invoices';
import { linesOf } from './taken-over';

/** The till or bank account that has taken the money which a return gives back. */
function refundAccountOf({ cashTransactions }: CompanyRecords, { kind, sourceId }: TradeDocument) {
  // The payment is looked up on the source, because that is the document whose money goes back.
  // With several payments the first one decides, and with none there is no account.
  if (!TRADE_DOCUMENT_KIND_META[kind].isReturn || !sourceId) return undefined;
  return cashTransactions.with('tradeDocumentId', sourceId)[0]?.cashAccountId;
}

/** A document as lists show it. */
export const documentRow = (records: CompanyRecords, document: Stored<TradeDocument>) => ({
  id: document.id,
  kind: document.kind,
  side: TRADE_DOCUMENT_KIND_META[document.kind].side,
  documentNumber: document.documentNumber,
  status: document.status,
  documentDate: document.documentDate,
  currentAccountId: document.currentAccountId,
  currentAccountName: records.currentAccounts.get(document.currentAccountId).name,
  currency: document.currency,
  grandTotal: totalsOf(document).grandTotal.toFixed(2),
});

export function documentCard(records: CompanyRecords, document: Stored<TradeDocument>) {
  const { tradeDocuments, warehouses, products, units } = records;
  // Neither field reaches the card as it is: the source appears as a link instead, and openStatus
  // is dropped.
  const { sourceId, openStatus: _, ...kept } = document;
  const totals = totalsOf(document);
  // Later entries win over earlier ones, so the enriched lines replace the stored ones. An
  // approval counts as awaited only if its amount equals the present total: a pending request for
  // 1000.00 no longer counts once the draft comes to 1200.00.
  return {
    ...kept,
    ...documentRow(records, document),
    warehouseName: warehouses.find(document.warehouseId ?? '')?.name,
    subtotal: totals.subtotal.toFixed(2),
    discountTotal: totals.discountTotal.toFixed(2),
    taxTotal: totals.taxTotal.toFixed(2),
    withholdingTotal: totals.withholdingTotal.toFixed(2),
    taxBreakdown: totals.taxBreakdown,
    paidAmount: paidFor(records, document).toFixed(2),
    lines: linesOf(records, document).map(({ line, processed, remaining }) => ({
      ...line,
      productCode: products.find(line.productId ?? '')?.code,
      unitCode: units.find(line.unitId ?? '')?.code,
      serialNumbers: line.serialNumbers ?? [],
      lineTotal: calcTradeLine(line).total.toFixed(2),
      processedQuantity: String(processed),
      remainingQuantity: String(remaining),
    })),
    addedGoods: wasDelivered(records, document)
      ? goodsToMove(records, document).map(({ description }) => description)
      : undefined,
    refundAccountId: refundAccountOf(records, document),
    awaitsApproval: records.approvalRequests
      .with('tradeDocumentId', document.id)
      .some(({ status, amount }) => status === 'PENDING' && Number(amount) === totals.grandTotal),
    awaitedPayment: awaitedPayment(records, document.id).toFixed(2),
    belongsTo: ownerOfDocument(records, document),
    undoing: undoingOfDocument(records, document),
    sourceDocument: linkTo(tradeDocuments.find(sourceId ?? '')),
    derivedDocuments: tradeDocuments.with('sourceId', document.id).map(linkTo),
  };
}

/**
 * Passes undefined through, so a document without a source simply gets no link.
 */
const linkTo = (document: Stored<TradeDocument> | undefined) =>
  document && { id: document.id, kind: document.kind, documentNumber: document.documentNumber };
