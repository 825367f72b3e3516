import { payrollRunRequestSchema } from '@/domain';
import { InlineForm, Panel, PeriodStepper, useForm, useToday } from '@/ui';
import { payroll } from './payroll-api';

/** Works out the pay of a month, as a rule of the one that runs. */
export function CalculateRun({ onDone }: { onDone: (id: string) => void }) {
  const form = useForm({
    initialValues: { period: useToday('utc').slice(0, 7) },
    schema: payrollRunRequestSchema,
    submit: payroll.calculate,
    success: 'Bordro hesaplandı.',
    fallback: 'Hesaplanamadı.',
  });
  return (
    <Panel>
      <InlineForm form={form} saveLabel="Bordroyu hesapla" onSaved={({ id }) => onDone(id)}>
        <PeriodStepper {...form.field('period')} />
      </InlineForm>
    </Panel>
  );
}
