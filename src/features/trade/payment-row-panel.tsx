/*
 * Edits one payment row of a posting: the account, the channel and the amount. The row is owned by
 * the parent, so each edit goes up through onChange as a partial change, and errors are looked up
 * by field name. Choosing an account may also change the channel, while choosing a channel leaves
 * the account as it is.
 */
import { ShortTill } from '@/business/cash-account-field';
import type { CashAccount } from '@/data';
import { AmountField, FieldRow, offered, Panel, PickerField, TextButton } from '@/ui';
import { accountOptions, CHANNEL_LABELS, type PaymentRow } from './payments';

type PaymentRowPanelProps = {
  row: PaymentRow;
  /** From 1. */
  position: number;
  accounts: readonly CashAccount[];
  /** What all rows take out of the account of this one; 0 where money comes in. */
  taken: number;
  errorOf: (name: keyof PaymentRow) => string | undefined;
  onChange: (changes: Partial<PaymentRow>) => void;
  onRemove: () => void;
};

export function PaymentRowPanel({
  row,
  position,
  accounts,
  taken,
  errorOf,
  onChange,
  onRemove,
}: PaymentRowPanelProps) {
  const { cashAccountId, channel, amount } = row;
  const options = accountOptions(accounts);

  // Account and channel go up in one change, so that the row never holds the new account with the
  // old account's channel.
  const choose = (id: string) => {
    const isTill = accounts.find((account) => account.id === id)?.kind === 'CASH';
    // Cash can't stay when the choice is not a till, so CASH becomes CREDIT_CARD, while a channel
    // such as TRANSFER is kept. Picking a till overrides either with CASH.
    const fitting = channel === 'CASH' ? 'CREDIT_CARD' : channel;
    onChange({ cashAccountId: id, channel: isTill ? 'CASH' : fitting });
  };
  return (
    <Panel>
      <PickerField
        label={position === 1 ? 'Hesap' : `${position}. hesap`}
        options={options}
        value={offered(cashAccountId, options)}
        onChange={choose}
        error={errorOf('cashAccountId')}
      />
      <ShortTill accountId={cashAccountId} taken={taken} />
      <FieldRow>
        <PickerField
          label="Şekli"
          labels={CHANNEL_LABELS}
          value={channel}
          onChange={(chosen) => onChange({ channel: chosen })}
        />
        <AmountField
          label="Tutar"
          currency={accounts.find(({ id }) => id === cashAccountId)?.currency}
          value={amount}
          onChange={(typed) => onChange({ amount: typed })}
          error={errorOf('amount')}
        />
      </FieldRow>
      <TextButton label="Satırı sil" aria-label={`${position}. satırı sil`} onPress={onRemove} />
    </Panel>
  );
}
