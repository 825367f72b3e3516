/*
 * Stores custom reports and runs report specs. A run checks the spec against the caller's
 * permissions, reads the source's rows, filters them by date and condition, groups them if the
 * spec has dimensions or measures, then sorts, cuts to the limit and swaps codes for labels. That
 * order matters, since filters see single source rows and sorting sees raw codes. Stored reports
 * go through the shared resource helper, with visibility and ownership decided here.
 */
import { hasAnyPermission, hasPermission } from '@/data/session/permission-catalog';
import {
  type CustomReport,
  customReportUpsertSchema,
  dimensionKey,
  measureKey,
  paginationQuerySchema,
  REPORT_SOURCE_DEFS,
  type ReportAggregation,
  type ReportDateBucket,
  type ReportFilter,
  type ReportSpec,
  reportResultColumns,
  reportSpecSchema,
  validateReportSpec,
} from '@/domain';
import { addDays, isoWeekday, sum } from '@/lib';
import { forbidden, invalid } from '../http';
import { resource } from '../resource';
import { get, type MemberContext, post, requireMember } from '../route';
import type { Stored } from '../store';
import { toResult } from './business/report';
import { type ReportRow, reportRows } from './report-rows';
import type { ReportReader } from './subjects';

/** A report and whose it is; the others see it when it is shared. */
export type StoredReport = Omit<CustomReport, 'id' | 'isOwner' | 'ownerName'> & { ownerId: string };

type Value = ReportRow[string];

/**
 * Zero is a value and not empty, so it takes part in counts and averages.
 */
const isEmpty = (value: Value | undefined) => value === null || value === undefined || value === '';
/**
 * Lower case by Turkish rules, where "I" becomes "ı" and "İ" becomes "i"; both sides of a text
 * search must go through it to match.
 */
const folded = (value: unknown) => String(value ?? '').toLocaleLowerCase('tr');

/**
 * Two numbers compare by size. Anything else compares as Turkish text with digits read as numbers,
 * so "A9" comes before "A10". Null and undefined count as equal.
 */
function compare(a: Value | undefined, b: Value | undefined): number {
  if (typeof a === 'number' && typeof b === 'number') return a - b;
  return String(a ?? '').localeCompare(String(b ?? ''), 'tr', { numeric: true });
}

function passes(row: ReportRow, { field, op, value = '' }: ReportFilter): boolean {
  const actual = row[field];
  // The filter's value takes the type of the row's value: for 9 against "10" it yields 9 - 10 =
  // -1, so "lt" passes. It is a function so that operators without an order skip the work.
  const difference = () => compare(actual, typeof actual === 'number' ? Number(value) : String(value));
  switch (op) {
    case 'empty':
      return isEmpty(actual);
    case 'notEmpty':
      return !isEmpty(actual);
    case 'in':
      return value.includes(String(actual));
    case 'notIn':
      return !value.includes(String(actual));
    case 'contains':
      return folded(actual).includes(folded(value));
    case 'notContains':
      return !folded(actual).includes(folded(value));
    case 'eq':
      return difference() === 0;
    case 'neq':
      return difference() !== 0;
    case 'gt':
      return difference() > 0;
    case 'gte':
      return difference() >= 0;
    case 'lt':
      return difference() < 0;
    case 'lte':
      return difference() <= 0;
  }
}

/** The part of the calendar that a day belongs to, written so that its text sorts by time. */
function bucketOf(day: string, bucket: ReportDateBucket): string {
  const year = day.slice(0, 4);
  switch (bucket) {
    case 'day':
      return day;
    case 'week':
      // A week is named by its Monday: 2024-05-15, a Wednesday, becomes 2024-05-13.
      return addDays(day, 1 - isoWeekday(day));
    case 'month':
      return day.slice(0, 7);
    case 'quarter':
      // Month 05 gives ceil(5 / 3) = 2, hence "2024 Ç2". The year comes first to keep the text in
      // order of time.
      return `${year} Ç${Math.ceil(Number(day.slice(5, 7)) / 3)}`;
    case 'year':
      return year;
  }
}

/**
 * Empty values are dropped first, so "count" is the number of filled values and not of rows. For
 * 10, null and 20, the count is 2 and the average 15. With nothing left, avg, min and max give
 * null.
 */
function aggregate(values: Value[], by: ReportAggregation): Value {
  const present = values.filter((value) => !isEmpty(value));
  const total = () => sum(present.map(Number));
  switch (by) {
    case 'count':
      return present.length;
    case 'countDistinct':
      return new Set(present).size;
    case 'sum':
      return total();
    case 'avg':
      return present.length > 0 ? total() / present.length : null;
    case 'min':
      // sort works in place, which is harmless here because filter has already made a new array.
      return present.sort(compare)[0] ?? null;
    case 'max':
      return present.sort(compare).at(-1) ?? null;
  }
}

/**
 * Gives one row for each distinct combination of dimension values, in order of first appearance.
 * Without dimensions, found rows share one key and become a single total row; with no rows there
 * is no total either.
 */
