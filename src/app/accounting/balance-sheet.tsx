/*
 * Shows the balance sheet as of a chosen day, assets first and liabilities after. The day drives
 * the query, and the answer brings the totals, the verdict on whether both sides match, and the
 * accounts within each group. The detail switch only hides or shows those accounts, so it causes
 * no new request.
 */
import { useState } from 'react';
import { useQuery } from '@/data';
import { accountingApi, type BalanceSheetClass } from '@/features/accounting/accounting-api';
import { accountLabel } from '@/features/accounting/accounts';
import {
  DateField,
  date,
  isIsoDate,
  KeyValue,
  Muted,
  money,
  Notice,
  Panel,
  pullToRefresh,
  QueryView,
  ReportRow,
  Screen,
  SectionTitle,
  Toggle,
  useShownDay,
  useToday,
} from '@/ui';

export default function BalanceSheetScreen() {
  const { value: day, onChange: setDay } = useShownDay(useToday());
  const [isDetailed, setDetailed] = useState(false);
  // While the typed day is no complete date, null takes the place of the query and nothing is
  // asked.
  const sheet = useQuery(isIsoDate(day) ? accountingApi.balanceSheet(day) : null);
  // The notice prints the date from the answer and not the one in the field, so it names the day
  // that the figures belong to. Neither the match nor the totals are computed here.
  return (
    <Screen {...pullToRefresh(sheet)} testID="balance-sheet">
      <DateField label="Bilanço tarihi" value={day} onChange={setDay} />
      <Toggle label="Hesap ayrıntısı" value={isDetailed} onChange={setDetailed} />
      <QueryView query={sheet}>
        {({ date: asOf, isBalanced, assets, liabilities, totalAssets, totalLiabilities }) => (
          <>
            {isBalanced ? (
              <Notice tone="success">{`${date(asOf)} itibarıyla — aktif ve pasif toplamları eşit.`}</Notice>
            ) : (
              <Notice tone="error">
                {`${date(asOf)} itibarıyla — aktif ve pasif eşit değil; fişleri kontrol edin.`}
              </Notice>
            )}
            <Side title="Aktif (Varlıklar)" classes={assets} total={totalAssets} isDetailed={isDetailed} />
            <Side
              title="Pasif (Kaynaklar)"
              classes={liabilities}
              total={totalLiabilities}
              isDetailed={isDetailed}
            />
          </>
        )}
      </QueryView>
    </Screen>
  );
}

type SideProps = { title: string; classes: readonly BalanceSheetClass[]; total: string; isDetailed: boolean };

/**
 * Flattens three levels into one column: classes strong, groups indented by 1, accounts by 2. A
 * class with two groups of three accounts gives 3 rows, or 9 with details on. All of these rows
 * are siblings, so the codes used as keys must differ across the levels as well. With no classes
 * the total is still shown below the empty text.
 */
function Side({ title, classes, total, isDetailed }: SideProps) {
  return (
    <>
      <SectionTitle>{title}</SectionTitle>
      <Panel>
        {classes.length === 0 && <Muted>Bakiye yok.</Muted>}
        {classes.flatMap(({ classCode, name, amount, groups }) => [
          <ReportRow key={classCode} strong title={`${classCode}. ${name}`} amount={money(amount)} />,
          ...groups.flatMap((group) => [
            <ReportRow key={group.code} indent={1} title={group.name} amount={money(group.amount)} />,
            ...(isDetailed ? group.accounts : []).map((account) => (
              <ReportRow
                key={account.code}
                indent={2}
                tone="muted"
                title={accountLabel(account)}
                amount={money(account.amount)}
              />
            )),
          ]),
        ])}
        <KeyValue sum label={`${title} toplamı`} value={money(total)} emphasize />
      </Panel>
    </>
  );
}
