/*
 * Brings goods in from a file in two steps, with a job in records.inventoryImports carrying the
 * state between them. The preview reads the headings, suggests which column feeds which field and
 * creates the job. The start takes the mapping sent with the request, puts the rows through the
 * importer for the job's type and saves the counts. No status is stored: statusOf works it out
 * from the outcome and the clock, both for the view and to decide whether a job may be started.
 */
import type { InventoryImportJob, InventoryImportPreview } from '@/data/api/inventory/import-export';
import {
  createInventoryImportPreviewRequestSchema,
  INVENTORY_IMPORT_DUPLICATE_KEYS,
  INVENTORY_IMPORT_TARGET_FIELDS,
  type InventoryImportType,
  startInventoryImportRequestSchema,
} from '@/domain';
import { downloadUrl } from '../company/files';
import { columnCalled, importRows } from '../file-import';
import { conflict, invalid } from '../http';
import { get, type MemberContext, post, requireMember } from '../route';
import { readSheet } from '../sheet';
import { notFound, type Stored } from '../store';
import { importers, KnownRow } from './imported-rows';

/** A file of goods, and what came of it once it was imported. */
export type ImportJob = {
  fileId: string;
  importType: InventoryImportType;
  /**
   * Written together with the outcome, once the rows have been handled, so a job that was only
   * previewed has neither.
   */
  startedAt?: string;
  /**
   * A new start after a failure replaces it as a whole, so the counts are those of the last run
   * and not a sum.
   */
  outcome?: Pick<InventoryImportJob, 'successCount' | 'errorCount' | 'skippedCount'> & { isStopped: boolean };
  /** Lists the rows that were refused. */
  errorReportFileId?: string;
};

/** What people call the columns beside the names of the fields. */
const headings: Readonly<Record<string, readonly string[]>> = {
  code: ['kod', 'ürün kodu', 'stok kodu'],
  productCode: ['kod', 'ürün kodu', 'stok kodu'],
  name: ['ad', 'ürün', 'ürün adı', 'stok adı'],
  categoryCode: ['kategori', 'kategori kodu'],
  brandCode: ['marka', 'marka kodu'],
  baseUnitCode: ['birim', 'birim kodu'],
  unitCode: ['birim', 'birim kodu'],
  defaultPurchasePrice: ['alış fiyatı'],
  defaultSalePrice: ['satış fiyatı', 'fiyat'],
  reorderLevel: ['yeniden sipariş seviyesi', 'kritik stok'],
  currency: ['döviz', 'para birimi'],
  variantSku: ['sku', 'varyant'],
  barcode: ['barkod'],
  warehouseCode: ['depo', 'depo kodu'],
  quantity: ['miktar', 'adet'],
  unitCost: ['maliyet', 'birim maliyet'],
  minQuantity: ['en az miktar'],
  price: ['fiyat'],
  lotCode: ['lot', 'lot kodu', 'parti'],
  expiryDate: ['son kullanma tarihi', 'skt'],
  serialNumber: ['seri', 'seri no', 'seri numarası'],
};

function preview({ records, body }: MemberContext): InventoryImportPreview {
  const { fileAssetId: fileId, importType } = body(createInventoryImportPreviewRequestSchema);
  // Checked before the file is read and the job created, so a type without an importer leaves no
  // job behind.
  if (!importers[importType]) throw invalid('Bu tür dosyadan içe aktarılamaz.');
  // The first row holds the headings and is not counted in totalRows; a sheet without rows gives
  // no columns and a total of 0.
  const [columns = [], ...rows] = readSheet(records.files.get(fileId));
  const fields = INVENTORY_IMPORT_TARGET_FIELDS[importType];
  const suggestions = fields.flatMap((field) => {
    // The field's own name is tried along with its Turkish headings. A field without a matching
    // column is left out of the suggested mapping.
    const column = columns[columnCalled(columns, [field, ...(headings[field] ?? [])])];
    return column ? [[field, column]] : [];
  });
  return {
    jobId: records.inventoryImports.create({ fileId, importType }).id,
    totalRows: rows.length,
    duplicateKeyDescription: INVENTORY_IMPORT_DUPLICATE_KEYS[importType],
    targetFields: [...fields],
    detectedColumns: columns,
    suggestedMapping: Object.fromEntries(suggestions),
  };
}

