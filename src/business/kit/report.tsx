/*
 * Draws a sample report from 40 rows made up in memory. The same rows go two ways:
 * `buildChartData` turns them into the data of the chart or table in the header, and the grouped
 * list below shows them one by one. The view chips choose how that data is drawn, while the
 * settings in the bottom sheet change what is built from the rows. All state lives in the
 * component, so a fresh mount starts from the defaults.
 */
import { useState } from 'react';
import { buildChartData, type ChartField, type ChartSettings, type DataViewType } from '@/domain';
import {
  BottomSheet,
  Button,
  ChartSettingsFields,
  ChartTable,
  GroupedList,
  money,
  NativeChart,
  Panel,
  PeriodChips,
  PeriodFields,
  presetRange,
  qty,
  ReportRow,
  SignedAmount,
  ViewChips,
} from '@/ui';

const VIEWS = ['bar', 'barH', 'stacked', 'line', 'area', 'pie', 'donut', 'table'] as const;

/**
 * The keys must match the members of `rows`, as `settings` picks its label and values by them.
 */
const FIELDS: ChartField[] = [
  { key: 'name', label: 'Ürün', kind: 'text' },
  { key: 'sales', label: 'Satış', kind: 'money' },
  { key: 'returns', label: 'İade', kind: 'money' },
  { key: 'quantity', label: 'Miktar', kind: 'quantity' },
];

const NAMES = ['Meşe yemek masası', 'Ceviz sandalye', 'Çalışma masası', 'Gardırop 4 kapaklı', 'Sehpa'];

/**
 * Row 0 has sales of 1,254,300, returns of -18,400 and a quantity of 120; row 3 has 313,575,
 * -4,600 and 112.5. Returns are negative or zero, and only every third row has some, which is what
 * gives it the error tone below. Names run out after row 4, so row 5 is "Özel üretim 5".
 */
const rows = Array.from({ length: 40 }, (_, index) => ({
  id: String(index),
  name: index < NAMES.length ? (NAMES[index] ?? '') : `Özel üretim ${index}`,
  sales: 1_254_300 / (index + 1),
  returns: index % 3 === 0 ? -18_400 / (index + 1) : 0,
  quantity: 120 - 2.5 * index,
}));

/** A report as it is read on the phone: a period, a chart, and rows without end. */
export function KitReport() {
  const [preset, setPreset] = useState('this-year');
  // As a function, the range is worked out on the first render only.
  const [period, setPeriod] = useState(() => presetRange('this-year'));
  const [view, setView] = useState<DataViewType>('bar');
  const [settings, setSettings] = useState<ChartSettings>({
    labelKey: 'name',
    valueKeys: ['sales', 'returns'],
    limit: 8,
    sort: 'desc',
  });
  const [choosing, setChoosing] = useState(false);

  const data = buildChartData(rows, FIELDS, settings);
  // Goes by the key, not by the field's `kind`: another quantity field would be shown as money
  // until it is named here.
  const formatValue = (value: number, key: string) => (key === 'quantity' ? qty(value) : money(value));
  const header = (
    <>
      <PeriodChips
        value={preset}
        onChange={(chosen, range) => {
          setPreset(chosen);
          setPeriod(range);
        }}
      />
      <PeriodFields
        value={period}
        onChange={(range) => {
          // A range set by hand no longer belongs to a preset, so both states change together.
          setPreset('');
          setPeriod(range);
        }}
      />
      <ViewChips value={view} options={VIEWS} onChange={setView} />
      <Panel>
        {view === 'table' || view === 'cards' ? (
          <ChartTable data={data} formatValue={formatValue} />
        ) : (
          <NativeChart view={view} title="Ürün satışları" data={data} formatValue={formatValue} />
        )}
      </Panel>
      <Button label="Grafik ayarları" variant="secondary" onPress={() => setChoosing(true)} />
      <BottomSheet visible={choosing} title="Grafik ayarları" onClose={() => setChoosing(false)}>
        <ChartSettingsFields fields={FIELDS} settings={settings} view={view} onChange={setSettings} />
      </BottomSheet>
    </>
  );
  return (
    <GroupedList
      refreshing={false}
      onRefresh={() => {}}
      header={header}
      groups={[
        {
          key: 'sales',
          title: 'Satışlar',
          rows,
          footer: <SignedAmount amount="1254300" currency="TRY" direction="IN" />,
        },
        {
          key: 'none',
          title: 'Giderler',
          rows: [],
          footer: <SignedAmount amount="0" currency="TRY" direction="OUT" />,
        },
      ]}
    >
      {({ name, sales, returns, quantity }) => (
        <ReportRow
          title={name}
          subtitle={qty(quantity, 'adet')}
          values={[
            ['Satış', money(sales)],
            ['İade', money(returns)],
          ]}
          tone={returns < 0 ? 'error' : undefined}
        />
      )}
    </GroupedList>
  );
}
