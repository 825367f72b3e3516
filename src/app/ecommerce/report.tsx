/*
 * Shows sales figures per channel for a period, with totals on top. Two queries of the same
 * endpoint run: one without dates, whose answer tells which period the service uses by itself, and
 * one for the period the user chose. The second feeds the figures and is the one that
 * pull-to-refresh reloads. Each channel of the answer becomes a row; an empty list gives an empty
 * state instead.
 */
import { useState } from 'react';
import { useQuery } from '@/data';
import { ECOMMERCE_PLATFORM_LABELS } from '@/domain';
import { type ChannelReport, type ChannelReportRow, ecommerceApi } from '@/features/ecommerce/ecommerce-api';
import {
  type DateRange,
  EmptyState,
  joinTexts,
  money,
  Notice,
  Panel,
  PeriodFields,
  pullToRefresh,
  QueryView,
  ReportRow,
  Screen,
  StatTile,
  StatTiles,
} from '@/ui';

export default function EcommerceReportScreen() {
  const [chosen, setPeriod] = useState<DateRange>();
  // For a day that the user doesn't choose the service does.
  const { from = '', to = '' } = useQuery(ecommerceApi.report({})).data ?? {};
  // A date equal to the service's own is sent as undefined. If the service answers 1 March to 31
  // March and the user moves just the end to 15 March, the request holds only that end date.
  const report = useQuery(
    ecommerceApi.report({
      from: chosen?.dateFrom === from ? undefined : chosen?.dateFrom,
      to: chosen?.dateTo === to ? undefined : chosen?.dateTo,
    }),
  );
  // Both dates are empty strings until the undated query has answered.
  const usual = { dateFrom: from, dateTo: to };

  return (
    <Screen {...pullToRefresh(report)} testID="ecommerce-report">
      <PeriodFields value={chosen ?? usual} usual={usual} onChange={setPeriod} />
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
    amount={['Net', money(figures.net)]}
    values={[
      ['Sipariş', String(figures.orderCount)],
      ['Ciro', money(figures.gross)],
      ['Komisyon', money(figures.commission)],
      ['İptal / İade', `${cancelledCount} / ${returnedCount}`],
    ]}
  />
);
