/*
 * Holds the two sheets that end a visit: one records its outcome with an optional note, the other
 * marks it as missed. Both check their input against a schema and hand it to `visits`. Only the
 * result can wait on the device for a connection.
 */
import {
  FIELD_VISIT_OUTCOME_LABELS,
  type FieldVisitOutcome,
  fieldVisitCompleteSchema,
  fieldVisitMissedSchema,
} from '@/domain';
import { ChoiceField, FormSheet, TextField, useForm } from '@/ui';
import { type FieldVisit, visits } from './visits-api';

type Values = { outcome: FieldVisitOutcome; note: string };
/**
 * An order is preselected, so the sheet can be saved without touching a field.
 */
const initialValues: Values = { outcome: 'ORDER', note: '' };

type VisitSheetProps = { visit: FieldVisit; onClose: () => void };

/** What came of a visit. */
export function VisitResultSheet({ visit, onClose }: VisitSheetProps) {
  const form = useForm({
    initialValues,
    schema: fieldVisitCompleteSchema,
    // An empty note is left out of the request. The time is that of the save, not of a later
    // sending from the queue.
    submit: ({ outcome, note }) =>
      visits.complete(visit, { outcome, note: note || undefined, occurredAt: new Date().toISOString() }),
    canWait: true,
  });
  return (
    <FormSheet title={visit.currentAccountName} form={form} onClose={onClose} saveLabel="Tamamla">
      <ChoiceField label="Ziyaret sonucu" labels={FIELD_VISIT_OUTCOME_LABELS} {...form.field('outcome')} />
      <TextField label="Ziyaret notu" multiline maxLength={1000} {...form.field('note')} />
    </FormSheet>
  );
}

/** That nobody got there, and why. */
export function MissedVisitSheet({ visit, onClose }: VisitSheetProps) {
  const form = useForm({
    initialValues: { note: '' },
    schema: fieldVisitMissedSchema,
    // Posted directly and not queued, which is why this form lacks `canWait`.
    submit: (request) => visits.markMissed(visit.id, request),
  });
  return (
    <FormSheet title={visit.currentAccountName} form={form} onClose={onClose} saveLabel="Gidilemedi">
      <TextField label="Ziyaret notu" multiline maxLength={1000} {...form.field('note')} />
    </FormSheet>
  );
}
