/*
 * Defines the specification of a custom report, the view stored with it and the request that saves
 * both, along with the choices offered while building one. aggregationsFor and filterOpsFor turn a
 * field's type into its possible totals and filters, and reportRangeDates turns a preset into two
 * dates. The schema checks shape and size; it doesn't check that a field belongs to the source or
 * that an operation suits its type. dimensionKey and measureKey name the result columns, and a
 * sort refers to those names.
 */
import { addDays, addMonths } from '@/lib';
import { labelled } from '../core/common/open-table';
import { coercedWholeNumber, schema } from '../core/common/schema';
import { dayText, nullableText } from '../core/common/texts';
import { z } from '../core/common/zod';
import { isNumericReportField, REPORT_SOURCES, type ReportSourceField } from './report-sources';

export const REPORT_AGGREGATIONS = ['sum', 'avg', 'min', 'max', 'count', 'countDistinct'] as const;
export type ReportAggregation = (typeof REPORT_AGGREGATIONS)[number];

export const REPORT_AGGREGATION_LABELS = labelled<ReportAggregation>({
  sum: 'Toplam',
  avg: 'Ortalama',
  min: 'En düşük',
  max: 'En yüksek',
  count: 'Kayıt sayısı',
  countDistinct: 'Farklı değer sayısı',
});

export const REPORT_DATE_BUCKETS = ['day', 'week', 'month', 'quarter', 'year'] as const;
export type ReportDateBucket = (typeof REPORT_DATE_BUCKETS)[number];

export const REPORT_DATE_BUCKET_LABELS = labelled<ReportDateBucket>({
  day: 'Gün',
  week: 'Hafta',
  month: 'Ay',
  quarter: 'Çeyrek',
  year: 'Yıl',
});

export const REPORT_FILTER_OPS = [
  'eq',
  'neq',
  'contains',
  'notContains',
  'in',
  'notIn',
  'gt',
  'gte',
  'lt',
  'lte',
  'empty',
  'notEmpty',
] as const;
export type ReportFilterOp = (typeof REPORT_FILTER_OPS)[number];

export const REPORT_FILTER_OP_LABELS = labelled<ReportFilterOp>({
  eq: 'eşittir',
  neq: 'eşit değil',
  contains: 'içerir',
  notContains: 'içermez',
  in: 'şunlardan biri',
  notIn: 'şunlardan biri değil',
  gt: 'büyüktür',
  gte: 'büyük veya eşit',
  lt: 'küçüktür',
  lte: 'küçük veya eşit',
  empty: 'boş',
  notEmpty: 'dolu',
});

/** What a field can be totalled by; the first is offered first. */
export function aggregationsFor(field: ReportSourceField): readonly ReportAggregation[] {
  // Numbers have no `countDistinct`, unlike the dates and texts below.
  if (isNumericReportField(field)) return ['sum', 'avg', 'min', 'max', 'count'];
  if (field.type === 'date') return ['min', 'max', 'count', 'countDistinct'];
  return ['count', 'countDistinct'];
}

/** How a field can be filtered; the first is offered first. */
export function filterOpsFor(field: ReportSourceField): readonly ReportFilterOp[] {
  // Enum fields are filtered by a list of values, even for a single one, so `eq` isn't offered for
  // them.
  if (field.type === 'enum') return ['in', 'notIn', 'empty', 'notEmpty'];
  if (field.type === 'date' || isNumericReportField(field)) {
    return ['eq', 'neq', 'gt', 'gte', 'lt', 'lte', 'empty', 'notEmpty'];
  }
  return ['contains', 'notContains', 'eq', 'neq', 'empty', 'notEmpty'];
}

export const REPORT_RANGE_PRESETS = [
  'today',
  'thisMonth',
  'lastMonth',
  'last30',
  'thisQuarter',
  'thisYear',
  'lastYear',
  'custom',
] as const;
export type ReportRangePreset = (typeof REPORT_RANGE_PRESETS)[number];

export const REPORT_RANGE_PRESET_LABELS = labelled<ReportRangePreset>({
  today: 'Bugün',
  thisMonth: 'Bu ay',
  lastMonth: 'Geçen ay',
  last30: 'Son 30 gün',
  thisQuarter: 'Bu çeyrek',
  thisYear: 'Bu yıl',
  lastYear: 'Geçen yıl',
  custom: 'Özel aralık',
});

