/*
 * Edits an existing current account, including its status and the company's own custom fields. The
 * account and the lists for its pickers are loaded together, and the form is built only once they
 * are all there. Saving splits the changes over up to three calls, as the status and the custom
 * fields each have their own. Custom fields are tracked apart from the other values: the form
 * holds only those the user touched, laid over the stored ones for display.
 */
import { useLocalSearchParams } from 'expo-router';
import {
  type CustomField,
  combineQueries,
  companyUsers,
  customFields,
  Permission,
  toOptions,
  useAccountGroups,
  useAccountTags,
  useBranches,
  usePaymentTerms,
  usePermissions,
  usePriceLevelNames,
  useQuery,
  userLabel,
} from '@/data';
import {
  CURRENT_ACCOUNT_STATUS_LABELS,
  type CurrentAccountStatus,
  currentAccountStatusSchema,
  setCurrentAccountCustomFieldsRequestSchema,
  updateCurrentAccountRequestSchema,
} from '@/domain';
import { schema } from '@/domain/core/common/schema';
import {
  type AccountValues,
  ContactFields,
  NameFields,
  NO_GROUPS,
  NO_TERMS,
  newAccount,
  TaxFields,
} from '@/features/current-accounts/account-fields';
import { ACCOUNT_CURRENCIES, accounts, type CurrentAccount } from '@/features/current-accounts/accounts-api';
import {
  CustomFieldInputs,
  type CustomValues,
  customFieldErrors,
  customValuesOf,
  toCustomFieldsRequest,
} from '@/features/current-accounts/custom-fields';
import {
  AmountField,
  Badge,
  ChoiceField,
  FormScreen,
  Panel,
  PickerField,
  QueryScreen,
  SectionTitle,
  TagField,
  TextField,
  useEditForm,
} from '@/ui';

/**
 * The account is requested with the fresh option, unlike the lists beside it. The query screen is
 * told not to bring a screen of its own, because EditForm renders a FormScreen.
 */
export default function EditCurrentAccountScreen() {
  const { id } = useLocalSearchParams<{ id: string }>();
  const query = combineQueries({
    account: useQuery(accounts.get(id), { fresh: true }),
    groups: useAccountGroups(),
    terms: usePaymentTerms(),
    branches: useBranches(),
    tags: useAccountTags(),
    customFields: useQuery(customFields.list('CURRENT_ACCOUNT')),
  });
  return (
    <QueryScreen query={query} ownScreen={false} errorTitle="Yüklenemedi">
      {(data) => <EditForm {...data} />}
    </QueryScreen>
  );
}

type Values = AccountValues & {
  status: CurrentAccountStatus;
  website: string;
  branchId: string;
  salesRepId: string;
  priceLevel: string;
  /** Those of the company's own fields that the user has changed. */
  ownFields: CustomValues;
};

/**
 * The price level is a string here because picker options carry string values; '1' is the first
 * level.
 */
const initialValues: Values = {
  ...newAccount,
  status: 'ACTIVE',
  website: '',
  branchId: '',
  salesRepId: '',
  priceLevel: '1',
  ownFields: {},
};

/**
 * Extends the update request by the two parts that travel in calls of their own. Both are
 * optional, so a save that leaves them alone stays valid.
 */
const changesSchema = schema(() =>
  updateCurrentAccountRequestSchema.extend({
    status: currentAccountStatusSchema.optional(),
    ownFields: setCurrentAccountCustomFieldsRequestSchema.optional(),
  }),
);

type Named = { id: string; name: string };
const nameOf = ({ name }: Named) => name;

const unchosen = { placeholder: 'Seçilmedi', allowClear: true } as const;

type EditFormProps = {
  account: CurrentAccount;
  groups: readonly Named[];
  terms: readonly Named[];
  branches: readonly Named[];
  tags: readonly Named[];
  customFields: readonly CustomField[];
};

/**
 * Maps the record to form values, checks them, and sends what has changed. The custom field
 * definitions are needed at four points here: for validation, for the request, for the shown
 * values and for the inputs.
 */
