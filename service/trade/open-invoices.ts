import {
  type DecimalString,
  type InvoiceAgingBucket,
  TRADE_DOCUMENT_KIND_META,
  type TradeSide,
} from '@/domain';
import { daysBetween, sum, turkishDay } from '@/lib';
import { openDebts } from '../current-accounts/open-amounts';
import { convert } from '../finance/rates';
import type { CompanyRecords } from '../records';
import { now, type Stored } from '../store';
import { type TradeDocument, totalsOf } from './documents';

/** What was collected or paid for a document, whether or not the payment named it. */
export function paidFor({ accountTransactions }: CompanyRecords, document: Stored<TradeDocument>) {
  if (document.status !== 'POSTED' || !TRADE_DOCUMENT_KIND_META[document.kind].accountDirection) return 0;
  return totalsOf(document).grandTotal - (openDebts(accountTransactions).get(document.id)?.remaining ?? 0);
}

/** Posted invoices of which something is unpaid, with what that is and how long it is overdue. */
export function openInvoices(records: CompanyRecords, side: TradeSide, accountId?: string) {
  const { tradeDocuments, accountTransactions } = records;
  const open = openDebts(accountTransactions);
  const today = turkishDay(now());
  const documents = accountId ? tradeDocuments.with('currentAccountId', accountId) : tradeDocuments.all();
  return documents.flatMap((document) => {
    const meta = TRADE_DOCUMENT_KIND_META[document.kind];
    const isInvoice = meta.side === side && meta.category === 'INVOICE' && !meta.isReturn;
    if (!isInvoice || document.status !== 'POSTED') return [];
    const debt = open.get(document.id);
    const daysOverdue = daysBetween(document.dueDate ?? document.documentDate, today);
    return debt ? [{ document, remaining: debt.remaining, payments: debt.payments, daysOverdue }] : [];
  });
}

export type OpenInvoice = ReturnType<typeof openInvoices>[number];

/** The same with what is unpaid in lira, for sums over several accounts. */
export const openInvoicesInLira = (records: CompanyRecords, side: TradeSide): OpenInvoice[] =>
  openInvoices(records, side).map((invoice) => ({
    ...invoice,
    remaining: convert(records, invoice.remaining, { from: invoice.document.currency }) ?? 0,
  }));

/** The buckets with the day on which each begins. */
const buckets = [
  ['d90_plus', 91],
  ['d61_90', 61],
  ['d31_60', 31],
  ['d1_30', 1],
] as const;

/** How long an invoice is overdue, as the reports group it. */
export const bucketOf = (daysOverdue: number): InvoiceAgingBucket =>
  buckets.find(([, start]) => daysOverdue >= start)?.[0] ?? 'current';

/** What is open of the invoices, by how long it is overdue. */
export function agingOf(invoices: readonly OpenInvoice[]): Record<InvoiceAgingBucket, DecimalString> {
  const overdue = (bucket: InvoiceAgingBucket) =>
    sum(
      invoices.flatMap(({ daysOverdue, remaining }) => (bucketOf(daysOverdue) === bucket ? remaining : [])),
    ).toFixed(2);
  return {
    current: overdue('current'),
    d1_30: overdue('d1_30'),
    d31_60: overdue('d31_60'),
    d61_90: overdue('d61_90'),
    d90_plus: overdue('d90_plus'),
  };
}
