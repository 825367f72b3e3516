/*
 * Form for creating a current account, with the group, payment term and tag lists loaded alongside
 * it. The form object holds the values and errors, and the field components bind to it by name.
 * Only the two pickers wait for the lists; the other fields are usable at once. After a save the
 * screen moves on to the new account, unless the save was queued, in which case there is no id to
 * go to yet.
 */
import {
  combineQueries,
  toOptions,
  useAccountGroups,
  useAccountTags,
  usePaymentTerms,
  useQuery,
} from '@/data';
import { createCurrentAccountRequestSchema } from '@/domain';
import {
  ContactFields,
  NameFields,
  NO_GROUPS,
  NO_TERMS,
  nameLabelOf,
  newAccount,
  TaxFields,
} from '@/features/current-accounts/account-fields';
import { ACCOUNT_CURRENCIES, accounts } from '@/features/current-accounts/accounts-api';
import {
  AmountField,
  ChoiceField,
  FormScreen,
  Muted,
  Panel,
  PickerField,
  QueryView,
  Strong,
  TagField,
  useForm,
} from '@/ui';

export default function NewCurrentAccountScreen() {
  // Only for display: the code isn't put into the form's values, and a dash stands in for it while
  // there is no data.
  const next = useQuery(accounts.nextCode());
  // Combined so that the pickers have one loading state to wait for. The tag field sits outside
  // that wait and shows an empty list until the tags have come.
  const lists = combineQueries({
    groups: useAccountGroups(),
    terms: usePaymentTerms(),
    tags: useAccountTags(),
  });
  const form = useForm({
    initialValues: newAccount,
    choices: {
      groupId: toOptions(lists.data?.groups, ({ name }) => name),
      paymentTermId: toOptions(lists.data?.terms, ({ name }) => name),
    },
    schema: createCurrentAccountRequestSchema,
    // A name of blanks counts as missing. The message takes its label from the chosen kind, so it
    // matches the kind of account being entered; a filled name yields false, which is no error.
    validate: ({ kind, name }) => ({ name: !name.trim() && `${nameLabelOf(kind)} zorunludur.` }),
    canWait: true,
    submit: accounts.create,
    fallback: 'Cari hesap oluşturulamadı.',
  });

  return (
    <FormScreen
      form={form}
      redirectTo={(saved) => (saved.queued ? undefined : `/current-accounts/${saved.data.id}`)}
      cancelLabel="Vazgeç"
    >
      <Panel>
        <Muted>
          {'Hesap kodu otomatik atanacak: '}
          <Strong>{next.data?.code ?? '—'}</Strong>
        </Muted>
        <NameFields form={form} kindLabel="Hesap Türü" />
        <TaxFields form={form} />
      </Panel>
      <Panel>
        <QueryView query={lists}>
          {() => (
            <>
              <PickerField
                label="Grup"
                placeholder="Seçilmedi"
                allowClear
                empty={NO_GROUPS}
                {...form.choice('groupId')}
              />
              <PickerField
                label="Ödeme Vadesi"
                placeholder="Seçilmedi"
                allowClear
                empty={NO_TERMS}
                {...form.choice('paymentTermId')}
              />
            </>
          )}
        </QueryView>
        <ChoiceField label="Para Birimi" labels={ACCOUNT_CURRENCIES} {...form.field('currency')} />
        <AmountField label="Risk Limiti" currency={form.values.currency} {...form.field('riskLimit')} />
        <TagField tags={lists.data?.tags ?? []} {...form.field('tagIds')} />
      </Panel>
      <Panel>
        <ContactFields form={form} />
      </Panel>
    </FormScreen>
  );
}