function EditForm({ account, groups, terms, branches, tags, customFields }: EditFormProps) {
  const { id } = account;
  const { can } = usePermissions();
  // Without the permission to view users this query stays disabled. The sales representative
  // picker appears only when there is user data, so the rest of the form works without it.
  const users = useQuery(companyUsers(), { enabled: can(Permission.USER_VIEW) });
  const levels = usePriceLevelNames();

  const form = useEditForm({
    record: account,
    query: accounts.get(id),
    initialValues,
    // An account without a price level is shown at level 1, and tags are reduced to their ids for
    // the tag field. The own fields start empty whatever the record holds, because they stand for
    // changes, not for stored values.
    toValues: ({ priceLevel, tags }) => ({
      priceLevel: String(priceLevel ?? 1),
      tagIds: tags.map((tag) => tag.id),
      ownFields: {},
    }),
    schema: changesSchema,
    // A name of spaces alone counts as missing. The prefix 'ownFields.' must match the one used
    // with errorOf further down, or the errors of custom fields would not reach their inputs.
    validate: ({ name, ownFields }) => ({
      name: !name.trim() && 'Ad/Ticari Unvan zorunludur.',
      ...customFieldErrors(customFields, ownFields, 'ownFields.'),
    }),
    choices: {
      groupId: toOptions(groups, nameOf),
      paymentTermId: toOptions(terms, nameOf),
      branchId: toOptions(branches, nameOf),
      salesRepId: toOptions(users.data, userLabel),
    },
    toRequest: ({ riskLimit, ownFields, ...values }) => ({
      ...values,
      riskLimit,
      ownFields: toCustomFieldsRequest(customFields, ownFields),
    }),
    // The version is taken out before the changes are counted, so it alone doesn't trigger an
    // update. When only the status was changed, changes is {} and just setStatus is called. The
    // calls are awaited in turn: if the update is rejected, for example, neither the status nor
    // the custom fields are sent.
    async submit({ version, status, ownFields, ...changes }) {
      if (Object.keys(changes).length > 0) await accounts.update(id, { ...changes, version });
      if (status) await accounts.setStatus({ accountIds: [id], status });
      if (ownFields) await accounts.setCustomFields(id, ownFields);
    },
    fallback: 'Cari hesap güncellenemedi.',
  });
  const { conflict, setValues, errorOf } = form;
  // The record held by the form takes precedence, so the version badge and the stored custom
  // values follow it; the loaded account serves until there is one.
  const record = form.record ?? account;
  const { ownFields } = form.values;
  // The later spread wins: stored values { a: 1, b: 2 } with a change { b: 5 } show as { a: 1, b:
  // 5 }.
  const shownFields = { ...customValuesOf(customFields, record.customFields), ...ownFields };
  /** What was entered into the company's own fields outlives the choice of the fresh record. */
  const resolve = async (winner: 'mine' | 'theirs') => {
    // The own fields come from the render in which the user chose, so they are still what was
    // entered. They are put back after the await, since resolving may replace the form's values.
    await conflict.resolve(winner);
    setValues({ ownFields });
  };

  // The form is passed on with the wrapped resolve in place of its own. The text about loss relies
  // on this: it tells the user that custom field entries are kept.
  return (
    <FormScreen
      form={{ ...form, conflict: { ...conflict, resolve } }}
      backTo={`/current-accounts/${id}`}
      newPage="/current-accounts/new"
      cancelLabel="Vazgeç"
      conflictTexts={{
        theirs: 'Güncel Kaydı Yükle',
        loss: 'Güncel kaydı yüklerseniz yalnızca özel alanlara girdikleriniz kalır.',
      }}
    >
      <Panel>
        <SectionTitle>Genel Bilgiler</SectionTitle>
        <NameFields form={form} kindLabel="Kişi Türü" />
      </Panel>
      <Panel>
        <SectionTitle>Vergi ve Resmî Bilgiler</SectionTitle>
        <TaxFields form={form} accountId={id} />
      </Panel>
      <Panel>
        <SectionTitle>İletişim</SectionTitle>
        <ContactFields form={form}>
          <TextField label="Web Sitesi" autoCapitalize="none" {...form.field('website')} />
        </ContactFields>
      </Panel>
      <Panel>
        <SectionTitle>Ticari Ayarlar</SectionTitle>
        <PickerField label="Cari Grubu" {...unchosen} empty={NO_GROUPS} {...form.choice('groupId')} />
        <PickerField label="Ödeme Koşulu" {...unchosen} empty={NO_TERMS} {...form.choice('paymentTermId')} />
        <PickerField label="Şube" {...unchosen} {...form.choice('branchId')} />
        {users.data && <PickerField label="Satış Temsilcisi" {...unchosen} {...form.choice('salesRepId')} />}
        <ChoiceField label="Para Birimi" labels={ACCOUNT_CURRENCIES} {...form.field('currency')} />
        <AmountField label="Risk Limiti" currency={form.values.currency} {...form.field('riskLimit')} />
        <PickerField
          label="Satış fiyatı seviyesi"
          options={levels.map((label, index) => ({ value: String(index + 1), label }))}
          {...form.field('priceLevel')}
        />
        <ChoiceField label="Durum" labels={CURRENT_ACCOUNT_STATUS_LABELS} {...form.field('status')} />
        <TagField tags={tags} {...form.field('tagIds')} />
      </Panel>
      {customFields.length > 0 && (
        <Panel>
          <SectionTitle>Özel Alanlar</SectionTitle>
          <CustomFieldInputs
            fields={customFields}
            field={(id) => ({
              value: shownFields[id] ?? null,
              // Builds on the latest values instead of those of this render, so two changes in
              // quick succession both survive. Only the entry for this id is replaced.
              onChange: (value) => setValues((last) => ({ ownFields: { ...last.ownFields, [id]: value } })),
              error: errorOf(`ownFields.${id}`),
            })}
          />
        </Panel>
      )}
      <Badge label={`Sürüm: ${record.version}`} />
    </FormScreen>
  );
}
