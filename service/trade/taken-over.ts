import { TRADE_DOCUMENT_KIND_META } from '@/domain';
import { roundHalfUp } from '@/lib';
import { invalid } from '../http';
import type { CompanyRecords } from '../records';
import type { Stored } from '../store';
import type { TradeDocument } from './documents';

/** The documents that stand and were made from this one, or on consignment from lines of it. */
export function derivedFrom(
  { tradeDocuments }: CompanyRecords,
  { id, consignmentId, lines }: Stored<TradeDocument>,
) {
  const own = new Set(lines.map((line) => line.id));
  const related = consignmentId
    ? tradeDocuments.with('consignmentId', consignmentId)
    : tradeDocuments.with('sourceId', id);
  return related.filter(
    ({ status, sourceId, lines }) =>
      status !== 'CANCELLED' &&
      (sourceId === id || lines.some(({ sourceLineId }) => own.has(sourceLineId ?? ''))),
  );
}

/** The lines of a document, each with what others have taken over of it and what is left. */
export function linesOf(records: CompanyRecords, document: Stored<TradeDocument>) {
  const taken = new Map<string, number>();
  for (const { sourceLineId, quantity } of derivedFrom(records, document).flatMap(({ lines }) => lines)) {
    if (sourceLineId) taken.set(sourceLineId, (taken.get(sourceLineId) ?? 0) + Number(quantity));
  }
  return document.lines.map((line) => {
    const processed = roundHalfUp(taken.get(line.id) ?? 0, 6);
    return { line, processed, remaining: roundHalfUp(Number(line.quantity) - processed, 6) };
  });
}

/**
 * Follows what was taken over from a document, or given back to it: an offer, an order or a waybill
 * is closed once nothing is left of it. More than there is can't be taken over.
 */
export function settleSource(records: CompanyRecords, sourceId: string | undefined) {
  const source = records.tradeDocuments.find(sourceId ?? '');
  if (!source || source.status === 'CANCELLED') return;
  const lines = linesOf(records, source);
  const overdrawn = lines.find(({ remaining }) => remaining < 0);
  if (overdrawn) {
    const { description, quantity } = overdrawn.line;
    throw invalid(`"${description}" satırından ${source.documentNumber} belgesindeki ${quantity} aşılamaz.`);
  }

  const { id, kind, status, openStatus } = source;
  const isUsedUp = lines.every(({ remaining }) => remaining === 0);
  const isClosed = isUsedUp && TRADE_DOCUMENT_KIND_META[kind].category !== 'INVOICE';
  if (isClosed && status !== 'CLOSED') {
    records.tradeDocuments.update(id, { status: 'CLOSED', openStatus: status });
  }
  if (!isClosed && status === 'CLOSED') records.tradeDocuments.update(id, { status: openStatus });
}
