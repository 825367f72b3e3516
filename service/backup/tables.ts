import { type Cell, isDecimal } from '@/lib';
import type { CompanyRecords } from '../records';
import { Collection, type Stored } from '../store';
import { writeSheets } from '../workbook';

/** A company's records by the name of their table. */
export type CompanyTables = Readonly<Record<string, readonly Stored<object>[]>>;

/** What a table holds now. Changes replace records, so it stays as it is. */
export function tablesOf({ dataBackups: _, ...records }: CompanyRecords): CompanyTables {
  const collections = Object.entries<unknown>(records).flatMap(([name, value]) =>
    value instanceof Collection ? [[name, value.all()] as const] : [],
  );
  return Object.fromEntries(collections);
}

/** Keys and passwords stay with the service, and files aren't for cells. */
const withheld = /secret|password|credential|token|apiKey|^bytes$/i;

/** Records keep exact numbers as texts, as they do codes that only look like numbers. */
const isNumber = /amount|balance|cost|credit|debit|factor|level|limit|price|quantity|rate|total/i;

function cell(column: string, value: unknown): Cell {
  if (value === null || value === undefined) return '';
  if (typeof value === 'number' || (typeof value === 'string' && isNumber.test(column) && isDecimal(value))) {
    return { number: String(value) };
  }
  if (typeof value !== 'object') return String(value);
  return JSON.stringify(value, (name, member) => (withheld.test(name) ? undefined : member));
}

const written = new WeakMap<CompanyTables, Uint8Array<ArrayBuffer>>();

/** The backup as an Excel file with a sheet for each table, a column for each member of its records. */
export function writeBackup(tables: CompanyTables): Uint8Array<ArrayBuffer> {
  const known = written.get(tables);
  if (known) return known;
  const sheets = Object.entries(tables).map(([name, records]) => {
    const columns = [...new Set(records.flatMap(Object.keys))].filter((column) => !withheld.test(column));
    const rows = records.map((record) => columns.map((column) => cell(column, Reflect.get(record, column))));
    return [name, [columns, ...rows]] as const;
  });
  const bytes = writeSheets(Object.fromEntries(sheets));
  written.set(tables, bytes);
  return bytes;
}
