import { useState } from 'react';
import { ApiRequestError } from '@/data';
import { changedFields } from './changed-fields';

type Source<Row, Form> = {
  /** The record as the screen has read it. A newer one fills the form only while it is untouched. */
  record: Row;
  toForm: (record: Row) => Form;
  /** Reads the record from the service, past every cache. */
  reload: () => Promise<Row>;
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

export type VersionedForm<Form> = {
  form: Form;
  /** The form as it would be without the user's changes: compare with it to send only those. */
  original: Form;
  version: number;
  dirty: boolean;
  change: (fields: Partial<Form>) => void;
  /** Passes an update on, but turns its refusal for a stale version into a conflict and no answer. */
  save: <Saved>(update: () => Promise<Saved>) => Promise<Saved | undefined>;
  /** For the `VersionConflict` of the screen. */
  conflict: VersionConflictState;
};

/** The edit form of a record that somebody else may change at the same time. */
export function useVersionedForm<Row extends { version: number }, Form extends object>({
  record,
  toForm,
  reload,
}: Source<Row, Form>): VersionedForm<Form> {
  const [held, setHeld] = useState(() => ({ record, form: toForm(record) }));
  const [message, setMessage] = useState<string | null>(null);
  const [merged, setMerged] = useState(false);

  const original = toForm(held.record);
  const dirty = Object.keys(changedFields(original, held.form)).length > 0;
  if (!dirty && record.version > held.record.version) setHeld({ record, form: toForm(record) });

  return {
    form: held.form,
    original,
    version: held.record.version,
    dirty,
    change: (fields) => setHeld((last) => ({ ...last, form: { ...last.form, ...fields } })),
    async save(update) {
      setMerged(false);
      try {
        return await update();
      } catch (error) {
        if (!isStaleVersion(error)) throw error;
        setMessage(error.message);
        return undefined;
      }
    },
    conflict: {
      message,
      merged,
      async settle(changes) {
        const fresh = await reload();
        const form = toForm(fresh);
        const keep = changes === 'keep';
        setHeld((last) => ({
          record: fresh,
          form: keep ? { ...form, ...changedFields(toForm(last.record), last.form) } : form,
        }));
        setMerged(keep);
        setMessage(null);
        return true;
      },
      close: () => setMessage(null),
    },
  };
}

/** A code or name that is taken has the same status, but no fresh record would help there. */
const isStaleVersion = (error: unknown): error is ApiRequestError =>
  error instanceof ApiRequestError && error.statusCode === 409 && error.errorCode !== 'ALREADY_EXISTS';
