import {
  type ChartSettings,
  type CustomReport,
  type CustomReportUpsertRequest,
  type DataViewType,
  parseDataViewType,
  REPORT_SOURCE_DEFS,
  REPORT_TEMPLATES,
  type ReportRangePreset,
  type ReportSource,
  type ReportSpec,
  reportRangeDates,
  reportResultColumns,
  reportSpecSchema,
} from '@/domain';
import { hasChanges, omitBlank } from '@/lib';

/** What the report editor holds. */
export type EditorValues = {
  name: string;
  isShared: boolean;
  spec: ReportSpec;
  range: ReportRangePreset;
  viewType: DataViewType;
  /** As it was saved, or as the user has chosen it since. */
  chart: ChartSettings | Record<string, unknown> | null;
};

export const emptySpec = (source: ReportSource): ReportSpec => reportSpecSchema.parse({ source });

export const toValues = ({ name, isShared, spec, view }: CustomReport): EditorValues => ({
  name,
  isShared,
  spec,
  range: view.range ?? (spec.dateFrom ? 'custom' : 'thisYear'),
  viewType: parseDataViewType(view.type),
  chart: view.chart ?? null,
});

/** A new report, begun from a template if there is one of this name. */
export function newValues(source: ReportSource, templateKey: string | undefined): EditorValues {
  const template = REPORT_TEMPLATES.find(({ key }) => key === templateKey);
  return {
    name: template?.label ?? '',
    isShared: false,
    spec: template?.spec ?? emptySpec(source),
    range: 'thisYear',
    viewType: template?.view ?? 'cards',
    chart: null,
  };
}

/** Whether more has changed than the view of a report. */
export const isRebuilt = (before: EditorValues, after: EditorValues) =>
  hasChanges({ ...before, viewType: after.viewType, chart: after.chart }, after);

const hasDates = ({ source }: ReportSpec) => REPORT_SOURCE_DEFS[source].dateField !== null;

/** The report as it is run today: a preset stands for other days tomorrow. */
export function datedSpec({ spec, range }: Pick<EditorValues, 'spec' | 'range'>, today: string): ReportSpec {
  const { dateFrom, dateTo, ...undated } = spec;
  if (!hasDates(spec)) return undated;
  const days = range === 'custom' ? omitBlank({ dateFrom, dateTo }) : reportRangeDates(range, today);
  return { ...undated, ...days };
}

export function toRequest(values: EditorValues): CustomReportUpsertRequest {
  const { name, isShared, spec, range, viewType: type, chart } = values;
  const { dateFrom, dateTo, ...undated } = spec;
  const ownDays = range === 'custom' && hasDates(spec) && omitBlank({ dateFrom, dateTo });
  return {
    name,
    isShared,
    spec: { ...undated, ...ownDays },
    view: { type, ...(chart && { chart }), ...(hasDates(spec) && { range }) },
  };
}

/** The report with some changes. It can't stay sorted by a column that it has no longer. */
export function changedSpec(spec: ReportSpec, changes: Partial<ReportSpec>): ReportSpec {
  const changed = { ...spec, ...changes };
  const isSortable = reportResultColumns(changed).some(({ key }) => key === changed.sort?.key);
  return isSortable ? changed : { ...changed, sort: null };
}
