/*
 * Defines the layouts in which journal entries can be exported and the query that asks for one. A
 * request names a format and two days; the format is the key into `LEDGER_EXPORT_COLUMNS`, whose
 * columns pair a field of the entry or line with the header that the format uses for it.
 */
import { schema } from './common/schema';
import { dayText } from './common/texts';
import { z } from './common/zod';

/** The accounting packages for which journal entries are exported. */
export const LEDGER_EXPORT_FORMATS = ['LUCA', 'MIKRO', 'LOGO'] as const;
export type LedgerExportFormat = (typeof LEDGER_EXPORT_FORMATS)[number];

/** What a column can take from a journal line and its entry. */
export type LedgerExportField =
  | 'entryNumber'
  | 'entryDate'
  | 'entryDescription'
  | 'accountCode'
  | 'accountName'
  | 'documentNumber'
  | 'lineNo'
  | 'lineDescription'
  | 'debit'
  | 'credit';

export type LedgerExportColumn = { field: LedgerExportField; header: string };

/**
 * The record type demands an entry for every format, so a new one does not compile without its
 * columns. A field is no unique key within a format: the first layout takes `entryDate` twice,
 * under "Fiş Tarihi" and "Evrak Tarihi". Not every format uses every field either; `lineNo` occurs
 * in one alone.
 */
export const LEDGER_EXPORT_COLUMNS: Record<
  LedgerExportFormat,
  { label: string; columns: readonly LedgerExportColumn[] }
> = {
  LUCA: {
    label: 'Luca',
    columns: [
      { field: 'entryNumber', header: 'Fiş No' },
      { field: 'entryDate', header: 'Fiş Tarihi' },
      { field: 'entryDescription', header: 'Fiş Açıklama' },
      { field: 'accountCode', header: 'Hesap Kodu' },
      { field: 'documentNumber', header: 'Evrak No' },
      { field: 'entryDate', header: 'Evrak Tarihi' },
      { field: 'lineDescription', header: 'Detay Açıklama' },
      { field: 'debit', header: 'Borç' },
      { field: 'credit', header: 'Alacak' },
    ],
  },
  MIKRO: {
    label: 'Mikro',
    columns: [
      { field: 'entryDate', header: 'Fiş Tarihi' },
      { field: 'entryNumber', header: 'Fiş Sıra No' },
      { field: 'lineNo', header: 'Satır No' },
      { field: 'accountCode', header: 'Hesap Kodu' },
      { field: 'accountName', header: 'Hesap Adı' },
      { field: 'lineDescription', header: 'Açıklama' },
      { field: 'documentNumber', header: 'Belge No' },
      { field: 'debit', header: 'Borç' },
      { field: 'credit', header: 'Alacak' },
    ],
  },
  LOGO: {
    label: 'Logo',
    columns: [
      { field: 'entryNumber', header: 'Fiş No' },
      { field: 'entryDate', header: 'Tarih' },
      { field: 'accountCode', header: 'Hesap Kodu' },
      { field: 'accountName', header: 'Hesap Açıklaması' },
      { field: 'lineDescription', header: 'Satır Açıklaması' },
      { field: 'documentNumber', header: 'Belge No' },
      { field: 'debit', header: 'Borç' },
      { field: 'credit', header: 'Alacak' },
    ],
  },
};

/**
 * Both days are required and checked for their form only: "2026-02-31" passes, and the two are not
 * compared with each other.
 */
export const ledgerExportQuerySchema = schema(() =>
  z.object({ format: z.enum(LEDGER_EXPORT_FORMATS), dateFrom: dayText(), dateTo: dayText() }),
);
export type LedgerExportQuery = z.input<typeof ledgerExportQuerySchema>;
