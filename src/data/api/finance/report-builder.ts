import type { CustomReport, ReportResult, ReportSpec } from '@/domain';
import { apiClient } from '../../http/api-client';
import { apiPath } from '../../http/api-path';
import { createQueries } from '../../queries/queries';

const { get } = createQueries('report-builder:');

export const reportBuilder = {
  /** The user's own reports and the shared ones. */
  list: () => get<CustomReport[]>('report-builder/reports'),
  report: (id: string) => get<CustomReport>(apiPath`report-builder/reports/${id}`),
  run: (spec: ReportSpec) => apiClient.post<ReportResult>('report-builder/run', spec, { readOnly: true }),
};
