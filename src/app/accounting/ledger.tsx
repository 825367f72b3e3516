/*
 * Shows the movements of one ledger account over a chosen period, with its opening balance, period
 * totals and closing balance above them. The account and the period are the two inputs: together
 * they form the ledger query, and its answer feeds both the totals panel in the header and the
 * single group of rows below. Until an account is picked there is no ledger query, so the header
 * asks for one and the list stays empty. Pressing a row leads to the accounting entry the line
 * belongs to.
 */
import { useLocalSearchParams, useRouter } from 'expo-router';
import { useState } from 'react';
import { toOptions, useQuery } from '@/data';
import { accountingApi, type LedgerLine } from '@/features/accounting/accounting-api';
import { accountLabel } from '@/features/accounting/accounts';
import {
  date,
  GroupedList,
  joinTexts,
  KeyValue,
  Muted,
  money,
  Panel,
  PeriodChips,
  PickerField,
  pullToRefresh,
  QueryView,
  ReportRow,
  reportBalance,
  usePeriod,
} from '@/ui';

/**
 * Amounts arrive as text, so zero is tested as a number: "0", "0.00" and "-0.00" all give the
 * plain "0,00". Other values go to reportBalance, which is told the currency is TRY.
 */
const balance = (value: string) => (Number(value) === 0 ? '0,00' : reportBalance(value, 'TRY'));

export default function LedgerScreen() {
  const router = useRouter();
  const { account } = useLocalSearchParams<{ account?: string }>();
  // The route's account seeds the state on the first render; from then on the picker owns the
  // choice, and a later change of the parameter does not move it.
  const [accountId, setAccountId] = useState(account);
  const { range, chips } = usePeriod('this-year', 'whole');
  const accounts = useQuery(accountingApi.accounts());
  // A null query stands for "nothing to ask yet". Once an account is set, the period's range and
  // the account id go out together, so changing either one asks for another ledger.
  const ledger = useQuery(accountId ? accountingApi.ledger({ ...range, ledgerAccountId: accountId }) : null);
  const { data } = ledger;
  // False while no data has arrived, which keeps it a plain boolean for LineRow. Level 1 is a main
  // account: it changes the group title and makes the rows name the account code.
  const isMain = data?.account.level === 1;
  return (
    <GroupedList
      {...pullToRefresh(ledger)}
      header={
        <>
          <PickerField
            label="Hesap (ana hesap: kebir, alt hesap: muavin)"
            placeholder={accounts.loading ? 'Hesaplar yükleniyor…' : 'Hesap seçin'}
            searchable
            options={toOptions(accounts.data, accountLabel)}
            source={accounts}
            value={accountId}
            onChange={setAccountId}
          />
          <PeriodChips {...chips} />
          {!accountId && <Muted>Dökümünü görmek istediğiniz hesabı seçin.</Muted>}
          <QueryView query={ledger}>
            {({ openingBalance, totalDebit, totalCredit, closingBalance }) => (
              <Panel>
                <KeyValue label="Devreden bakiye" value={balance(openingBalance)} emphasize />
                <KeyValue label="Dönem borç" value={money(totalDebit)} />
                <KeyValue label="Dönem alacak" value={money(totalCredit)} />
                <KeyValue label="Kapanış bakiyesi" value={balance(closingBalance)} emphasize />
              </Panel>
            )}
          </QueryView>
        </>
      }
      groups={
        data
          ? [
              {
                key: 'lines',
                title: `${isMain ? 'Defteri kebir' : 'Muavin'}: ${accountLabel(data.account)}`,
                subtitle: data.lines.length === 0 ? 'Dönemde hareket yok.' : undefined,
                rows: data.lines.map((line, index) => ({ id: String(index), line })),
              },
            ]
          : []
      }
      testID="ledger"
    >
      {({ line }) => (
        <LineRow
          line={line}
          isMain={isMain}
          onPress={() => router.push(`/accounting/entries/${line.entryId}`)}
        />
      )}
    </GroupedList>
  );
}

type LineRowProps = { line: LedgerLine; isMain: boolean; onPress: () => void };

/**
 * Shows one movement under the side it was booked on. A debit of "0.00" with a credit of "250.00"
 * becomes "Alacak" 250; any non-zero debit is shown as "Borç" and the credit is then left out. The
 * account code joins the title for a main account, and a missing journal number is written as a
 * dash.
 */
function LineRow({ line, isMain, onPress }: LineRowProps) {
  const { entryDate, journalNo, entryNumber, accountCode, description, debit, credit } = line;
  return (
    <ReportRow
      title={joinTexts(date(entryDate), `${journalNo ?? '—'} / ${entryNumber}`, isMain && accountCode)}
      subtitle={description}
      amount={Number(debit) === 0 ? ['Alacak', money(credit)] : ['Borç', money(debit)]}
      values={[['Bakiye', balance(line.balance)]]}
      onPress={onPress}
    />
  );
}
