/** What forms hold, for the time that Android may end the app while the user is in another one, such as the camera. */
import { useEffect } from 'react';
import { useIsScreenFocused } from '@/data';
import { changedFields } from '@/lib';

/** What a form showed before the user changed it, and since; of a stored record, as the user saw that. */
type Draft = { kept: object; entered: object; record?: object | null };

/** By the names of the forms' values. */
export type Drafts = Record<string, Draft>;

const nameOf = (values: object) => Object.keys(values).join();

const open = new Map<string, Draft>();
const lasting = new Set<string>();
let secrets = 0;
let recovered: Drafts = {};

/** What the user has entered into the forms in sight; nothing of it may be stored beside a password. */
export const openDrafts = (): Drafts => (secrets > 0 ? {} : Object.fromEntries(open));

/** The same of forms that fill their screen, also of those that still load: they alone are found again after hours. */
export const lastingDrafts = (): Drafts => ({
  ...recovered,
  ...Object.fromEntries(Object.entries(openDrafts()).filter(([name]) => lasting.has(name))),
});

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

const idOf = (record: object | null | undefined): unknown => Object(record).id;

function recoveredFor(values: object, record: object | null | undefined): Draft | undefined {
  const draft = recovered[nameOf(values)];
  return draft && idOf(draft.record) === idOf(record) ? draft : undefined;
}

/** The record as the user saw it who left a draft of its form: what others have changed since is asked about. */
export const recordOfDraft = <Row extends object>(values: object, record: Row | null): Row | null =>
  record && Object(recoveredFor(values, record)?.record ?? record);

/** What a form opens with: its values, and what the user had entered in their place. */
export function withDraft<Values extends object>(values: Values, record?: object | null) {
  const draft = recoveredFor(values, record);
  if (!draft) return { kept: values, entered: { ...values, ...takeOver(values) } };
  const changes = changedFields(draft.kept, draft.entered);
  const replaced = Object.entries(draft.kept).filter(([name]) => name in changes);
  return { kept: { ...values, ...Object.fromEntries(replaced) }, entered: { ...values, ...changes } };
}

/** Keeps what a form holds as long as it is in sight. */
export function useDraft({ kept, entered, record }: Draft, isChanged: boolean): void {
  const name = nameOf(kept);
  const isFocused = useIsScreenFocused();
  useEffect(() => {
    delete recovered[name];
    handedOver = {};
  }, [name]);
  useEffect(() => {
    if (!isFocused || !isChanged) return;
    open.set(name, { kept, entered, record });
    return () => void open.delete(name);
  }, [name, isFocused, kept, entered, record, isChanged]);
}

/** Lets the draft of a form last until the user comes back, however long that takes. */
export function useLastingDraft(values: object, isLasting = true): void {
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
