import { roundHalfUp, sum } from '@/lib';
import {
  type ChartColorRole,
  type ChartColors,
  chartColorVar,
  DEFAULT_CHART_COLORS,
} from '../core/appearance';
import { labelled } from '../core/common/open-table';

export const DATA_VIEW_TYPES = [
  'table',
  'cards',
  'bar',
  'barH',
  'stacked',
  'line',
  'area',
  'pie',
  'donut',
] as const;
export type DataViewType = (typeof DATA_VIEW_TYPES)[number];

export const DATA_VIEW_LABELS = labelled<DataViewType>({
  table: 'Tablo',
  cards: 'Kart',
  bar: 'Sütun',
  barH: 'Yatay çubuk',
  stacked: 'Yığılmış',
  line: 'Çizgi',
  area: 'Alan',
  pie: 'Pasta',
  donut: 'Halka',
});

/** A stored or typed view, or `fallback` when it is none of the nine. */
export function parseDataViewType(value: unknown, fallback: DataViewType = 'table'): DataViewType {
  return DATA_VIEW_TYPES.find((type) => type === value) ?? fallback;
}

export const isChartView = (view: string) => view !== 'table' && view !== 'cards';

/** Pies and donuts show a single value field. */
export const isPieView = (view: string) => view === 'pie' || view === 'donut';

export type ChartFieldKind = 'text' | 'date' | 'number' | 'money' | 'quantity' | 'percent';

/** A column of the table that a chart is drawn from; `key` is the row property with its values. */
export type ChartField = { key: string; label: string; kind: ChartFieldKind };

export const CHART_LIMITS = [5, 8, 12, 20, 50] as const;
export const CHART_SORTS = ['desc', 'asc', 'none'] as const;
export const MAX_CHART_SERIES = 6;

export type ChartSort = (typeof CHART_SORTS)[number];

export type ChartSettings = {
  /** The field whose values name the categories. */
  labelKey: string;
  /** The fields drawn as series. */
  valueKeys: string[];
  /** The most categories drawn, the one that holds the rest included. */
  limit: number;
  /** By the first series, or in the order of the rows. */
  sort: ChartSort;
};

export type ChartSeries = ChartField & { values: number[] };

export type ChartData = {
  labels: string[];
  series: ChartSeries[];
  /** How many categories the last one stands for; 0 when each has its own place. */
  grouped: number;
};

type Row = Readonly<Record<string, unknown>>;

export const isNumericField = ({ kind }: ChartField) =>
  kind === 'number' || kind === 'money' || kind === 'quantity' || kind === 'percent';

/** A number, also one written as the service writes decimals; null for everything else. */
export function toNumber(value: unknown): number | null {
  if (typeof value === 'number') return Number.isFinite(value) ? value : null;
  if (typeof value !== 'string') return null;
  const text = value.trim();
  return /^-?\d+(\.\d+)?$/.test(text) ? Number(text) : null;
}

const identifierKey =
  /(^id$|Id$|code$|Code$|No$|number$|Number$|phone|Phone|taxNo|iban|barcode|Barcode|sku|Sku)/;
const dateKey = /(At|Date|date)$/;
const moneyKey = /amount|Amount|total|Total|balance|Balance|price|Price|cost|Cost|gross|Gross|net$|Net$/;

/** Guesses what a column holds from its key and its first values. */
export function inferFieldKind(
  key: string,
  rows: readonly Row[],
  options: { numeric?: boolean } = {},
): 'text' | 'date' | 'number' | 'money' {
  if (identifierKey.test(key)) return 'text';
  const values = rows
    .slice(0, 200)
    .map((row) => row[key])
    .filter((value) => value !== null && value !== undefined && value !== '');
  if (values.length === 0) return options.numeric ? 'number' : 'text';
  if (values.some((value) => toNumber(value) === null)) return dateKey.test(key) ? 'date' : 'text';
  return moneyKey.test(key) ? 'money' : 'number';
}

const nameKey = /(^|[^a-z])(name|title|label|unvan)$/i;
const nameLabel = /^(ad|unvan|ad \/ unvan|cari|ürün|açıklama)/i;

