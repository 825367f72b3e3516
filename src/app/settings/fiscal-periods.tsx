/*
 * Lists the fiscal periods, adds new ones and closes open ones. Creating and closing hang on
 * separate permissions, and no edit or deletion is passed to the list. Closing goes through a
 * confirmation held by the card itself, while a new period is checked in its sheet before it is
 * submitted.
 */
import { useState } from 'react';
import { Permission, usePermissions, useQuery } from '@/data';
import { createFiscalPeriodRequestSchema } from '@/domain';
import { type FiscalPeriod, fiscalPeriods } from '@/features/settings/company-api';
import {
  BAD_DATE,
  ConfirmAction,
  CrudScreen,
  DateField,
  date,
  ENDS_TOO_EARLY,
  FormSheet,
  isIsoDate,
  RecordCard,
  StatusBadge,
  TextField,
  useForm,
} from '@/ui';

export default function FiscalPeriodsScreen() {
  const { can } = usePermissions();
  return (
    <CrudScreen
      query={useQuery(fiscalPeriods.list())}
      empty={{ title: 'Mali dönem yok' }}
      addLabel={can(Permission.FISCAL_PERIOD_CREATE) && 'Ekle'}
      sheet={(_, onClose) => <NewPeriodSheet onClose={onClose} />}
      testID="fiscal-periods"
    >
      {(period) => <PeriodCard period={period} mayClose={can(Permission.FISCAL_PERIOD_CLOSE)} />}
    </CrudScreen>
  );
}

type PeriodCardProps = { period: FiscalPeriod; mayClose: boolean };

function PeriodCard({ period: { id, name, startDate, endDate, status }, mayClose }: PeriodCardProps) {
  // Kept per card, so opening the confirmation of one period leaves the others alone.
  const [isClosing, setClosing] = useState(false);
  // Any status other than OPEN is shown as closed and gets no close action, even for a user who
  // may close periods.
  const isOpen = status === 'OPEN';
  return (
    <>
      <RecordCard
        title={name}
        badge={<StatusBadge label={isOpen ? 'Açık' : 'Kapalı'} tone={isOpen ? 'success' : 'neutral'} />}
        lines={[`${date(startDate)} – ${date(endDate)}`]}
        actions={[isOpen && mayClose && { label: 'Kapat', onPress: () => setClosing(true) }]}
      />
      <ConfirmAction
        visible={isClosing}
        title={`${name} dönemi kapatılsın mı?`}
        description={`${date(startDate)} – ${date(endDate)} tarihlerine artık kayıt girilemez, bu tarihlerdeki kayıtlar değiştirilemez. Kapatılan dönem yeniden açılamaz.`}
        confirmLabel="Dönemi kapat"
        destructive
        action={() => fiscalPeriods.close(id)}
        fallback="Dönem kapatılamadı."
        onClose={() => setClosing(false)}
      />
    </>
  );
}

const NOTHING_ENTERED = { name: '', startDate: '', endDate: '' };

function NewPeriodSheet({ onClose }: { onClose: () => void }) {
  const form = useForm({
    initialValues: NOTHING_ENTERED,
    schema: createFiscalPeriodRequestSchema,
    // Dates in the form YYYY-MM-DD sort as text in calendar order, so plain string comparison is
    // enough. A start of 2027-01-01 with an end of 2026-12-31 puts the error on the end date;
    // equal dates pass, which allows a period of one day.
    validate(values) {
      const { startDate, endDate } = values;
      // Stops at the first blank field in this order, so just one field is marked at a time and
      // the date checks below run only once all three are filled. Spaces alone count as blank.
      const missing = (['name', 'startDate', 'endDate'] as const).find((name) => !values[name].trim());
      if (missing) return { [missing]: 'Ad ve tarihler zorunlu (YYYY-MM-DD).' };
      return {
        startDate: !isIsoDate(startDate) && BAD_DATE,
        endDate: isIsoDate(endDate) ? startDate > endDate && ENDS_TOO_EARLY : BAD_DATE,
      };
    },
    submit: fiscalPeriods.create,
    fallback: 'Mali dönem oluşturulamadı.',
  });
  return (
    <FormSheet title="Yeni mali dönem" form={form} saveLabel="Ekle" onClose={onClose}>
      <TextField label="Ad" required placeholder="2027" {...form.field('name')} />
      <DateField label="Başlangıç (YYYY-MM-DD)" required {...form.field('startDate')} />
      <DateField label="Bitiş (YYYY-MM-DD)" required {...form.field('endDate')} />
    </FormSheet>
  );
}
