import { useContext } from 'react';
import { ScreenMessageContext } from './action-notice';
import { ConfirmSheet, type ConfirmSheetProps } from './confirm-sheet';
import { useAction } from './use-action';

export type ConfirmActionProps<Answer> = Omit<
  ConfirmSheetProps,
  'loading' | 'error' | 'onCancel' | 'onConfirm'
> & {
  /** What is confirmed; receives the reason where the sheet asks for one. */
  action: (reason: string) => Promise<Answer>;
  /** What the screen below says of a success. */
  success?: string | ((answer: Answer) => string);
  /** What the sheet says of a failure that has no text of its own. */
  fallback?: string;
  /** The prefixes of the query keys whose answers it makes outdated. */
  invalidate?: readonly string[];
  onClose: () => void;
  /** Runs after a success, once the sheet is closed. */
  onDone?: (answer: Answer) => void;
};

/** Asks before an action and carries it out. A refusal is told in the sheet, which stays open. */
export function ConfirmAction<Answer>({
  action,
  success,
  fallback,
  invalidate,
  onClose,
  onDone,
  ...sheet
}: ConfirmActionProps<Answer>) {
  const { busy, error, run, setError } = useAction();
  const tellSuccess = useContext(ScreenMessageContext);

  const close = () => {
    setError(null);
    onClose();
  };
  const confirm = async (reason: string) => {
    const done = await run('confirm', async () => ({ answer: await action(reason) }), {
      fallback,
      invalidate,
    });
    if (!done) return;
    const { answer } = done;
    if (success) tellSuccess(typeof success === 'string' ? success : success(answer));
    close();
    onDone?.(answer);
  };
  return (
    <ConfirmSheet
      {...sheet}
      loading={busy !== null}
      error={error}
      // Nobody would see the refusal of an action whose sheet has closed.
      onCancel={() => busy === null && close()}
      onConfirm={confirm}
    />
  );
}
