/*
 * Shows a report for a period that the user picks with chips. The chosen range goes into `read`,
 * and the query it returns feeds both the pull to refresh and the view, in which `children` draws
 * the report.
 */
import type { ReactNode } from 'react';
import { type Query, useQuery } from '@/data';
import { type DateRange, PeriodChips, pullToRefresh, QueryView, Screen, usePeriod } from '@/ui';

type PeriodReportProps<Report> = {
  read: (period: DateRange) => Query<Report>;
  children: (report: Report) => ReactNode;
  testID: string;
};

/** A report over one of the usual periods, this month at first. */
export function PeriodReport<Report>({ read, children, testID }: PeriodReportProps<Report>) {
  const { range, chips } = usePeriod();
  const report = useQuery(read(range));
  return (
    <Screen {...pullToRefresh(report)} testID={testID}>
      <PeriodChips {...chips} />
      <QueryView query={report}>{children}</QueryView>
    </Screen>
  );
}
