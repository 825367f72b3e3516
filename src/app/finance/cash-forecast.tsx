/*
 * Forecasts the cash and bank balance over 30, 60 or 90 days. The chosen horizon is the argument
 * of the query, so another choice asks for another forecast. The answer is rendered from top to
 * bottom: a verdict, opening and closing balance, expected flows, a daily chart, a split by
 * source, overdue amounts that the forecast leaves out, and single events. Amounts come as text
 * and are formatted in the forecast's one currency.
 */
import { useState } from 'react';
import { useQuery } from '@/data';
import { labelled } from '@/domain';
import { BalanceChart } from '@/features/cash-forecast/balance-chart';
import {
  type CashForecastResult,
  cashForecast,
  type ForecastEvent,
  type ForecastSource,
} from '@/features/cash-forecast/cash-forecast-api';
import { useWayTo } from '@/shell/screens/can-open';
import {
  ChoiceChips,
  date,
  joinTexts,
  KeyValues,
  ListGroup,
  ListItem,
  Muted,
  money,
  Notice,
  Panel,
  pullToRefresh,
  QueryView,
  RecordCard,
  Screen,
  SectionTitle,
  SignedAmount,
  StatTile,
  StatTiles,
} from '@/ui';

/**
 * Object keys are strings, so the state below holds '30' and not 30, and Number turns it back for
 * the query. Integer-like keys are enumerated in ascending order, so a 15 added at the end would
 * come first.
 */
const HORIZONS = { 30: '30 gün', 60: '60 gün', 90: '90 gün' };

const SOURCES = labelled<ForecastSource>({
  invoice: 'Fatura',
  cheque: 'Çek / senet',
  recurring: 'Tekrarlayan fatura',
});

export default function CashForecastScreen() {
  const [horizon, setHorizon] = useState('30');
  const forecast = useQuery(cashForecast(Number(horizon)));
  return (
    <Screen {...pullToRefresh(forecast)} testID="cash-forecast">
      <ChoiceChips label="Tahmin süresi" labels={HORIZONS} value={horizon} onChange={setHorizon} />
      <QueryView query={forecast}>{(answer) => <Forecast forecast={answer} />}</QueryView>
    </Screen>
  );
}

/**
 * A first negative date decides the verdict: with one, the notice warns of that day, and without
 * one it confirms the horizon; both name the lowest balance. The closing tile is judged by itself,
 * so a balance that dips below zero and recovers gives a warning above and a closing tile in the
 * normal tone.
 */
function Forecast({ forecast }: { forecast: CashForecastResult }) {
  const wayTo = useWayTo();
  // The default covers an undefined currency, not a null one.
  const { currency = 'TRY', horizonDays, firstNegativeDate, lowest, bySource, events } = forecast;
  const amount = (value: string) => money(value, currency);
  return (
    <>
      {firstNegativeDate ? (
        <Notice tone="error">
          {`Dikkat: bakiyeniz ${date(firstNegativeDate)} tarihinde eksiye düşüyor. En düşük ${amount(lowest.balance)}.`}
        </Notice>
      ) : (
        <Notice tone="success">
          {`Önümüzdeki ${horizonDays} günde bakiyeniz eksiye düşmüyor. En düşük ${amount(lowest.balance)} (${date(lowest.date)}).`}
        </Notice>
      )}
      <StatTiles>
        <StatTile
          label="Bugünkü kasa/banka"
          value={amount(forecast.openingBalance)}
          hint={
            forecast.excludedForeignAccounts > 0
              ? `${forecast.excludedForeignAccounts} döviz hesabı hariç`
              : undefined
          }
        />
        <StatTile
          label={`${horizonDays}. gün tahmini`}
          value={amount(forecast.closingBalance)}
          tone={Number(forecast.closingBalance) < 0 ? 'error' : undefined}
        />
      </StatTiles>
      <StatTiles>
        <StatTile label="Beklenen giriş" value={amount(forecast.totalInflow)} />
        <StatTile label="Beklenen çıkış" value={amount(forecast.totalOutflow)} />
      </StatTiles>
      <Panel>
        <SectionTitle>Günlük tahmini bakiye</SectionTitle>
        <BalanceChart days={forecast.days} currency={currency} />
      </Panel>
      <Panel>
        <SectionTitle>Kaynağa göre</SectionTitle>
        <KeyValues
          values={Object.fromEntries(
            (['invoice', 'cheque', 'recurring'] as const).map((source) => {
              // The fixed list of sources sets the order of the rows, whatever the order in
              // bySource. Both signs are written here, in front of the amounts as they come.
              const { inflow, outflow } = bySource[source];
              // The sign stays with its amount where the line breaks.
              return [SOURCES[source], `+${amount(inflow)} / −\u2060${amount(outflow)}`];
            }),
          )}
        />
      </Panel>
      <ListGroup title="Tahmine katılmayanlar" iconInset={false}>
        <ListItem
          title="Vadesi geçmiş alacak"
          value={amount(forecast.overdueReceivables)}
          onPress={wayTo('/finance/invoices?side=SALES&due=overdue')}
        />
        <ListItem
          title="Vadesi geçmiş borç"
          value={amount(forecast.overduePayables)}
          onPress={wayTo('/finance/invoices?side=PURCHASE&due=overdue')}
        />
      </ListGroup>
      <SectionTitle>Öne çıkan beklenen hareketler</SectionTitle>
      {events.length === 0 && <Muted>Bu dönemde beklenen hareket yok.</Muted>}
      {events.map((event, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: a plan may have two equal invoices on a day.
        <EventCard key={index} event={event} currency={currency} />
      ))}
    </>
  );
}

function EventCard({ event, currency }: { event: ForecastEvent; currency: string }) {
  // The event's date is read as event.date below, because a local named date would hide the
  // imported formatter.
  const { label, amount, direction, source, counterparty } = event;
  return (
    <RecordCard
      title={label}
      amount={<SignedAmount amount={amount} currency={currency} direction={direction} />}
      lines={[joinTexts(date(event.date), SOURCES[source], counterparty)]}
    />
  );
}
