/*
 * Reads and writes saved reports, and runs the ready-made business reports. The two groups of
 * calls use separate query prefixes, with the writes under the same one as the saved reports that
 * they change. Reads return a query that the caller fetches or watches, whereas writes go out when
 * called.
 */
import { apiPath, createQueries, createWrites } from '@/data';
import type {
  BusinessReportId,
  ReportResult,
  ReportSchedule,
  SavedReport,
  SavedReportRequest,
} from '@/domain';

/** A schedule with what became of its last mail. */
export type StoredReportSchedule = ReportSchedule & {
  lastRunAt?: string;
  lastStatus?: 'SENT' | 'EMPTY' | 'ERROR';
  lastError?: string;
};

/** A saved report as the service keeps it. */
export type StoredReport = Omit<SavedReport, 'schedule'> & {
  id: string;
  reportTitle: string;
  /** Whether it is the user's own. */
  isOwner: boolean;
  ownerName: string;
  /**
   * Replaces the plain schedule of `SavedReport`, so that the outcome of the last mail comes
   * along. It is missing for a report that isn't mailed.
   */
  schedule?: StoredReportSchedule;
};

export type BusinessReportLookups = Record<
  'warehouses' | 'categories' | 'brands' | 'groups' | 'salesReps' | 'projects' | 'branches',
  { id: string; name: string }[]
>;

const savedReportQueries = createQueries('saved-reports:');
const { post, put, remove } = createWrites('saved-reports:');

export const savedReports = {
  // Without an id the list isn't narrowed to one report.
  list: (reportId?: BusinessReportId) =>
    savedReportQueries.get<StoredReport[]>('saved-reports', { query: { reportId } }),
  create: (body: SavedReportRequest) => post<StoredReport>('saved-reports', body),
  // Takes the whole report and not just what changed, so a caller has to start from the latest
  // stored one or it overwrites newer values.
  update: (id: string, body: SavedReportRequest) => put<StoredReport>(apiPath`saved-reports/${id}`, body),
  /** Queues one mail, whatever the schedule says. */
  sendNow: (id: string) => post(apiPath`saved-reports/${id}/send-now`, {}),
  remove: (id: string) => remove(apiPath`saved-reports/${id}`),
};

const reportQueries = createQueries('finance:reports:');

export const businessReports = {
  // Nulls have to survive, as a null total means mixed currencies and must stay distinct from a
  // total that is absent.
  run: (id: BusinessReportId, query: SavedReport['query']) =>
    reportQueries.get<ReportResult>(apiPath`business-reports/${id}`, { query, keepNulls: true }),
  lookups: () => reportQueries.get<BusinessReportLookups>('business-reports/lookups'),
};
