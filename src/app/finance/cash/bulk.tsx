/*
 * Enters several collections and payments in one form. The accounts are loaded first, since the
 * bulk entry hook gets them as its argument; that hook supplies the rows, and this code draws them
 * and asks it for a row's account, the amount taken and the totals. A row's party narrows its
 * accounts to the same currency, and the totals are shown per currency, because amounts in
 * different ones can't be added.
 */
import { CashAccountField, ShortTill } from '@/business/cash-account-field';
import { CurrentAccountField } from '@/business/current-account-field';
import { LineList } from '@/business/lines/line-list';
import { type CashAccount, finance, useQuery } from '@/data';
import { PAYMENT_CHANNEL_LABELS } from '@/domain';
import { isBlankRow, useBulkEntry } from '@/features/finance/use-bulk-entry';
import {
  AmountField,
  Button,
  ButtonRow,
  ChoiceChips,
  DateField,
  FormScreen,
  joinTexts,
  KeyValue,
  money,
  Panel,
  PickerField,
  QueryScreen,
  TextField,
} from '@/ui';

/**
 * The keys are the values of a row's type, and also what the two buttons pass to addRow.
 */
const TYPE_LABELS = { COLLECTION: 'Tahsilat', PAYMENT: 'Ödeme' };

/** A cheque is taken in by itself, with its number and due date. */
const { CHEQUE: _, ...channels } = PAYMENT_CHANNEL_LABELS;
/**
 * The default entry is written first so that it heads the choices; cheques are already taken out
 * of the spread channels.
 */
const CHANNEL_LABELS = { '': 'Varsayılan', ...channels };

export default function BulkCashEntryScreen() {
  const summary = useQuery(finance.cash.summary());
  return (
    <QueryScreen query={summary} ownScreen={false}>
      {({ accounts }) => <BulkEntryForm accounts={accounts} />}
    </QueryScreen>
  );
}

/**
 * ShortTill is rendered for payment rows, since a collection takes nothing out of the account.
 */
function BulkEntryForm({ accounts }: { accounts: readonly CashAccount[] }) {
  // The screen reads a row's account from accountOf rather than from the field. In the account
  // field its id is therefore written after the spread, where it overrides the value from field;
  // placed before the spread, it would be overridden itself. The currency of a row is the party's
  // and, without a party, that account's.
  const { form, lines, addRow, accountOf, takenOf, totals } = useBulkEntry(accounts);
  return (
    <FormScreen form={form} stayOpen saveLabel="Tümünü kaydet" testID="cash-bulk">
      <DateField label="İşlem tarihi" required {...form.field('transactionDate')} />
      <LineList
        {...lines}
        isBlank={isBlankRow}
        minLines={1}
        heading={(_row, position) => `${position}. satır`}
        summary={(row, position) => ({
          title: `${position}. ${row.currentAccountId?.name ?? 'Cari seçilmedi'}`,
          detail: joinTexts(TYPE_LABELS[row.type], accountOf(row)?.name),
          value: money(row.amount, row.currentAccountId?.currency ?? accountOf(row)?.currency),
        })}
      >
        {(row, { position, field }) => (
          <>
            <ChoiceChips label={`${position}. satır türü`} labels={TYPE_LABELS} {...field('type')} />
            <CurrentAccountField label={`${position}. satır cari`} {...field('currentAccountId')} />
            <CashAccountField
              label="Kasa / banka"
              filter={({ currency }) => !row.currentAccountId || currency === row.currentAccountId.currency}
              {...field('cashAccountId')}
              value={accountOf(row)?.id ?? ''}
            />
            <PickerField label="Ödeme şekli" labels={CHANNEL_LABELS} {...field('channel')} />
            <AmountField
              label="Tutar"
              currency={row.currentAccountId?.currency ?? accountOf(row)?.currency}
              required
              {...field('amount')}
            />
            {row.type === 'PAYMENT' && (
              <ShortTill accountId={accountOf(row)?.id} taken={takenOf(accountOf(row))} />
            )}
            <TextField label="Açıklama" maxLength={500} {...field('description')} />
          </>
        )}
      </LineList>
      <ButtonRow>
        <Button label="Tahsilat satırı ekle" variant="secondary" onPress={() => addRow('COLLECTION')} />
        <Button label="Ödeme satırı ekle" variant="secondary" onPress={() => addRow('PAYMENT')} />
      </ButtonRow>
      {totals.length > 0 && (
        <Panel>
          {totals.map(({ currency, collected, paid }) => (
            <KeyValue
              key={currency}
              label={currency}
              value={`Giriş ${money(collected, currency)} · Çıkış ${money(paid, currency)}`}
            />
          ))}
        </Panel>
      )}
    </FormScreen>
  );
}
