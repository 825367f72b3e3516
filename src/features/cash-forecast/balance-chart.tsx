/*
 * Shows the forecast balance as a line, area, bars or table, with chips to switch between them.
 * The table and the native chart get the days reshaped into one series, while the line view draws
 * from the days themselves.
 */
import { useChartColors } from '@/data';
import type { ChartData } from '@/domain';
import { ChartTable, money, NativeChart, shortDay, useViewPreference, ViewChips } from '@/ui';
import { BalanceLine, type BalanceProps } from './balance-line';

const VIEWS = ['line', 'area', 'bar', 'table'] as const;

/** The balance of each day, in the view that the user likes best. */
export function BalanceChart({ days, currency }: BalanceProps) {
  // Both hooks stand before the early return, because React needs the same hooks on each render.
  // With fewer than two days nothing is shown, not even the chips.
  const { balance } = useChartColors();
  const { view, setView } = useViewPreference('cash-forecast:balance', VIEWS, 'line');
  if (days.length < 2) return null;

  const data: ChartData = {
    labels: days.map(({ date }) => shortDay(date)),
    series: [
      {
        key: 'balance',
        label: 'Tahmini bakiye',
        kind: 'money',
        values: days.map((day) => Number(day.balance)),
      },
    ],
    grouped: 0,
  };
  // Shared by the table and the native chart, so both write amounts in the forecast's currency.
  const formatValue = (value: number) => money(value, currency);
  return (
    <>
      <ViewChips value={view} options={VIEWS} onChange={setView} />
      {view === 'table' ? (
        <ChartTable data={data} formatValue={formatValue} />
      ) : view === 'area' || view === 'bar' ? (
        <NativeChart
          view={view}
          data={data}
          title="Günlük tahmini bakiye"
          colors={[balance]}
          formatValue={formatValue}
        />
      ) : (
        <BalanceLine days={days} currency={currency} />
      )}
    </>
  );
}
