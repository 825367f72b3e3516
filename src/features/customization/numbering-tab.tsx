/*
 * Sets the prefix and the number of digits for the codes of new records, for one record type per
 * panel. Those without the permission get a list of the next numbers instead. Every panel has its
 * own form and save, so saving one leaves the input in the others alone. `nextNumber` serves both
 * views, computing from stored settings in the list and from unsaved input in a panel.
 */
import { entryOf, Permission, usePermissions, useQuery } from '@/data';
import { type DocumentNumberingSetting, updateDocumentNumberingRequestSchema } from '@/domain';
import {
  CodeField,
  FieldRow,
  FormPanel,
  FormPanels,
  KeyValues,
  Muted,
  Panel,
  PickerField,
  QueryScreen,
  useEditForm,
} from '@/ui';
import { customization, type NumberingSetting } from './customization-api';
import type { TabProps } from './customization-tab';

export function NumberingTab({ head }: TabProps) {
  const mayChange = usePermissions().can(Permission.SETTINGS_UPDATE);
  return (
    <QueryScreen query={useQuery(customization.numbering.list(), { fresh: true })} head={head}>
      {(settings) => (
        <FormPanels>
          <Muted>
            Değişiklik yalnızca bundan sonra oluşturulan kayıtlara uygulanır; mevcut kodlar değişmez ve sıra
            numarası kaldığı yerden devam eder.
          </Muted>
          {mayChange ? (
            settings.map((setting) => <NumberingPanel key={setting.id} setting={setting} />)
          ) : (
            <Panel>
              <KeyValues
                values={Object.fromEntries(settings.map((setting) => [setting.label, nextNumber(setting)]))}
              />
            </Panel>
          )}
        </FormPanels>
      )}
    </QueryScreen>
  );
}

/**
 * The picker works with text, so the digit counts are kept as strings.
 */
const DIGITS = [3, 4, 5, 6, 7, 8, 9, 10].map((digits) => ({
  value: String(digits),
  label: `${digits} hane`,
}));

function NumberingPanel({ setting }: { setting: NumberingSetting }) {
  const form = useEditForm({
    record: setting,
    query: entryOf(customization.numbering.list(), setting.id),
    initialValues: { prefix: '', padding: '' },
    // Turns the stored number into the text that `DIGITS` offers: 5 becomes '5'.
    toValues: ({ prefix, padding }) => ({ prefix, padding: String(padding) }),
    choices: { padding: DIGITS },
    schema: updateDocumentNumberingRequestSchema,
    submit: (request) => customization.numbering.update(setting.id, request),
    fallback: 'Kaydedilemedi.',
  });
  const { prefix, padding } = form.values;
  // Looks at the first character only, as the field has already dropped characters that are not
  // allowed. A lone '-' passes that filter but fails here, and so does an empty prefix.
  const isValid = /^[A-Z0-9]/.test(prefix);
  return (
    <FormPanel
      title={setting.label}
      form={form}
      saveLabel="Kaydet"
      secondary
      outcome={`Sıradaki numara: ${nextNumber({ ...setting, prefix, padding: Number(padding) })}`}
      canSave={form.dirty && isValid}
    >
      <FieldRow>
        <CodeField
          label="Önek"
          maxLength={12}
          value={prefix}
          onChange={(typed) => form.setValues({ prefix: typed.toUpperCase().replace(/[^A-Z0-9/-]/g, '') })}
          error={isValid ? form.errorOf('prefix') : 'Önek harf/rakamla başlamalı; en fazla 12 karakter.'}
        />
        <PickerField label="Hane" {...form.choice('padding')} />
      </FieldRow>
    </FormPanel>
  );
}

/**
 * The current value is the last one used, so one is added: prefix 'A', padding 5 and current value
 * 41 give A00042. Padding only fills up and never cuts, so 1234 with padding 3 gives 1235.
 */
const nextNumber = ({ prefix, padding, currentValue }: DocumentNumberingSetting) =>
  prefix + String(currentValue + 1).padStart(padding, '0');