/** How long an import takes. */
const workMs = 2000;

/**
 * After a run the job reads PROCESSING for workMs, though its rows are already in. Then a run that
 * was stopped, or that neither added nor skipped a row, is FAILED: 0 added, 0 skipped and 5 errors
 * fail, while 0 added, 3 skipped and 2 errors are COMPLETED.
 */
function statusOf({ outcome, startedAt = '' }: ImportJob): InventoryImportJob['status'] {
  if (!outcome) return 'PREVIEW_READY';
  if (Date.now() - Date.parse(startedAt) < workMs) return 'PROCESSING';
  return outcome.isStopped || outcome.successCount + outcome.skippedCount === 0 ? 'FAILED' : 'COMPLETED';
}

function start({ records, param, body }: MemberContext) {
  const job = records.inventoryImports.get(param('id'));
  const { columnMapping, duplicateStrategy } = body(startInventoryImportRequestSchema);
  // A failed job may be started again, with another mapping if need be; one that is processing or
  // completed may not.
  if (!['PREVIEW_READY', 'FAILED'].includes(statusOf(job))) throw conflict('Bu aktarma zaten başlatıldı.');
  const importRow = importers[job.importType];
  const fields = INVENTORY_IMPORT_TARGET_FIELDS[job.importType];

  // After the first row that exists already, "FAIL" leaves the others alone.
  let isStopped = false;
  const { results, errorCount, errorReportFileId } = importRows(
    records,
    { fileId: job.fileId, fields, columnMapping },
    (row, index) => {
      // Stands outside the try on purpose: thrown inside, this conflict would reach the catch,
      // which would set isStopped back to false and let the next row through.
      if (isStopped) throw conflict('Aktarma önceki bir satırda durduruldu.');
      try {
        // The job's id and the row's index make a text that is the same for the same row when a
        // failed job is started again.
        return importRow?.(records, row, `${job.id} ${index}`, duplicateStrategy);
      } catch (error) {
        isStopped = error instanceof KnownRow;
        throw error;
      }
    },
  );
  // A truthy result counts as a success and any other as skipped: 10 results of which 7 are truthy
  // give 7 and 3.
  const successCount = results.filter(Boolean).length;
  const skippedCount = results.length - successCount;
  // Saved after the last row, so the two seconds of PROCESSING are counted from the end of the
  // work.
  records.inventoryImports.update(job.id, {
    outcome: { successCount, skippedCount, errorCount, isStopped },
    errorReportFileId,
    startedAt: new Date().toISOString(),
  });
}

/**
 * The counts are zero before the first start. While the status still reads PROCESSING they are
 * already the final ones.
 */
const view = (job: Stored<ImportJob>): InventoryImportJob => {
  const { successCount, errorCount, skippedCount } = job.outcome ?? {
    successCount: 0,
    errorCount: 0,
    skippedCount: 0,
  };
  return {
    id: job.id,
    importType: job.importType,
    status: statusOf(job),
    successCount,
    errorCount,
    skippedCount,
    errorReportFileId: job.errorReportFileId,
  };
};

const mayImport = requireMember('product.import');

export const importRoutes = [
  get('inventory-imports', mayImport, ({ records }) => records.inventoryImports.all().reverse().map(view)),
  post('inventory-imports/preview', mayImport, preview),
  post('inventory-imports/:id/start', mayImport, start),
  get('inventory-imports/:id/error-report-url', mayImport, (context) => {
    const { errorReportFileId } = context.records.inventoryImports.get(context.param('id'));
    if (!errorReportFileId) throw notFound();
    return { url: downloadUrl(context, context.records.files.get(errorReportFileId)) };
  }),
];
