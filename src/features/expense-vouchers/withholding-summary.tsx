/*
 * Draws one year of vouchers as a panel: a row for the months that have vouchers, then the year's
 * total. The stepper and the query share one shown value, so a step to another year changes what
 * is read. The total comes with the answer and is not added up from the rows.
 */
import { useQuery } from '@/data';
import { MONTH_LABELS } from '@/domain';
import { joinTexts, money, Panel, PeriodStepper, QueryView, ReportRow, useShownDay, useToday } from '@/ui';
import { expenseVouchers } from './expense-vouchers-api';

/** What was withheld in each month of a year, as it is declared to the tax office. */
export function WithholdingSummary() {
  // A day such as 2026-03-05 is cut to 2026.
  const shown = useShownDay(useToday().slice(0, 4));
  // For the title, a month "2026-03" gives "03", hence label index 2; without a label the raw
  // month is shown.
  return (
    <>
      <PeriodStepper {...shown} />
      <QueryView query={useQuery(expenseVouchers.withholding(shown.value))}>
        {({ months, totals }) => (
          <Panel>
            {months
              .filter(({ count }) => count > 0)
              .map(({ month, count, gross, withholding }) => (
                <ReportRow
                  key={month}
                  title={MONTH_LABELS[Number(month.slice(5)) - 1] ?? month}
                  subtitle={joinTexts(`${count} pusula`, `brüt ${money(gross)}`)}
                  amount={['Stopaj', money(withholding)]}
                />
              ))}
            <ReportRow
              strong
              title="Yıl toplamı"
              subtitle={joinTexts(`${totals.count} pusula`, `net ödenen ${money(totals.net)}`)}
              amount={['Stopaj', money(totals.withholding)]}
            />
          </Panel>
        )}
      </QueryView>
    </>
  );
}
