/*
 * Reports, for one month, the parties whose invoices come to more than a threshold, purchases and
 * sales apart. Each invoice is first spread over the days on which it counts, then the month's
 * share is grouped by party and summed in lira without VAT.
 */
import type { z } from 'zod';
import { baBsQuerySchema, TRADE_DOCUMENT_KIND_META, type TradeSide } from '@/domain';
import { countedDays } from '../company/fiscal-periods';
import { signOf } from '../finance/accruals';
import { groupedBy } from '../grouped-by';
import { total } from '../money';
import type { CompanyRecords } from '../records';
import { get, requireMember } from '../route';
import { type TradeDocument, totalsOf, wasPosted } from '../trade/documents';

/** What a document adds to its party's total: lira without VAT, below 0 for a return. */
function netInLira(document: TradeDocument): number {
  // A return with a subtotal of 1000, a discount of 100 and a rate of 30 gives -27000. A document
  // without a rate is taken to be in lira.
  const { subtotal, discountTotal } = totalsOf(document);
  return total([signOf(document) * (subtotal - discountTotal) * Number(document.exchangeRate ?? 1)]);
}

/** Whom the company has bought from or sold to in a month for more than the limit. */
function baBs(records: CompanyRecords, { year, month, threshold }: z.output<typeof baBsQuerySchema>) {
  // The padding and the closing dash make month 3 of 2031 "2031-03-", which matches the start of a
  // day's text.
  const start = `${year}-${String(month).padStart(2, '0')}-`;
  const invoices = records.tradeDocuments
    .all()
    .filter(({ kind }) => TRADE_DOCUMENT_KIND_META[kind].category === 'INVOICE')
    .flatMap((document) =>
      countedDays(document, wasPosted(document))
        .filter(({ day }) => day.startsWith(start))
        .map(({ sign }) => ({ ...document, isReversal: sign < 0 })),
    );
  // Amounts stay numbers until filtered and sorted, and become text last. A party exactly at the
  // threshold is left out.
  const partiesOf = (side: TradeSide) =>
    groupedBy(
      invoices.filter(({ kind }) => TRADE_DOCUMENT_KIND_META[kind].side === side),
      ({ currentAccountId }) => currentAccountId,
    )
      .map(([currentAccountId, documents]) => {
        const { code, name, taxIdentifier } = records.currentAccounts.get(currentAccountId);
        const amount = total(documents.map(netInLira));
        return { currentAccountId, code, name, taxIdentifier, documentCount: documents.length, amount };
      })
      .filter(({ amount }) => amount > threshold)
      .sort((a, b) => b.amount - a.amount)
      .map((party) => ({ ...party, amount: party.amount.toFixed(2) }));
  return { year, month, ba: partiesOf('PURCHASE'), bs: partiesOf('SALES') };
}

export const baBsRoutes = [
  get(
    'accounting/reports/ba-bs',
    requireMember(['accounting.view', 'financeReport.view']),
    ({ records, query }) => baBs(records, query(baBsQuerySchema)),
  ),
];
