/*
 * Keeps named filters of business reports, which their owner can share, change, delete and
 * schedule for mail. Reading needs visibility, while changing, deleting and sending go through
 * ownReport, which also demands ownership. A schedule carries the result of its last run, so
 * writes have to preserve or replace that result on purpose.
 */
import { z } from 'zod';
import {
  BUSINESS_REPORT_IDS,
  BUSINESS_REPORTS,
  paginationQuerySchema,
  type SavedReport,
  savedReportRequestSchema,
} from '@/domain';
import type { StoredReportSchedule } from '@/features/reports/reports-api';
import { conflict, forbidden } from '../http';
import { resource } from '../resource';
import { type MemberContext, post, requireMember } from '../route';
import { notFound, now, type Stored } from '../store';

/** The filters of a business report under a name, and whose they are; the others see them when they are shared. */
export type KeptFilters = Omit<SavedReport, 'schedule'> & {
  ownerId: string;
  schedule: StoredReportSchedule | null;
};

const isVisible = ({ ownerId, isShared }: KeptFilters, { user }: MemberContext) =>
  isShared || ownerId === user.id;

function view({ ownerId, ...report }: Stored<KeptFilters>, { service, user }: MemberContext) {
  return {
    ...report,
    reportTitle: BUSINESS_REPORTS[report.reportId].title,
    isOwner: ownerId === user.id,
    ownerName: service.nameOf(ownerId),
  };
}

/**
 * The order of the checks matters: a report the caller may not see answers as not found, which
 * does not reveal that it exists. Forbidden is left for shared reports of somebody else.
 */
function ownReport(context: MemberContext) {
  const report = context.records.savedReports.get(context.param('id'));
  if (!isVisible(report, context)) throw notFound();
  if (report.ownerId !== context.user.id) throw forbidden();
  return report;
}

export const savedReportRoutes = [
  ...resource('saved-reports', {
    collection: ({ savedReports }) => savedReports,
    view,
    can: {},
    query: z.object({
      ...paginationQuerySchema.shape,
      reportId: z.enum(BUSINESS_REPORT_IDS).optional(),
    }),
    paged: false,
    sortBy: ({ name }) => name,
    where: isVisible,
    create({ body, user }) {
      // A request without a schedule is stored with null, the value that send-now tests for.
      const { schedule = null, ...report } = body(savedReportRequestSchema);
      return { ...report, schedule, ownerId: user.id };
    },
    updateMethod: 'PUT',
    update(context) {
      const { schedule: before } = ownReport(context);
      const { schedule, ...report } = context.body(savedReportRequestSchema);
      // What became of the last mail stays known as long as there are mails.
      return { ...report, schedule: schedule ? { ...before, ...schedule } : null };
    },
    // ownReport throws when the caller is not the owner, so this yields true or does not return.
    deletable: (_, context) => Boolean(ownReport(context)),
  }),
  post('saved-reports/:id/send-now', requireMember(), (context) => {
    const { id, schedule } = ownReport(context);
    if (!schedule) throw conflict('Bu kaydın e-posta zamanlaması yok.');
    // lastError is set to undefined on purpose: spread over the old schedule, it wipes the error
    // of an earlier failed run.
    const sent = { lastRunAt: now().toISOString(), lastStatus: 'SENT' as const, lastError: undefined };
    return context.records.savedReports.update(id, { schedule: { ...schedule, ...sent } });
  }),
];
