/** What forms hold, for the time that Android may end the app while the user is in another one, such as the camera. */
import { useEffect } from 'react';
import { useIsScreenFocused } from '@/data';
import { changedFields, mergeChanges } from '@/lib';

/** What a form showed before the user changed it, and since. */
type Draft = { kept: object; entered: object };

/** By the names of the forms' values. */
export type Drafts = Record<string, Draft>;

const nameOf = (values: object) => Object.keys(values).join();

const open = new Map<string, Draft>();
const lasting = new Set<string>();
let secrets = 0;
let recovered: Drafts = {};

/** What the user has entered into the forms in sight; nothing of it may be stored beside a password. */
export const openDrafts = (): Drafts => (secrets > 0 ? {} : Object.fromEntries(open));

/** The same of forms that fill their screen: they alone are found again after hours. */
export const lastingDrafts = (): Drafts =>
  Object.fromEntries(Object.entries(openDrafts()).filter(([name]) => lasting.has(name)));

/** Gives drafts back to the forms that they were made in, as these open again. */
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

/** The values with what the user had entered. Of a stored record, what others have changed since stays. */
export function withDraft<Values extends object>(values: Values, isStored: boolean): Values {
  const draft = recovered[nameOf(values)];
  if (!draft) return { ...values, ...takeOver(values) };
  const { kept, entered } = draft;
  return isStored
    ? { ...values, ...mergeChanges(kept, entered, values).merged }
    : { ...values, ...changedFields(kept, entered) };
}

export function useDraft(kept: object, entered: object, isChanged: boolean): void {
  const name = nameOf(kept);
  const isFocused = useIsScreenFocused();
  useEffect(() => {
    delete recovered[name];
    handedOver = {};
  }, [name]);
  useEffect(() => {
    if (!isFocused || !isChanged) return;
    open.set(name, { kept, entered });
    return () => void open.delete(name);
  }, [name, isFocused, kept, entered, isChanged]);
}

/** Lets the draft of a form last until the user comes back, however long that takes. */
export function useLastingDraft(values: object, isLasting: boolean): void {
  const name = nameOf(values);
  useEffect(() => {
    if (!isLasting) return;
    lasting.add(name);
    return () => void lasting.delete(name);
  }, [name, isLasting]);
}

/** Keeps all drafts off the device while a field for a secret is there. */
export function useSecretInSight(isSecret: boolean): void {
  useEffect(() => {
    if (!isSecret) return;
    secrets += 1;
    return () => {
      secrets -= 1;
    };
  }, [isSecret]);
}
