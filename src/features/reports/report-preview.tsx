/*
 * Checks the report that is being edited, has it run and shows the answer as cards, a table or a
 * chart. The editor's values become a dated spec; a fault in it stops the run and is shown in
 * place of the result. Failing that comes an error with a retry, then a skeleton while there is no
 * result, then the notice that no row was found. The chosen view and the chart settings go back
 * through `onChange`, so the editor's values stay the one place that holds them.
 */
import type { ReactNode } from 'react';
import { EmptyState } from '@/design-system';
import {
  type DataViewType,
  dimensionKey,
  type ReportResult,
  type ReportSpec,
  sanitizeChartSettings,
  validateReportSpec,
} from '@/domain';
import {
  date,
  formatNumber,
  formatReportCell,
  GroupedList,
  LoadingSkeleton,
  Muted,
  Notice,
  RefreshError,
  ReportRow,
  SectionTitle,
  toChartField,
  useToday,
  ViewChips,
} from '@/ui';
import { datedSpec, type EditorValues } from './editor-values';
import { CHART_VIEWS, isChartable, ReportChart } from './report-chart';
import { reportTotals } from './report-line';
import { ReportTable } from './report-table';
import { useReportRun } from './use-report-run';

/**
 * Limits the cards alone: of 1000 rows the first 300 become cards, while the totals and the count
 * above them still come from the whole result.
 */
const MAX_CARDS = 300;

type ReportPreviewProps = {
  values: EditorValues;
  onChange: (changes: Partial<EditorValues>) => void;
  /** Stands above the preview. */
  header: ReactNode;
  footer: ReactNode;
};

/** The report that is being edited, as the service works it out. */
export function ReportPreview({ values, onChange, header, footer }: ReportPreviewProps) {
  const spec = datedSpec(values, useToday('turkey'));
  const fault = validateReportSpec(spec, () => true);
  // A spec with a fault goes in as null, so it isn't run. The source is given apart from it, as a
  // change of source must drop the old result even while the new spec has a fault.
  const { result, error, running, retry } = useReportRun(spec.source, fault ? null : spec);
  const isShown = !fault && !error && result && result.rows.length > 0;

  // Charts are offered only once there are rows and columns that can be drawn. A chosen view that
  // isn't on offer falls back to cards without being written back, so a stored chart view returns
  // as soon as the result allows it.
  const views: readonly DataViewType[] = isShown && isChartable(result.columns) ? ALL_VIEWS : PLAIN_VIEWS;
  const view = views.find((offered) => offered === values.viewType) ?? 'cards';
  const name = values.name.trim();

  return (
    <GroupedList
      header={
        <>
          {header}
          <SectionTitle>{name || 'Sonuç'}</SectionTitle>
          {spec.dateFrom && (
            <Muted>{`${period(spec)}${running ? ' · hesaplanıyor…' : countOf(result)}`}</Muted>
          )}
          {fault ? (
            <Notice>{fault}</Notice>
          ) : error ? (
            <RefreshError message={error} onRetry={retry} />
          ) : !result ? (
            <LoadingSkeleton />
          ) : result.rows.length === 0 ? (
            <EmptyState title="Kayıt yok" description="Seçilen koşullara uyan kayıt bulunamadı." />
          ) : (
            <>
              <ViewChips
                value={view}
                options={views}
                labels={{ cards: 'Liste' }}
                onChange={(viewType) => onChange({ viewType })}
              />
              {view === 'table' && <ReportTable result={result} />}
              {view !== 'table' && view !== 'cards' && (
                <ReportChart
                  result={result}
                  title={name || 'Rapor'}
                  view={view}
                  settings={values.chart ?? settingsOverTime(spec, result)}
                  onChange={(chart) => onChange({ chart })}
                />
              )}
            </>
          )}
        </>
      }
      groups={isShown && view === 'cards' ? [cardsOf(result)] : []}
      listFooter={isShown && result.notes.map((note) => <Muted key={note}>{`• ${note}`}</Muted>)}
      footer={footer}
      testID="report-editor"
    >
      {({ row }) => result && <PreviewRow result={result} row={row} />}
    </GroupedList>
  );
}

const PLAIN_VIEWS = ['cards', 'table'] as const;
const ALL_VIEWS = [...PLAIN_VIEWS, ...CHART_VIEWS] as const;

const period = ({ dateFrom = '', dateTo }: ReportSpec) => `${date(dateFrom)} – ${dateTo ? date(dateTo) : ''}`;
/**
 * The service's own count goes first, as it may be higher than the number of rows that came along.
 */
const countOf = (result: ReportResult | undefined) =>
  result ? ` · ${formatNumber(result.rowCount ?? result.rows.length)} satır` : '';

/** Months and other periods follow one another until the user wants them by size. */
function settingsOverTime({ dimensions }: ReportSpec, { columns }: ReportResult) {
  const settings = sanitizeChartSettings(null, columns.map(toChartField));
  // Only a chart labelled by the bucketed dimension itself keeps the order of the rows. Grouped by
  // month and customer but labelled by customer, it keeps the sort it was given.
  const isPeriod = dimensions.some((one) => one.bucket && dimensionKey(one) === settings?.labelKey);
  return settings && isPeriod ? { ...settings, sort: 'none' as const } : settings;
}

/**
 * Rows have no id of their own, so their place serves as one. A total that mixes currencies is
 * written as a dash here.
 */
function cardsOf(result: ReportResult) {
  const totals = reportTotals(result, '—');
  return {
    key: 'rows',
    rows: result.rows.slice(0, MAX_CARDS).map((row, index) => ({ id: String(index), row })),
    footer: totals.length > 0 && <ReportRow strong title="Toplam" values={totals} />,
  };
}

/**
 * The first column becomes the title and loses its label; the others keep theirs. Without columns
 * the title is empty.
 */
function PreviewRow({ result, row }: { result: ReportResult; row: ReportResult['rows'][number] }) {
  const [title, ...values] = result.columns.map((column): [label: string, value: string] => [
    column.label,
    formatReportCell(column, row, column.key, result.currency),
  ]);
  return <ReportRow title={title?.[1] ?? ''} values={values} />;
}
