import { useState } from 'react';
import { finance, toOptions, usePriceLevelNames, useQuery, useWarehouses, useWorkPrefs } from '@/data';
import type { WorkDefaults } from '@/domain';
import { changedFields } from '@/lib';
import {
  Button,
  DecimalField,
  Muted,
  NOT_A_NUMBER,
  Panel,
  PickerField,
  type PickerOption,
  SectionTitle,
  showError,
  useAction,
  useUnsavedChangesGuard,
} from '@/ui';

const PRICE_LEVELS = [1, 2, 3] as const;
const MAX_PAYMENT_DAYS = 365;

/** The defaults as the fields hold them; empty is none. */
const toEntry = ({ warehouseId = '', cashAccountId = '', paymentDays, priceLevel }: WorkDefaults) => ({
  warehouseId,
  cashAccountId,
  paymentDays: String(paymentDays ?? ''),
  priceLevel: String(priceLevel ?? ''),
});

/** What the picker no longer offers counts as not chosen, once its options are known. */
const offered = (id: string, options: readonly PickerOption[] | undefined) =>
  !options || options.some(({ value }) => value === id) ? id || undefined : undefined;

const toPaymentDays = (days: string) =>
  days === '' ? undefined : Math.min(Math.max(Math.round(Number(days)), 0), MAX_PAYMENT_DAYS);

const isActive = (record: { isActive: boolean }) => record.isActive;

/** What the user's new documents and transactions start with in the selected company. */
export function WorkDefaultsSection() {
  const { run } = useAction();
  const { defaults, setDefaults } = useWorkPrefs();
  const warehouses = useWarehouses().data?.filter(isActive);
  const cashAccounts = useQuery(finance.cash.summary()).data?.accounts.filter(isActive);
  const levelNames = usePriceLevelNames();
  const [changes, setChanges] = useState<Partial<ReturnType<typeof toEntry>>>({});

  const stored = toEntry(defaults);
  const entry = { ...stored, ...changes };
  const change = (changed: typeof changes) => setChanges({ ...changes, ...changed });
  useUnsavedChangesGuard(Object.keys(changedFields(stored, entry)).length > 0);

  const warehouseOptions = toOptions(warehouses, ({ name }) => name);
  const cashOptions = toOptions(cashAccounts, ({ name, currency }) => `${name} (${currency})`);
  const levelOptions = PRICE_LEVELS.map((level) => ({
    value: String(level),
    label: levelNames[level - 1] ?? `Fiyat ${level}`,
  }));

  const save = () => {
    if (entry.paymentDays === NOT_A_NUMBER) {
      showError('Girilen bilgileri kontrol edin.');
      return;
    }
    const chosen = {
      warehouseId: offered(entry.warehouseId, warehouseOptions),
      cashAccountId: offered(entry.cashAccountId, cashOptions),
      paymentDays: toPaymentDays(entry.paymentDays),
      priceLevel: PRICE_LEVELS.find((level) => String(level) === entry.priceLevel),
    };
    const store = async () => {
      await setDefaults(chosen);
      // What was changed meanwhile waits for the next save.
      setChanges((now) => (now === changes ? {} : now));
    };
    run('work-defaults', store, {
      pending: 'Tercih kaydediliyor',
      success: 'Varsayılanlar kaydedildi.',
      fallback: 'Kaydedilemedi.',
    });
  };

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
          options={warehouseOptions}
          value={entry.warehouseId}
          onChange={(id) => change({ warehouseId: id ?? '' })}
        />
        <PickerField
          label="Varsayılan kasa / banka"
          allowClear
          placeholder="İlk kasa"
          options={cashOptions}
          value={entry.cashAccountId}
          onChange={(id) => change({ cashAccountId: id ?? '' })}
        />
        <DecimalField
          label="Fatura vadesi (gün)"
          keyboardType="number-pad"
          placeholder="Carinin vadesi"
          signed
          value={entry.paymentDays}
          onChange={(paymentDays) => change({ paymentDays })}
        />
        <PickerField
          label="Satış fiyat seviyesi"
          allowClear
          placeholder="Carinin seviyesi"
          options={levelOptions}
          value={entry.priceLevel}
          onChange={(level) => change({ priceLevel: level ?? '' })}
        />
        <Button label="Varsayılanları kaydet" variant="secondary" onPress={save} testID="defaults-save" />
      </Panel>
    </>
  );
}
