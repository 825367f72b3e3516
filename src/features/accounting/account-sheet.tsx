/*
 * Holds the two sheets of the chart of accounts: one opens an account below another, the other
 * edits, shows the ledger of, or deletes an existing one. The code is typed once, when the account
 * is opened; afterwards the name and the active state can be changed. The ledger and the deletion
 * are left to the caller, which is called after the form has been left and the sheet closed.
 */
import { entryOf } from '@/data';
import { createLedgerAccountRequestSchema, updateLedgerAccountRequestSchema } from '@/domain';
import {
  Button,
  ButtonRow,
  CodeField,
  FormSheet,
  TextField,
  Toggle,
  useEditForm,
  useForm,
  useLeaveForm,
} from '@/ui';
import { accountingApi, type LedgerAccount } from './accounting-api';
import { accountLabel } from './accounts';

const saving = { fallback: 'Hesap kaydedilemedi.' };

type NewAccountSheetProps = { accounts: readonly LedgerAccount[]; onClose: () => void };

/** Opens an account below another one. */
export function NewAccountSheet({ accounts, onClose }: NewAccountSheetProps) {
  const form = useForm({
    ...saving,
    initialValues: { code: '', name: '' },
    schema: createLedgerAccountRequestSchema,
    submit: accountingApi.createAccount,
    success: (_, account) => `${accountLabel(account)} açıldı.`,
  });
  const { code, name } = form.values;
  return (
    <FormSheet
      title="Alt hesap aç"
      form={form}
      canSave={code.trim() !== '' && name.trim().length >= 2}
      onClose={onClose}
    >
      <CodeField
        label="Hesap kodu"
        required
        placeholder="ör. 100.01 veya 320.01.005"
        hint={parentHint(code.trim(), accounts)}
        {...form.field('code')}
        // In capitals as it is typed, and not only where the keyboard takes care of it.
        onChange={(typed) => form.setValues({ code: typed.toUpperCase() })}
      />
      <TextField label="Hesap adı" required maxLength={200} {...form.field('name')} />
    </FormSheet>
  );
}

/**
 * Names the parent that the typed code points to, by cutting it at its last dot: "320.01.005"
 * looks for "320.01", and "100." already finds "100". It is a hint and does not hold back the
 * save; a code whose parent is missing is still sent.
 */
function parentHint(code: string, accounts: readonly LedgerAccount[]): string {
  if (!code.includes('.')) return 'Üst hesap kodundan sonra nokta ve kırılım yazın.';
  const parent = code.slice(0, code.lastIndexOf('.'));
  const account = accounts.find((known) => known.code === parent);
  return account ? `Üst hesap: ${accountLabel(account)}` : `Üst hesap (${parent}) planda yok.`;
}

type AccountSheetProps = {
  account: LedgerAccount;
  onShowLedger: () => void;
  onDelete: () => void;
  onClose: () => void;
};

export function AccountSheet({ account, onShowLedger, onDelete, onClose }: AccountSheetProps) {
  const { id, code, level, isPostable, debit, credit } = account;
  // The record comes from the list of all accounts, as accountingApi has no call that reads a
  // single one.
  const form = useEditForm({
    ...saving,
    record: account,
    query: entryOf(accountingApi.accounts(), id),
    initialValues: { name: '', isActive: true },
    schema: updateLedgerAccountRequestSchema,
    submit: (request) => accountingApi.updateAccount(id, request),
    success: `${code} kaydedildi.`,
  });
  // An account can go if nothing lies below it, it is not a main account and it has no sums. Debit
  // and credit are added rather than subtracted: 200 against 200 leaves a balance of 0, but the
  // account has been used. Number is needed because both are strings, which + would join.
  const mayDelete = isPostable && level > 1 && Number(debit) + Number(credit) === 0;
  const leaveForm = useLeaveForm(form);
  // Wraps an action of the caller so that it first passes through leaveForm. If that does not run
  // the callback, the sheet stays open and the action does not happen.
  const closeAnd = (work: () => void) => () =>
    leaveForm(() => {
      // The sheet is closed before the action starts, so whatever the action opens comes after it.
      onClose();
      work();
    });
  return (
    <FormSheet
      title={`${code} düzenle`}
      form={form}
      canSave={form.values.name.trim().length >= 2}
      onClose={onClose}
    >
      <TextField label="Hesap adı" required maxLength={200} {...form.field('name')} />
      <Toggle label="Aktif" {...form.field('isActive')} />
      <ButtonRow>
        <Button label="Hesap dökümü" variant="secondary" onPress={closeAnd(onShowLedger)} />
        {mayDelete && <Button label="Sil" variant="quietDanger" onPress={closeAnd(onDelete)} />}
      </ButtonRow>
    </FormSheet>
  );
}
