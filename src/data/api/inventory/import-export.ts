import type {
  CreateInventoryExportRequest,
  CreateInventoryImportPreviewRequest,
  InventoryExportFormat,
  InventoryExportJobStatus,
  InventoryExportType,
  InventoryImportJobStatus,
  InventoryImportType,
  StartInventoryImportRequest,
} from '@/domain';
import { apiPath } from '../../http/api-path';
import { createQueries } from '../../queries/queries';
import { writesOver } from '../../queries/writes';
import type { InventoryClient } from './client';

export type InventoryImportJob = {
  id: string;
  importType: InventoryImportType;
  status: InventoryImportJobStatus;
  successCount: number;
  errorCount: number;
  skippedCount: number;
  errorReportFileId?: string;
};

export type InventoryImportPreview = {
  jobId: string;
  totalRows: number;
  duplicateKeyDescription: string;
  targetFields: string[];
  detectedColumns: string[];
  /** From a target field to the column that seems to hold it. */
  suggestedMapping: Record<string, string | null>;
};

export type InventoryExportJob = {
  id: string;
  exportType: InventoryExportType;
  format: InventoryExportFormat;
  status: InventoryExportJobStatus;
};

/** What an import has written shows in all of these, from the goods to the documents that name them. */
export const IMPORT_CHANGES = ['inv:', 'finance:', 'trade:templates:'] as const;

/** Imports and exports run on the service; the app starts them and follows their state. */
export function importExportCalls(client: InventoryClient) {
  const importQueries = createQueries('inv:imports:', client);
  const exportQueries = createQueries('inv:exports:', client);
  const { post } = writesOver(client)('inv:imports:', 'inv:exports:');

  return {
    imports: {
      list: () => importQueries.get<InventoryImportJob[]>('inventory-imports', { staleMs: 10_000 }),
      preview: (body: CreateInventoryImportPreviewRequest) =>
        post<InventoryImportPreview>('inventory-imports/preview', body),
      start: (id: string, body: StartInventoryImportRequest) =>
        // A short one has ended before anybody sees it run.
        post(apiPath`inventory-imports/${id}/start`, body, { changes: IMPORT_CHANGES }),
      status: (id: string) => importQueries.get<InventoryImportJob>(apiPath`inventory-imports/${id}`),
      errorReportUrl: (id: string) =>
        importQueries.get<{ url: string }>(apiPath`inventory-imports/${id}/error-report-url`, {
          secret: true,
        }),
    },
    exports: {
      list: () => exportQueries.get<InventoryExportJob[]>('inventory-exports', { staleMs: 10_000 }),
      create: (body: CreateInventoryExportRequest) => post('inventory-exports', body),
      status: (id: string) => exportQueries.get<InventoryExportJob>(apiPath`inventory-exports/${id}`),
      downloadUrl: (id: string) =>
        exportQueries.get<{ url: string }>(apiPath`inventory-exports/${id}/download-url`, { secret: true }),
    },
  };
}
