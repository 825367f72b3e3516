/*
 * Joins the report routes, the two collections they keep their data in and the seed events that
 * fill these into one area.
 */
import type { Area } from '../area';
import { Collection } from '../store';
import { businessReportRoutes } from './business';
import { dashboardRoutes } from './dashboard';
import { reportBuilderRoutes, type StoredReport } from './report-builder';
import { keepReports } from './report-builder.seed';
import { type KeptFilters, savedReportRoutes } from './saved-reports';
import { keepFilters } from './saved-reports.seed';

/**
 * Routes and seed events pick these collections by field name, so a rename must reach them too.
 */
class ReportRecords {
  readonly savedReports = new Collection<KeptFilters>();
  readonly customReports = new Collection<StoredReport>();
}

export const reports: Area<ReportRecords> = {
  records: ReportRecords,
  routes: [...dashboardRoutes, ...businessReportRoutes, ...savedReportRoutes, ...reportBuilderRoutes],
  history: { furniture: [keepReports, keepFilters] },
};
