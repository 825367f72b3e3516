/*
 * Chooses the drawing for a view and wraps it in one accessible image with a spoken description.
 * Colours and number format are settled here and handed down, so the drawings need not know where
 * they come from. Pie and donut take the first series alone; the other views receive all the data.
 */
import { useChartColors } from '@/data';
import { View } from '@/design-system';
import { type ChartData, type DataViewType, seriesColorHex } from '@/domain';
import { formatNumber } from '../format';
import { Muted } from '../text/texts';
import { Cartesian } from './cartesian';
import { type FormatValue, valueAt } from './drawing';
import { HorizontalBars } from './horizontal-bars';
import { Pie } from './pie';

export type NativeChartProps = {
  view: Exclude<DataViewType, 'table' | 'cards'>;
  data: ChartData;
  /** Begins the description for those who can't see the drawing. */
  title: string;
  /** Replaces the company's colours, by the place of the series or slice. */
  colors?: readonly string[];
  formatValue?: FormatValue;
  testID?: string;
};

/**
 * Used where the caller gives no format; the series key is left out, so all series look alike.
 */
const plainNumber: FormatValue = (value) => formatNumber(value);

export function NativeChart({
  view,
  data,
  title,
  colors = [],
  formatValue = plainNumber,
  testID,
}: NativeChartProps) {
  const companyColors = useChartColors();
  const [firstSeries] = data.series;
  // Comes after the hook, which has to run on every render. The drawings below can count on at
  // least one label and one series.
  if (data.labels.length === 0 || !firstSeries) return <Muted>Grafikte gösterilecek veri yok.</Muted>;

  const colorOf = (index: number) => colors[index] ?? seriesColorHex(index, companyColors);
  return (
    <View accessible aria-label={describe(title, data, formatValue)} role="img" testID={testID}>
      {view === 'pie' || view === 'donut' ? (
        <Pie
          colorOf={colorOf}
          formatValue={formatValue}
          isDonut={view === 'donut'}
          labels={data.labels}
          series={firstSeries}
        />
      ) : view === 'barH' ? (
        <HorizontalBars colorOf={colorOf} data={data} formatValue={formatValue} />
      ) : (
        <Cartesian colorOf={colorOf} data={data} view={view} />
      )}
    </View>
  );
}

/**
 * Reads out the first eight labels at most, to keep the description short. Two series with 5 and 7
 * at label A under the title T give: T: A 5 / 7.
 */
function describe(title: string, { labels, series }: ChartData, formatValue: FormatValue): string {
  const items = labels.slice(0, 8).map((label, index) => {
    const values = series.map((one) => formatValue(valueAt(one, index), one.key));
    return `${label} ${values.join(' / ')}`;
  });
  return `${title}: ${items.join(', ')}`;
}
