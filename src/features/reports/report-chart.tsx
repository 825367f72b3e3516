import {
  buildChartData,
  type ChartData,
  type ChartSettings,
  type DataViewType,
  isChartView,
  isNumericField,
  isPieView,
  type ReportColumn,
  type ReportResult,
  sanitizeChartSettings,
} from '@/domain';
import {
  ChartSettingsFields,
  ChartTable,
  Muted,
  NativeChart,
  type NativeChartProps,
  Panel,
  reportChartLabel,
  reportValueFormat,
  toChartField,
} from '@/ui';

/** Whether a report has something to name the parts of a chart and something to measure them by. */
export function isChartable(columns: readonly ReportColumn[]): boolean {
  const fields = columns.map(toChartField);
  return fields.some(isNumericField) && !fields.every(isNumericField);
}

export const CHART_VIEWS = ['bar', 'barH', 'stacked', 'line', 'area', 'pie', 'donut'] as const;

const isChart = (view: DataViewType): view is NativeChartProps['view'] => isChartView(view);

type ReportChartProps = {
  result: ReportResult;
  title: string;
  view: DataViewType;
  /** What the user has chosen for the chart before, if anything. */
  settings: Parameters<typeof sanitizeChartSettings>[0];
  onChange: (settings: ChartSettings) => void;
};

/** A report as a chart, or as the table of what a chart would show. */
export function ReportChart({ result, title, view, settings: stored, onChange }: ReportChartProps) {
  const fields = chartFields(result, stored);
  const settings = sanitizeChartSettings(stored, fields);
  if (!settings) return <Muted>Bu raporda grafiğe dönüştürülecek sayısal sütun yok.</Muted>;

  const rows = comparableRows(result, settings.valueKeys);
  const leftOut = result.rows.length - rows.length;
  const data = buildChartData(rows, fields, settings, reportChartLabel);
  const formatValue = reportValueFormat(result);
  const isFlat = isChart(view) && !isPieView(view) && isOverwhelmedByRest(data);
  return (
    <Panel>
      {isChart(view) ? (
        <NativeChart
          view={view}
          data={isFlat ? withoutRest(data) : data}
          title={title}
          formatValue={formatValue}
        />
      ) : (
        <ChartTable data={data} formatValue={formatValue} />
      )}
      {isFlat && (
        <Muted>{`Çizilmeyen ${data.grouped} kalem: ${restOf(data)
          .map(({ key, value }) => formatValue(value, key))
          .join(' / ')}`}</Muted>
      )}
      {leftOut > 0 && <Muted>{`Başka para birimindeki ${leftOut} satır katılmadı.`}</Muted>}
      <ChartSettingsFields fields={fields} settings={settings} view={view} onChange={onChange} />
    </Panel>
  );
}

/** What a chart can show. Where it adds up several rows, prices and balances would come to nothing that there is. */
function chartFields({ columns, rows }: ReportResult, stored: ReportChartProps['settings']) {
  const fields = columns.map(toChartField);
  const labelKey = sanitizeChartSettings(stored, fields)?.labelKey ?? '';
  const isEachAlone = new Set(rows.map((row) => row[labelKey])).size === rows.length;
  if (isEachAlone || !columns.some(({ total }) => total)) return fields;
  return fields.filter(
    (field, index) => columns[index]?.total || !isNumericField(field) || field.kind === 'percent',
  );
}

const restOf = ({ series }: ChartData) =>
  series.map(({ key, values }) => ({ key, value: values.at(-1) ?? 0 }));

/** Beside the sum of thousands, the bars of single categories would be too flat to compare. */
function isOverwhelmedByRest({ series, grouped }: ChartData): boolean {
  const sizes = series.flatMap(({ values }) => values.slice(0, -1).map(Math.abs));
  const rest = series.map(({ values }) => Math.abs(values.at(-1) ?? 0));
  return grouped > 0 && Math.max(...rest) > 4 * Math.max(...sizes);
}

const withoutRest = ({ labels, series }: ChartData): ChartData => ({
  labels: labels.slice(0, -1),
  series: series.map((one) => ({ ...one, values: one.values.slice(0, -1) })),
  grouped: 0,
});

/** The rows whose values are in the report's currency: others can't be drawn to the same scale. */
function comparableRows({ columns, rows, currency }: ReportResult, valueKeys: readonly string[]) {
  const currencyKeys = columns.flatMap(({ key, currencyKey }) =>
    currencyKey && valueKeys.includes(key) ? [currencyKey] : [],
  );
  return rows.filter((row) => currencyKeys.every((key) => (row[key] || currency) === currency));
}
