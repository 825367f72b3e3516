/*
 * Adds a finished barcode import with its error report, and later an export, to the history. Only
 * the files and the job records are created; no product gets a barcode from it.
 */
import { companyAge, type HistoryEvent } from '../history';
import { writeCsv } from '../sheet';

/** The files that went in and out: barcodes from the program before, the stock for the accountant. */
export const exchangeFiles: HistoryEvent[] = [
  {
    daysAgo: companyAge,
    apply({ files, inventoryImports }) {
      const csv = (name: string, rows: readonly (readonly string[])[]) =>
        files.create({ name, mimeType: 'text/csv', bytes: writeCsv(rows) }).id;
      // Shared by both files, so the report repeats the refused row as it was uploaded and adds
      // the reason in a last column.
      const heads = ['Ürün kodu', 'Barkod'];
      const bad = ['ESKI-12', '8690000000999'];
      inventoryImports.create({
        fileId: csv('eski-program.csv', [heads, bad]),
        importType: 'BARCODES',
        startedAt: new Date(0).toISOString(),
        outcome: { successCount: 0, skippedCount: 21, errorCount: 1, isStopped: false },
        errorReportFileId: csv('hatali-satirlar.csv', [
          [...heads, 'Hata'],
          [...bad, '"ESKI-12" kodlu kayıt yok.'],
        ]),
      });
    },
  },
  {
    daysAgo: 30,
    // The type and the format are enough, as the file is built when somebody downloads it.
    apply({ inventoryExports }) {
      inventoryExports.create({ exportType: 'WAREHOUSE_BALANCES', format: 'EXCEL' });
    },
  },
];
