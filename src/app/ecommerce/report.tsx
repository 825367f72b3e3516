import { useState } from 'react';
import { useQuery } from '@/data';
import { ECOMMERCE_PLATFORM_LABELS } from '@/domain';
import { type ChannelReport, type ChannelReportRow, ecommerceApi } from '@/features/ecommerce/ecommerce-api';
import {
  DateField,
  EmptyState,
  FieldRow,
  isIsoDate,
  joinTexts,
  money,
  Notice,
  Panel,
  pullToRefresh,
  QueryView,
  ReportRow,
  Screen,
  StatTile,
  StatTiles,
} from '@/ui';

export default function EcommerceReportScreen() {
  const [typed, setTyped] = useState({ from: '', to: '' });
  const whole = (day: string) => (isIsoDate(day) ? day : undefined);
  const report = useQuery(ecommerceApi.report({ from: whole(typed.from), to: whole(typed.to) }));
  // The period of the last answer, which the fields show while the next one is on its way.
  const [period, setPeriod] = useState({ from: '', to: '' });
  const { from, to } = report.data ?? period;
  if (from !== period.from || to !== period.to) setPeriod({ from, to });

  return (
    <Screen {...pullToRefresh(report)} testID="ecommerce-report">
      <FieldRow>
        <DateField
          label="Başlangıç"
          value={typed.from || from}
          onChange={(day) => setTyped({ ...typed, from: day })}
        />
        <DateField label="Bitiş" value={typed.to || to} onChange={(day) => setTyped({ ...typed, to: day })} />
      </FieldRow>
      <QueryView query={report}>{(answer) => <Figures {...answer} />}</QueryView>
    </Screen>
  );
}

function Figures({ totals, awaitingShipment, rows }: ChannelReport) {
  return (
    <>
      <StatTiles>
        <StatTile label="Sipariş" value={totals.orderCount} />
        <StatTile label="Ciro (KDV dahil)" value={money(totals.gross)} />
        <StatTile label="Komisyon" value={money(totals.commission)} />
        <StatTile label="Net" value={money(totals.net)} />
      </StatTiles>
      {awaitingShipment > 0 && (
        <Notice tone="warning">{`${awaitingShipment} sipariş kargolanmayı bekliyor.`}</Notice>
      )}
      {rows.length === 0 ? (
        <EmptyState title="Kanal yok" />
      ) : (
        <Panel>
          {rows.map((row) => (
            <ChannelRow key={row.channel.id} {...row} />
          ))}
        </Panel>
      )}
    </>
  );
}

const ChannelRow = ({ channel, cancelledCount, returnedCount, ...figures }: ChannelReportRow) => (
  <ReportRow
    title={joinTexts(channel.name, ECOMMERCE_PLATFORM_LABELS[channel.platform])}
    amount={`Net ${money(figures.net)}`}
    values={[
      ['Sipariş', String(figures.orderCount)],
      ['Ciro', money(figures.gross)],
      ['Komisyon', money(figures.commission)],
      ['İptal / İade', `${cancelledCount} / ${returnedCount}`],
    ]}
  />
);
