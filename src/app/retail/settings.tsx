/*
 * Edits the warehouse, cash account, card account and default customer that retail sales use. The
 * outer screen waits for both the settings and the cash summary, then hands them to the form,
 * which needs the accounts to build its choices. The form turns the settings into flat values for
 * its fields, and turns those back into a request on saving.
 */
import { CurrentAccountField } from '@/business/current-account-field';
import { useWarehouseChoices } from '@/business/use-warehouse-choices';
import {
  type CashAccount,
  combineQueries,
  finance,
  Permission,
  toOptions,
  usePermissions,
  useQuery,
} from '@/data';
import { updateRetailSettingsRequestSchema } from '@/domain';
import { schema } from '@/domain/core/common/schema';
import { type RetailSettings, retail } from '@/features/retail/retail-api';
import { Button, FormScreen, Muted, PickerField, QueryScreen, useEditForm } from '@/ui';

export default function RetailSettingsScreen() {
  // Asked for fresh because the form sends every setting back: starting from stale values could
  // overwrite a newer choice.
  const settings = useQuery(retail.settings(), { fresh: true });
  const cash = useQuery(finance.cash.summary());
  return (
    <QueryScreen query={combineQueries({ settings, cash })} ownScreen={false}>
      {(answers) => <SettingsForm settings={answers.settings} accounts={answers.cash.accounts} />}
    </QueryScreen>
  );
}

/**
 * The three ids are plain strings, where an empty one means nothing is chosen. The customer stays
 * a whole object, or null, and is cut down to its id only in the request.
 */
type Values = Record<'warehouseId' | 'cashAccountId' | 'cardAccountId', string> & {
  defaultCustomer: NonNullable<RetailSettings['defaultCustomer']> | null;
};

const NOTHING_SET: Values = {
  warehouseId: '',
  cashAccountId: '',
  cardAccountId: '',
  defaultCustomer: null,
};

/** The service takes the settings whole: it would forget one that isn't sent. */
const wholeSettingsSchema = schema(() => updateRetailSettingsRequestSchema.required());

const nameOf = ({ name }: { name: string }) => name;

type SettingsFormProps = { settings: RetailSettings; accounts: CashAccount[] };

function SettingsForm({ settings, accounts }: SettingsFormProps) {
  const warehouses = useWarehouseChoices();
  const { can } = usePermissions();
  // The till sells in lira.
  const accountsOf = (kind: CashAccount['kind']) =>
    toOptions(
      accounts.filter((one) => one.isActive && one.kind === kind && one.currency === 'TRY'),
      nameOf,
    );
  const form = useEditForm({
    record: settings,
    query: retail.settings(),
    initialValues: NOTHING_SET,
    // Missing records become empty strings, or null for the customer, so every field has a defined
    // value. Without a card account, for example, `cardAccountId` is ''.
    toValues: ({ warehouse, cashAccount, cardAccount, defaultCustomer }) => ({
      warehouseId: warehouse?.id ?? '',
      cashAccountId: cashAccount?.id ?? '',
      cardAccountId: cardAccount?.id ?? '',
      defaultCustomer: defaultCustomer ?? null,
    }),
    choices: {
      warehouseId: warehouses.options,
      cashAccountId: accountsOf('CASH'),
      cardAccountId: accountsOf('BANK'),
    },
    schema: wholeSettingsSchema,
    // `accounts` here is the rest of the form's values, the three ids, and hides the prop of that
    // name. Values with customer `{ id: 'c1' }` give the same ids plus `defaultCustomerId: 'c1'`;
    // with no customer it is null, yet still present, as the whole settings must be sent.
    toRequest: ({ defaultCustomer, ...accounts }) => ({
      ...accounts,
      defaultCustomerId: defaultCustomer?.id ?? null,
    }),
    submit: retail.saveSettings,
    success: 'Perakende ayarları kaydedildi.',
    fallback: 'Ayarlar kaydedilemedi.',
  });
  // Taken out once because the picker and the button that clears it share this field. The button
  // appears only while there is a customer to remove.
  const customer = form.field('defaultCustomer');
  return (
    <FormScreen form={form} stayOpen>
      <PickerField
        label="Satış deposu"
        required
        disabled={!can(Permission.WAREHOUSE_VIEW)}
        {...form.choice('warehouseId')}
        error={form.errorOf('warehouseId') ?? warehouses.error}
      />
      <PickerField label="Nakit kasası" required {...form.choice('cashAccountId')} />
      <PickerField
        label="Kart / POS bankası (isteğe bağlı)"
        allowClear
        placeholder="Kart kabul edilmez"
        {...form.choice('cardAccountId')}
      />
      <CurrentAccountField
        label="Varsayılan müşteri (boşsa “Perakende Müşteri” oluşturulur)"
        required={false}
        currency="TRY"
        {...customer}
      />
      {customer.value && (
        <Button
          label="Varsayılan müşteriyi kaldır"
          variant="secondary"
          onPress={() => customer.onChange(null)}
        />
      )}
      <Muted>
        Her satış kesinleşmiş satış faturası olarak kaydedilir; stok bu depodan düşer, tahsilat seçilen
        kasaya/bankaya işlenir.
      </Muted>
    </FormScreen>
  );
}
