/*
 * Gives reports a common screen: period chips, pull to refresh and a query whose answer is handed
 * to the caller to draw. Choosing a period changes the state, which makes a new query through
 * read. The two panels below are for the caller's content and draw nothing when their rows would
 * not be worth a panel.
 */
import { type ReactNode, useState } from 'react';
import { type Query, useQuery } from '@/data';
import {
  type DateRange,
  KeyValue,
  monthLabel,
  Panel,
  PeriodChips,
  type PeriodPreset,
  presetRange,
  pullToRefresh,
  QueryView,
  Screen,
  SectionTitle,
} from '@/ui';

type PeriodReportProps<Report> = {
  /**
   * Called while drawing, so it should only build the query for the period; useQuery does the
   * reading.
   */
  read: (period: DateRange) => Query<Report>;
  children: (report: Report) => ReactNode;
  testID: string;
};

/** A report over one of the usual periods, this month at first. */
export function PeriodReport<Report>({ read, children, testID }: PeriodReportProps<Report>) {
  const [preset, setPreset] = useState<PeriodPreset>('this-month');
  // The function runs for the first drawing only. Later ranges come from the chips along with
  // their preset.
  const [period, setPeriod] = useState(() => presetRange(preset));
  const report = useQuery(read(period));
  return (
    <Screen {...pullToRefresh(report)} testID={testID}>
      <PeriodChips
        value={preset}
        onChange={(chosen, range) => {
          // Both are set together so that the marked chip and the period being read agree.
          setPreset(chosen);
          setPeriod(range);
        }}
      />
      <QueryView query={report}>{children}</QueryView>
    </Screen>
  );
}

type BreakdownProps = { title: string; rows: readonly (readonly [label: string, amount: string])[] };

/** What a figure is made up of; without any part it draws nothing. */
export function Breakdown({ title, rows }: BreakdownProps) {
  if (rows.length === 0) return null;
  return (
    <Panel>
      <SectionTitle>{title}</SectionTitle>
      {rows.map(([label, amount]) => (
        <KeyValue key={label} label={label} value={amount} />
      ))}
    </Panel>
  );
}

type MonthlyProps<Row> = { rows: readonly Row[]; children: (row: Row) => string };

/** The months of a period that has more than one. */
export function Monthly<Row extends { month: string }>({ rows, children }: MonthlyProps<Row>) {
  // With one row or none there are no months to compare.
  if (rows.length < 2) return null;
  return (
    <Panel>
      <SectionTitle>Aylık</SectionTitle>
      {rows.map((row) => (
        <KeyValue key={row.month} label={monthLabel(row.month)} value={children(row)} emphasize />
      ))}
    </Panel>
  );
}
