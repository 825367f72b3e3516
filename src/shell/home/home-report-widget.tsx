/*
 * Shows a saved report on the home as a small chart or a few rows. savedReport fetches the
 * definition and then runs it, and ReportInSmall draws the result: a chart if the view calls for
 * one and the settings fit the columns, otherwise rows. Reports over time are treated apart from
 * the rest throughout, since there the latest periods matter and not the first rows or the largest
 * values.
 */
import { useRouter } from 'expo-router';
import { type FetchOptions, finance, useQuery } from '@/data';
import { Pressable, StyleSheet, Text } from '@/design-system';
import {
  buildChartData,
  type ChartSettings,
  type DataViewType,
  dimensionKey,
  type ReportColumn,
  type ReportResult,
  reportRangeDates,
  sanitizeChartSettings,
} from '@/domain';
import {
  formatReportCell,
  kitStyles,
  Muted,
  NativeChart,
  Panel,
  ReportRow,
  reportChartLabel,
  reportValueFormat,
  toChartField,
  useToday,
} from '@/ui';

/**
 * Limit for the rows of a list; a chart over periods follows the limit saved with the report
 * instead.
 */
const SHOWN_ROWS = 6;
/**
 * Upper bound for a chart that is not over time: a saved limit of 20 becomes 8, one of 5 stays 5.
 */
const SHOWN_GROUPS = 8;

/** A saved report, run for its own range as it lies today. */
const savedReport = (reportId: string, today: string) => ({
  key: `dashboard:report:${reportId}`,
  // The definition has to come first, as it holds both the spec and the range. The range is worked
  // out from today and spread over the spec, so its dates win over those in the spec; without a
  // saved range the spread adds nothing. A dimension with a bucket is one that groups by period,
  // and its column key is kept for ReportInSmall.
  async fetch(options?: FetchOptions) {
    const report = await finance.reportBuilder.report(reportId).fetch(options);
    const range = report.view.range && reportRangeDates(report.view.range, today);
    const result = await finance.reportBuilder.run({ ...report.spec, ...range });
    const periods = report.spec.dimensions.filter(({ bucket }) => bucket).map(dimensionKey);
    return { chart: report.view.chart, periods, result };
  },
});

type HomeReportWidgetProps = { reportId: string; title: string; view: DataViewType };

/** A saved report in small; pressing it opens the report. */
export function HomeReportWidget({ reportId, title, view }: HomeReportWidgetProps) {
  const router = useRouter();
  // Today is taken by the Turkish calendar, not by the device's.
  const { data, error } = useQuery(savedReport(reportId, useToday('turkey')));

  return (
    <Pressable
      role="button"
      aria-label={`${title} raporunu aç`}
      onPress={() => router.push(`/reports/builder/${reportId}`)}
      style={({ pressed }) => pressed && styles.pressed}
    >
      <Panel>
        <Text style={kitStyles.strong}>{title}</Text>
        {data ? (
          <ReportInSmall title={title} view={view} {...data} />
        ) : (
          <Muted>{error ? 'Rapor yüklenemedi.' : 'Yükleniyor…'}</Muted>
        )}
      </Panel>
    </Pressable>
  );
}

type ReportInSmallProps = Omit<HomeReportWidgetProps, 'reportId'> & {
  result: ReportResult;
  /** The chart settings that are saved with the report. */
  chart: Parameters<typeof sanitizeChartSettings>[0];
  /** The columns that hold months or other periods. */
  periods: readonly string[];
};

function ReportInSmall({ title, view, result, chart, periods }: ReportInSmallProps) {
  const { columns, rows, currency } = result;
  // Comes before the choice of view, so the code below can count on at least one row.
  if (rows.length === 0) return <Muted>Bu dönemde kayıt yok.</Muted>;

  const fields = columns.map(toChartField);
  // Yields nothing if the columns cannot make a chart; the report then falls through to the rows
  // even if a chart view was chosen.
  const settings = sanitizeChartSettings(chart, fields);
  if (settings && view !== 'table' && view !== 'cards') {
    // Periods follow one another, whatever their figures, and end with the last; the others are led by the largest.
    const overTime = periods.includes(settings.labelKey);
    // Older periods are removed before the chart data is built, so no more groups reach it than
    // the limit allows and nothing has to be cut or merged there.
    const charted = overTime ? lastPeriods(rows, settings) : rows;
    const order = overTime ? { sort: 'none' as const } : { limit: Math.min(settings.limit, SHOWN_GROUPS) };
    const labelled = fields.map((field) =>
      overTime && field.key === settings.labelKey ? { ...field, kind: 'date' as const } : field,
    );
    return (
      <NativeChart
        view={view}
        title={title}
        data={buildChartData(charted, labelled, { ...settings, ...order }, reportChartLabel)}
        formatValue={reportValueFormat(result)}
      />
    );
  }

  const [heading, ...others] = columns;
  const dayOf = (row: ReportResult['rows'][number] | undefined) => String(row?.[heading?.key ?? ''] ?? '');
  // True if the first column is a period and the rows run from old to new, compared as text. Then
  // the list takes the end and turns it round: of ten ascending days it shows the tenth down to
  // the fifth. A report that already begins with the latest day keeps its own order.
  const endsNow = periods.includes(heading?.key ?? '') && dayOf(rows[0]) < dayOf(rows.at(-1));
  const shown = endsNow ? rows.slice(-SHOWN_ROWS).reverse() : rows.slice(0, SHOWN_ROWS);
  return shown.map((row, index) => {
    const cell = (column: ReportColumn) => formatReportCell(column, row, column.key, currency);
    return (
      <ReportRow
        // biome-ignore lint/suspicious/noArrayIndexKey: a report's rows have no identity but their place.
        key={index}
        title={heading ? cell(heading) : ''}
        values={others.map((column) => [column.label, cell(column)])}
      />
    );
  });
}

/**
 * Counts distinct periods, not rows, because a second dimension can give a period several rows.
 * With a limit of 2 and rows for months 03, 01, 02, 03, the sorted set is 01, 02, 03, the last two
 * stay, and three rows return in their original order. Sorting is by text, so a row without a
 * period counts as the earliest.
 */
function lastPeriods(rows: ReportResult['rows'], { labelKey, limit }: ChartSettings): ReportResult['rows'] {
  const periodOf = (row: ReportResult['rows'][number]) => String(row[labelKey] ?? '');
  const shown = [...new Set(rows.map(periodOf))].sort().slice(-limit);
  return rows.filter((row) => shown.includes(periodOf(row)));
}

const styles = StyleSheet.create({ pressed: { opacity: 0.85 } });
