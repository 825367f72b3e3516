import type { ChartData, ChartSeries } from '@/domain';

export type FormatValue = (value: number, seriesKey: string) => string;

/** What every kind of chart is drawn from. */
export type DrawingProps = {
  data: ChartData;
  /** The colour of a series, or of a slice. */
  colorOf: (index: number) => string;
  formatValue: FormatValue;
};

export const valueAt = ({ values }: ChartSeries, index: number) => values[index] ?? 0;
