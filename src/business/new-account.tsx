/*
 * Creates a customer or supplier account from little more than a type and a name. `useNewAccount`
 * holds the form and posts its request, `NewAccountFields` draws the inputs for it, and
 * `NewAccountSheet` puts both into a sheet that hands the created account to `onSaved`.
 */
import { type CurrentAccountListItem, createWrites } from '@/data';
import { createCurrentAccountRequestSchema, SUPPORTED_CURRENCIES } from '@/domain';
import { ChoiceField, type Form, FormSheet, TextField, useForm } from '@/ui';

const { post } = createWrites('finance:', 'setup:status:');

/**
 * The keys are the values that are sent and the texts are what the user reads. `NewAccountType`
 * follows from the keys, but a new one must also pass the request schema.
 */
const ACCOUNT_TYPES = { CUSTOMER: 'Müşteri', SUPPLIER: 'Tedarikçi', BOTH: 'Her ikisi' } as const;

export type NewAccountType = keyof typeof ACCOUNT_TYPES;
type Values = { type: NewAccountType; name: string };
type AccountForm = Form<Values, CurrentAccountListItem>;

/** An account by its name alone; the rest can follow on its page. */
export const useNewAccount = (first: Partial<Values> = {}, currency?: string): AccountForm =>
  useForm({
    initialValues: { type: 'CUSTOMER', name: '', ...first },
    schema: createCurrentAccountRequestSchema,
    // The currency comes in as any string; looking it up narrows it to a supported code. One that
    // is absent or not in the list becomes undefined instead of being sent as it is.
    toRequest: (values) => ({ ...values, currency: SUPPORTED_CURRENCIES.find((code) => code === currency) }),
    submit: (request) => post<CurrentAccountListItem>('current-accounts', request),
    fallback: 'Cari hesap oluşturulamadı.',
  });

/** Whether the name is long enough for the service. */
export const hasName = ({ values }: { values: { name: string } }) => values.name.trim().length >= 2;

export const NewAccountFields = ({ form }: { form: AccountForm }) => (
  <>
    <ChoiceField label="Cari türü" labels={ACCOUNT_TYPES} {...form.field('type')} />
    <TextField label="Cari adı / unvanı" placeholder="Ör. Ada Mimarlık Ltd. Şti." {...form.field('name')} />
  </>
);

type NewAccountSheetProps = Values & {
  currency?: string;
  onClose: () => void;
  onSaved: (account: CurrentAccountListItem) => void;
};

/** Adds the customer or supplier that a form needs, without leaving it. */
export function NewAccountSheet({ type, name, currency, onClose, onSaved }: NewAccountSheetProps) {
  // `hasName` reads this form's values on each render, so saving opens up as the user types: " A "
  // counts as one character and is too short, "Al" is enough.
  const form = useNewAccount({ type, name }, currency);
  return (
    <FormSheet
      title="Yeni cari"
      form={form}
      saveLabel="Cariyi oluştur"
      canSave={hasName(form)}
      onClose={onClose}
      onSaved={onSaved}
    >
      <NewAccountFields form={form} />
    </FormSheet>
  );
}
