import { useState } from 'react';
import { describeError, invalidateQueries, isOfflineError, isRefusal } from '@/data';
import { beginOperation } from './operation-status';

export type ActionOptions = {
  /** What the banner says while the action runs; with null there is none. */
  pending?: string | null;
  /** What `message` says once it has succeeded. */
  success?: string;
  /** What `error` says of a failure that has no text of its own. */
  fallback?: string;
  /** The prefixes of the query keys whose answers it makes outdated. */
  invalidate?: readonly string[];
};

/**
 * Runs an action under the name of its control and gives its result, or nothing when it
 * failed. While it runs, the same control's further presses do nothing.
 */
type Run = <Result>(
  key: string,
  action: () => Promise<Result>,
  options?: ActionOptions,
) => Promise<Result | undefined>;

export type ActionState = {
  /** The key of the action that runs; of several, the one that started last. */
  busy: string | null;
  error: string | null;
  message: string | null;
  run: Run;
  setError: (error: string | null) => void;
  setMessage: (message: string | null) => void;
};

/** What a screen needs around its writes: which control is busy, and how the last one ended. */
export function useAction(): ActionState {
  const [busy, setBusy] = useState<string | null>(null);
  const [error, setError] = useState<string | null>(null);
  const [message, setMessage] = useState<string | null>(null);
  const [run] = useState(() => createRun({ setBusy, setError, setMessage }));
  return { busy, error, message, run, setError, setMessage };
}

type Setters = Pick<ActionState, 'setError' | 'setMessage'> & { setBusy: (key: string | null) => void };

function createRun({ setBusy, setError, setMessage }: Setters): Run {
  let running: readonly string[] = [];
  const setRunning = (keys: readonly string[]) => {
    running = keys;
    setBusy(keys.at(-1) ?? null);
  };

  return async (key, action, { pending, success, fallback = 'İşlem yapılamadı.', invalidate = [] } = {}) => {
    if (running.includes(key)) return undefined;
    setRunning([...running, key]);
    setError(null);
    setMessage(null);
    const readAgain = () => {
      for (const prefix of invalidate) invalidateQueries(prefix);
    };
    const endOperation = pending === null ? undefined : beginOperation(pending);
    try {
      const result = await action();
      readAgain();
      if (success) setMessage(success);
      return result;
    } catch (error) {
      // The service may have done it all the same.
      if (!isRefusal(error) && !isOfflineError(error)) readAgain();
      setError(describeError(error, fallback));
      return undefined;
    } finally {
      endOperation?.();
      setRunning(running.filter((other) => other !== key));
    }
  };
}
