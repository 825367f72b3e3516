import { payrollRunRequestSchema } from '@/domain';
import { InlineForm, Panel, TextField, useForm, useToday } from '@/ui';
import { payroll } from './payroll-api';

/** Works out the pay of a month, as a rule of the one that runs. */
export function CalculateRun({ onDone }: { onDone: (id: string) => void }) {
  const form = useForm({
    initialValues: { period: useToday('utc').slice(0, 7) },
    schema: payrollRunRequestSchema,
    // Digits are enough, as in a field for a day.
    toRequest: ({ period }) => ({ period: period.replace(/^(\d{4})(\d{2})$/, '$1-$2') }),
    submit: payroll.calculate,
    success: 'Bordro hesaplandı.',
    fallback: 'Hesaplanamadı.',
  });
  return (
    <Panel>
      <InlineForm form={form} saveLabel="Bordroyu hesapla" onSaved={({ id }) => onDone(id)}>
        <TextField
          label="Dönem (YYYY-AA)"
          keyboardType="numbers-and-punctuation"
          maxLength={7}
          {...form.field('period')}
        />
      </InlineForm>
    </Panel>
  );
}
