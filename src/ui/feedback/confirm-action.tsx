import { type ReactNode, useEffect, useRef, useState } from 'react';
import { decidedOn, isChangedMeanwhile, type Sight, takeSight } from '@/data';
import { Button, Text } from '@/design-system';
import { TextField } from '../fields/text-field';
import { kitStyles } from '../styles';
import { BottomSheet } from './bottom-sheet';
import { showError } from './screen-message';
import { useLocalAction } from './use-action';

export type ConfirmActionProps<Answer> = Omit<
  ConfirmSheetProps,
  'loading' | 'error' | 'onCancel' | 'onConfirm'
> & {
  /** What is confirmed; receives the reason where the sheet asks for one. */
  action: (reason: string) => Promise<Answer>;
  /** What the screen below says of a success. */
  success?: string | ((answer: Answer) => string | undefined);
  /** What the sheet says of a failure that has no text of its own. */
  fallback?: string;
  /** Whether `onDone` leads away, as the record is gone: the screen needn't show that first. */
  movesOn?: boolean;
  onClose: () => void;
  /** Runs after a success, once the sheet is closed. */
  onDone?: (answer: Answer) => void;
};

/**
 * Asks before an action and carries it out. A refusal is told in the sheet, which stays open. It goes when what
 * it asked about has changed since: the screen below shows how it stands now.
 */
export function ConfirmAction<Answer>({
  action,
  success,
  fallback,
  movesOn,
  onClose,
  onDone,
  ...sheet
}: ConfirmActionProps<Answer>) {
  const { busy, error, run, setError } = useLocalAction();

  const { visible } = sheet;
  const sight = useRef<Sight>(undefined);
  useEffect(() => {
    sight.current = visible ? takeSight() : undefined;
  }, [visible]);

  // What it said of a failure belongs to that question alone.
  if (!visible && error) setError(null);

  const tellChange = (text: string) => {
    onClose();
    showError(text);
  };
  const confirm = async (reason: string) => {
    const send = () => decidedOn(sight.current ?? takeSight(), () => action(reason));
    const done = await run('confirm', async () => ({ answer: await closeIfChanged(send, tellChange) }), {
      fallback,
      movesOn,
      success: typeof success === 'function' ? ({ answer }) => success(answer) : success,
    });
    if (!done) return;
    const { answer } = done;
    onClose();
    onDone?.(answer);
  };
  return (
    <ConfirmSheet
      {...sheet}
      loading={busy !== null}
      error={error}
      // Nobody would see the refusal of an action whose sheet has closed.
      onCancel={() => busy === null && onClose()}
      onConfirm={confirm}
    />
  );
}

async function closeIfChanged<Answer>(send: () => Promise<Answer>, tellChange: (text: string) => void) {
  try {
    return await send();
  } catch (error) {
    if (isChangedMeanwhile(error)) tellChange(error.message);
    throw error;
  }
}

export type ConfirmSheetProps = {
  visible: boolean;
  /** As a rule a question. */
  title: string;
  description?: ReactNode;
  confirmLabel: string;
  destructive?: boolean;
  /** False while something stands in the way. */
  canConfirm?: boolean;
  /** Whether the confirmed action runs. */
  loading?: boolean;
  /** Why the last attempt failed. */
  error?: string | null;
  /** Asks for a reason under this label. */
  reasonLabel?: string;
  /** With 0 the user may leave the reason out. */
  reasonMinLength?: number;
  reasonMaxLength?: number;
  onCancel: () => void;
  /** Receives the reason, or the empty text when none is asked. */
  onConfirm: (reason: string) => void;
};

export function ConfirmSheet({
  visible,
  title,
  description,
  confirmLabel,
  destructive = false,
  canConfirm = true,
  loading = false,
  error,
  reasonLabel,
  reasonMinLength = 5,
  reasonMaxLength = 500,
  onCancel,
  onConfirm,
}: ConfirmSheetProps) {
  const [text, setText] = useState('');
  if (!visible && text !== '') setText('');

  const reason = text.trim();
  const lacksReason = Boolean(reasonLabel) && reason.length < reasonMinLength;
  return (
    <BottomSheet
      visible={visible}
      title={title}
      onClose={onCancel}
      error={error}
      footer={
        <>
          <Button
            label={confirmLabel}
            variant={destructive ? 'danger' : 'primary'}
            loading={loading}
            disabled={lacksReason || !canConfirm}
            onPress={() => onConfirm(reason)}
          />
          <Button label="Vazgeç" variant="secondary" disabled={loading} onPress={onCancel} />
        </>
      }
    >
      {typeof description === 'string' ? <Text style={kitStyles.body}>{description}</Text> : description}
      {reasonLabel ? (
        <TextField
          label={reasonLabel}
          required={reasonMinLength > 0}
          multiline
          maxLength={reasonMaxLength}
          hint={lacksReason ? `En az ${reasonMinLength} karakter girin.` : undefined}
          value={text}
          onChange={setText}
        />
      ) : null}
    </BottomSheet>
  );
}
