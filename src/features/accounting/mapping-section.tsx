/*
 * Edits the account codes that the integration uses, along with the switch for perpetual
 * inventory. The outer component loads the settings, and the form is drawn once they are there.
 * Inside the form the codes lie flat beside the switch; the request nests them under `mapping`
 * again, and errors are looked up by that nested path.
 */
import { useQuery } from '@/data';
import {
  ACCOUNTING_MAPPING_KEYS,
  ACCOUNTING_MAPPING_LABELS,
  type AccountingMappingKey,
  type UpdateAccountingSettingsRequest,
} from '@/domain';
import { z } from '@/domain/core/common/zod';
import {
  DigitsField,
  FoldedFields,
  FormPanel,
  joinTexts,
  Muted,
  Notice,
  QueryView,
  Toggle,
  useEditForm,
} from '@/ui';
import { accountingApi } from './accounting-api';

const title = 'Hesap eşlemesi';

/** Which accounts the integration posts to. */
export function MappingSection() {
  const settings = useQuery(accountingApi.settings(), { fresh: true });
  return (
    <QueryView query={settings} errorTitle={title}>
      {(saved) => <MappingForm settings={saved} />}
    </QueryView>
  );
}

function MappingForm({ settings }: { settings: UpdateAccountingSettingsRequest }) {
  // The accounts merely add names to the labels, so the form works with an empty list while they
  // load.
  const { data: accounts = [] } = useQuery(accountingApi.accounts());
  // Lifts each code to the top level, so that form.field can take a mapping key as it is. Both the
  // initial values and toValues use it, which keeps the two in one shape.
  const valuesOf = ({ mapping, perpetualInventory }: UpdateAccountingSettingsRequest) => ({
    ...mapping,
    perpetualInventory,
  });
  const form = useEditForm({
    record: settings,
    query: accountingApi.settings(),
    initialValues: valuesOf(settings),
    toValues: valuesOf,
    // Undoes valuesOf: whatever is left beside perpetualInventory becomes the mapping. A further
    // setting added to valuesOf has to be taken out here too, or it would be sent as an account
    // code.
    toRequest: ({ perpetualInventory, ...mapping }) => ({ mapping, perpetualInventory }),
    // Which codes will do is for the service to say.
    schema: z.custom<UpdateAccountingSettingsRequest>(),
    submit: accountingApi.saveSettings,
    success: 'Hesap eşlemesi kaydedildi.',
    fallback: 'Kaydedilemedi.',
  });
  const errorOf = (key: AccountingMappingKey) => form.errorOf(`mapping.${key}`);
  // The keys with an error, used twice: for the folded group and for the notices at the end.
  const refused = ACCOUNTING_MAPPING_KEYS.filter(errorOf);
  // A code that matches no account gives undefined, and the label then goes without a name.
  const nameOf = (code: string) => accounts.find((account) => account.code === code)?.name;
  return (
    <FormPanel title={title} form={form} saveLabel="Eşlemeyi kaydet">
      <Muted>
        Entegrasyonun kullandığı Tekdüzen ana hesapları (3 haneli). Varsayılanlar çoğu işletmeye uygundur.
      </Muted>
      <FoldedFields
        title="Ana hesaplar"
        holds={joinTexts(...ACCOUNTING_MAPPING_KEYS.slice(0, 8).map((key) => form.values[key]), '…')}
        errors={refused.map(errorOf)}
      >
        {ACCOUNTING_MAPPING_KEYS.map((key) => {
          // The error isn't taken from the field, whose flat key differs from the path the error
          // is filed under.
          const { value, onChange } = form.field(key);
          const name = nameOf(value);
          return (
            <DigitsField
              key={key}
              label={ACCOUNTING_MAPPING_LABELS[key] + (name ? ` — ${name}` : '')}
              maxDigits={3}
              value={value}
              onChange={onChange}
              error={errorOf(key)}
            />
          );
        })}
      </FoldedFields>
      <Toggle
        label="Sürekli envanter: her satışta satılan malın maliyetini (621 / 153) fişle"
        {...form.field('perpetualInventory')}
      />
      {/* Their fields may lie far above the button. */}
      {refused.map((key) => (
        <Notice key={key} tone="error">{`${ACCOUNTING_MAPPING_LABELS[key]}: ${errorOf(key)}`}</Notice>
      ))}
    </FormPanel>
  );
}
