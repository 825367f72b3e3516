import type { z } from 'zod';
import { createLateInterestSchema, lateInterest, lateInterestQuerySchema } from '@/domain';
import { addDays, daysBetween } from '@/lib';
import { conflict } from '../http';
import type { CompanyRecords } from '../records';
import { get, post, requireMember } from '../route';
import { totalsOf } from '../trade/documents';
import { openInvoices } from '../trade/open-invoices';
import { currency } from './accruals';
import { draftClaims, draftView, isClaimed } from './claims';

/** Interest that an invoice has been charged with, up to a day. */
export type ChargedInterest = { documentId: string; until: string; invoiceId: string };

/** The last day that has been charged already, or else the last one without interest. */
function lastFreeDay(records: CompanyRecords, documentId: string, dueDate: string, graceDays: number) {
  const charged = records.chargedInterest
    .with('documentId', documentId)
    .filter(({ invoiceId }) => isClaimed(records, invoiceId))
    .map(({ until }) => until);
  return [addDays(dueDate, graceDays), ...charged].sort().at(-1) ?? dueDate;
}

/** The interest on each unpaid invoice in lira that is overdue on a day. */
function interestRows(
  records: CompanyRecords,
  { asOf, monthlyRate, graceDays, currentAccountId, minAmount }: z.output<typeof lateInterestQuerySchema>,
) {
  return openInvoices(records, 'SALES', currentAccountId)
    .filter(({ document }) => document.currency === currency)
    .flatMap(({ document, remaining, payments }) => {
      const { id: documentId, documentNumber, currentAccountId } = document;
      const dueDate = document.dueDate ?? document.documentDate;
      const freeUntil = lastFreeDay(records, documentId, dueDate, graceDays);
      const { grandTotal } = totalsOf(document);
      const { interest, days } = lateInterest(grandTotal, payments, freeUntil, asOf, monthlyRate);
      if (daysBetween(freeUntil, asOf) <= 0 || interest < minAmount) return [];
      return [
        {
          documentId,
          documentNumber,
          currentAccountId,
          currentAccountName: records.currentAccounts.get(currentAccountId).name,
          dueDate,
          remaining: remaining.toFixed(2),
          startDate: addDays(freeUntil, 1),
          days,
          interest: interest.toFixed(2),
        },
      ];
    })
    .sort((a, b) => a.dueDate.localeCompare(b.dueDate));
}

export const lateInterestRoutes = [
  get('late-interest', requireMember('sales.view'), ({ records, query }) =>
    interestRows(records, query(lateInterestQuerySchema)),
  ),
  post('late-interest', requireMember('sales.manage'), ({ records, body }) => {
    const { documentIds, taxRate, taxIncluded, documentDate, ...asked } = body(createLateInterestSchema);
    const rows = interestRows(records, asked);
    const claims = documentIds.map((id) => {
      const row = rows.find(({ documentId }) => documentId === id);
      if (!row) throw conflict('Seçilen faturalardan birinin vade farkı artık yok. Listeyi yenileyin.');
      return { ...row, amount: Number(row.interest) };
    });
    const drafts = draftClaims(records, 'Vade farkı', claims, { taxRate, taxIncluded, documentDate });
    for (const { claims, invoice } of drafts) {
      for (const { documentId } of claims) {
        records.chargedInterest.create({ documentId, until: asked.asOf, invoiceId: invoice.id });
      }
    }
    return { documents: drafts.map(({ invoice }) => draftView(records, invoice)) };
  }),
];
