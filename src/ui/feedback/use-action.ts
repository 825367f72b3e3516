import { useEffect, useState } from 'react';
import { describeError, holdReaders, isConflict, isOfflineError, onResume } from '@/data';
import { getPressCount, spendTap } from '@/design-system';
import { beginOperation } from './operation-status';
import { clearMessage, dropError, showError, showSuccess } from './screen-message';

export type ActionOptions<Result = unknown> = {
  /** What the banner says while the action runs; with null there is none. */
  pending?: string | null;
  /** What the screen says once it has succeeded. */
  success?: string | ((result: Result) => string | undefined);
  /** What is said of a failure that has no text of its own. */
  fallback?: string;
};

/**
 * Runs an action under the name of its control and gives its result, or nothing when it
 * failed. While it runs, the same control's further presses do nothing.
 */
type Run = <Result>(
  key: string,
  action: () => Promise<Result>,
  options?: ActionOptions<Result>,
) => Promise<Result | undefined>;

type ActionState = {
  /** The key of the action that runs; of several, the one that started last. */
  busy: string | null;
  run: Run;
};

/** Runs what the controls of a screen do. The screen says how it ended. */
export function useAction(): ActionState {
  const [busy, setBusy] = useState<string | null>(null);
  const [run] = useState(() => createRun(setBusy, (error) => error && showError(error), dropError));
  return { busy, run };
}

export type LocalAction = ActionState & { error: string | null; setError: (error: string | null) => void };

/**
 * For a sheet or a panel, which shows a failure itself, where the user looks. It may go with a step that a
 * colleague has taken first: then the screen says why nothing was done.
 */
export function useLocalAction(): LocalAction {
  const [busy, setBusy] = useState<string | null>(null);
  const [error, setText] = useState<string | null>(null);
  const [panel] = useState(() => createPanel(setText));
  useEffect(() => panel.open(), [panel]);
  const drop = (text: string) => setText((last) => (last === text ? null : last));
  const [run] = useState(() => createRun(setBusy, panel.tell, drop));
  return { busy, run, error, setError: panel.tell };
}

function createPanel(setText: (text: string | null) => void) {
  let isGone = false;
  /** What the panel must not take with it, unless the user closes it. */
  let kept: { text: string; pressCount: number } | null = null;
  return {
    tell(text: string | null, cause?: unknown) {
      kept = text && isConflict(cause) ? { text, pressCount: getPressCount() } : null;
      if (isGone && kept) showError(kept.text);
      else setText(text);
    },
    open() {
      isGone = false;
      return () => {
        isGone = true;
        if (kept?.pressCount === getPressCount()) showError(kept.text);
      };
    },
  };
}

function createRun(
  setBusy: (key: string | null) => void,
  setError: (error: string | null, cause?: unknown) => void,
  /** Takes an error back that is still shown. */
  dropError: (error: string) => void,
): Run {
  let running: readonly string[] = [];
  const setRunning = (keys: readonly string[]) => {
    running = keys;
    setBusy(keys.at(-1) ?? null);
  };

  return async (key, action, { pending, success, fallback = 'İşlem yapılamadı.' } = {}) => {
    if (running.includes(key)) return undefined;
    spendTap();
    setRunning([...running, key]);
    setError(null);
    clearMessage();
    const endOperation = pending === null ? undefined : beginOperation(pending);
    try {
      const result = await holdReaders(action);
      const text = typeof success === 'function' ? success(result) : success;
      if (text) showSuccess(text);
      return result;
    } catch (error) {
      const text = describeError(error, fallback);
      setError(text, error);
      if (isOfflineError(error)) onceResumed(() => dropError(text));
      return undefined;
    } finally {
      endOperation?.();
      setRunning(running.filter((other) => other !== key));
    }
  };
}

/** Runs once the connection is back. */
function onceResumed(work: () => void): void {
  const stop = onResume(() => {
    stop();
    work();
  });
}
