/*
 * Checks a parsed report spec against the definition of its source and returns the first fault as
 * a Turkish message. validateReportSpec checks access to the source, then builds a lookup that
 * hides fields the user may not see, and hands it to the fault functions for groupings, totals and
 * filters. Rules for the report as a whole, at least one output and a limited date range, come
 * last.
 */
import { isCalendarDay, turkishLowerCase } from '@/lib';
import { isOverFiveYears } from './field-rules';
import {
  isGroupableReportField,
  isNumericReportField,
  REPORT_SOURCE_DEFS,
  type ReportSourceField,
} from './report-sources';
import {
  aggregationsFor,
  filterOpsFor,
  REPORT_AGGREGATION_LABELS,
  REPORT_FILTER_OP_LABELS,
  type ReportDimension,
  type ReportFilter,
  type ReportMeasure,
  type ReportSpec,
} from './report-spec';

/**
 * Gives undefined both for a key that doesn't exist and for a field the user may not see, so the
 * two read alike in the messages.
 */
type FindField = (key: string) => ReportSourceField | undefined;

function dimensionFault({ field: key, bucket }: ReportDimension, findField: FindField): string | null {
  const field = findField(key);
  if (!field) return `Gruplama alanı kullanılamaz: ${key}`;
  if (!isGroupableReportField(field)) return `${field.label} alanına göre gruplanamaz.`;
  // A bucket such as `month` only makes sense on a date; a date without one is fine.
  return bucket && field.type !== 'date' ? `${field.label} tarih alanı değil.` : null;
}

function measureFault({ field: key, agg }: ReportMeasure, findField: FindField): string | null {
  const field = findField(key);
  if (!field) return `Toplam alanı kullanılamaz: ${key}`;
  if (aggregationsFor(field).includes(agg)) return null;
  return `${field.label} için ${turkishLowerCase(REPORT_AGGREGATION_LABELS[agg])} alınamaz.`;
}

function filterFault({ field: key, op, value }: ReportFilter, findField: FindField): string | null {
  const field = findField(key);
  if (!field) return `Filtre alanı kullanılamaz: ${key}`;
  if (!filterOpsFor(field).includes(op)) {
    return `${field.label} için "${REPORT_FILTER_OP_LABELS[op]}" kullanılamaz.`;
  }
  // These two operators need no value, so a leftover one is ignored.
  if (op === 'empty' || op === 'notEmpty') return null;
  // Catches a missing value, an empty string and an empty list alike.
  if (!value?.length) return `${field.label} filtresine değer girin.`;
  // A list needs only to be non-empty; the format checks below are for single strings.
  if (typeof value !== 'string') return null;
  // Takes a dot as the decimal sign: `-1.5` passes, `1,5` and `.5` don't.
  if (isNumericReportField(field) && !/^-?\d+(\.\d+)?$/.test(value)) {
    return `${field.label} filtresi sayı olmalı.`;
  }
  if (field.type === 'date' && !/^\d{4}-\d{2}-\d{2}$/.test(value)) {
    return `${field.label} filtresi YYYY-AA-GG olmalı.`;
  }
  return null;
}

function isRangeTooLong({ dateFrom, dateTo }: ReportSpec): boolean {
  if (!dateFrom || !dateTo || !isCalendarDay(dateFrom) || !isCalendarDay(dateTo)) return false;
  return isOverFiveYears(dateFrom, dateTo);
}

/** The first thing that keeps a report from being run, worded for the user; null when it is sound. */
export function validateReportSpec(
  spec: ReportSpec,
  hasPermission: (permission: string) => boolean,
): string | null {
  const source = REPORT_SOURCE_DEFS[spec.source];
  // One of the source's permissions is enough.
  if (!source.permissions.some(hasPermission)) return 'Bu veri kaynağını görme yetkiniz yok.';

  const findField: FindField = (key) =>
    source.fields.find(
      (field) => field.key === key && (!field.permission || hasPermission(field.permission)),
    );

  // The order of the spreads decides which fault the user sees first: groupings, totals, columns,
  // then filters.
  const fieldFault = [
    ...spec.dimensions.map((dimension) => dimensionFault(dimension, findField)),
    ...spec.measures.map((measure) => measureFault(measure, findField)),
    ...spec.columns.map((column) => (findField(column) ? null : `Sütun kullanılamaz: ${column}`)),
    ...spec.filters.map((filter) => filterFault(filter, findField)),
  ].find((fault) => fault !== null);
  if (fieldFault) return fieldFault;

  // Filters don't count, since they give the report nothing to show.
  if (spec.dimensions.length + spec.measures.length + spec.columns.length === 0) {
    return 'En az bir sütun, gruplama ya da toplam seçin.';
  }
  if (source.dateField && isRangeTooLong(spec)) return 'Tarih aralığı en fazla 5 yıl olabilir.';
  return null;
}
