/*
 * Draws the screen on which a journal entry is written or a draft is changed. One form object from
 * useEntryForm feeds the fields, the line list and the totals, so the sums in the footer follow
 * what is typed. Posting, cancelling and deleting work on the stored entry instead: a button puts
 * a step into state, and that step opens the confirmation sheet.
 */
import { useRef, useState } from 'react';
import { Button, type ScrollView } from '@/design-system';
import { JOURNAL_ENTRY_TYPE_LABELS } from '@/domain';
import {
  ButtonRow,
  DateField,
  EndingButtons,
  FieldRow,
  FormBody,
  FormError,
  offeredActions,
  PickerField,
  RecordHead,
  Screen,
  SectionTitle,
  TextField,
  useInterruptedSave,
  useLastingDraft,
  useSaveAndLeave,
  VersionConflict,
} from '@/ui';
import type { JournalEntry } from './accounting-api';
import { headOf } from './entry-head';
import { EntryLineList } from './entry-line-list';
import { type EntryStep, EntryStepSheet, endingsOf } from './entry-step';
import { EntryTotals } from './entry-totals';
import { useEntryForm } from './use-entry-form';

/** Draws up a new entry, or goes on with a draft. */
export function EntryForm({ draft }: { draft?: JournalEntry }) {
  const form = useEntryForm(draft);
  // What a colleague has posted meanwhile is no longer what stands here.
  const stored = form.record && draft;
  const saveAndLeave = useSaveAndLeave(form);
  useLastingDraft(form.values);
  // Undefined means that no sheet is open; onClose sets it back to that.
  const [step, setStep] = useState<EntryStep>();
  const scrollRef = useRef<ScrollView>(null);
  // An entry that has a record is saved in place. A new one has no id until the service answers,
  // so its save goes through saveAndLeave, which builds the path from the entry that comes back.
  const save = () =>
    form.record ? form.save() : saveAndLeave(form.save, ({ saved }) => `/accounting/entries/${saved.id}`);
  // Takes the same closure as the "Kaydet" button, so both go down the same branch of save.
  useInterruptedSave(form, save);

  // A new entry has nothing stored, so head, posting, endings and sheet all hang on `stored`. The
  // footer puts the first field's message in place of the general error, but just while form.error
  // is set.
  return (
    <Screen
      head={stored && <RecordHead {...headOf(stored)} />}
      footer={
        <>
          <FormError form={{ ...form, error: form.error && (form.fieldErrors[0]?.message ?? form.error) }} />
          <EntryTotals lines={form.values.lines} />
          <ButtonRow>
            {stored && (
              <Button
                label="Kesinleştir"
                variant="secondary"
                disabled={form.busy}
                onPress={() => setStep('post')}
              />
            )}
            <Button label="Kaydet" loading={form.busy} onPress={save} />
          </ButtonRow>
        </>
      }
      scrollRef={scrollRef}
      testID="entry-form"
    >
      <VersionConflict conflict={form.conflict} />
      <FormBody form={form} scrollRef={scrollRef}>
        <FieldRow>
          <PickerField label="Fiş türü" labels={JOURNAL_ENTRY_TYPE_LABELS} {...form.field('type')} />
          <DateField label="Fiş tarihi" required {...form.field('entryDate')} />
        </FieldRow>
        <TextField label="Açıklama" required maxLength={500} {...form.field('description')} />
        <SectionTitle>Fiş satırları</SectionTitle>
        <EntryLineList form={form} />
      </FormBody>
      {stored && <EndingButtons actions={offeredActions(endingsOf(stored, setStep))} />}
      {stored && step && (
        <EntryStepSheet
          entry={stored}
          step={step}
          hasChanges={form.dirty}
          onClose={() => setStep(undefined)}
          // What isn't saved goes with the draft, as the question says.
          onDone={form.reset}
          onDeleted={() => saveAndLeave(async () => true)}
        />
      )}
    </Screen>
  );
}