/** The field that names the categories best: a name before a code, a text before a date. */
function findLabelField(fields: readonly ChartField[]): ChartField | undefined {
  const texts = fields.filter(({ kind }) => kind === 'text');
  return (
    texts.find(({ key, label }) => nameKey.test(key) || nameLabel.test(label)) ??
    texts.find(({ key }) => !/code|Code|No$/.test(key)) ??
    texts[0] ??
    fields.find((field) => !isNumericField(field))
  );
}

/** The settings that a chart starts with, or null when the fields allow no chart. */
export function defaultChartSettings(
  fields: readonly ChartField[],
  preferredValueKeys: readonly string[] = [],
): ChartSettings | null {
  const numeric = fields.filter(isNumericField);
  const mainValue = numeric.find(({ kind }) => kind === 'money') ?? numeric[0];
  const labelField = findLabelField(fields);
  if (!mainValue || !labelField) return null;
  const preferred = preferredValueKeys.filter((key) => numeric.some((field) => field.key === key));
  return {
    labelKey: labelField.key,
    valueKeys: preferred.length > 0 ? preferred.slice(0, 3) : [mainValue.key],
    limit: 12,
    sort: 'desc',
  };
}

/** What a device or a saved report holds: meant to be `ChartSettings`, of which nothing is certain. */
type StoredChartSettings = { readonly [Key in keyof ChartSettings]?: unknown };

/** Stored settings with the defaults in place of whatever doesn't fit the fields (any more). */
export function sanitizeChartSettings(
  stored: StoredChartSettings | null | undefined,
  fields: readonly ChartField[],
): ChartSettings | null {
  const defaults = defaultChartSettings(fields);
  if (!defaults || !stored) return defaults;
  const labelField = fields.find((field) => field.key === stored.labelKey && !isNumericField(field));
  const storedKeys: unknown[] = Array.isArray(stored.valueKeys) ? stored.valueKeys : [];
  const numeric = fields.filter(isNumericField);
  const valueKeys = storedKeys.flatMap((key) => numeric.find((field) => field.key === key)?.key ?? []);
  return {
    labelKey: labelField?.key ?? defaults.labelKey,
    valueKeys: valueKeys.length > 0 ? valueKeys.slice(0, MAX_CHART_SERIES) : defaults.valueKeys,
    limit: CHART_LIMITS.find((limit) => limit === stored.limit) ?? defaults.limit,
    sort: CHART_SORTS.find((sort) => sort === stored.sort) ?? defaults.sort,
  };
}

const plainLabel = (value: unknown) =>
  value === null || value === undefined || value === '' ? '—' : String(value);

type Total = { field: ChartField; sum: number; count: number };

type Category = {
  label: string;
  /** The label before a formatter wrote it for people: days sort by it. */
  plainLabel: string;
  /** What each series shows for the category. */
  values: number[];
};

/** Percentages are averaged, everything else is summed. */
const valueOfTotal = ({ field, sum, count }: Total) =>
  field.kind === 'percent' && count > 0 ? sum / count : sum;

function groupRows(
  rows: readonly Row[],
  labelField: ChartField,
  valueFields: readonly ChartField[],
  formatLabel: (value: unknown, field: ChartField) => string,
): Category[] {
  const groups = new Map<string, { plainLabel: string; totals: Total[] }>();
  for (const row of rows) {
    const labelValue = row[labelField.key];
    const label = formatLabel(labelValue, labelField);
    let group = groups.get(label);
    if (!group) {
      const totals = valueFields.map((field) => ({ field, sum: 0, count: 0 }));
      group = { plainLabel: plainLabel(labelValue), totals };
      groups.set(label, group);
    }
    for (const total of group.totals) {
      const number = toNumber(row[total.field.key]);
      if (number === null) continue;
      total.sum += number;
      total.count += 1;
    }
  }
  return Array.from(groups, ([label, { plainLabel, totals }]) => ({
    label,
    plainLabel,
    values: totals.map(valueOfTotal),
  }));
}

function sortCategories(categories: Category[], sort: ChartSort, labelField: ChartField): Category[] {
  if (sort !== 'none') {
    const direction = sort === 'asc' ? 1 : -1;
    return categories.sort((a, b) => direction * ((a.values[0] ?? 0) - (b.values[0] ?? 0)));
  }
  if (labelField.kind !== 'date') return categories;
  return categories.sort((a, b) => Number(a.plainLabel > b.plainLabel) - Number(a.plainLabel < b.plainLabel));
}

