/*
 * Lets the user open a till or a bank account in lira from a sheet. The hook sets up the form,
 * which checks its values and posts the request, and the fields component edits that same form.
 * Hook and fields each work out the proposed names from the cash summary, so that the fields can
 * tell an untouched proposal from a name the user has typed.
 */
import { createWrites, finance, useQuery } from '@/data';
import { type CashAccountKind, createCashAccountRequestSchema } from '@/domain';
import { AmountField, ChoiceField, centsError, type Form, FormSheet, TextField, useForm } from '@/ui';
import { hasName } from './new-account';

const { post } = createWrites('finance:', 'setup:status:');

const KINDS = { CASH: 'Kasa', BANK: 'Banka' } as const;

/** What the first account of a kind is usually called. */
const USUAL_NAMES: Record<CashAccountKind, string> = { CASH: 'Merkez Kasa', BANK: 'Banka Hesabı' };

type Values = { kind: CashAccountKind; name: string; openingBalance: string };
type CashAccountForm = Form<Values>;

/** The names that are proposed: none beside an account of the same kind, which would get a namesake. */
function useProposedNames(): Record<CashAccountKind, string> {
  const accounts = useQuery(finance.cash.summary()).data?.accounts;
  // While the summary isn't there yet, `some` gives undefined and not false, so no name is
  // proposed until it is certain that no account of the kind exists.
  const nameOf = (kind: CashAccountKind) =>
    accounts?.some((account) => account.kind === kind) === false ? USUAL_NAMES[kind] : '';
  return { CASH: nameOf('CASH'), BANK: nameOf('BANK') };
}

/** A till or a bank account in lira. */
export function useNewCashAccount(): CashAccountForm {
  const initialValues: Values = { kind: 'CASH', name: useProposedNames().CASH, openingBalance: '' };
  return useForm({
    initialValues,
    schema: createCashAccountRequestSchema,
    // The form has no field for the currency, so the request gets it here.
    toRequest: (values) => ({ ...values, currency: 'TRY' as const }),
    validate: ({ openingBalance }) => ({ openingBalance: centsError(openingBalance) }),
    submit: (request) => post('cash-accounts', request),
  });
}

export function NewCashAccountFields({ form }: { form: CashAccountForm }) {
  // With no accounts yet, going from CASH to BANK turns 'Merkez Kasa' into 'Banka Hesabı'. Where a
  // bank account exists, its proposal is empty, so the untouched name is emptied too.
  const proposed = useProposedNames();
  const { kind, name } = form.values;
  return (
    <>
      <ChoiceField
        label="Hesap türü"
        labels={KINDS}
        value={kind}
        // A name that the user has given stays.
        onChange={(next) =>
          form.setValues({ kind: next, name: name === proposed[kind] ? proposed[next] : name })
        }
      />
      <TextField label="Hesap adı" {...form.field('name')} />
      <AmountField
        label={kind === 'CASH' ? 'Kasada şu an bulunan para (₺)' : 'Hesapta şu an bulunan para (₺)'}
        {...form.field('openingBalance')}
      />
    </>
  );
}

export function NewCashAccountSheet({ onClose }: { onClose: () => void }) {
  const form = useNewCashAccount();
  return (
    <FormSheet
      title="Yeni hesap"
      form={form}
      saveLabel="Hesabı oluştur"
      canSave={hasName(form)}
      onClose={onClose}
    >
      <NewCashAccountFields form={form} />
    </FormSheet>
  );
}