function grouped(rows: ReportRow[], { dimensions, measures }: ReportSpec): ReportRow[] {
  const groups = new Map<string, { row: ReportRow; members: ReportRow[] }>();
  for (const member of rows) {
    const row: ReportRow = {};
    for (const dimension of dimensions) {
      const value = member[dimension.field] ?? null;
      row[dimensionKey(dimension)] =
        value && dimension.bucket ? bucketOf(String(value), dimension.bucket) : value;
    }
    // The dimensions are set in the same order for each row, so equal values give equal text. JSON
    // also keeps null apart from the text "null".
    const key = JSON.stringify(row);
    const group = groups.get(key) ?? { row, members: [] };
    group.members.push(member);
    groups.set(key, group);
  }
  return Array.from(groups.values(), ({ row, members }) => {
    const results = measures.map((measure) => {
      const values = members.map((member) => member[measure.field] ?? null);
      return [measureKey(measure), aggregate(values, measure.agg)];
    });
    return { ...row, ...Object.fromEntries(results) };
  });
}

function runReport(reader: ReportReader, spec: ReportSpec) {
  const { fields, dateField } = REPORT_SOURCE_DEFS[spec.source];
  // The upper default sorts after any day with a four-digit year, such as 2024-12-31, because days
  // are compared as text.
  const { dateFrom = '', dateTo = '9999' } = spec;
  const isGrouped = spec.dimensions.length + spec.measures.length > 0;
  // Money stands in the currency of its till or bank account. Only what is worth in lira can be added up.
  const isInOwnCurrency = spec.source === 'cash_transactions' && !isGrouped;
  // The second argument asks for lira amounts once rows are to be grouped; ungrouped cash rows
  // keep their own currency.
  const found = reportRows[spec.source](reader, isGrouped).filter((row) => {
    // A source without a date field borrows dateFrom as its day, so the lower bound cannot drop
    // its rows.
    const day = dateField ? String(row[dateField]) : dateFrom;
    return day >= dateFrom && day <= dateTo && spec.filters.every((filter) => passes(row, filter));
  });

  const rows = isGrouped ? grouped(found, spec) : found;
  const { sort } = spec;
  // Sorting has to come before the cut, so that a limit of 10 keeps the first ten of the whole
  // result.
  if (sort) rows.sort((a, b) => (sort.dir === 'desc' ? -1 : 1) * compare(a[sort.key], b[sort.key]));
  const shown = rows.slice(0, spec.limit);

  const columns = reportResultColumns(spec).map((column) =>
    isInOwnCurrency && column.type === 'money' ? { ...column, currencyKey: 'currency' } : column,
  );
  const labels = fields.flatMap(({ key, options }) => (options ? [{ key, options }] : []));
  // Labels go in after sorting. A code that has no label stays as it is.
  const labelled = shown.map((row) => ({
    ...row,
    ...Object.fromEntries(labels.map(({ key, options }) => [key, options[String(row[key])] ?? row[key]])),
  }));
  // rowCount is taken after the limit: 250 found rows with a limit of 100 report 100.
  return { ...toResult({ columns, rows: labelled }), rowCount: shown.length };
}

/**
 * Takes ownerId out of the answer and puts the owner's name and whether the caller is the owner in
 * its place.
 */
function reportCard({ ownerId, ...report }: Stored<StoredReport>, { service, user }: MemberContext) {
  const { firstName, lastName } = service.users.get(ownerId);
  return { ...report, isOwner: ownerId === user.id, ownerName: `${firstName} ${lastName}` };
}

export const reportBuilderRoutes = [
  ...resource('report-builder/reports', {
    collection: ({ customReports }) => customReports,
    view: reportCard,
    can: {},
    query: paginationQuerySchema,
    paged: false,
    sortBy: ({ name }) => name,
    where: ({ ownerId, isShared }, { user }) => isShared || ownerId === user.id,
    // ownerId is written after the body's fields, so the caller becomes the owner whatever the
    // body holds.
    create: ({ body, user }) => ({ ...body(customReportUpsertSchema), ownerId: user.id }),
    updateMethod: 'PUT',
    update({ body, user }, { ownerId }) {
      // Sharing lets others see a report but not change it.
      if (ownerId !== user.id) throw forbidden();
      return body(customReportUpsertSchema);
    },
  }),
  get('report-builder/sources', requireMember(), ({ permissions }) =>
    Object.values(REPORT_SOURCE_DEFS).flatMap((source) =>
      hasAnyPermission(permissions, source.permissions)
        ? [
            {
              ...source,
              fields: source.fields.filter(
                ({ permission }) => !permission || hasPermission(permissions, permission),
              ),
            },
          ]
        : [],
    ),
  ),
  post('report-builder/run', requireMember(), ({ permissions, body, ...reader }) => {
    const spec = body(reportSpecSchema);
    // The spec is checked with the caller's permissions before rows are read, because runReport
    // itself makes no permission check.
    const fault = validateReportSpec(spec, (permission) => hasPermission(permissions, permission));
    if (fault) throw invalid(fault);
    return runReport(reader, spec);
  }),
];
