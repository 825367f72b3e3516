/** What the imports of all areas share: files of records, whose columns the user puts to fields. */
import { AppError } from '@/domain';
import { readTypedDay, readTypedNumber, turkishLowerCase } from '@/lib';
import { invalid } from './http';
import type { CompanyRecords } from './records';
import { readSheet, writeCsv } from './sheet';
import { atomically } from './store';

export const fold = (text: string) => turkishLowerCase(text).trim();

/** A heading without its accents, as people write "Ünvan" and "Unvan", and some are English, whose "ID" has no "ı". */
const foldHeading = (text: string) => fold(text).normalize('NFD').replace(/\p{M}/gu, '').replaceAll('ı', 'i');

/** The place of the first of the headings that a file has, or -1. */
export function columnCalled(columns: readonly string[], headings: readonly string[]): number {
  const folded = columns.map(foldHeading);
  return headings.map((heading) => folded.indexOf(foldHeading(heading))).find((index) => index >= 0) ?? -1;
}

/** A number as people write it in a table, where 1.500 is 1500. What is none stays, for the contract to refuse. */
export const decimal = (text: string | undefined) =>
  text && (readTypedNumber(text, { isAmount: true, signed: true }) ?? text);

/** The same for a day: 05.03.2026 or 2026-03-05. */
export function day(text: string | undefined): string | undefined {
  const read = text && readTypedDay(text);
  if (read === null) throw invalid(`"${text}" bir tarih değil.`);
  return read;
}

/** What a row holds, by the field that it is meant for; blank cells are left out. */
export type ImportedRow<Field extends string> = Partial<Record<Field, string>>;

type FileImport<Field extends string> = {
  fileId: string;
  fields: readonly Field[];
  columnMapping: Partial<Record<string, string | null>>;
};

const reasonOf = ({ message, fieldErrors }: AppError) =>
  fieldErrors?.map((error) => `${error.field}: ${error.message}`).join(' ') ?? message;

/**
 * Imports row by row; `importRow` says what became of each. One that is refused leaves nothing
 * behind and stands in a report, as it was and with the reason.
 */
export function importRows<Field extends string, Result>(
  records: CompanyRecords,
  { fileId, fields, columnMapping }: FileImport<Field>,
  importRow: (row: ImportedRow<Field>, index: number) => Result,
) {
  const [columns = [], ...rows] = readSheet(records.files.get(fileId));
  const results: Result[] = [];
  const refused: string[][] = [];
  for (const [index, cells] of rows.entries()) {
    const row: ImportedRow<Field> = {};
    for (const field of fields) {
      // A column may have no name, too.
      const column = columnMapping[field];
      const text = column && cells[columns.indexOf(column)]?.trim();
      if (text) row[field] = text;
    }
    try {
      results.push(atomically([records], () => importRow(row, index)));
    } catch (error) {
      if (!(error instanceof AppError)) throw error;
      refused.push([...columns.map((_, column) => cells[column] ?? ''), reasonOf(error)]);
    }
  }
  const report = { name: 'hatali-satirlar.csv', mimeType: 'text/csv' };
  const errorReportFileId = refused.length
    ? records.files.create({ ...report, bytes: writeCsv([[...columns, 'Hata'], ...refused]) }).id
    : undefined;
  return { results, errorCount: refused.length, errorReportFileId };
}
