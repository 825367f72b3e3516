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

/** What was typed into the form of a record that is gone. The next form takes it that asks for no more. */
let handedOver: object = {};

export function handOver(values: object): void {
  handedOver = values;
}

function takeOver(values: object): object {
  const names = Object.keys(values);
  if (!names.every((name) => name in handedOver)) return {};
  return Object.fromEntries(names.map((name) => [name, Reflect.get(handedOver, name)]));
}

export const withDraft = <Values extends object>(values: Values): Values => ({
  ...values,
  ...takeOver(values),
  ...recovered[nameOf(values)],
});

export function useDraft(values: object, changes: object): void {
  const name = nameOf(values);
  const isFocused = useIsScreenFocused();
  useEffect(() => {
    delete recovered[name];
    handedOver = {};
  }, [name]);
  useEffect(() => {
    if (!isFocused) return;
    open.set(name, changes);
    return () => void open.delete(name);
  }, [name, isFocused, changes]);
}
