import { useLocalSearchParams } from 'expo-router';
import { useState } from 'react';
import {
  ACCOUNT_KEYS,
  cards,
  combineQueries,
  Permission,
  toOptions,
  useAccountGroups,
  useAccountTags,
  useBranches,
  usePaymentTerms,
  usePermissions,
  usePriceLevelNames,
  useQuery,
} from '@/data';
import {
  CURRENT_ACCOUNT_STATUS_LABELS,
  currentAccountStatusSchema,
  updateCurrentAccountRequestSchema,
} from '@/domain';
import { schema } from '@/domain/core/common/schema';
import { ContactFields, NameFields, TaxFields } from '@/features/current-accounts/account-fields';
import { ACCOUNT_CURRENCIES, accounts, type CurrentAccount } from '@/features/current-accounts/accounts-api';
import {
  type CustomField,
  CustomFieldInputs,
  type CustomValue,
  useCustomFields,
  valuesOf,
} from '@/features/current-accounts/custom-fields';
import {
  Badge,
  ChoiceField,
  DecimalField,
  FormScreen,
  Panel,
  PickerField,
  QueryScreen,
  SectionTitle,
  TagField,
  TextField,
  useEditForm,
} from '@/ui';

export default function EditCurrentAccountScreen() {
  const { id } = useLocalSearchParams<{ id: string }>();
  const query = combineQueries({
    account: useQuery(accounts.get(id), { fresh: true }),
    groups: useAccountGroups(),
    terms: usePaymentTerms(),
    branches: useBranches(),
    tags: useAccountTags(),
    customFields: useCustomFields(),
  });
  return (
    <QueryScreen query={query} ownScreen={false} errorTitle="Yüklenemedi">
      {(data) => <EditForm {...data} />}
    </QueryScreen>
  );
}

const toValues = (account: CurrentAccount) => ({
  kind: account.kind,
  type: account.type,
  status: account.status,
  name: account.name,
  legalName: account.legalName ?? '',
  taxIdentifier: account.taxIdentifier ?? '',
  taxOffice: account.taxOffice ?? '',
  phone: account.phone ?? '',
  email: account.email ?? '',
  website: account.website ?? '',
  iban: account.iban ?? '',
  groupId: account.groupId ?? '',
  paymentTermId: account.paymentTermId ?? '',
  branchId: account.branchId ?? '',
  salesRepId: account.salesRepId ?? '',
  currency: account.currency,
  riskLimit: account.riskLimit ?? '',
  priceLevel: String(account.priceLevel ?? 1),
  tagIds: account.tags.map(({ id }) => id),
});

const changesSchema = schema(() =>
  updateCurrentAccountRequestSchema.extend({ status: currentAccountStatusSchema.optional() }),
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

function EditForm({ account, groups, terms, branches, tags, customFields }: EditFormProps) {
  const { id } = account;
  const { can } = usePermissions();
  const users = useQuery(cards.options.users(), { enabled: can(Permission.USER_VIEW) });
  const levels = usePriceLevelNames();
  const [entered, setEntered] = useState<CustomValue[]>([]);

  const form = useEditForm({
    record: account,
    toValues,
    reload: () => accounts.get(id).fetch({ fresh: true }),
    schema: changesSchema,
    validate: ({ name }) => ({ name: !name.trim() && 'Ad/Ticari Unvan zorunludur.' }),
    choices: {
      groupId: toOptions(groups, nameOf),
      paymentTermId: toOptions(terms, nameOf),
      branchId: toOptions(branches, nameOf),
      salesRepId: toOptions(users.data, ({ firstName, lastName }) => `${firstName} ${lastName}`),
    },
    toRequest: (values) => ({ ...values, riskLimit: values.riskLimit || null }),
    async submit({ version, status, ...changes }, { hold }) {
      if (Object.keys(changes).length > 0) hold(await accounts.update(id, { ...changes, version }));
      if (status) {
        await accounts.setStatus({ accountIds: [id], status });
        hold({ status });
      }
      if (entered.length > 0) await accounts.setCustomFields(id, entered);
    },
    invalidate: [ACCOUNT_KEYS],
    fallback: 'Cari hesap güncellenemedi.',
  });
  const stored = valuesOf(customFields, form.record.customFields);

  return (
    <FormScreen
      form={{ ...form, dirty: form.dirty || entered.length > 0 }}
      backTo={`/current-accounts/${id}`}
      cancelLabel="Vazgeç"
      conflictTexts={{
        drop: 'Güncel Kaydı Yükle',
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
        <PickerField label="Cari Grubu" {...unchosen} {...form.choice('groupId')} />
        <PickerField label="Ödeme Koşulu" {...unchosen} {...form.choice('paymentTermId')} />
        <PickerField label="Şube" {...unchosen} {...form.choice('branchId')} />
        {users.data && <PickerField label="Satış Temsilcisi" {...unchosen} {...form.choice('salesRepId')} />}
        <ChoiceField label="Para Birimi" labels={ACCOUNT_CURRENCIES} {...form.field('currency')} />
        <DecimalField label="Risk Limiti" {...form.field('riskLimit')} />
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
            values={valuesOf(customFields, [...entered, ...form.record.customFields])}
            onChange={(values) =>
              setEntered(values.filter(({ value }, index) => value !== stored[index]?.value))
            }
          />
        </Panel>
      )}
      <Badge label={`Sürüm: ${form.record.version}`} />
    </FormScreen>
  );
}
