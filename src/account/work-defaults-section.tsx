/*
 * Lets the user choose the warehouse, cash account, payment days and price level that new work in
 * the selected company starts with. The stored defaults become field texts in `toValues`, and
 * `toRequest` turns the texts back before `setDefaults` stores them. Warehouses and cash accounts
 * are queried only with the matching permission, and only active ones are offered.
 */
import {
  finance,
  inventory,
  Permission,
  toOptions,
  usePermissions,
  usePriceLevelNames,
  useQuery,
  useWorkPrefs,
} from '@/data';
import type { WorkDefaults } from '@/domain';
import {
  BAD_NUMBER,
  Button,
  DecimalField,
  Muted,
  NOT_A_NUMBER,
  Notice,
  Panel,
  PickerField,
  SectionTitle,
  useForm,
  useFormGuard,
} from '@/ui';
import { uncheckedSchema } from './account-api';

/**
 * `as const` lets the search in `toRequest` yield 1, 2 or 3 in place of any number.
 */
const PRICE_LEVELS = [1, 2, 3] as const;
const MAX_PAYMENT_DAYS = 365;

/** The defaults as the fields hold them; empty is none. */
const toValues = ({ warehouseId = '', cashAccountId = '', paymentDays, priceLevel }: WorkDefaults) => ({
  warehouseId,
  cashAccountId,
  paymentDays: String(paymentDays ?? ''),
  priceLevel: String(priceLevel ?? ''),
});

/**
 * Whole days within 0 and the maximum: "12.6" gives 13, "-5" gives 0 and "400" gives 365. Empty
 * stays undefined, which is not the same as 0 days. A text that is no number would pass through as
 * NaN, so `validate` has to catch it first.
 */
const toPaymentDays = (days: string) =>
  days === '' ? undefined : Math.min(Math.max(Math.round(Number(days)), 0), MAX_PAYMENT_DAYS);

const isActive = (record: { isActive: boolean }) => record.isActive;

/** What the user's new documents and transactions start with in the selected company. */
export function WorkDefaultsSection() {
  const { defaults, setDefaults } = useWorkPrefs();
  const { can, canAny } = usePermissions();
  // What the user may not see stays as it is stored: a list that is absent drops nothing.
  const warehouses = useQuery(inventory.warehouses.list(), { enabled: can(Permission.WAREHOUSE_VIEW) });
  // Either of the two cash permissions is enough to fill the list.
  const cash = useQuery(finance.cash.summary(), {
    enabled: canAny([Permission.CASH_VIEW, Permission.CASH_TRANSACT]),
  });
  const levelNames = usePriceLevelNames();
  // Names count from 0 and levels from 1, so level 1 reads `levelNames[0]`; where a name is
  // absent, the label falls back to "Fiyat 1".
  const form = useForm({
    initialValues: toValues(defaults),
    choices: {
      warehouseId: toOptions(warehouses.data?.filter(isActive), ({ name }) => name),
      cashAccountId: toOptions(
        cash.data?.accounts.filter(isActive),
        ({ name, currency }) => `${name} (${currency})`,
      ),
      priceLevel: PRICE_LEVELS.map((level) => ({
        value: String(level),
        label: levelNames[level - 1] ?? `Fiyat ${level}`,
      })),
    },
    schema: uncheckedSchema<WorkDefaults>(),
    // Gives the message when the field holds the marker for unreadable input, and false when there
    // is nothing to report.
    validate: ({ paymentDays }) => ({ paymentDays: paymentDays === NOT_A_NUMBER && BAD_NUMBER }),
    // The way back from `toValues`: an empty text becomes undefined, which means no default. A
    // stored 0 for the days survives both ways, because `toValues` replaces only null and
    // undefined. An empty price level matches none of the levels, so the search gives undefined
    // too.
    toRequest: ({ warehouseId, cashAccountId, paymentDays, priceLevel }) => ({
      warehouseId: warehouseId || undefined,
      cashAccountId: cashAccountId || undefined,
      paymentDays: toPaymentDays(paymentDays),
      priceLevel: PRICE_LEVELS.find((level) => String(level) === priceLevel),
    }),
    submit: setDefaults,
    // The fields then show what is stored, such as the most days that there may be.
    clearOnSave: true,
    pending: 'Tercih kaydediliyor',
    success: 'Varsayılanlar kaydedildi.',
    fallback: 'Kaydedilemedi.',
  });
  useFormGuard(form);

  // The placeholders tell the user what applies while a field is empty, so they should change
  // together with that behaviour.
  return (
    <>
      <SectionTitle>Varsayılanlarım (bu şirket)</SectionTitle>
      <Muted>
        Yeni belgede depo, tahsilatta kasa, faturada vade ve fiyat seviyesi bunlarla önceden seçilir; web ve
        masaüstünde de geçerlidir.
      </Muted>
      <Panel>
        <PickerField
          label="Varsayılan depo"
          allowClear
          placeholder="Ana depo"
          source={warehouses}
          {...form.choice('warehouseId')}
        />
        <PickerField
          label="Varsayılan kasa / banka"
          allowClear
          placeholder="İlk kasa"
          source={cash}
          {...form.choice('cashAccountId')}
        />
        <DecimalField
          label="Fatura vadesi (gün)"
          keyboardType="number-pad"
          placeholder="Carinin vadesi"
          signed
          {...form.field('paymentDays')}
        />
        <PickerField
          label="Satış fiyat seviyesi"
          allowClear
          placeholder="Carinin seviyesi"
          {...form.choice('priceLevel')}
        />
        {form.error && <Notice tone="error">{form.error}</Notice>}
        <Button
          label="Varsayılanları kaydet"
          variant="secondary"
          loading={form.busy}
          onPress={form.save}
          testID="defaults-save"
        />
      </Panel>
    </>
  );
}
