/*
 * Shows the income statement of a period, line by line, starting with this year and with the
 * accounts visible. The period forms the query; the detail switch works on the loaded answer.
 */
import { useState } from 'react';
import { useQuery } from '@/data';
import { accountingApi } from '@/features/accounting/accounting-api';
import { accountLabel } from '@/features/accounting/accounts';
import {
  money,
  Panel,
  PeriodChips,
  pullToRefresh,
  QueryView,
  ReportRow,
  Screen,
  Toggle,
  usePeriod,
} from '@/ui';

export default function IncomeStatementScreen() {
  const { range, chips } = usePeriod('this-year', 'whole');
  const [isDetailed, setDetailed] = useState(true);
  const statement = useQuery(accountingApi.incomeStatement(range));
  // Only strong lines turn to the error tone below zero: "-250.00" is marked on a strong line and
  // left plain on an ordinary one. Lines without accounts fall back to an empty list, so the inner
  // loop adds nothing for them.
  return (
    <Screen {...pullToRefresh(statement)} testID="income-statement">
      <PeriodChips {...chips} />
      <Toggle label="Hesap ayrıntısı" value={isDetailed} onChange={setDetailed} />
      <QueryView query={statement}>
        {({ lines }) => (
          <Panel>
            {lines.flatMap(({ key, label, amount, strong, accounts = [] }) => [
              <ReportRow
                key={key}
                strong={strong}
                tone={strong && Number(amount) < 0 ? 'error' : undefined}
                title={label}
                amount={money(amount)}
              />,
              ...(isDetailed ? accounts : []).map((account) => (
                <ReportRow
                  key={account.code}
                  indent={1}
                  tone="muted"
                  title={accountLabel(account)}
                  amount={money(account.amount)}
                />
              )),
            ])}
          </Panel>
        )}
      </QueryView>
    </Screen>
  );
}
