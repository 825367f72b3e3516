import { useRef } from 'react';
import { ApiRequestError, type CreateOptions } from '@/data';
import { createIdempotencyKey } from '@/data/idempotency-key';
import { type ActionOptions, type ActionState, useAction } from './use-action';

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
