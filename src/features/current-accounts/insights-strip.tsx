/*
 * Shows an account's balance, overdue amount, risk usage, latest sale and payment, and sales of
 * the year as tiles. One query delivers the figures, and a tile is rendered only if its own figure
 * is there. Sales and payments bring their own currency, while the other amounts use the one of
 * the insights.
 */
import { useQuery } from '@/data';
import { useWayTo } from '@/shell/screens/can-open';
import { date, joinTexts, money, percent, QueryView, StatTile, StatTiles } from '@/ui';
import { accounts } from './accounts-api';

/** The key figures of an account; those that the user may not see are left out. */
export function InsightsStrip({ accountId }: { accountId: string }) {
  const wayTo = useWayTo();
  const insights = useQuery(accounts.insights(accountId));
  // Holds the place of the strip with empty tiles during loading, before QueryView takes over.
  if (insights.loading) return <StatTiles />;
  // Risk usage is checked by its type because 0 percent is a real figure that a truthiness test
  // would hide. The overdue tile turns to the error tone by the number of invoices, not by the
  // amount.
  return (
    <QueryView query={insights}>
      {({ currency, lastSale, lastPayment, ...figures }) => (
        <StatTiles testID="cari-insights">
          {figures.balance && (
            <StatTile
              label="Bakiye"
              value={money(figures.balance, currency)}
              hint={balanceHint(Number(figures.balance))}
            />
          )}
          {figures.overdueAmount && (
            <StatTile
              label="Vadesi geçen"
              value={money(figures.overdueAmount, currency)}
              hint={
                figures.overdueCount
                  ? joinTexts(
                      `${figures.overdueCount} fatura`,
                      figures.maxOverdueDays && `${figures.maxOverdueDays} gün`,
                    )
                  : 'Gecikme yok'
              }
              tone={figures.overdueCount ? 'error' : undefined}
            />
          )}
          {typeof figures.riskUsage === 'number' && (
            <StatTile
              label="Risk limiti"
              value={percent(figures.riskUsage)}
              hint={`Limit ${money(figures.riskLimit, currency)}`}
              tone={riskTone(figures.riskUsage)}
            />
          )}
          {lastSale && (
            <StatTile
              label="Son satış"
              value={money(lastSale.amount, lastSale.currency)}
              hint={date(lastSale.date)}
              onPress={wayTo(`/finance/trade/${lastSale.id}`)}
            />
          )}
          {lastPayment && (
            <StatTile
              label="Son tahsilat"
              value={money(lastPayment.amount, lastPayment.currency)}
              hint={date(lastPayment.date)}
            />
          )}
          {figures.yearSales && (
            <StatTile
              label="Bu yıl satış"
              value={money(figures.yearSales, currency)}
              hint={figures.openOrderCount ? `${figures.openOrderCount} açık sipariş` : undefined}
            />
          )}
        </StatTiles>
      )}
    </QueryView>
  );
}

/**
 * A positive balance is what the account owes the company: 250 gives "Bize borçlu", -40 gives
 * "Bizden alacaklı", and 0 counts as closed.
 */
function balanceHint(balance: number): string {
  if (balance === 0) return 'Kapalı';
  return balance > 0 ? 'Bize borçlu' : 'Bizden alacaklı';
}

/**
 * Usage is in percent and both limits are inclusive: 79 has no tone, 80 warns and 100 is an error.
 * The higher limit is tested first, or 120 would only warn.
 */
function riskTone(usage: number) {
  if (usage >= 100) return 'error';
  return usage >= 80 ? 'warning' : undefined;
}
