import {
  type BusinessReportDefinition,
  defaultReportRange,
  REPORT_LOOKUP_LABELS,
  type SavedReport,
} from '@/domain';
import { hasChanges, omitBlank } from '@/lib';
import { date, isIsoDate, joinTexts, reportPresets } from '@/ui';

/** What a report is asked for, by the names that the service knows; blank texts let everything through. */
export type ReportFilters = SavedReport['query'];

/** The days that a report starts with. */
function defaultDates({ date, defaultRange }: BusinessReportDefinition, now?: Date): ReportFilters {
  const { dateFrom, dateTo } = defaultReportRange(defaultRange, now);
  if (date === 'range') return { dateFrom, dateTo };
  return date === 'asOf' ? { asOf: dateTo } : {};
}

/** All the filters that a report has, as it starts. */
export function defaultFilters(report: BusinessReportDefinition): ReportFilters {
  return {
    ...defaultDates(report),
    ...Object.fromEntries(report.lookups.map((key) => [key, ''])),
    ...(report.search !== null && { search: '' }),
    ...Object.fromEntries([...report.selects, ...report.toggles].map((one) => [one.key, one.defaultValue])),
  };
}

const DATES = ['dateFrom', 'dateTo', 'asOf'];

/** The filters once a new day has begun: "this month" then has a day more, and chosen days stay. */
export function onNewDay(
  report: BusinessReportDefinition,
  filters: ReportFilters,
  before: string,
  today: string,
) {
  const periodsOn = (day: string) => {
    const then = new Date(day);
    const presets = report.date === 'range' ? reportPresets(then) : [];
    return [defaultDates(report, then), ...presets.map(({ from, to }) => ({ dateFrom: from, dateTo: to }))];
  };
  const shown = periodsOn(before).findIndex((dates) => !hasChanges(filters, { ...filters, ...dates }));
  return { ...filters, ...periodsOn(today)[shown] };
}

/** The filters of a saved report. It may have no dates of its own: those that are chosen stay. */
export function withSaved(report: BusinessReportDefinition, current: ReportFilters, saved: ReportFilters) {
  const filters = defaultFilters(report);
  for (const [key, initial] of Object.entries(filters)) {
    const kept = saved[key];
    if (typeof kept === typeof initial && kept) filters[key] = kept;
    else if (kept === false) filters[key] = false;
    else if (DATES.includes(key)) filters[key] = current[key] ?? initial;
  }
  return filters;
}

/** The filters as they are sent and saved: without those that are blank, and without half a date. */
export function toQuery(filters: ReportFilters): ReportFilters {
  const query: ReportFilters = {};
  for (const [key, value] of Object.entries(omitBlank(filters))) {
    if (value !== undefined && (!DATES.includes(key) || isIsoDate(String(value)))) query[key] = value;
  }
  return query;
}

type Names = Readonly<Record<string, readonly { id: string; name: string }[] | undefined>>;

/** What the folded filters hold, in words. */
export function describeFilters(report: BusinessReportDefinition, filters: ReportFilters, names: Names) {
  const { dateFrom, dateTo } = filters;
  return joinTexts(
    dateFrom && dateTo && `${date(String(dateFrom))} – ${date(String(dateTo))}`,
    ...report.selects.map(
      ({ key, options }) => options.find(({ value }) => value === filters[key] && value !== 'ALL')?.label,
    ),
    ...report.lookups.map(
      (key) =>
        filters[key] &&
        (names[key]?.find(({ id }) => id === filters[key])?.name ?? REPORT_LOOKUP_LABELS[key]),
    ),
    filters.search && `“${filters.search}”`,
    ...report.toggles.map(({ key, label }) => filters[key] === true && label),
  );
}
