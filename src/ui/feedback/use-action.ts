import { useRef, useState } from 'react';
import {
  ApiRequestError,
  type CreateOptions,
  createIdempotencyKey,
  describeError,
  invalidateQueries,
} from '@/data';
import { beginOperation } from './operation-status';

export type ActionOptions = {
  /** What the banner says while the action runs; with null there is none. */
  pending?: string | null;
  /** What `message` says once it has succeeded. */
  success?: string;
  /** What `error` says of a failure that has no text of its own. */
  fallback?: string;
  /** The prefixes of the query keys whose answers a success makes outdated. */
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
    const endOperation = pending === null ? undefined : beginOperation(pending);
    try {
      const result = await action();
      for (const prefix of invalidate) invalidateQueries(prefix);
      if (success) setMessage(success);
      return result;
    } catch (error) {
      setError(describeError(error, fallback));
      return undefined;
    } finally {
      endOperation?.();
      setRunning(running.filter((other) => other !== key));
    }
  };
}

/** Goes to the API's create call as it is; a request that has a field for the key takes it from here. */
export type SendOptions = CreateOptions & { idempotencyKey: string };

export type Send<Entry, Result> = (entry: Entry, options: SendOptions) => Promise<Result>;

export type SubmitOptions = ActionOptions & {
  /** How the keys of this form begin. */
  keyPrefix?: string;
  /** Runs the submit among the screen's other actions, and tells there how it ended. */
  action?: ActionState;
};

type Submit<Entry, Result> = Pick<ActionState, 'error' | 'message' | 'setError' | 'setMessage'> & {
  busy: boolean;
  /** Sends the entry and gives the service's answer, or nothing when there is none to go on with. */
  submit: (entry: Entry) => Promise<Result | undefined>;
};

/**
 * Sends what a form creates, and never twice. After a lost answer the same entry goes out under
 * the same key, by which the service knows it; an answer or a changed entry brings a new key.
 * What differs from press to press, like the present time, belongs into `send`, not the entry.
 */
export function useSubmit<Entry, Result>(
  send: Send<Entry, Result>,
  { keyPrefix = 'mob', action, ...options }: SubmitOptions = {},
): Submit<Entry, Result> {
  const own = useAction();
  const { busy, run, ...outcome } = action ?? own;
  const unanswered = useRef<{ entry: string; idempotencyKey: string } | null>(null);

  const deliver = async (entry: Entry) => {
    const text = JSON.stringify(entry);
    if (unanswered.current?.entry !== text)
      unanswered.current = { entry: text, idempotencyKey: createIdempotencyKey(keyPrefix) };
    const { idempotencyKey } = unanswered.current;
    try {
      const result = await send(entry, { idempotencyKey, headers: { 'Idempotency-Key': idempotencyKey } });
      unanswered.current = null;
      return result;
    } catch (error) {
      if (isRefusal(error)) unanswered.current = null;
      throw error;
    }
  };

  return {
    ...outcome,
    busy: busy === 'submit',
    submit: (entry) => run('submit', () => deliver(entry), options),
  };
}

/** Whether the service has said no. After any other failure the record may exist all the same. */
const isRefusal = (error: unknown) =>
  error instanceof ApiRequestError &&
  error.statusCode >= 400 &&
  error.statusCode < 500 &&
  error.statusCode !== 408;
