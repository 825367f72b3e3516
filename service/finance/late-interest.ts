/*
 * Works out interest on overdue sales invoices in lira and turns chosen rows into draft invoices.
 * For each invoice it first settles which days are still to be charged, then computes the interest
 * for just those days. Charging runs the same calculation again, makes the drafts and records the
 * days under each draft, and these records decide what the next request finds.
 */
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

/** Interest that an invoice has been charged with, for the days after one until another. */
export type ChargedInterest = { documentId: string; after: string; until: string; invoiceId: string };

/**
 * The days that bear interest: from the last one that was charged, or the last one without any. Days whose
 * charge was cancelled come first where later ones have been charged.
 */
function chargeable(records: CompanyRecords, documentId: string, free: string, asOf: string) {
  const all = records.chargedInterest.with('documentId', documentId);
  // Charges whose invoice no longer counts as claimed stay in the full list, which is how their
  // days can be found again.
  const charged = all.filter(({ invoiceId }) => isClaimed(records, invoiceId));
  // Days are text that sorts in order of time, so the last is the latest. The free day is always
  // in the list, which makes it the start when nothing was charged.
  const after = [free, ...charged.map(({ until }) => until)].sort().at(-1) ?? free;
  // Say days 10 to 20 were cancelled and 20 to 31 are charged. The first stretch ends before 31
  // and touches no live charge, so it is offered again before anything later.
  const gap = all.find(
    (one) =>
      one.until < after && charged.every((other) => other.until <= one.after || other.after >= one.until),
  );
  return gap ? { after: gap.after, until: gap.until } : { after, until: asOf };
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
      // The grace days move the start: due on day 1 with 5 days of grace, the free day is 6 and
      // interest starts on day 7.
      const { after, until } = chargeable(records, documentId, addDays(dueDate, graceDays), asOf);
      const { grandTotal } = totalsOf(document);
      const { interest, days } = lateInterest(grandTotal, payments, after, until, monthlyRate);
      // Drops invoices with no days left to charge, such as those still within grace or charged up
      // to the day asked for, and interest below the minimum.
      if (daysBetween(after, until) <= 0 || interest < minAmount) return [];
      return [
        {
          documentId,
          documentNumber,
          currentAccountId,
          currentAccountName: records.currentAccounts.get(currentAccountId).name,
          dueDate,
          remaining: remaining.toFixed(2),
          startDate: addDays(after, 1),
          after,
          until,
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
    // Computed afresh, so the amounts come from the records and not from the request, which only
    // names the invoices.
    const rows = interestRows(records, asked);
    const claims = documentIds.map((id) => {
      // One missing row refuses the whole request, before any draft is made.
      const row = rows.find(({ documentId }) => documentId === id);
      if (!row) throw conflict('Seçilen faturalardan birinin vade farkı artık yok. Listeyi yenileyin.');
      return { ...row, amount: Number(row.interest) };
    });
    const drafts = draftClaims(records, 'Vade farkı', claims, { taxRate, taxIncluded, documentDate });
    // The drafts have to exist first, since each record keeps the id of the invoice that charged
    // its days.
    for (const { claims, invoice } of drafts) {
      for (const { documentId, after, until } of claims) {
        records.chargedInterest.create({ documentId, after, until, invoiceId: invoice.id });
      }
    }
    return { documents: drafts.map(({ invoice }) => draftView(records, invoice)) };
  }),
];
