/*
 * Records the count of a till, with an optional transfer of the money to another account. The
 * accounts are loaded first and handed to a hook that supplies the form, the chosen till, the
 * counted sum and the difference. The user counts by notes where the hook offers them, or enters a
 * total, and the results show in a panel and in the form's total. Saving needs a chosen till.
 */
import { useLocalSearchParams } from 'expo-router';
import { ADD_CASH_ACCOUNTS } from '@/business/cash-account-field';
import { type CashAccount, finance, useQuery } from '@/data';
import { DENOMINATIONS, useCashCount } from '@/features/finance/use-cash-count';
import {
  AmountField,
  DateField,
  FieldRow,
  FormScreen,
  KeyValue,
  Muted,
  money,
  Panel,
  PickerField,
  QueryScreen,
  SectionTitle,
  TextField,
} from '@/ui';

/**
 * The hook runs inside the props, which React accepts because it's called on each render without a
 * condition.
 */
export default function CashHandoverScreen() {
  return (
    <QueryScreen query={useQuery(finance.cash.summary())} ownScreen={false}>
      {({ accounts }) => <CashCountForm accounts={accounts} />}
    </QueryScreen>
  );
}

const ROW_LENGTH = 3;
/**
 * Starts a row at every third index and drops the others by an empty array. Seven notes would give
 * rows of three, three and one, from indexes 0, 3 and 6.
 */
const ROWS = DENOMINATIONS.flatMap((_, index) =>
  index % ROW_LENGTH === 0 ? [DENOMINATIONS.slice(index, index + ROW_LENGTH)] : [],
);

function CashCountForm({ accounts }: { accounts: readonly CashAccount[] }) {
  const params = useLocalSearchParams<{ account?: string }>();
  const { form, tills, account, chooseAccount, hasNotes, counted, difference, count } = useCashCount(
    accounts,
    params.account,
  );
  const { counts, transferToAccountId } = form.values;
  // Falls back to TRY until a till is chosen, so the total has a currency to be formatted in.
  const currency = account?.currency ?? 'TRY';
  // Nothing counted gives an empty list, and so no sum in the total. A counted sum of zero is
  // still shown, since the check is for undefined.
  const total = counted === undefined ? [] : [money(counted, currency)];
  // A miscount is noticed before it is saved, also at the end of the page.
  if (difference) total.push(differenceText(difference, currency));
  return (
    <FormScreen
      form={form}
      stayOpen
      saveLabel="Sayımı kaydet"
      canSave={account !== undefined}
      total={total.join('\n')}
      testID="cash-handover"
    >
      <PickerField
        label="Sayılan kasa"
        value={account?.id}
        options={tills}
        empty={`Henüz kasa yok. ${ADD_CASH_ACCOUNTS}`}
        onChange={chooseAccount}
      />
      <DateField label="Tarih" required {...form.field('transactionDate')} />
      {account && (
        <Panel>
          <KeyValue label="Defter bakiyesi" value={money(account.balance, account.currency)} />
          <KeyValue label="Sayılan" value={money(counted, account.currency)} />
          <KeyValue label="Fark" value={differenceText(difference, account.currency)} emphasize />
        </Panel>
      )}
      {hasNotes && <SectionTitle>Küpür sayımı</SectionTitle>}
      {hasNotes &&
        ROWS.map((row) => (
          <FieldRow key={row[0]?.value}>
            {row.map(({ value, label }) => (
              <TextField
                key={value}
                label={label}
                keyboardType="number-pad"
                maxLength={6}
                value={counts[value] ?? ''}
                onChange={(text) => count(value, text)}
              />
            ))}
          </FieldRow>
        ))}
      <AmountField
        label={hasNotes ? 'veya toplam sayılan tutar' : 'Toplam sayılan tutar'}
        currency={account?.currency}
        {...form.field('countedAmount')}
      />
      <SectionTitle>Devir (isteğe bağlı)</SectionTitle>
      <PickerField
        label="Devredilecek hesap"
        placeholder="Devir yok"
        allowClear
        empty="Aynı para biriminde başka hesap yok."
        {...form.choice('transferToAccountId')}
      />
      {transferToAccountId !== '' && (
        <AmountField label="Devir tutarı (boşsa tamamı)" {...form.field('transferAmount')} />
      )}
      <TextField
        label="Not"
        placeholder="Akşam kapanışı, kasiyer Ayşe"
        maxLength={300}
        {...form.field('note')}
      />
      <Muted>
        Fark varsa “kasa sayım fazlası/eksiği” olarak gelir/gider kaydı oluşur. Devir, kasadan seçilen hesaba
        virmandır.
      </Muted>
    </FormScreen>
  );
}

function differenceText(difference: number | undefined, currency: string): string {
  if (difference === 0) return 'Yok';
  // An undefined difference gets no side and goes on to money as it is. Otherwise the sign becomes
  // a word: -20 is shown as the amount 20 with eksik, and 20 as the same amount with fazla.
  const side = difference === undefined ? '' : difference > 0 ? ' fazla' : ' eksik';
  return money(difference && Math.abs(difference), currency) + side;
}
