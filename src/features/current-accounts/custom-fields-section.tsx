/*
 * Shows an account's values in the company-defined fields: as a form for users who may update
 * accounts, and as plain label and value pairs for everyone else. The field definitions are
 * queried first, and both variants are built from them together with the values stored on the
 * account. Saving compares the typed values with the stored ones and sends the difference.
 */
import { type CustomField, customFields, Permission, usePermissions, useQuery } from '@/data';
import { setCurrentAccountCustomFieldsRequestSchema } from '@/domain';
import { changedFields } from '@/lib';
import { FormPanel, KeyValues, Panel, QueryView, useForm } from '@/ui';
import { accounts, type CurrentAccount } from './accounts-api';
import {
  CustomFieldInputs,
  type CustomValues,
  customFieldErrors,
  customTextsOf,
  customValuesOf,
  toCustomFieldsRequest,
} from './custom-fields';

/** What an account has in the fields that the company added. */
export function CustomFieldsSection({ account }: { account: CurrentAccount }) {
  const mayChange = usePermissions().can(Permission.CURRENT_ACCOUNT_UPDATE);
  return (
    <QueryView
      query={useQuery(customFields.list('CURRENT_ACCOUNT'))}
      empty={{
        title: 'Henüz özel alan tanımlanmamış',
        description: 'Şirket ayarlarından bu cari hesap türü için özel alan tanımlayabilirsiniz.',
      }}
    >
      {(fields) =>
        mayChange ? (
          <CustomFieldsForm account={account} fields={fields} />
        ) : (
          <Panel>
            <KeyValues values={customTextsOf(fields, account.customFields)} />
          </Panel>
        )
      }
    </QueryView>
  );
}

type CustomFieldsFormProps = { account: CurrentAccount; fields: readonly CustomField[] };

function CustomFieldsForm({ account, fields }: CustomFieldsFormProps) {
  // A field without a stored value starts as null, or as false when it is a BOOLEAN, so a required
  // switch never counts as missing.
  const stored = customValuesOf(fields, account.customFields);
  const form = useForm({
    initialValues: stored,
    schema: setCurrentAccountCustomFieldsRequestSchema,
    // Fields that are undefined after the comparison are skipped, while a cleared input is null
    // and is still sent.
    toRequest: (values) => toCustomFieldsRequest(fields, changedFields<CustomValues>(stored, values)),
    // The order of the spreads matters: customFieldErrors has an entry for each field, false when
    // its value is fine, and would overwrite the message of an empty required field if it came
    // last.
    validate: (values) => ({ ...customFieldErrors(fields, values), ...missingFields(fields, values) }),
    submit: (request) => accounts.setCustomFields(account.id, request),
    success: 'Özel alanlar kaydedildi.',
    fallback: 'Kaydedilemedi.',
  });
  return (
    <FormPanel title="Özel Alanlar" form={form} saveLabel="Kaydet">
      <CustomFieldInputs fields={fields} field={form.field} />
    </FormPanel>
  );
}

/** The company asks for these, and they hold nothing. */
const missingFields = (fields: readonly CustomField[], values: CustomValues) =>
  Object.fromEntries(
    fields
      .filter(({ id, isRequired }) => isRequired && values[id] === null)
      .map(({ id, label }) => [id, `"${label}" alanı zorunludur.`]),
  );
