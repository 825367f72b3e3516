/*
 * Shows profit and loss for a period that the surrounding report component handles: it gets the
 * read function and hands the result to the panel below. Sums arrive as text in one currency, and
 * entries in other currencies are only counted in a notice.
 */
import { PeriodReport } from '@/business/period-report';
import { Breakdown, Monthly } from '@/features/finance-reports/breakdown';
import { financeReports, type ProfitLossResult } from '@/features/finance-reports/finance-reports-api';
import { KeyValue, Muted, money, Notice, Panel, StatTile, StatTiles } from '@/ui';

export default function ProfitLossScreen() {
  return (
    <PeriodReport read={financeReports.profitLoss} testID="profit-loss">
      {(report) => <ProfitLoss report={report} />}
    </PeriodReport>
  );
}

/**
 * A missing net profit is kept apart from a zero one: '0.00' is a non-empty text, so it shows
 * without the hint about permissions. Missing, it becomes NaN, which isn't below 0, so the tile
 * gets no error tone. Each month falls back to its revenue when it has no net profit.
 */
function ProfitLoss({ report }: { report: ProfitLossResult }) {
  const { currency, revenue, costOfSales, grossProfit, otherIncome, expenses, netProfit } = report;
  // Takes only sums that are present. Those that depend on costs are checked first or go to money
  // directly.
  const amount = (value: string) => money(value, currency);
  // Costs, and what is worked out from them, are absent for users who may not see them.
  return (
    <>
      <StatTiles>
        <StatTile
          label="Net kâr / zarar"
          value={money(netProfit, currency)}
          hint={netProfit ? undefined : 'Maliyet görme yetkiniz olmadığı için hesaplanmadı'}
          tone={Number(netProfit) < 0 ? 'error' : undefined}
        />
      </StatTiles>
      <Panel>
        <KeyValue label="Net satış" value={amount(revenue.net)} emphasize />
        <KeyValue label="Satış faturaları" value={amount(revenue.salesInvoices)} />
        <KeyValue label="Satış iadeleri" value={amount(revenue.salesReturns)} />
        {costOfSales && <KeyValue label="Satılan malın maliyeti" value={money(costOfSales, currency)} />}
        {grossProfit && <KeyValue label="Brüt kâr" value={money(grossProfit, currency)} emphasize />}
        <KeyValue label="Diğer gelirler" value={amount(otherIncome.total)} />
        <KeyValue label="Giderler" value={amount(expenses.total)} />
      </Panel>
      <Breakdown
        title="Gider kalemleri"
        rows={expenses.lines.map(({ name, total }) => [name, amount(total)])}
      />
      <Monthly rows={report.monthly}>{(month) => amount(month.netProfit ?? month.revenue)}</Monthly>
      {report.otherCurrencyCount > 0 && (
        <Notice>{`${report.otherCurrencyCount} döviz hareketi toplama katılmadı.`}</Notice>
      )}
      <Muted>Tutarlar KDV hariç, tahakkuk esaslıdır.</Muted>
    </>
  );
}
