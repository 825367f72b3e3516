import {
  type DecimalString,
  type InvoiceAgingBucket,
  TRADE_DOCUMENT_KIND_META,
  type TradeSide,
} from '@/domain';
import { daysBetween, sum, turkishDay } from '@/lib';
import { openAmounts } from '../current-accounts/open-amounts';
import type { CompanyRecords } from '../records';
import { now } from '../store';

/** Posted invoices of which something is unpaid, with what that is and how long it is overdue. */
export function openInvoices(records: CompanyRecords, side: TradeSide, accountId?: string) {
  const { tradeDocuments, accountTransactions } = records;
  const open = openAmounts(accountTransactions);
  const today = turkishDay(now());
  const documents = accountId ? tradeDocuments.with('currentAccountId', accountId) : tradeDocuments.all();
  return documents.flatMap((document) => {
    const meta = TRADE_DOCUMENT_KIND_META[document.kind];
    const isInvoice = meta.side === side && meta.category === 'INVOICE' && !meta.isReturn;
    if (!isInvoice || document.status !== 'POSTED') return [];
    const remaining = open.get(document.id);
    const daysOverdue = daysBetween(document.dueDate ?? document.documentDate, today);
    return remaining ? [{ document, remaining, daysOverdue }] : [];
  });
}

type OpenInvoice = ReturnType<typeof openInvoices>[number];

/** What is open of the invoices, by how long it is overdue. */
export function agingOf(invoices: readonly OpenInvoice[]): Record<InvoiceAgingBucket, DecimalString> {
  const overdue = (from: number, to: number) =>
    sum(
      invoices.flatMap(({ daysOverdue: days, remaining }) => (days >= from && days <= to ? remaining : [])),
    ).toFixed(2);
  return {
    current: overdue(Number.NEGATIVE_INFINITY, 0),
    d1_30: overdue(1, 30),
    d31_60: overdue(31, 60),
    d61_90: overdue(61, 90),
    d90_plus: overdue(91, Number.POSITIVE_INFINITY),
  };
}
