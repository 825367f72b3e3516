import type { Area } from '../area';
import { Collection } from '../store';
import { dashboardRoutes } from './dashboard';
import { reportBuilderRoutes, type StoredReport } from './report-builder';
import { keepReports } from './report-builder.seed';

class ReportRecords {
  readonly customReports = new Collection<StoredReport>();
}

export const reports: Area<ReportRecords> = {
  records: ReportRecords,
  routes: [...dashboardRoutes, ...reportBuilderRoutes],
  history: { furniture: [keepReports] },
};
