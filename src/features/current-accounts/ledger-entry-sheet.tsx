/*
 * Shows the form for an entry made by hand in an account's ledger. Each of two constant objects
 * bundles the title, schema, sending function and permission of one kind of entry, and ledgerEntry
 * picks between them. The sheet runs the same form for whichever object it is given and hands the
 * checked request to that object's send.
 */
import { Permission } from '@/data';
import {
  type CurrentAccountTransactionDirection,
  createManualAdjustmentRequestSchema,
  setOpeningBalanceRequestSchema,
} from '@/domain';
import { AmountField, ChoiceField, centsError, FormSheet, TextField, useForm } from '@/ui';
import { transactions } from './ledger-api';

const SIDE_LABELS: Record<CurrentAccountTransactionDirection, string> = { DEBIT: 'Borç', CREDIT: 'Alacak' };

/**
 * The description is preset because the sheet shows no field for it here, while validate still
 * refuses an empty one.
 */
const OPENING = {
  title: 'Açılış Bakiyesi Belirle',
  description: 'Açılış bakiyesi',
  schema: setOpeningBalanceRequestSchema,
  send: transactions.setOpening,
  permission: Permission.CURRENT_ACCOUNT_SET_OPENING_BALANCE,
};
/**
 * Starts without a description, so the user has to type one before the form validates.
 */
const ADJUSTMENT = {
  title: 'Manuel Mahsup Ekle',
  description: '',
  schema: createManualAdjustmentRequestSchema,
  send: transactions.adjust,
  permission: Permission.CURRENT_ACCOUNT_MANUAL_ADJUSTMENT,
};

/** What may be entered by hand: the opening balance once, and from then on adjustments. */
export const ledgerEntry = (hasOpening: boolean) => (hasOpening ? ADJUSTMENT : OPENING);

type LedgerEntrySheetProps = {
  accountId: string;
  currency: string;
  /**
   * Has to be the very object that ledgerEntry returned: the sheet compares it with ADJUSTMENT by
   * identity, and a copy would lose the description field.
   */
  entry: ReturnType<typeof ledgerEntry>;
  onClose: () => void;
  onSaved: () => void;
};

export function LedgerEntrySheet({ accountId, currency, entry, onClose, onSaved }: LedgerEntrySheetProps) {
  const initialValues: {
    amount: string;
    direction: CurrentAccountTransactionDirection;
    description: string;
  } = {
    amount: '',
    direction: 'DEBIT',
    description: entry.description,
  };
  const form = useForm({
    initialValues,
    schema: entry.schema,
    // A description of nothing but spaces counts as empty, because it is trimmed before the test.
    validate: ({ amount, description }) => ({
      amount: centsError(amount),
      description: !description.trim() && 'Açıklama zorunludur.',
    }),
    submit: (request) => entry.send(accountId, request),
    success: 'Hareket kaydedildi.',
    fallback: 'İşlem başarısız.',
  });
  return (
    <FormSheet
      title={entry.title}
      form={form}
      canSave={form.values.amount !== ''}
      onClose={onClose}
      onSaved={onSaved}
    >
      <AmountField label="Tutar" currency={currency} required {...form.field('amount')} />
      <ChoiceField label="Yön" labels={SIDE_LABELS} {...form.field('direction')} />
      {entry === ADJUSTMENT && (
        <TextField label="Açıklama" required maxLength={500} {...form.field('description')} />
      )}
    </FormSheet>
  );
}
