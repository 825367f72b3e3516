import { Permission, usePermissions, useQuery } from '@/data';
import { createFiscalPeriodRequestSchema } from '@/domain';
import { type FiscalPeriod, fiscalPeriods } from '@/features/settings/company-api';
import {
  CrudScreen,
  DateField,
  date,
  FormSheet,
  RecordCard,
  StatusBadge,
  TextField,
  useAction,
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
  const { busy, run } = useAction();
  const isOpen = status === 'OPEN';
  const close = () =>
    run('close', () => fiscalPeriods.close(id), {
      fallback: 'Dönem kapatılamadı.',
    });
  return (
    <RecordCard
      title={name}
      badge={<StatusBadge label={isOpen ? 'Açık' : 'Kapalı'} tone={isOpen ? 'success' : 'neutral'} />}
      lines={[`${date(startDate)} – ${date(endDate)}`]}
      actions={[isOpen && mayClose && { label: 'Kapat', busy: busy !== null, onPress: close }]}
    />
  );
}

const NOTHING_ENTERED = { name: '', startDate: '', endDate: '' };

function NewPeriodSheet({ onClose }: { onClose: () => void }) {
  const form = useForm({
    initialValues: NOTHING_ENTERED,
    schema: createFiscalPeriodRequestSchema,
    validate(values) {
      const missing = (['name', 'startDate', 'endDate'] as const).find((name) => !values[name].trim());
      return missing ? { [missing]: 'Ad ve tarihler zorunlu.' } : {};
    },
    submit: fiscalPeriods.create,
    fallback: 'Mali dönem oluşturulamadı.',
  });
  return (
    <FormSheet title="Yeni mali dönem" form={form} saveLabel="Ekle" onClose={onClose}>
      <TextField label="Ad" required placeholder="2027" {...form.field('name')} />
      <DateField label="Başlangıç" required {...form.field('startDate')} />
      <DateField label="Bitiş" required {...form.field('endDate')} />
    </FormSheet>
  );
}
