import { apiPath, createQueries, createWrites } from '@/data';
import type { ImportJobStatus, ImportTargetField, StartImportRequest } from '@/domain';

/** What the service found in a file of accounts. */
export type ImportPreview = {
  jobId: string;
  totalRows: number;
  detectedColumns: string[];
  /** The cells by their columns. */
  sampleRows: Record<string, string>[];
  /** The column that each field takes its values from. */
  suggestedMapping: Partial<Record<ImportTargetField, string | null>>;
};

export type ImportJob = {
  id: string;
  status: ImportJobStatus;
  successCount: number;
  updatedCount: number;
  skippedCount: number;
  errorCount: number;
  errorMessage?: string;
  errorReportFileId?: string;
};

const job = (id: string) => apiPath`current-accounts/import/${id}`;

const { get } = createQueries('account-imports:');
const { post } = createWrites('account-imports:');

export const accountImports = {
  preview: (fileAssetId: string) => post<ImportPreview>('current-accounts/import/preview', { fileAssetId }),
  /** All areas show whom their records are about. */
  start: (jobId: string, body: StartImportRequest) => post(`${job(jobId)}/start`, body, { changes: [''] }),
  job: (id: string) => get<ImportJob>(job(id), { staleMs: 0 }),
  errorReportUrl: (jobId: string) => get<{ url: string }>(`${job(jobId)}/error-report-url`, { secret: true }),
};
