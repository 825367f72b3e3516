/** What forms hold, for the time that Android may end the app while the user is in another one, such as the camera. */
import { useEffect } from 'react';
import { useIsScreenFocused } from '@/data';

/** The user's changes, by the names of the form's values. */
export type Drafts = Record<string, object>;

const nameOf = (values: object) => Object.keys(values).join();

const open = new Map<string, object>();
let recovered: Drafts = {};

/** The changes in the forms that the user sees. */
export const openDrafts = (): Drafts => Object.fromEntries(open);

/** Gives changes back to the forms that they were made in, as these open again. */
export function recoverDrafts(drafts: Drafts): void {
  recovered = drafts;
}

export const withDraft = <Values extends object>(values: Values): Values => ({
  ...values,
  ...recovered[nameOf(values)],
});

export function useDraft(values: object, changes: object): void {
  const name = nameOf(values);
  const isFocused = useIsScreenFocused();
  useEffect(() => {
    delete recovered[name];
  }, [name]);
  useEffect(() => {
    if (!isFocused) return;
    open.set(name, changes);
    return () => void open.delete(name);
  }, [name, isFocused, changes]);
}
