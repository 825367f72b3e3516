/*
 * Shows a sales rep's results for a chosen period: figures, commission terms, months, top
 * accounts, top products and the documents behind them. The rep's id from the route and the period
 * form one query, and its result fills both the header and the document rows. The preset chips and
 * the date fields write to the same state, so either can replace the other's choice. Until one is
 * used, the period is derived from today's date.
 */
import { useLocalSearchParams } from 'expo-router';
import { useState } from 'react';
import { useQuery } from '@/data';
import { defaultReportRange, SALES_REP_COMMISSION_BASIS_LABELS } from '@/domain';
import { type SalesRepPerformance, salesReps } from '@/features/cards/sales-reps-api';
import { useWayTo } from '@/shell/screens/can-open';
import {
  type DateRange,
  date,
  GroupedList,
  joinTexts,
  KeyValues,
  longMonth,
  Muted,
  money,
  Panel,
  PeriodFields,
  percent,
  pullToRefresh,
  QueryView,
  qty,
  ReportPeriodChips,
  ReportRow,
  SectionTitle,
  StatTile,
  StatTiles,
  useToday,
} from '@/ui';

export default function SalesRepScreen() {
  // This is the rep's id. The row renderer below destructures a document's own id under the same
  // name, so inside it links lead to the document, not the rep.
  const { id } = useLocalSearchParams<{ id: string }>();
  const wayTo = useWayTo();
  const today = useToday('turkey');
  const [chosen, setPeriod] = useState<DateRange>();
  // The default is computed on render and not stored, so it follows today's date until the user
  // picks a period; from then on the choice wins.
  const period = chosen ?? defaultReportRange('year', new Date(today));
  // The period is part of the request, so choosing another one asks for new results.
  const performance = useQuery(salesReps.performance(id, period));
  // Undefined means not loaded and gives no group at all. A loaded but empty array still gives the
  // titled group, with a footer saying that the period has no documents. Treating both alike would
  // announce an empty period while the data is still on its way.
  const documents = performance.data?.documents;

  return (
    <GroupedList
      {...pullToRefresh(performance)}
      header={
        <>
          <ReportPeriodChips value={period} onChange={setPeriod} />
          <PeriodFields value={period} onChange={setPeriod} />
          <QueryView query={performance}>{(data) => <Performance performance={data} />}</QueryView>
        </>
      }
      groups={
        documents
          ? [
              {
                key: 'documents',
                title: 'Belgeler',
                rows: documents,
                footer: documents.length === 0 && <Muted>Dönemde belge yok.</Muted>,
              },
            ]
          : []
      }
      testID="sales-rep"
    >
      {({ id, documentNumber, accountName, documentDate, kind, net, currency }) => (
        <ReportRow
          title={`${documentNumber} · ${accountName}`}
          subtitle={joinTexts(date(documentDate), kind === 'SALES_RETURN' && 'İade')}
          amount={['Net', money(net, currency)]}
          onPress={wayTo(`/finance/trade/${id}`)}
        />
      )}
    </GroupedList>
  );
}

type PerformanceProps = { performance: SalesRepPerformance };

/**
 * Everything here comes from the one performance result, so the tiles, months and rankings cover
 * the same period and use the same currency. The ranking rows keep the order in which they arrive.
 * Accounts lead to their page through wayTo; product rows have no press handler.
 */
function Performance({ performance }: PerformanceProps) {
  const { rep, currency, months, topAccounts, topProducts } = performance;
  const wayTo = useWayTo();
  const rate = percent(rep.commissionRate);
  return (
    <>
      <Figures performance={performance} />
      <Panel>
        <SectionTitle>{`${rep.code} · ${rep.name}`}</SectionTitle>
        <KeyValues
          values={{
            Bölge: rep.region,
            Kullanıcı: rep.userName,
            Prim: `${rate} · ${SALES_REP_COMMISSION_BASIS_LABELS[rep.commissionBasis]}`,
          }}
        />
      </Panel>
      <Panel>
        <SectionTitle>Aylık</SectionTitle>
        {months.map(({ month, netSales, collections }) => (
          <ReportRow
            key={month}
            title={longMonth(month)}
            values={[
              ['Net satış', money(netSales, currency)],
              ['Tahsilat', money(collections, currency)],
            ]}
          />
        ))}
      </Panel>
      <Panel>
        <SectionTitle>En çok satış yapılan cariler</SectionTitle>
        {topAccounts.length === 0 && <Muted>Dönemde satış yok.</Muted>}
        {topAccounts.map(({ id, code, name, invoiceCount, netSales }) => (
          <ReportRow
            key={id}
            title={`${code} ${name}`}
            subtitle={`${invoiceCount} fatura`}
            amount={money(netSales, currency)}
            onPress={wayTo(`/current-accounts/${id}`)}
          />
        ))}
      </Panel>
      <Panel>
        <SectionTitle>En çok satılan ürünler</SectionTitle>
        {topProducts.length === 0 && <Muted>Dönemde ürün satışı yok.</Muted>}
        {topProducts.map(({ id, code, name, quantity, netSales }) => (
          <ReportRow
            key={id}
            title={`${code} ${name}`}
            subtitle={qty(quantity, 'adet')}
            amount={money(netSales, currency)}
          />
        ))}
      </Panel>
    </>
  );
}

/**
 * The gross profit, commission and target tiles appear only when their value is present. These
 * values are text, so '0.00' counts as present and keeps its tile, while undefined hides it. The
 * target tile warns below half: a rate of 49 gets the warning tone and 50 does not.
 */
function Figures({ performance }: PerformanceProps) {
  const { currency, grossProfit, commission, target, targetRate } = performance;
  // Binds the result's currency, so that no tile can be formatted in another one. The value is
  // optional because some of the figures may be absent.
  const amount = (value?: string) => money(value, currency);
  return (
    <StatTiles>
      <StatTile
        label="Net satış"
        value={amount(performance.netSales)}
        hint={`${performance.invoiceCount} fatura · iade ${amount(performance.returns)}`}
      />
      {grossProfit && (
        <StatTile
          label="Brüt kâr"
          value={amount(grossProfit)}
          hint={`Maliyet ${amount(performance.cost)}`}
          tone={Number(grossProfit) < 0 ? 'error' : undefined}
        />
      )}
      <StatTile label="Tahsilat" value={amount(performance.collections)} />
      {commission && (
        <StatTile
          label="Hak edilen prim"
          value={amount(commission)}
          hint={`Taban ${amount(performance.commissionBase)}`}
        />
      )}
      {target && (
        <StatTile
          label="Hedef gerçekleşmesi"
          value={percent(targetRate ?? 0)}
          hint={`Hedef ${amount(target)}`}
          tone={Number(targetRate) < 50 ? 'warning' : undefined}
        />
      )}
    </StatTiles>
  );
}
