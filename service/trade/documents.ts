import { randomUUID } from 'node:crypto';
import type { z } from 'zod';
import {
  calcTradeLine,
  calcTradeTotals,
  type createTradeDocumentRequestSchema,
  TRADE_DOCUMENT_KIND_META,
  type TradeDocumentKind,
  type TradeDocumentStatus,
  type TradeLineInput,
} from '@/domain';
import { roundHalfUp } from '@/lib';
import { takeNumber } from '../company/numbering';
import { rateBetween, rateOn } from '../finance/rates';
import { invalidField } from '../http';
import { total } from '../money';
import type { CompanyRecords } from '../records';

export type DocumentRequest = z.output<typeof createTradeDocumentRequestSchema>;
export type TradeLine = DocumentRequest['lines'][number] & { id: string };

export type TradeDocument = Omit<DocumentRequest, 'lines'> & {
  documentNumber: string;
  status: TradeDocumentStatus;
  /** That of the current account. */
  currency: string;
  lines: TradeLine[];
  /** The document that this one was converted from. */
  sourceId?: string;
  /** The consignment file that it belongs to. */
  consignmentId?: string;
  /** What a closed document was before all of it was taken over. */
  openStatus?: TradeDocumentStatus;
  cancelReason?: string;
  reversedOn?: string;
  /** Only in reports: what a cancelled document comes to on the day of its cancellation. */
  isReversal?: boolean;
};

export const totalsOf = ({ lines, withholdingRate }: TradeDocument) =>
  calcTradeTotals(lines, withholdingRate);

/** The line that brings others up to an amount: not every one is the sum of net prices and their VAT. */
export function roundingLine(lines: TradeLineInput[], amount: number, withholdingRate?: string | null) {
  const missing = total([amount, -calcTradeTotals(lines, withholdingRate).grandTotal]);
  if (missing <= 0) return [];
  const free = { discountRate: '0', discountAmount: '0', taxRate: '0' };
  return [{ ...free, description: 'Kuruş farkı', quantity: '1', unitPrice: missing.toFixed(2) }];
}

/** What a line comes to in lira, without tax. */
export const netOf = ({ exchangeRate }: TradeDocument, line: TradeLine) =>
  calcTradeLine(line).net * Number(exchangeRate ?? 1);

/** A waybill that an invoice has taken over was posted all the same. */
export const wasPosted = ({ status, openStatus }: TradeDocument) =>
  status === 'POSTED' || (status === 'CLOSED' && openStatus === 'POSTED');

/** Whether a waybill has moved the goods of this invoice before, as it always has on consignment. */
export function wasDelivered(
  { tradeDocuments }: CompanyRecords,
  { kind, sourceId, consignmentId }: TradeDocument,
) {
  const source = tradeDocuments.find(sourceId ?? '');
  const { category, isReturn } = TRADE_DOCUMENT_KIND_META[kind];
  const isFromWaybill = source && TRADE_DOCUMENT_KIND_META[source.kind].category === 'DELIVERY';
  return Boolean(isFromWaybill || consignmentId) && category === 'INVOICE' && !isReturn;
}

/** The goods that posting moves: all that are kept in stock, but for those that a waybill has moved. */
export function goodsToMove(records: CompanyRecords, document: TradeDocument): TradeLine[] {
  const delivered = wasDelivered(records, document);
  return document.lines.filter(
    ({ productId, sourceLineId }) =>
      productId && records.products.get(productId).type === 'STOCKED' && !(delivered && sourceLineId),
  );
}

/**
 * What follows from a request: goods move in the main warehouse unless it names another, and another currency
 * is worth what it was on the day of the document unless somebody has entered a rate.
 */
export function completed(
  records: CompanyRecords,
  request: Omit<DocumentRequest, 'kind'>,
  kind: TradeDocumentKind,
) {
  const { currency } = records.currentAccounts.get(request.currentAccountId);
  const exchangeRate =
    currency === 'TRY'
      ? undefined
      : (request.exchangeRate ?? rateOn(records, currency, request.documentDate)?.selling);
  if (currency !== 'TRY' && !exchangeRate) {
    throw invalidField('exchangeRate', `Cari ${currency} cinsinden; kur girilmelidir.`);
  }
  for (const { productId } of request.lines) if (productId) records.products.get(productId);
  const mainWarehouse = records.warehouses.all().find(({ isMain }) => isMain);
  const { stockDirection } = TRADE_DOCUMENT_KIND_META[kind];
  return {
    ...request,
    currency,
    exchangeRate,
    warehouseId: request.warehouseId ?? (stockDirection && mainWarehouse?.id),
    lines: request.lines.map((line) => ({ ...line, id: randomUUID() })),
  };
}

/** A line for a new document: its price in another currency is worth what it is on that day. */
export function atRateOf(day: string, records: CompanyRecords, line: TradeLine, currency: string): TradeLine {
  const { priceCurrency } = line;
  const rate = priceCurrency && rateBetween(records, { from: priceCurrency, to: currency, day });
  return rate ? { ...line, priceRate: String(roundHalfUp(rate, 6)) } : line;
}

/** What a price in lira is in the documents of an account. */
export function priceFor(records: CompanyRecords, currentAccountId: string, inLira: number): string {
  const { currency } = records.currentAccounts.get(currentAccountId);
  // Without a rate there is no document either.
  return (inLira * (rateBetween(records, { from: 'TRY', to: currency }) ?? 1)).toFixed(4);
}

export const createDocument = (records: CompanyRecords, request: DocumentRequest, sourceId?: string) =>
  records.tradeDocuments.create({
    ...completed(records, request, request.kind),
    kind: request.kind,
    documentNumber: takeNumber(records, TRADE_DOCUMENT_KIND_META[request.kind].sequence),
    status: 'DRAFT',
    sourceId,
    consignmentId: records.tradeDocuments.find(sourceId ?? '')?.consignmentId,
  });
