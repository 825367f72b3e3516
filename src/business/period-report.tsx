import { type ReactNode, useState } from 'react';
import { type Query, useQuery } from '@/data';
import {
  type DateRange,
  PeriodChips,
  type PeriodPreset,
  presetRange,
  pullToRefresh,
  QueryView,
  Screen,
} from '@/ui';

type PeriodReportProps<Report> = {
  read: (period: DateRange) => Query<Report>;
  children: (report: Report) => ReactNode;
  testID: string;
};

/** A report over one of the usual periods, this month at first. */
export function PeriodReport<Report>({ read, children, testID }: PeriodReportProps<Report>) {
  const [preset, setPreset] = useState<PeriodPreset>('this-month');
  const [period, setPeriod] = useState(() => presetRange(preset));
  const report = useQuery(read(period));
  return (
    <Screen {...pullToRefresh(report)} testID={testID}>
      <PeriodChips
        value={preset}
        onChange={(chosen, range) => {
          setPreset(chosen);
          setPeriod(range);
        }}
      />
      <QueryView query={report}>{children}</QueryView>
    </Screen>
  );
}
