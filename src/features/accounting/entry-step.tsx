/*
 * Asks the user to confirm a step and then posts, cancels or deletes the stored entry. A screen
 * keeps the chosen step in its state and shows EntryStepSheet while there is one; the sheet takes
 * its texts and its request from QUESTIONS. endingsOf supplies the buttons for cancelling and
 * deleting, while posting has its own button in the form.
 */
import { type Actions, ConfirmAction, type ConfirmActionProps, joinSentences } from '@/ui';
import { accountingApi, type JournalEntry } from './accounting-api';

/** What becomes of an entry as it is stored. */
export type EntryStep = 'post' | 'cancel' | 'delete';

type Question = Pick<
  ConfirmActionProps<unknown>,
  'title' | 'confirmLabel' | 'destructive' | 'reasonLabel' | 'reasonMinLength' | 'success'
> & { description?: string; action: (entry: JournalEntry, reason: string) => Promise<unknown> };

/**
 * Keyed by EntryStep, so a new step doesn't compile until it has its question here.
 */
const QUESTIONS: Record<EntryStep, Question> = {
  post: {
    title: 'Fiş kesinleştirilsin mi?',
    description:
      'Kesinleşen fiş yevmiye madde numarası alır ve artık düzenlenemez; yalnızca iptal edilebilir.',
    confirmLabel: 'Kesinleştir',
    action: ({ id }) => accountingApi.postEntry(id),
    success: 'Fiş kesinleşti.',
  },
  cancel: {
    title: 'Fiş iptal edilsin mi?',
    confirmLabel: 'İptal et',
    destructive: true,
    reasonLabel: 'İptal nedeni',
    reasonMinLength: 3,
    // The one step that asks for a reason and passes it on; the others ignore the second argument.
    action: ({ id }, reason) => accountingApi.cancelEntry(id, reason),
    success: 'Fiş iptal edildi.',
  },
  delete: {
    title: 'Taslak silinsin mi?',
    confirmLabel: 'Sil',
    destructive: true,
    action: ({ id }) => accountingApi.deleteEntry(id),
    success: 'Taslak silindi.',
  },
};

type EntryStepSheetProps = {
  entry: JournalEntry;
  step: EntryStep;
  /** Whether the form above the entry holds something that isn't saved. */
  hasChanges?: boolean;
  onClose: () => void;
  /** Runs after any other step. */
  onDone?: () => void;
  onDeleted: () => void;
};

export function EntryStepSheet({
  entry,
  step,
  hasChanges = false,
  onClose,
  onDone,
  onDeleted,
}: EntryStepSheetProps) {
  // These two are taken out because they are adapted below: the description may gain a warning,
  // and the action needs the entry. The rest goes to ConfirmAction as it is.
  const { action, description, ...question } = QUESTIONS[step];
  // Posting sends nothing but the id, so what has been typed since the last save would not be in
  // the posted entry.
  const warning = step === 'post' && hasChanges && 'Kaydedilmemiş değişiklikler fişe girmez.';
  return (
    <ConfirmAction
      {...question}
      visible
      description={joinSentences(description, warning)}
      action={(reason) => action(entry, reason)}
      onClose={onClose}
      movesOn={step === 'delete'}
      onDone={() => (step === 'delete' ? onDeleted() : onDone?.())}
    />
  );
}

/** How an entry can be ended. */
export function endingsOf({ status }: JournalEntry, onChoose: (step: EntryStep) => void): Actions {
  const ending = (label: string, step: EntryStep) => ({
    label,
    destructive: true,
    onPress: () => onChoose(step),
  });
  // A draft can be cancelled or deleted, a posted entry can be cancelled, and a cancelled one gets
  // false twice. Callers pass the list through offeredActions.
  return [
    status !== 'CANCELLED' && ending('Fişi iptal et', 'cancel'),
    status === 'DRAFT' && ending('Taslağı sil', 'delete'),
  ];
}
