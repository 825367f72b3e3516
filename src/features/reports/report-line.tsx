import type { ReportColumn, ReportResult } from '@/domain';
import { formatReportCell, joinTexts, ReportRow, StatusBadge } from '@/ui';

type Row = ReportResult['rows'][number];

const isFilled = (value: unknown) => value !== null && value !== undefined && value !== '';

/** What a column of badges may be coloured in; any other tone is neutral. */
const BADGE_TONES = ['success', 'warning', 'error', 'info'] as const;

function badgeOf(columns: readonly ReportColumn[], row: Row) {
  const column = columns.find(({ type, key }) => type === 'badge' && isFilled(row[key]));
  if (!column) return undefined;
  const tone = BADGE_TONES.find((known) => known === row[`${column.key}Tone`]);
  return <StatusBadge label={String(row[column.key])} tone={tone} />;
}

type ReportLineProps = {
  result: ReportResult;
  row: Row;
  /** Gives the way to the record that the heading's column links to, if there is one. */
  openRow: (column: ReportColumn, row: Row) => (() => void) | undefined;
};

/** A row of a business report, each column in the place that the service gives it. */
export function ReportLine({ result: { columns, currency }, row, openRow }: ReportLineProps) {
  const title = columns.find(({ mobile }) => mobile === 'title') ?? columns[0];
  if (!title) return null;
  const cell = (column: ReportColumn) => formatReportCell(column, row, column.key, currency);
  const others = columns.filter((column) => column !== title && column.mobile !== 'hidden');
  const subtitles = others.filter(({ mobile, key }) => mobile === 'subtitle' && isFilled(row[key]));
  const values = others.filter(({ mobile, type }) => mobile !== 'subtitle' && type !== 'badge');
  return (
    <ReportRow
      title={cell(title)}
      subtitle={joinTexts(...subtitles.map(cell))}
      values={values.map((column) => [column.label, cell(column)])}
      badge={badgeOf(columns, row)}
      tone={columns
        .map(({ key }) => row[`${key}Tone`])
        .find((tone) => tone === 'error' || tone === 'success')}
      onPress={openRow(title, row)}
    />
  );
}

/** The sums below the rows, each with its label; some have none, as their column mixes currencies. */
export const reportTotals = ({ columns, totals, currency }: ReportResult, mixed = 'Karışık PB') =>
  totals
    ? columns
        .filter(({ total, mobile }) => total && mobile !== 'hidden')
        .map((column): [label: string, value: string] => [
          column.label,
          totals[column.key] === null ? mixed : formatReportCell(column, totals, column.key, currency),
        ])
    : [];