/** The dates of a preset on the given day; a range of the user's own has none to offer. */
export function reportRangeDates(preset: ReportRangePreset, day: string) {
  // The day is split as text, with no Date object involved, so no time zone can shift it. It must
  // be in the form YYYY-MM-DD.
  const year = Number(day.slice(0, 4));
  const month = Number(day.slice(5, 7));
  const monthStart = `${day.slice(0, 7)}-01`;
  switch (preset) {
    case 'today':
      return { dateFrom: day, dateTo: day };
    case 'thisMonth':
      return { dateFrom: monthStart, dateTo: day };
    case 'lastMonth':
      // Both ends are counted from the first of the month, so its length doesn't matter: on 15
      // March 2024 this gives 2024-02-01 and 2024-02-29.
      return { dateFrom: addMonths(monthStart, -1), dateTo: addDays(monthStart, -1) };
    case 'last30':
      // 29 days back, as the day itself is the thirtieth.
      return { dateFrom: addDays(day, -29), dateTo: day };
    case 'thisQuarter':
      // (month - 1) % 3 is the number of months since the quarter began: 2 for March, which leads
      // back to January, and 2 for December, which leads back to October.
      return { dateFrom: addMonths(monthStart, -((month - 1) % 3)), dateTo: day };
    case 'thisYear':
      return { dateFrom: `${year}-01-01`, dateTo: day };
    case 'lastYear':
      return { dateFrom: `${year - 1}-01-01`, dateTo: `${year - 1}-12-31` };
    default:
      return null;
  }
}

/**
 * A report over one source. With dimensions or measures it groups the rows and has a column
 * for each of them; without, it lists the plain `columns`.
 */
export const reportSpecSchema = schema(() => {
  // Field names take letters and underscores, at most 40. The longest result key is then
  // `countDistinct__` with 40 more characters, 55 in all, which fits the 80 allowed for a sort
  // key.
  const fieldName = z.string().regex(/^[a-zA-Z_]{1,40}$/);
  // Either date may be missing, which leaves that end open. When both are there they are compared
  // as text, which follows the calendar because year, month and day come in that order with fixed
  // widths. A filter's value is optional since `empty` and `notEmpty` need none; otherwise it is a
  // text or a list of texts, even for a numeric field.
  return z
    .object({
      source: z.enum(REPORT_SOURCES),
      dateFrom: dayText().optional(),
      dateTo: dayText().optional(),
      dimensions: z
        .array(z.object({ field: fieldName, bucket: z.enum(REPORT_DATE_BUCKETS).optional() }))
        .max(3)
        .default([]),
      measures: z
        .array(z.object({ field: fieldName, agg: z.enum(REPORT_AGGREGATIONS) }))
        .max(8)
        .default([]),
      columns: z.array(fieldName).max(25).default([]),
      filters: z
        .array(
          z.object({
            field: fieldName,
            op: z.enum(REPORT_FILTER_OPS),
            value: z.union([z.string().max(200), z.array(z.string().max(100)).max(50)]).optional(),
          }),
        )
        .max(15)
        .default([]),
      sort: z
        .object({ key: z.string().max(80), dir: z.enum(['asc', 'desc']) })
        .nullable()
        .default(null),
      limit: coercedWholeNumber().min(1).max(5000).default(1000),
    })
    .refine(({ dateFrom, dateTo }) => !dateFrom || !dateTo || dateFrom <= dateTo, {
      path: ['dateTo'],
      error: 'Başlangıç tarihi bitişten sonra olamaz.',
    });
});

export type ReportSpec = z.infer<typeof reportSpecSchema>;
export type ReportDimension = ReportSpec['dimensions'][number];
export type ReportMeasure = ReportSpec['measures'][number];
export type ReportFilter = ReportSpec['filters'][number];

/** The keys under which the result's rows hold a dimension and a measure. */
export const dimensionKey = ({ field, bucket }: ReportDimension) => (bucket ? `${field}__${bucket}` : field);
/**
 * The aggregation comes first here while the bucket comes last above, as in `sum__netAmount` and
 * `documentDate__month`. Stored sorts hold these texts, so changing the form would leave them
 * pointing at no column.
 */
export const measureKey = ({ field, agg }: ReportMeasure) => `${agg}__${field}`;

/** How a custom report was last looked at. The chart settings are kept as they come. */
export const reportViewSchema = schema(() =>
  z.object({
    type: z.string().max(20).default('table'),
    chart: z.record(z.string(), z.unknown()).optional(),
    range: z.enum(REPORT_RANGE_PRESETS).optional(),
  }),
);
export type ReportView = z.infer<typeof reportViewSchema>;

/**
 * The view may be left out and is then a plain table, while `spec` is required and is checked by
 * the full schema, including the order of its dates.
 */
export const customReportUpsertSchema = schema(() =>
  z.object({
    name: z.string().trim().min(2, 'Rapor adı en az 2 karakter olmalı.').max(120),
    description: nullableText(500),
    isShared: z.boolean().default(false),
    spec: reportSpecSchema,
    view: reportViewSchema.default({ type: 'table' }),
  }),
);
export type CustomReportUpsertRequest = z.input<typeof customReportUpsertSchema>;

/** A custom report as the service returns it. */
export type CustomReport = z.infer<typeof customReportUpsertSchema> & {
  /**
   * These fields come from the service and aren't part of the request schema.
   */
  id: string;
  isOwner: boolean;
  /** Only on reports of other users. */
  ownerName?: string;
};
