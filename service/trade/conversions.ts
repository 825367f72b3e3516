/*
 * Turns a stored document, or chosen quantities of its lines, into a draft of another kind. The
 * route parses the body and finds the source, then convertDocument checks kind and status, asks
 * linesOf what is still open, and builds lines that point back through sourceLineId. A return that
 * takes the last open quantities first passes through linesWorthTheRest, which evens out rounding.
 * The source is settled after the draft has been created.
 */
import type { z } from 'zod';
import {
  calcTradeLine,
  calcTradeTotals,
  convertTradeDocumentRequestSchema,
  roundMoney,
  TRADE_CONVERSIONS,
  TRADE_DOCUMENT_KIND_META,
} from '@/domain';
import { roundHalfUp, sum, turkishDay } from '@/lib';
import { conflict, invalid } from '../http';
import { total } from '../money';
import type { CompanyRecords } from '../records';
import { post } from '../route';
import { notFound, now, type Stored } from '../store';
import { documentCard } from './document-card';
import {
  atRateOf,
  createDocument,
  type DocumentRequest,
  roundingLine,
  type TradeDocument,
  type TradeLine,
  totalsOf,
} from './documents';
import { documentFor, trader } from './permissions';
import { derivedFrom, linesOf, settleSource } from './taken-over';

/** The part of a line's fixed discount that goes with a quantity. The parts add up to the whole. */
function discountFor({ discountAmount, quantity }: TradeLine, before: number, taken: number) {
  // Subtracts rounded running totals instead of rounding each part. A discount of 10.00 on 3
  // units, taken one at a time, gives 3.33, then 6.67 - 3.33 = 3.34, then 10.00 - 6.67 = 3.33.
  const until = (count: number) => roundMoney((Number(discountAmount) * count) / Number(quantity));
  return (until(before + taken) - until(before)).toFixed(2);
}

/** How much a line of a return may differ from its part of the invoice. */
const MOST_ROUNDING = 0.02;

/** Each return is rounded by itself: the last one is worth what the others have left of the invoice. */
function linesWorthTheRest(
  records: CompanyRecords,
  invoice: Stored<TradeDocument>,
  lines: DocumentRequest['lines'],
) {
  const { withholdingRate } = invoice;
  const earlier = derivedFrom(records, invoice);
  // What the earlier documents have left of the invoice. A positive excess means that this return
  // would give back more than that.
  const rest = total([totalsOf(invoice).grandTotal, ...earlier.map((one) => -totalsOf(one).grandTotal)]);
  const excess = total([calcTradeTotals(lines, withholdingRate).grandTotal, -rest]);
  const returned = [...earlier.flatMap((one) => one.lines), ...lines];
  // The tolerance grows with the lines of the earlier documents and this one: 5 lines allow 0.10.
  // A larger difference is no rounding, so the lines stay as they are.
  if (Math.abs(excess) > MOST_ROUNDING * returned.length) return lines;

  // The excess goes onto the discount of the first line whose net can bear it, so that no net
  // turns negative. Without an excess this is false and matches no line.
  const lowered = excess > 0 && lines.find((line) => calcTradeLine(line).net >= excess);
  const changed = lines.map((line) => {
    if (line !== lowered) return line;
    return { ...line, discountAmount: total([Number(line.discountAmount), excess]).toFixed(2) };
  });
  // A higher discount also lowers the tax, so the total can fall below the rest. The rounding line
  // then adds what is missing.
  return [...changed, ...roundingLine(changed, rest, withholdingRate)];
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
  // Without a choice of lines, the whole remainder of each open line is taken.
  const chosen =
    asked ??
    open.flatMap(({ line, remaining }) =>
      remaining > 0 ? [{ sourceLineId: line.id, quantity: String(remaining) }] : [],
    );
  if (chosen.length === 0) throw invalid('Tüm satırlar aktarılmış.');

  const documentDate = turkishDay(now());
  // What comes back is worth what it was: only then nothing is left of its turnover and VAT.
  const { isReturn: keepsRates, accountDirection } = TRADE_DOCUMENT_KIND_META[targetKind];
  const lines = chosen.map(({ sourceLineId, quantity }) => {
    const found = open.find(({ line }) => line.id === sourceLineId);
    if (!found) throw notFound();
    const { line, processed } = found;
    // The order matters: the new quantity and discount must overwrite those of the copied line.
    // Its old id is replaced in completed(), so only sourceLineId keeps the link.
    return {
      ...(keepsRates ? line : atRateOf(documentDate, records, line, source.currency)),
      quantity,
      sourceLineId,
      discountAmount: discountFor(line, processed, Number(quantity)),
    };
  });
  const left =
    sum(open.map(({ remaining }) => remaining)) - sum(lines.map(({ quantity }) => Number(quantity)));
  // Rounding to 6 digits keeps tiny remainders of decimal arithmetic from hiding that nothing is
  // left.
  const isLastReturn = keepsRates && accountDirection && roundHalfUp(left, 6) === 0;
  const { currentAccountId, warehouseId, notes, withholdingRate, salesRepId, projectId } = source;
  // A return keeps the exchange rate of its source. For other kinds undefined makes completed()
  // look up the rate of the new date, if the account is not in lira.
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
      lines: isLastReturn ? linesWorthTheRest(records, source, lines) : lines,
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
