import type { z } from 'zod';
import {
  convertTradeDocumentRequestSchema,
  roundMoney,
  TRADE_CONVERSIONS,
  TRADE_DOCUMENT_KIND_META,
} from '@/domain';
import { turkishDay } from '@/lib';
import { conflict, invalid } from '../http';
import type { CompanyRecords } from '../records';
import { post } from '../route';
import { notFound, now, type Stored } from '../store';
import { documentCard } from './document-card';
import { atRateOf, createDocument, type TradeDocument, type TradeLine } from './documents';
import { documentFor, trader } from './permissions';
import { linesOf, settleSource } from './taken-over';

/** The part of a line's fixed discount that goes with a quantity. The parts add up to the whole. */
function discountFor({ discountAmount, quantity }: TradeLine, before: number, taken: number) {
  const until = (count: number) => roundMoney((Number(discountAmount) * count) / Number(quantity));
  return (until(before + taken) - until(before)).toFixed(2);
}

type Conversion = z.output<typeof convertTradeDocumentRequestSchema>;

/** Makes a draft of another kind from a document, or from a part of it. */
export function convertDocument(
  records: CompanyRecords,
  source: Stored<TradeDocument>,
  { targetKind, lines: asked }: Conversion,
) {
  const conversion = TRADE_CONVERSIONS[source.kind];
  if (!conversion?.targets.includes(targetKind) || !conversion.fromStatuses.includes(source.status)) {
    throw conflict('Belge bu durumdayken dönüştürülemez.');
  }
  const open = linesOf(records, source);
  const chosen =
    asked ??
    open.flatMap(({ line, remaining }) =>
      remaining > 0 ? [{ sourceLineId: line.id, quantity: String(remaining) }] : [],
    );
  if (chosen.length === 0) throw invalid('Tüm satırlar aktarılmış.');

  const documentDate = turkishDay(now());
  // What comes back is worth what it was: only then nothing is left of its turnover and VAT.
  const keepsRates = TRADE_DOCUMENT_KIND_META[targetKind].isReturn;
  const lines = chosen.map(({ sourceLineId, quantity }) => {
    const found = open.find(({ line }) => line.id === sourceLineId);
    if (!found) throw notFound();
    const { line, processed } = found;
    return {
      ...(keepsRates ? line : atRateOf(documentDate, records, line, source.currency)),
      quantity,
      sourceLineId,
      discountAmount: discountFor(line, processed, Number(quantity)),
    };
  });
  const { currentAccountId, warehouseId, notes, withholdingRate, salesRepId, projectId } = source;
  const document = createDocument(
    records,
    {
      kind: targetKind,
      currentAccountId,
      warehouseId,
      documentDate,
      externalNumber: null,
      exchangeRate: keepsRates ? source.exchangeRate : undefined,
      notes,
      withholdingRate,
      salesRepId,
      projectId,
      lines,
    },
    source.id,
  );
  settleSource(records, source.id);
  return document;
}

export const conversionRoutes = [
  post('trade-documents/:id/convert', trader('manage'), (context) => {
    const conversion = context.body(convertTradeDocumentRequestSchema);
    return documentCard(
      context.records,
      convertDocument(context.records, documentFor(context, 'manage'), conversion),
    );
  }),
];
