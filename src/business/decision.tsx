import { useState } from 'react';
import { Button, ButtonRow, Notice, TextField, useLocalAction, useSpokenAction } from '@/ui';

/** What is asked of whoever decides. */
export type Verdict = 'approve' | 'reject';

type ByVerdict = Partial<Record<Verdict, string>>;

type DecisionProps = {
  /** Sends the verdict with the trimmed note, which may be empty. */
  decide: (verdict: Verdict, note: string) => Promise<unknown>;
  noteLabel?: string;
  /** How long the note must be to reject something. */
  minRejectionNote?: number;
  /** What is told after a decision. */
  success?: ByVerdict;
  /** What is told of a failure that has no text of its own. */
  fallback?: ByVerdict;
  /** Whether something else happens to the record at the moment. */
  disabled?: boolean;
};

/** A request that waits for somebody's decision: a note, and "Onayla" or "Reddet". */
export function Decision({
  decide,
  noteLabel = 'Not (isteğe bağlı)',
  minRejectionNote = 0,
  success = {},
  fallback = {},
  disabled = false,
}: DecisionProps) {
  const [note, setNote] = useState('');
  const [isTooShort, setTooShort] = useState(false);
  const spoken = useSpokenAction();
  const { busy, error, run } = useLocalAction();

  const send = async (verdict: Verdict) => {
    const text = note.trim();
    const lacksReason = verdict === 'reject' && text.length < minRejectionNote;
    setTooShort(lacksReason);
    if (lacksReason) return;
    await run(verdict, () => decide(verdict, text), {
      success: success[verdict],
      fallback: fallback[verdict],
    });
  };
  const isBusy = disabled || busy !== null;
  return (
    <>
      <TextField
        label={noteLabel}
        multiline
        short
        maxLength={500}
        value={note}
        onChange={setNote}
        error={
          isTooShort && note.trim().length < minRejectionNote
            ? `Red nedeni en az ${minRejectionNote} karakter olmalı.`
            : null
        }
      />
      {error && <Notice tone="error">{error}</Notice>}
      <ButtonRow>
        <Button
          label="Onayla"
          aria-label={spoken('Onayla')}
          loading={busy === 'approve'}
          disabled={isBusy}
          onPress={() => send('approve')}
        />
        <Button
          label="Reddet"
          aria-label={spoken('Reddet')}
          variant="quietDanger"
          loading={busy === 'reject'}
          disabled={isBusy}
          onPress={() => send('reject')}
        />
      </ButtonRow>
    </>
  );
}
