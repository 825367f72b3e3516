import { useState } from 'react';
import { describeError, holdReaders, isOfflineError, onResume } from '@/data';
import { spendTap } from '@/design-system';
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

/** For a sheet or a panel, which shows a failure itself, where the user looks. */
export function useLocalAction(): LocalAction {
  const [busy, setBusy] = useState<string | null>(null);
  const [error, setError] = useState<string | null>(null);
  const drop = (text: string) => setError((last) => (last === text ? null : last));
  const [run] = useState(() => createRun(setBusy, setError, drop));
  return { busy, run, error, setError };
}

function createRun(
  setBusy: (key: string | null) => void,
  setError: (error: string | null) => void,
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
      setError(text);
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
