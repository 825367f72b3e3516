/*
 * Shows the latest exchange rates and the recent history of one currency, and lets those with the
 * right permission add to them. Rates come in by two ways: the TCMB bulletin, fetched with the
 * button in the footer, and the form for typing one by hand. Both depend on `mayEdit`, while the
 * two lists are shown without it. Each list has its own query, and pulling down refreshes both.
 */
import { useState } from 'react';
import { type CurrencyRate, finance, Permission, usePermissions, useQuery } from '@/data';
import { TRACKED_CURRENCIES, upsertCurrencyRateRequestSchema } from '@/domain';
import { currencyRates } from '@/features/finance/currency-api';
import { useEntryDay, useNewDay } from '@/features/finance/use-entry-day';
import {
  Button,
  DateField,
  date,
  FieldRow,
  FormPanel,
  isIsoDate,
  joinTexts,
  Muted,
  Panel,
  PickerField,
  pullToRefresh,
  QueryView,
  qty,
  RateField,
  ReportRow,
  Screen,
  SectionTitle,
  useAction,
  useForm,
  useToday,
} from '@/ui';

const CURRENCIES = TRACKED_CURRENCIES.map((code) => ({ value: code, label: code }));

export default function CurrencyRatesScreen() {
  const { canAny } = usePermissions();
  // Any one of these permissions is enough.
  const mayEdit = canAny([Permission.CASH_MANAGE, Permission.ACCOUNTING_MANAGE, Permission.SETTINGS_UPDATE]);
  // Chooses the currency of the history only; the form below keeps its own, so typing a EUR rate
  // does not move the history away from USD.
  const [currency, setCurrency] = useState<string>('USD');
  const latest = useQuery(currencyRates.latest());
  const history = useQuery(finance.rates({ currency }));
  const { busy, run } = useAction();

  // The fetch itself is handed to `run`, not called here, so `run` decides when it starts. The
  // button shows as loading as long as `busy` is not null.
  const fetchBulletin = () =>
    run('tcmb', currencyRates.fetchTcmb, {
      success: ({ bulletinDate, saved }) =>
        `${date(bulletinDate)} tarihli TCMB bülteninden ${saved} kur kaydedildi.`,
      fallback: 'TCMB kurları alınamadı.',
    });
  return (
    <Screen
      {...pullToRefresh(latest, history)}
      footer={mayEdit && <Button label="TCMB kurlarını al" loading={busy !== null} onPress={fetchBulletin} />}
      testID="currency-rates"
    >
      <SectionTitle>Güncel kurlar</SectionTitle>
      <QueryView
        query={latest}
        empty={{ title: 'Henüz kur yok', description: 'TCMB kurlarını alın veya elle girin.' }}
      >
        {(rates) => (
          <Panel>
            {rates.map((rate) => (
              <ReportRow
                key={rate.currency}
                title={rate.currency}
                subtitle={joinTexts(date(rate.rateDate), isPublished(rate) ? 'TCMB' : 'elle')}
                values={valuesOf(rate)}
                strong
              />
            ))}
          </Panel>
        )}
      </QueryView>
      {mayEdit && <RateForm />}
      <SectionTitle>Kur geçmişi (son 30 gün)</SectionTitle>
      <PickerField label="Döviz" options={CURRENCIES} value={currency} onChange={setCurrency} />
      <QueryView query={history}>
        {(rates) => (
          <Panel>
            {rates.length === 0 && <Muted>Kayıt yok.</Muted>}
            {rates.map((rate) => (
              <ReportRow
                key={rate.id}
                title={date(rate.rateDate)}
                subtitle={isPublished(rate) ? 'TCMB' : 'Elle'}
                values={valuesOf(rate)}
              />
            ))}
          </Panel>
        )}
      </QueryView>
    </Screen>
  );
}

/**
 * Any other source is shown as entered by hand.
 */
const isPublished = ({ source }: CurrencyRate) => source === 'TCMB';

/**
 * `as const` makes each entry a fixed pair of label and text, where a plain array would lose its
 * length in the type.
 */
const valuesOf = ({ buying, selling }: CurrencyRate) =>
  [
    ['Alış', qty(buying)],
    ['Satış', qty(selling)],
  ] as const;

function RateForm() {
  const { day, keepDay, renewDay } = useEntryDay();
  // Together with `day` this sets the initial values, so that after a EUR rate is saved the next
  // one starts at EUR and on the same day.
  const [lastCurrency, setLastCurrency] = useState('USD');
  const form = useForm({
    initialValues: { rateDate: day, currency: lastCurrency, buying: '', selling: '' },
    schema: upsertCurrencyRateRequestSchema,
    // The save has to come first: if it fails, the lines after it do not run, and the remembered
    // day and currency stay as they were. The returned rate is what the success message takes its
    // currency from.
    async submit(rate) {
      await currencyRates.save(rate);
      keepDay(rate.rateDate);
      setLastCurrency(rate.currency);
      return rate;
    },
    clearOnSave: true,
    success: ({ currency }) => `${currency} kuru kaydedildi.`,
    fallback: 'Kur kaydedilemedi.',
  });
  useNewDay(form, renewDay);
  const { buying, selling, rateDate } = form.values;
  const today = useToday();
  // The date is checked for completeness first, because half-typed text would compare as well: "9"
  // sorts after any year that begins with 2. Today does not count as ahead. A later date only
  // brings a hint and does not block saving.
  const isAhead = isIsoDate(rateDate) && rateDate > today;
  // Saving waits until something is typed in both rate fields; whether it is a valid rate is for
  // the schema to judge.
  return (
    <FormPanel
      title="Elle kur girişi"
      form={form}
      saveLabel="Kuru kaydet"
      canSave={buying !== '' && selling !== ''}
    >
      <FieldRow>
        <DateField
          label="Tarih"
          required
          hint={isAhead ? 'Bu kur o gün gelince geçerli olur.' : undefined}
          {...form.field('rateDate')}
        />
        <PickerField label="Döviz" options={CURRENCIES} {...form.field('currency')} />
      </FieldRow>
      <RateField label="Alış (1 birim = ? TL)" required {...form.field('buying')} />
      <RateField label="Satış" required {...form.field('selling')} />
      <Muted>Elle girilen kur, aynı gün için TCMB kurunun üzerine yazılmaz.</Muted>
    </FormPanel>
  );
}
