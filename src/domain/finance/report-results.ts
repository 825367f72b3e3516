import { turkishLowerCase } from '@/lib';
import { REPORT_SOURCE_DEFS, type ReportSourceField } from './report-sources';
import {
  dimensionKey,
  measureKey,
  REPORT_AGGREGATION_LABELS,
  REPORT_DATE_BUCKET_LABELS,
  type ReportDimension,
  type ReportMeasure,
  type ReportSpec,
} from './report-spec';

/** Badges come from the fixed business reports only. */
export type ReportColumnType = 'text' | 'date' | 'number' | 'money' | 'quantity' | 'percent' | 'badge';

/** The kinds of record that a row can open. */
export type ReportLink =
  | 'currentAccount'
  | 'product'
  | 'tradeDocument'
  | 'cashAccount'
  | 'stockMovement'
  | 'stockCount'
  | 'salesRep'
  | 'project';

export type ReportColumn = {
  /** The row property with the column's values; `<key>Tone` may hold a tone for them. */
  key: string;
  label: string;
  type: ReportColumnType;
  /** Whether the totals row sums the column. */
  total?: boolean;
  /** The column's place on a card: its heading, the line below, or none. Without it, a labelled value. */
  mobile?: 'title' | 'subtitle' | 'hidden';
  /** The row property with a money cell's currency. */
  currencyKey?: string;
  /** What the row opens, and the row property with that record's id. */
  link?: ReportLink;
  linkIdKey?: string;
};

export type ReportSummaryItem = {
  label: string;
  value: string | number | null;
  type: ReportColumnType;
  currency?: string;
  hint?: string;
  tone?: string;
};

/** The answer to a business report or to a run of the report builder. */
export type ReportResult = {
  columns: ReportColumn[];
  rows: Record<string, unknown>[];
  /** The currency of money cells that name none. */
  currency: string;
  /** By column key; null for a column that mixes currencies. */
  totals?: Record<string, unknown> | null;
  /** Business reports only. */
  summary?: ReportSummaryItem[];
  notes: string[];
  /** Runs of the report builder only. */
  rowCount?: number;
};

const columnType = ({ type }: ReportSourceField): ReportColumnType => (type === 'enum' ? 'text' : type);

function plainColumn(field: ReportSourceField, index: number): ReportColumn {
  return {
    key: field.key,
    label: field.label,
    type: columnType(field),
    total: field.type === 'money' || field.type === 'quantity',
    mobile: index === 0 ? 'title' : undefined,
  };
}

function dimensionColumn(dimension: ReportDimension, field: ReportSourceField, index: number): ReportColumn {
  const { bucket } = dimension;
  return {
    key: dimensionKey(dimension),
    label: bucket ? `${field.label} (${turkishLowerCase(REPORT_DATE_BUCKET_LABELS[bucket])})` : field.label,
    type: bucket ? 'text' : columnType(field),
    mobile: index === 0 ? 'title' : 'subtitle',
  };
}

function measureColumn(measure: ReportMeasure, field: ReportSourceField): ReportColumn {
  const { agg } = measure;
  return {
    key: measureKey(measure),
    label: `${field.label} · ${turkishLowerCase(REPORT_AGGREGATION_LABELS[agg])}`,
    type: agg === 'count' || agg === 'countDistinct' ? 'number' : columnType(field),
    total: agg === 'sum' || agg === 'count',
  };
}

/** The columns that a sound report will come back with. */
export function reportResultColumns(spec: ReportSpec): ReportColumn[] {
  const { fields } = REPORT_SOURCE_DEFS[spec.source];
  const fieldOf = (key: string): ReportSourceField =>
    fields.find((field) => field.key === key) ?? { key, label: key, type: 'text' };

  if (spec.dimensions.length + spec.measures.length === 0) {
    return spec.columns.map((key, index) => plainColumn(fieldOf(key), index));
  }
  return [
    ...spec.dimensions.map((dimension, index) => dimensionColumn(dimension, fieldOf(dimension.field), index)),
    ...spec.measures.map((measure) => measureColumn(measure, fieldOf(measure.field))),
  ];
}
