/*
 * A form sheet that carries out one action on a cheque or note, such as a deposit, a collection or
 * a bounce. The action decides which inputs appear, which of them are required and what the
 * request carries, while the paper's present status shapes the warning. The values pass through
 * validate and toRequest, and then go to the cheques API.
 */
import { CashAccountField, ShortTill } from '@/business/cash-account-field';
import { CurrentAccountField, type CurrentAccountRef } from '@/business/current-account-field';
import { type CashAccount, finance, toOptions, useQuery } from '@/data';
import {
  CHEQUE_NOTE_ACTION_LABELS,
  CHEQUE_NOTE_REASON_ACTIONS,
  CHEQUE_NOTE_STATUS_LABELS,
  CHEQUE_NOTE_TRANSITIONS,
  type ChequeNoteAction,
  chequeNoteActionRequestSchema,
} from '@/domain';
import { DateField, FormSheet, joinTexts, money, Notice, TextField, useForm, useToday } from '@/ui';
import { type ChequeNoteRecord, cheques } from './cheques-api';

/** The actions for which the paper or its money goes to or through an account. */
const ACCOUNT_LABELS: Partial<Record<ChequeNoteAction, string>> = {
  DEPOSIT: 'Tahsile verilen banka',
  COLLECT: 'Paranın girdiği hesap',
  PAY: 'Ödemenin çıktığı hesap',
};

/** What follows from the actions that nobody can take back. */
const CONSEQUENCES: Partial<Record<ChequeNoteAction, string>> = {
  COLLECT: 'Tutar seçilen hesaba girer.',
  PAY: 'Tutar seçilen hesaptan çıkar.',
  ENDORSE: 'Tutar, ciro edilen cariye ödenmiş sayılır.',
  BOUNCE: 'Tutar cariye yeniden borç yazılır.',
  PROTEST: 'Tutar cariye yeniden borç yazılır.',
  RETURN: 'Tutar cariye yeniden borç yazılır.',
  CANCEL: 'Cariye olan borcunuz yeniden açılır.',
};

/** What follows for this paper, where it was passed on or its debt is owed again by now. */
function consequenceOf({ status, endorsedTo }: ChequeNoteRecord, action: ChequeNoteAction) {
  // Checked first, because the debt was booked back when the paper bounced; the texts by action
  // would announce the same booking a second time.
  if (status === 'BOUNCED') return 'Tutar cariye zaten borç yazıldı; cari hesap değişmez.';
  const consequence = CONSEQUENCES[action];
  // An endorsed paper reopens two debts, that of the account which gave it and one's own to the
  // account it was passed to, so the warning names the second as well.
  return status === 'ENDORSED' && endorsedTo
    ? `${consequence} Ciro edilen cariye olan borcunuz da yeniden açılır: ${endorsedTo.name}.`
    : consequence;
}

type Values = { date: string; cashAccountId: string; endorsedToId: CurrentAccountRef | null; note: string };

type ChequeActionSheetProps = { cheque: ChequeNoteRecord; action: ChequeNoteAction; onClose: () => void };

/** Moves a cheque or note on to its next status. */
export function ChequeActionSheet({ cheque, action, onClose }: ChequeActionSheetProps) {
  // Defined for DEPOSIT, COLLECT and PAY alone. It is the label and also the switch: without it no
  // accounts are loaded, and no account is shown, required or sent.
  const accountLabel = ACCOUNT_LABELS[action];
  const consequence = consequenceOf(cheque, action);
  // These actions make the note a required reason and mark the sheet as destructive.
  const needsReason = CHEQUE_NOTE_REASON_ACTIONS.includes(action);
  // COLLECT and PAY take any active account in the currency of the paper, DEPOSIT only a bank
  // among them. The form's choices and the account field share this filter, so that they agree on
  // what can be picked.
  const isOffered = ({ kind, isActive, currency }: CashAccount) =>
    isActive && currency === cheque.currency && (action !== 'DEPOSIT' || kind === 'BANK');
  const accounts = useQuery(finance.cash.summary(), { enabled: accountLabel !== undefined }).data?.accounts;
  // The account that the paper already has is filled in, so a collection after a deposit starts
  // with that bank.
  const initialValues: Values = {
    date: useToday(),
    cashAccountId: cheque.cashAccount?.id ?? '',
    endorsedToId: null,
    note: '',
  };

  const form = useForm({
    initialValues,
    choices: { cashAccountId: toOptions(accounts?.filter(isOffered), ({ name }) => name) },
    schema: chequeNoteActionRequestSchema,
    // The account may be filled in although the action has no use for it, so it is sent only where
    // there is a label for it. The endorsee is held as an object for the field and reduced to its
    // id.
    toRequest: ({ date, cashAccountId, endorsedToId, note }) => ({
      action,
      date,
      note,
      cashAccountId: accountLabel && cashAccountId,
      endorsedToId: action === 'ENDORSE' ? endorsedToId?.id : undefined,
    }),
    // An entry is a message only where something is wrong. The reason is trimmed before it is
    // counted: 'ab  ' has four characters but counts as two and is refused.
    validate: ({ cashAccountId, endorsedToId, note }) => ({
      endorsedToId: action === 'ENDORSE' && !endorsedToId && 'Ciro edilecek cari seçilmelidir.',
      note: needsReason && note.trim().length < 3 && 'Neden en az 3 karakter olmalıdır.',
      cashAccountId:
        accountLabel !== undefined &&
        !cashAccountId &&
        (action === 'DEPOSIT' ? 'Banka hesabını seçin.' : 'Kasa/banka hesabını seçin.'),
    }),
    // The success text takes the new status from the transitions table, not from the answer.
    submit: (request) => cheques.action(cheque.id, request),
    success: joinTexts(
      CHEQUE_NOTE_STATUS_LABELS[CHEQUE_NOTE_TRANSITIONS[action].to],
      money(cheque.amount, cheque.currency),
    ),
    fallback: 'İşlem yapılamadı.',
  });

  // Saving waits for the accounts where one is needed; other actions can be confirmed at once.
  return (
    <FormSheet
      title={CHEQUE_NOTE_ACTION_LABELS[action]}
      form={form}
      saveLabel="Onayla"
      destructive={needsReason}
      canSave={!accountLabel || accounts !== undefined}
      onClose={onClose}
    >
      {consequence && <Notice tone="warning">{`${consequence} Bu işlem geri alınamaz.`}</Notice>}
      <DateField label="Tarih (YYYY-AA-GG)" required {...form.field('date')} />
      {accountLabel && (
        <CashAccountField label={accountLabel} filter={isOffered} {...form.field('cashAccountId')} />
      )}
      {action === 'PAY' && <ShortTill accountId={form.values.cashAccountId} taken={cheque.amount} />}
      {action === 'ENDORSE' && (
        <CurrentAccountField
          label="Ciro edilecek cari"
          currency={cheque.currency}
          {...form.field('endorsedToId')}
        />
      )}
      <TextField
        label={needsReason ? 'Neden' : 'Not (isteğe bağlı)'}
        required={needsReason}
        multiline
        maxLength={500}
        {...form.field('note')}
      />
    </FormSheet>
  );
}
