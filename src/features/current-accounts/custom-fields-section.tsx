import { ACCOUNT_KEYS } from '@/data';
import { setCurrentAccountCustomFieldsRequestSchema } from '@/domain';
import { FieldMessage, FormPanel, QueryView, useForm } from '@/ui';
import { accounts, type CurrentAccount } from './accounts-api';
import {
  type CustomField,
  CustomFieldInputs,
  type CustomValue,
  useCustomFields,
  valuesOf,
} from './custom-fields';

/** What an account has in the fields that the company added. */
export function CustomFieldsSection({ account }: { account: CurrentAccount }) {
  return (
    <QueryView
      query={useCustomFields()}
      empty={{
        title: 'Henüz özel alan tanımlanmamış',
        description: 'Şirket ayarlarından bu cari hesap türü için özel alan tanımlayabilirsiniz.',
      }}
    >
      {(fields) => <CustomFieldsForm account={account} fields={fields} />}
    </QueryView>
  );
}

type CustomFieldsFormProps = { account: CurrentAccount; fields: readonly CustomField[] };

function CustomFieldsForm({ account, fields }: CustomFieldsFormProps) {
  const form = useForm({
    initialValues: { customFields: valuesOf(fields, account.customFields) },
    schema: setCurrentAccountCustomFieldsRequestSchema,
    toRequest: ({ customFields }) => customFields,
    validate: ({ customFields }) => ({ customFields: missingOf(fields, customFields) }),
    submit: (request) => accounts.setCustomFields(account.id, request),
    invalidate: [ACCOUNT_KEYS],
    success: 'Özel alanlar kaydedildi.',
    fallback: 'Kaydedilemedi.',
  });

  const { value, onChange, error } = form.field('customFields');
  return (
    <FormPanel title="Özel Alanlar" form={form} saveLabel="Kaydet">
      <CustomFieldInputs fields={fields} values={value} onChange={onChange} />
      <FieldMessage error={error} />
    </FormPanel>
  );
}

/** Names the first field that the company requires and that holds nothing. */
function missingOf(fields: readonly CustomField[], values: readonly CustomValue[]) {
  const missing = fields.find(({ isRequired }, index) => isRequired && values[index]?.value === null);
  return missing && `"${missing.label}" alanı zorunludur.`;
}
