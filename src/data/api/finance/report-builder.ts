/*
 * Keeps report definitions on the service and runs them. Sources whose id is not a key of
 * `REPORT_SOURCE_DEFS` are filtered out before the caller sees them. Saving and running are
 * independent: a run takes a spec directly and needs no saved report.
 */
import {
  type CustomReport,
  type CustomReportUpsertRequest,
  REPORT_SOURCE_DEFS,
  type ReportResult,
  type ReportSourceDefinition,
  type ReportSpec,
} from '@/domain';
import { apiClient } from '../../http/api-client';
import { apiPath } from '../../http/api-path';
import { createQueries, partOf } from '../../queries/queries';
import { createWrites } from '../../queries/writes';

const { get } = createQueries('report-builder:');
const { post, put } = createWrites('report-builder:');

export const reportBuilder = {
  /** What the user may build reports from, as far as this version knows how. */
  sources: () =>
    partOf(get<ReportSourceDefinition[]>('report-builder/sources'), (sources) =>
      sources.filter(({ id }) => id in REPORT_SOURCE_DEFS),
    ),
  /** The user's own reports and the shared ones. */
  list: () => get<CustomReport[]>('report-builder/reports', { staleMs: 0 }),
  report: (id: string) => get<CustomReport>(apiPath`report-builder/reports/${id}`, { staleMs: 0 }),
  create: (body: CustomReportUpsertRequest) => post<CustomReport>('report-builder/reports', body),
  update: (id: string, body: CustomReportUpsertRequest) => put(apiPath`report-builder/reports/${id}`, body),
  // Bypasses `post` from `createWrites` and is marked read-only, since running a spec is a read
  // that merely needs a body.
  run: (spec: ReportSpec) =>
    apiClient.post<ReportResult>('report-builder/run', spec, { readOnly: true, keepNulls: true }),
};
