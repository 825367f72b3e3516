import { useState } from 'react';
import { ApiRequestError } from '@/data';
import { changedFields } from './changed-fields';
import { type Form, type FormOptions, type MakesRequest, useForm } from './use-form';

export type VersionedFormOptions<Row, Values, Input, Request, Saved> = Omit<
  FormOptions<Values, Input, Request, Saved>,
  'initial' | 'toRequest'
> & {
  /** The record as the screen has read it. A newer one fills the form only while it is untouched. */
  record: Row;
  toValues: (record: Row) => Values;
  /** Reads the record from the service, past every cache. */
  reload: () => Promise<Row>;
  toRequest?: (values: Values) => Omit<Input, 'version'>;
};

export type VersionConflictState = {
  /** What the service said when it refused the save; null while there is no conflict. */
  message: string | null;
  /** The last conflict ended with the user's changes on the fresh record. */
  merged: boolean;
  /** Takes the fresh record, with or without the changes that the user has made. */
  settle: (changes: 'keep' | 'drop') => Promise<true>;
  close: () => void;
};

export type VersionedForm<Values, Saved = unknown> = Form<Values, Saved> & { conflict: VersionConflictState };

/**
 * The form of a record that somebody else may change at the same time. It sends the fields that
 * the user has changed, and the version that they were changed in.
 */
export function useVersionedForm<
  Row extends { version: number },
  Values extends object,
  Input,
  Request,
  Saved,
>({
  record,
  toValues,
  reload,
  toRequest,
  send,
  ...options
}: VersionedFormOptions<Row, Values, Input, Request, Saved> &
  MakesRequest<Values, Omit<Input, 'version'>>): VersionedForm<Values, Saved> {
  const [held, setHeld] = useState(record);
  const [message, setMessage] = useState<string | null>(null);
  const [merged, setMerged] = useState(false);

  const original = toValues(held);
  const toBody = (values: Values): object => toRequest?.(values) ?? values;
  const form = useForm<Values, unknown, Request, Saved>({
    ...options,
    initial: original,
    toRequest: (values) => ({ ...changedFields(toBody(original), toBody(values)), version: held.version }),
    async send(request, sendOptions) {
      setMerged(false);
      try {
        return await send(request, sendOptions);
      } catch (error) {
        if (isStaleVersion(error)) setMessage(error.message);
        throw error;
      }
    },
  });
  if (!form.dirty && record.version > held.version) setHeld(record);

  return {
    ...form,
    conflict: {
      message,
      merged,
      async settle(changes) {
        const fresh = await reload();
        if (changes === 'drop') form.reset();
        setHeld(fresh);
        setMerged(changes === 'keep');
        setMessage(null);
        form.setError(null);
        return true;
      },
      close: () => setMessage(null),
    },
  };
}

/** A code or name that is taken has the same status, but no fresh record would help there. */
const isStaleVersion = (error: unknown): error is ApiRequestError =>
  error instanceof ApiRequestError && error.statusCode === 409 && error.errorCode !== 'ALREADY_EXISTS';
