/*
 * Answers who owes what and since when, from the open invoices of one side, sales or purchases.
 * The side comes from the query, so each handler reads that first and checks the right for it
 * before it touches any invoice. Aging sums lira invoices by lateness, while the list shows single
 * invoices in any currency; both share the same tests for overdue and due soon.
 */
import { z } from 'zod';
import { AGING_BUCKET_LABELS, invoiceSideSchema, openInvoiceListQuerySchema, type TradeSide } from '@/domain';
import { forbidden } from '../http';
import { total } from '../money';
import { get, type MemberContext } from '../route';
import { matching, Page } from '../store';
import { bucketOf, type OpenInvoice, openInvoices, openInvoicesInLira } from '../trade/open-invoices';
import { trader } from '../trade/permissions';

/**
 * The right depends on the side asked for, which is only known once the query has been read.
 */
function refuseStrangers({ can }: MemberContext, side: TradeSide) {
  if (!can(side === 'SALES' ? 'sales.view' : 'purchase.view')) throw forbidden();
}

const isOverdue = ({ daysOverdue }: Pick<OpenInvoice, 'daysOverdue'>) => daysOverdue > 0;
/**
 * Runs from today to seven days ahead: 0 and -7 are in, while -8 and 1 are out.
 */
const isDueSoon = ({ daysOverdue }: Pick<OpenInvoice, 'daysOverdue'>) =>
  daysOverdue <= 0 && daysOverdue >= -7;

function aging(context: MemberContext) {
  const { side } = context.query(z.object({ side: invoiceSideSchema }));
  refuseStrangers(context, side);
  // Only lira, because these amounts are added together.
  const open = openInvoicesInLira(context.records, side);
  const sumOf = (invoices: OpenInvoice[]) => total(invoices.map(({ remaining }) => remaining)).toFixed(2);
  const overdue = open.filter(isOverdue);
  const dueSoon = open.filter(isDueSoon);
  return {
    currency: 'TRY',
    total: sumOf(open),
    count: open.length,
    overdueTotal: sumOf(overdue),
    overdueCount: overdue.length,
    due7Total: sumOf(dueSoon),
    due7Count: dueSoon.length,
    buckets: Object.keys(AGING_BUCKET_LABELS).map((bucket) => {
      // The buckets come from the labels, not from the invoices, so an empty one still appears
      // with a count of 0.
      const invoices = open.filter(({ daysOverdue }) => bucketOf(daysOverdue) === bucket);
      return { bucket, count: invoices.length, amount: sumOf(invoices) };
    }),
  };
}

function list(context: MemberContext) {
  const { records, query } = context;
  const asked = query(openInvoiceListQuerySchema);
  const { side, currentAccountId } = asked;
  refuseStrangers(context, side);
  // An invoice without a due date is shown with its document date instead, and hasDueDate tells
  // the two apart.
  const rows = openInvoices(records, side, currentAccountId).map(({ document, remaining, daysOverdue }) => {
    const { name, phone } = records.currentAccounts.get(document.currentAccountId);
    return {
      id: document.id,
      side,
      documentNumber: document.documentNumber,
      kind: document.kind,
      currentAccountId: document.currentAccountId,
      currentAccountName: name,
      currentAccountPhone: phone,
      dueDate: document.dueDate ?? document.documentDate,
      hasDueDate: Boolean(document.dueDate),
      remaining: remaining.toFixed(2),
      currency: document.currency,
      daysOverdue,
      bucket: bucketOf(daysOverdue),
    };
  });
  const found = matching(rows, asked, {
    search: ({ documentNumber, currentAccountName }) => [documentNumber, currentAccountName],
    filters: {
      // What remains after the three named choices is current, meaning not overdue, which includes
      // the invoices due within seven days.
      due: (row, due) =>
        due === 'all' ||
        (due === 'overdue' ? isOverdue(row) : due === 'due7' ? isDueSoon(row) : !isOverdue(row)),
    },
    sortBy: ({ dueDate }) => dueDate,
  });
  return new Page(found, asked);
}

export const invoiceTrackingRoutes = [
  get('invoice-tracking/aging', trader('view'), aging),
  get('invoice-tracking/open', trader('view'), list),
];
