/*
 * Keeps plans that make the same invoice again and again from a template document, and serves them
 * to the API. A plan holds the date that is due next and the runs made so far, and the two move
 * together: making an invoice adds a run and moves the date on, while releasing one removes its
 * run and can move the date back. The dates are compared as text, so they need a form in which the
 * order of the text is the order of the days. The routes check the caller against the kind of the
 * template, since a plan has no kind of its own.
 */
import type { z } from 'zod';
import {
  type createRecurringInvoiceRequestSchema,
  type RecurringFrequency,
  updateRecurringInvoiceRequestSchema,
} from '@/domain';
import { addDays, addMonths, turkishDay } from '@/lib';
import { conflict, forbidden } from '../http';
import type { CompanyRecords } from '../records';
import { get, type MemberContext, post, put } from '../route';
import { now, type Stored } from '../store';
import { documentCard, documentRow } from './document-card';
import { atRateOf, createDocument } from './documents';
import { permissionTo, trader } from './permissions';

export type RecurringInvoice = z.output<typeof createRecurringInvoiceRequestSchema> & {
  isActive: boolean;
  /** The invoices that it has made and that stand, each with the day that it was due on. */
  runs: readonly { date: string; documentId: string }[];
  /** Why the next one has failed. */
  lastError?: string;
};

function planRow(records: CompanyRecords, { runs, ...plan }: Stored<RecurringInvoice>) {
  // Runs stand in the order in which they were made, so this isn't the one with the latest date
  // when a released date has been made again.
  const last = records.tradeDocuments.find(runs.at(-1)?.documentId ?? '');
  return {
    ...plan,
    runCount: runs.length,
    template: documentRow(records, records.tradeDocuments.get(plan.templateDocumentId)),
    lastDocument: last && { id: last.id, documentNumber: last.documentNumber },
  };
}

/**
 * Each step counts from the date before it and not from the start of the plan.
 */
const nextRuns: Record<RecurringFrequency, (date: string) => string> = {
  WEEKLY: (date) => addDays(date, 7),
  MONTHLY: (date) => addMonths(date, 1),
  QUARTERLY: (date) => addMonths(date, 3),
  YEARLY: (date) => addMonths(date, 12),
};

type Schedule = Pick<RecurringInvoice, 'frequency' | 'runs'>;

/** The day after this one on which an invoice is due that hasn't been made. */
function nextRun({ frequency, runs }: Schedule, date: string): string {
  const next = nextRuns[frequency](date);
  // Dates that already have an invoice are passed over. If a weekly plan has runs for the 8th and
  // the 15th and makes the 1st again, its next date is the 22nd.
  return runs.some((run) => run.date === next) ? nextRun({ frequency, runs }, next) : next;
}

/** The days until this one on which a plan makes its invoices. */
export function runsUntil(plan: RecurringInvoice, day: string) {
  const { isActive, nextRunDate, endDate } = plan;
  // The end date itself still counts as a day of the plan.
  const lastDay = endDate && endDate < day ? endDate : day;
  const dates: string[] = [];
  // This only lists dates and changes nothing; a paused plan gives an empty list.
  for (let date = nextRunDate; isActive && date <= lastDay; date = nextRun(plan, date)) dates.push(date);
  return dates;
}

/** Makes the next invoice as a draft, and ends the plan after its last one. */
export function runPlan(records: CompanyRecords, plan: Stored<RecurringInvoice>) {
  // Refused before anything is written, so a paused plan gets neither a document nor a run.
  if (!plan.isActive) throw conflict('Duraklatılmış plan çalıştırılamaz.');
  const { kind, currentAccountId, warehouseId, notes, withholdingRate, lines, ...template } =
    records.tradeDocuments.get(plan.templateDocumentId);
  // The invoice carries today's date, and its due date counts from today, even if the plan was due
  // earlier. The run below is recorded under the planned date instead, so a late run doesn't shift
  // the schedule.
  const documentDate = turkishDay(now());
  const document = createDocument(records, {
    kind,
    currentAccountId,
    warehouseId,
    documentDate,
    dueDate: typeof plan.dueDays === 'number' ? addDays(documentDate, plan.dueDays) : null,
    externalNumber: null,
    notes,
    withholdingRate,
    salesRepId: template.salesRepId,
    projectId: template.projectId,
    lines: lines.map((line) => ({
      ...atRateOf(documentDate, records, line, template.currency),
      sourceLineId: undefined,
    })),
  });
  const runs = [...plan.runs, { date: plan.nextRunDate, documentId: document.id }];
  const nextRunDate = nextRun({ ...plan, runs }, plan.nextRunDate);
  // The plan stays active while its next date is on or before the end date. One that ends on the
  // 10th still makes the invoice of the 10th and stops once the next date lies after it.
  records.recurringInvoices.update(plan.id, {
    runs,
    lastError: undefined,
    nextRunDate,
    isActive: !plan.endDate || nextRunDate <= plan.endDate,
  });
  return document;
}

/** Makes an invoice of a plan due again once it is gone. */
export function releaseRun({ recurringInvoices }: CompanyRecords, documentId: string) {
  for (const { id, runs, isActive, endDate, nextRunDate } of recurringInvoices.all()) {
    const gone = runs.find((run) => run.documentId === documentId);
    if (!gone) continue;
    // A plan that ran past its end date is inactive too, but nobody paused it. Telling the two
    // apart lets an ended plan start again for the released date, while a paused one stays paused.
    const hasEnded = Boolean(endDate && nextRunDate > endDate);
    // The next date only ever moves back here. With a next date of the 22nd, releasing the run of
    // the 8th makes the 8th due, and the run of the 15th is skipped later because it is still
    // listed.
    recurringInvoices.update(id, {
      runs: runs.filter((run) => run !== gone),
      ...(gone.date < nextRunDate && { nextRunDate: gone.date }),
      isActive: isActive || hasEnded,
    });
  }
}

/** The plan that the path names, for a caller who may manage documents of its kind. */
function planFor({ records, param, can }: MemberContext): Stored<RecurringInvoice> {
  const plan = records.recurringInvoices.get(param('id'));
  const { kind } = records.tradeDocuments.get(plan.templateDocumentId);
  if (!can(permissionTo('manage', kind))) throw forbidden();
  return plan;
}

export const recurringInvoiceRoutes = [
  get('recurring-invoices', trader('view'), ({ records, can }) =>
    records.recurringInvoices
      .all()
      .map((plan) => planRow(records, plan))
      .filter(({ template }) => can(permissionTo('view', template.kind))),
  ),
  post('recurring-invoices/:id/run', trader('manage'), (context) =>
    documentCard(context.records, runPlan(context.records, planFor(context))),
  ),
  put('recurring-invoices/:id', trader('manage'), (context) => {
    // The permission is checked before the body is read and anything is changed.
    const { id } = planFor(context);
    const changes = context.body(updateRecurringInvoiceRequestSchema);
    return planRow(context.records, context.records.recurringInvoices.update(id, changes));
  }),
];
