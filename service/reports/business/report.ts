import type {
  BusinessReportQuery,
  ReportColumn,
  ReportDates,
  ReportResult,
  ReportSummaryItem,
} from '@/domain';
import { sum, turkishLowerCase } from '@/lib';
import type { MemberContext } from '../../route';
import { written } from '../written';

/** What a report is asked for: its period or day are always known by then. */
export type ReportQuery = Omit<BusinessReportQuery, keyof ReportDates> & ReportDates;
export type ReportContext = Pick<MemberContext, 'records' | 'service' | 'can'> & { query: ReportQuery };

type Row = Record<string, string | number | null | undefined>;

/** A report as it is worked out: amounts and quantities are numbers still. */
export type Report = {
  columns: ReportColumn[];
  rows: Row[];
  summary?: ReportSummaryItem[];
  notes?: string[];
};

export type BusinessReport = (context: ReportContext) => Report;

/** Amounts are in lira unless a row names another currency. */
const currency = 'TRY';

export const text = (key: string, label: string): ReportColumn => ({ key, label, type: 'text' });
export const subtitle = (key: string, label: string, type: ReportColumn['type'] = 'text'): ReportColumn => ({
  key,
  label,
  type,
  mobile: 'subtitle',
});
export const money = (key: string, label: string): ReportColumn => ({
  key,
  label,
  type: 'money',
  total: true,
});
export const quantity = (key: string, label: string): ReportColumn => ({
  key,
  label,
  type: 'quantity',
  total: true,
});
/** A figure whose sum would mean nothing, such as a price. */
export const single = (column: ReportColumn): ReportColumn => ({ ...column, total: false });
/** The heading of a row, which opens the record whose id stands under `id`. */
export const title = (key: string, label: string, link?: ReportColumn['link']): ReportColumn => ({
  key,
  label,
  type: 'text',
  mobile: 'title',
  ...(link && { link, linkIdKey: 'id' }),
});

/** Whether a record is among those asked for; without a filter every one is. */
export const isAsked = (asked: string | undefined, value: string | null | undefined) =>
  !asked || asked === value;

export function isFound(search: string | null | undefined, ...texts: (string | null | undefined)[]) {
  const wanted = turkishLowerCase(search ?? '');
  return texts.some((text) => turkishLowerCase(text ?? '').includes(wanted));
}

export const percentOf = (part: number, whole: number) => (whole === 0 ? null : (100 * part) / whole);

/** The sum of a column, with its currency; null where the rows mix several. */
function totalOf(column: ReportColumn, rows: readonly Row[]) {
  const { key, currencyKey } = column;
  const currencies = new Set(currencyKey ? rows.map((row) => row[currencyKey]) : []);
  if (currencies.size > 1) return { [key]: null };
  const [own] = currencies;
  const total = written(sum(rows.map((row) => Number(row[key] ?? 0))), column);
  return { [key]: total, ...(currencyKey && { [currencyKey]: own }) };
}

export function toResult({ columns, rows, summary = [], notes = [] }: Report): ReportResult {
  // Beside its columns a row tells what they refer to. Anything else served the calculation.
  const extras = columns.flatMap(({ key, linkIdKey, currencyKey }) => [`${key}Tone`, linkIdKey, currencyKey]);
  const names = [...new Set(extras.filter((name) => name !== undefined))];
  const totals = columns.filter(({ total }) => total).map((column) => totalOf(column, rows));
  return {
    columns,
    rows: rows.map((row) => ({
      ...Object.fromEntries(names.map((name) => [name, row[name]])),
      ...Object.fromEntries(columns.map((column) => [column.key, written(row[column.key], column)])),
    })),
    currency,
    totals: totals.length > 0 ? Object.assign({}, ...totals) : undefined,
    summary: summary.map((item) => ({ ...item, value: written(item.value, item) })),
    notes,
  };
}