/** Groups rows into labelled categories; those beyond the limit share the last one, "Diğer". */
export function buildChartData(
  rows: readonly Row[],
  fields: readonly ChartField[],
  settings: ChartSettings,
  formatLabel: (value: unknown, field: ChartField) => string = plainLabel,
): ChartData {
  const labelField = fields.find(({ key }) => key === settings.labelKey);
  const valueFields = settings.valueKeys.flatMap((key) => fields.find((field) => field.key === key) ?? []);
  if (!labelField || valueFields.length === 0) return { labels: [], series: [], grouped: 0 };

  const categories = groupRows(rows, labelField, valueFields, formatLabel);
  const shown = sortCategories(categories, settings.sort, labelField);
  const folded = shown.length > settings.limit ? shown.splice(settings.limit - 1) : [];

  const labels = shown.map(({ label }) => label);
  if (folded.length > 0) labels.push(`Diğer (${folded.length})`);

  const series = valueFields.map(({ key, label, kind }, index) => {
    const valueIn = (category: Category) => category.values[index] ?? 0;
    const values = shown.map(valueIn);
    if (folded.length > 0) {
      const rest = sum(folded.map(valueIn));
      values.push(kind === 'percent' ? rest / folded.length : rest);
    }
    return { key, label, kind, values: values.map((value) => roundHalfUp(value, 3)) };
  });
  return { labels, series, grouped: folded.length };
}

/** Each value's part of the whole, from 0 to 1; negative values have none. */
export function pieShares(values: readonly number[]): number[] {
  const counted = values.map((value) => Math.max(value, 0));
  const total = sum(counted);
  return counted.map((value) => (total > 0 ? value / total : 0));
}

/** The colour roles that series take in turn. */
export const CHART_SERIES_ROLES = [
  'net',
  'sales',
  'income',
  'balance',
  'other',
  'expense',
] as const satisfies readonly ChartColorRole[];

const seriesRole = (index: number) => CHART_SERIES_ROLES[index % CHART_SERIES_ROLES.length] ?? 'net';

/** Once the roles are used up, their colours return lighter, then darker, and so on. */
function seriesTint(index: number): 'none' | 'lighter' | 'darker' {
  const cycle = Math.floor(index / CHART_SERIES_ROLES.length);
  if (cycle === 0) return 'none';
  return cycle % 2 === 1 ? 'lighter' : 'darker';
}

export function seriesColorHex(index: number, palette: ChartColors = DEFAULT_CHART_COLORS.colors): string {
  const base = palette[seriesRole(index)];
  const tint = seriesTint(index);
  if (tint === 'none') return base;
  const [target, weight] = tint === 'lighter' ? [255, 0.4] : [0, 0.3];
  const channels = [1, 3, 5].map((start) => {
    const channel = Number.parseInt(base.slice(start, start + 2), 16);
    const mixed = Math.round(channel + (target - channel) * weight);
    return mixed.toString(16).padStart(2, '0');
  });
  return `#${channels.join('')}`;
}

/** The same colour for clients that style their charts with style sheets. */
export function seriesColorVar(index: number): string {
  const base = chartColorVar(seriesRole(index));
  const tint = seriesTint(index);
  if (tint === 'none') return base;
  return tint === 'lighter'
    ? `color-mix(in srgb, ${base} 60%, white)`
    : `color-mix(in srgb, ${base} 70%, black)`;
}

const compactUnits = ['', '\u00a0B', '\u00a0Mn', '\u00a0Mr', '\u00a0Tn'];

/**
 * A number short enough for an axis: "950,3", "1,2 B", "1,5 Mn". Written by hand because not
 * every engine that the app runs on knows the compact notation.
 */
export function compactNumber(value: number): string {
  const rounded = (power: number) => Math.round((Math.abs(value) * 10) / 1000 ** power) / 10;
  let power = 0;
  while (power < compactUnits.length - 1 && rounded(power) >= 1000) power += 1;
  const short = rounded(power);
  const sign = value < 0 && short > 0 ? '-' : '';
  return `${sign}${String(short).replace('.', ',')}${compactUnits[power]}`;
}
