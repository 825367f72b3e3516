/*
 * Shows the VAT of a period: the balance, its parts, a breakdown by rate and the months.
 * PeriodReport reads the figures and VatReport lays them out, formatting amounts in the report's
 * currency.
 */
import { PeriodReport } from '@/business/period-report';
import { roundMoney } from '@/domain';
import { Breakdown, Monthly } from '@/features/finance-reports/breakdown';
import { financeReports, type VatResult } from '@/features/finance-reports/finance-reports-api';
import { sum } from '@/lib';
import { KeyValue, Muted, money, Notice, Panel, percent, StatTile, StatTiles } from '@/ui';

export default function VatReportScreen() {
  return (
    <PeriodReport read={financeReports.vat} testID="vat-report">
      {(report) => <VatReport report={report} />}
    </PeriodReport>
  );
}

function VatReport({ report }: { report: VatResult }) {
  const { currency, outputVat, inputVat, sales, purchases, cash, monthly, otherCurrencyCount } = report;
  // The sign picks the label and the amount is shown without it: -150 reads as 150 under "Devreden
  // KDV". Zero counts as "Ödenecek KDV" but gets no warning tone.
  const payable = Number(report.payable);
  const amount = (value: string | number) => money(value, currency);
  const byRate = ({ invoices, netTax }: VatResult['sales']) => {
    // What the invoices don't explain of the net tax. With netTax 170 and invoice taxes of 200 and
    // 20 it is -50, shown as a row of its own so that the rows add up to the net. Rounding is
    // needed before the comparison with 0: 0.3 - (0.1 + 0.2) leaves a tiny remainder that would
    // otherwise add an empty-looking row.
    const undone = roundMoney(Number(netTax) - sum(invoices.map(({ tax }) => Number(tax))));
    return [
      ...invoices.map(
        ({ rate, base, tax }) => [`${percent(rate)} · matrah ${amount(base)}`, amount(tax)] as const,
      ),
      ...(undone === 0 ? [] : [['İade ve iptaller', amount(undone)] as const]),
    ];
  };
  // Monthly figures keep their sign, so a month with more input than output VAT shows as negative.
  return (
    <>
      <StatTiles>
        <StatTile
          label={payable < 0 ? 'Devreden KDV' : 'Ödenecek KDV'}
          value={amount(Math.abs(payable))}
          tone={payable > 0 ? 'warning' : undefined}
        />
      </StatTiles>
      <Panel>
        <KeyValue label="Hesaplanan KDV (satış)" value={amount(outputVat)} emphasize />
        <KeyValue label="İndirilecek KDV (alış)" value={amount(inputVat)} emphasize />
        <KeyValue label="Satış faturaları KDV" value={amount(sales.netTax)} />
        <KeyValue label="Alış faturaları KDV" value={amount(purchases.netTax)} />
        <KeyValue label="Gelir kayıtları KDV" value={amount(cash.incomeTax)} />
        <KeyValue label="Gider kayıtları KDV" value={amount(cash.expenseTax)} />
      </Panel>
      <Breakdown title="Satış — oran bazında" rows={byRate(sales)} />
      <Breakdown title="Alış — oran bazında" rows={byRate(purchases)} />
      <Monthly rows={monthly}>{(month) => amount(Number(month.outputVat) - Number(month.inputVat))}</Monthly>
      {otherCurrencyCount > 0 && <Notice>{`${otherCurrencyCount} döviz belgesi toplama katılmadı.`}</Notice>}
      <Muted>Resmî beyanname değildir; beyan öncesi kontrol içindir.</Muted>
    </>
  );
}
