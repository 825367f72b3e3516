import { FIELD_VISIT_OUTCOME_LABELS, type FieldVisitOutcome, fieldVisitCompleteSchema } from '@/domain';
import { Button, ChoiceField, FormSheet, Notice, TextField, useForm, useLocalAction } from '@/ui';
import { type FieldVisit, visits } from './visits-api';

type Values = { outcome: FieldVisitOutcome; note: string };
const initialValues: Values = { outcome: 'ORDER', note: '' };

type VisitResultSheetProps = { visit: FieldVisit; onClose: () => void };

/** What came of a visit, or that nobody got there. */
export function VisitResultSheet({ visit, onClose }: VisitResultSheetProps) {
  const missing = useLocalAction();
  const form = useForm({
    initialValues,
    schema: fieldVisitCompleteSchema,
    submit: ({ outcome, note }) =>
      visits.complete(visit, { outcome, note: note || undefined, occurredAt: new Date().toISOString() }),
    canWait: true,
  });

  const markMissed = async () => {
    const note = form.values.note.trim() || undefined;
    const done = await missing.run('missed', () => visits.markMissed(visit.id, { note }).then(() => true));
    if (done) onClose();
  };
  return (
    <FormSheet title={visit.currentAccountName} form={form} onClose={onClose} saveLabel="Tamamla">
      <ChoiceField label="Ziyaret sonucu" labels={FIELD_VISIT_OUTCOME_LABELS} {...form.field('outcome')} />
      <TextField label="Ziyaret notu" multiline maxLength={1000} {...form.field('note')} />
      {visit.status === 'PLANNED' && (
        <Button label="Gidilemedi" variant="secondary" loading={missing.busy !== null} onPress={markMissed} />
      )}
      {missing.error && <Notice tone="error">{missing.error}</Notice>}
    </FormSheet>
  );
}
