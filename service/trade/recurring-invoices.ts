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
import { createDocument } from './documents';
import { permissionTo, trader } from './permissions';

export type RecurringInvoice = z.output<typeof createRecurringInvoiceRequestSchema> & {
  isActive: boolean;
  /** How many invoices it has made, the last of them, and why the next one has failed. */
  runCount: number;
  lastDocumentId?: string;
  /** The day that the last of them was made for. */
  lastRunDate?: string;
  lastError?: string;
};

function planRow(
  records: CompanyRecords,
  { lastDocumentId, lastRunDate: _, ...plan }: Stored<RecurringInvoice>,
) {
  const last = records.tradeDocuments.find(lastDocumentId ?? '');
  return {
    ...plan,
    template: documentRow(records, records.tradeDocuments.get(plan.templateDocumentId)),
    lastDocument: last && { id: last.id, documentNumber: last.documentNumber },
  };
}

const nextRuns: Record<RecurringFrequency, (date: string) => string> = {
  WEEKLY: (date) => addDays(date, 7),
  MONTHLY: (date) => addMonths(date, 1),
  QUARTERLY: (date) => addMonths(date, 3),
  YEARLY: (date) => addMonths(date, 12),
};

/** The days until this one on which a plan makes its invoices. */
export function runsUntil({ isActive, nextRunDate, endDate, frequency }: RecurringInvoice, day: string) {
  const lastDay = endDate && endDate < day ? endDate : day;
  const runs: string[] = [];
  for (let run = nextRunDate; isActive && run <= lastDay; run = nextRuns[frequency](run)) runs.push(run);
  return runs;
}

/** Makes the next invoice as a draft, and ends the plan after its last one. */
export function runPlan(records: CompanyRecords, plan: Stored<RecurringInvoice>) {
  if (!plan.isActive) throw conflict('Duraklatılmış plan çalıştırılamaz.');
  const { kind, currentAccountId, warehouseId, notes, withholdingRate, lines, ...template } =
    records.tradeDocuments.get(plan.templateDocumentId);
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
    lines: lines.map((line) => ({ ...line, sourceLineId: undefined })),
  });
  const nextRunDate = nextRuns[plan.frequency](plan.nextRunDate);
  records.recurringInvoices.update(plan.id, {
    runCount: plan.runCount + 1,
    lastDocumentId: document.id,
    lastRunDate: plan.nextRunDate,
    lastError: undefined,
    nextRunDate,
    isActive: !plan.endDate || nextRunDate <= plan.endDate,
  });
  return document;
}

/** Makes the last invoice of a plan due again once it is gone. */
export function releaseRun({ recurringInvoices }: CompanyRecords, documentId: string) {
  for (const plan of recurringInvoices.with('lastDocumentId', documentId)) {
    const { id, lastRunDate, runCount, isActive, endDate, nextRunDate } = plan;
    if (!lastRunDate) continue;
    const hasEnded = Boolean(endDate && nextRunDate > endDate);
    recurringInvoices.update(id, {
      nextRunDate: lastRunDate,
      lastRunDate: undefined,
      lastDocumentId: undefined,
      runCount: runCount - 1,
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
    const { id } = planFor(context);
    const changes = context.body(updateRecurringInvoiceRequestSchema);
    return planRow(context.records, context.records.recurringInvoices.update(id, changes));
  }),
];
