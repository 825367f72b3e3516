import {
  type ChartField,
  type ChartFieldKind,
  REPORT_RANGE_PRESET_LABELS,
  type ReportColumn,
  type ReportLink,
  type ReportRangePreset,
  type ReportResult,
  reportRangeDates,
} from '@/domain';
import { turkishDay } from '@/lib';
import { date, formatNumber, longMonth, money, monthLabel } from '../format';
import { DEFAULT_LOCALE } from '../translations';

type Row = Readonly<Record<string, unknown>>;

/** What a row of a report shows under a column. */
export function formatReportCell(
  { type, currencyKey }: Pick<ReportColumn, 'type' | 'currencyKey'>,
  row: Row,
  key: string,
  currency?: string,
): string {
  const value = row[key];
  if (value === null || value === undefined || value === '') return '—';
  const number = (maxDecimals: number, sign = '') =>
    Number.isFinite(Number(value))
      ? sign + formatNumber(Number(value), DEFAULT_LOCALE, maxDecimals)
      : String(value);
  switch (type) {
    case 'money':
      return money(String(value), String((currencyKey && row[currencyKey]) || currency || 'TRY'));
    case 'quantity':
      return number(3);
    case 'number':
      return number(2);
    case 'percent':
      return number(1, '%');
    case 'date':
      return date(String(value));
    default:
      return periodText(String(value), key, longMonth);
  }
}

/** Rows that a report groups by time are named by their day, or by a month such as "2026-10". */
function periodText(text: string, key: string, writeMonth: (month: string) => string): string {
  if (key.endsWith('__month')) return writeMonth(text);
  return /__(day|week)$/.test(key) ? date(text) : text;
}

/** What a chart writes below a group of a report's rows. */
export function reportChartLabel(value: unknown, { key, kind }: ChartField): string {
  if (value === null || value === undefined || value === '') return '—';
  const text = periodText(String(value), key, monthLabel);
  return kind === 'date' ? date(text) : text;
}

const CHART_KINDS: readonly ChartFieldKind[] = ['date', 'number', 'money', 'quantity', 'percent'];

/** A report's column as charts know it. */
export const toChartField = ({ key, label, type }: ReportColumn): ChartField => ({
  key,
  label,
  kind: CHART_KINDS.find((kind) => kind === type) ?? 'text',
});

/** Writes the values of a chart as the report does those of the column behind them. */
export const reportValueFormat =
  ({ columns, currency }: Pick<ReportResult, 'columns' | 'currency'>) =>
  (value: number, key: string): string => {
    const type = columns.find((column) => column.key === key)?.type ?? 'number';
    return formatReportCell({ type }, { value }, 'value', currency);
  };

export type ReportPreset = { label: string; from: string; to: string };

const PRESETS: readonly ReportRangePreset[] = [
  'today',
  'thisMonth',
  'lastMonth',
  'last30',
  'thisYear',
  'lastYear',
];

/** The ranges that a report offers, on the calendar of Türkiye. */
export const reportPresets = (now = new Date()): ReportPreset[] =>
  PRESETS.flatMap((preset) => {
    const range = reportRangeDates(preset, turkishDay(now));
    return range ? { label: REPORT_RANGE_PRESET_LABELS[preset], from: range.dateFrom, to: range.dateTo } : [];
  });

const ROUTES = {
  currentAccount: '/current-accounts/',
  product: '/inventory/products/',
  tradeDocument: '/finance/trade/',
  cashAccount: '/finance/cash/',
  stockMovement: '/inventory/movements/',
  stockCount: '/inventory/counts/',
  salesRep: '/cards/sales-reps/',
  project: '/cards/projects/',
} as const satisfies Record<ReportLink, string>;

const isReportLink = (kind: string): kind is ReportLink => Object.hasOwn(ROUTES, kind);

/** Where the record behind a row is shown. */
export const reportRoute = (kind: string, id: string) =>
  isReportLink(kind) ? (`${ROUTES[kind]}${id}` as const) : '/settings/branches';
