/**
 * What forms hold, kept on the device for their user and company. Android ends apps without a word, also in the
 * middle of a save, and sessions end: whoever comes back is led to the form as it was left.
 */
import { useLocalSearchParams, usePathname } from 'expo-router';
import { useEffect, useEffectEvent, useState } from 'react';
import {
  deviceStore,
  endKey,
  getOfflineCacheScope,
  holdForForm,
  isOutcomeUnknown,
  noteWrites,
  recallKeys,
  type WriteKeys,
} from '@/data';
import { AppState } from '@/design-system';
import { changedFields } from '@/lib';
import type { Page } from '../screens/navigation';

/** What a form showed before the user changed it, and since; of a stored record, as the user saw that. */
type Draft = { kept: object; entered: object; record?: object | null };

/** A save without an answer, and the keys by which the service knows those writes again that it would do twice. */
type Sent = { request: unknown; values: object; keys: WriteKeys };

/** By the names of the forms' values. */
type Drafts = Record<string, Draft & { sent?: Sent }>;

/** Where the user was, and since when they were picking a file for that page in another app. */
type Interruption = { page: Page; pickedFrom?: number };

const nameOf = (values: object) => Object.keys(values).join();

const open = new Map<string, Draft>();
const unanswered = new Map<string, Sent>();
const underWay = new Set<string>();
/** The pages of the forms that fill them: these alone are found again after hours. */
const pages = new Map<string, Page>();
/** What the user knows the other forms by, if not by their screen. Nobody is led back to them: the next start itself finishes their saves. */
const titles = new Map<string, string>();
const held = new Map<string, Awaited<ReturnType<typeof holdForForm>>[]>();
let picking: Interruption | undefined;
let secrets = 0;
let recovered: Drafts = {};

/** All that would be lost if the app ended now. Nothing of it may be stored beside a password. */
function interruptionNow(): (Interruption & { drafts: Drafts }) | undefined {
  const drafts = secrets > 0 ? [] : [...open];
  const page = drafts.flatMap(([name]) => pages.get(name) ?? []).at(-1);
  const interruption = picking ?? (page && { page });
  const withAnswers = drafts.map(([name, draft]) => [name, { ...draft, sent: unanswered.get(name) }]);
  return interruption && { ...interruption, drafts: Object.fromEntries(withAnswers) };
}

const keyOf = (scope: string | null) => `kl-interruption:${scope}`;

const PAUSE_MS = 1000;
let pause: ReturnType<typeof setTimeout> | undefined;
/** Writes what the pause still holds back. */
let store = async () => {};
let isOnDevice = true;

/** Brings the device up to date, after a pause while the user types. What a session leaves behind stays for the next. */
function keep(scope = getOfflineCacheScope()): void {
  if (scope === null || scope !== getOfflineCacheScope()) return;
  const interruption = interruptionNow();
  clearTimeout(pause);
  store = async () => {
    store = async () => {};
    clearTimeout(pause);
    if (!interruption && !isOnDevice) return;
    isOnDevice = interruption !== undefined;
    const entry = { [keyOf(scope)]: JSON.stringify(interruption) };
    await (interruption ? deviceStore.set(entry) : deviceStore.remove(Object.keys(entry))).catch(() => {});
  };
  pause = setTimeout(() => store(), interruption ? PAUSE_MS : 0);
}

const keepNow = () => {
  keep();
  return store();
};

/**
 * Finds the page that the user was on when the app or the session ended. Its forms take their drafts as they open;
 * until then the device keeps them as well.
 */
export async function recoverInterruption(): Promise<Interruption | null> {
  await store();
  const key = keyOf(getOfflineCacheScope());
  const kept = await deviceStore.get(key);
  if (!kept) return null;
  const { pickedFrom, ...interruption }: Interruption & { drafts: Drafts } = JSON.parse(kept);
  isOnDevice = true;
  if (pickedFrom) await deviceStore.set({ [key]: JSON.stringify(interruption) });
  recovered = interruption.drafts;
  return { page: interruption.page, pickedFrom };
}

/** Once the user has left that page, no other record may get what was entered there. */
export function forgetRecovered(): void {
  recovered = {};
  keep();
}

/** Keeps a page with all that its forms hold, those in sheets too, while the user picks a file in another app. */
export async function pickFrom<Picked>(page: Page, pick: () => Promise<Picked>): Promise<Picked> {
  picking = { page, pickedFrom: Date.now() };
  await keepNow();
  try {
    return await pick();
  } finally {
    picking = undefined;
    await keepNow();
  }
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

function recoveredFor(values: object, record: object | null | undefined) {
  const draft = recovered[nameOf(values)];
  return draft && idOf(draft.record) === idOf(record) ? draft : undefined;
}

/** The record as the user saw it who left a draft of its form: what others have changed since is asked about. */
export const recordOfDraft = <Row extends object>(values: object, record: Row | null): Row | null =>
  record && Object(recoveredFor(values, record)?.record ?? record);

/** What a form opens with: its values, and what the user had entered in their place, or sent without an answer. */
export function withDraft<Values extends object>(values: Values, record?: object | null) {
  const draft = recoveredFor(values, record);
  if (!draft) return { kept: values, entered: { ...values, ...takeOver(values) } };
  const changes = changedFields(draft.kept, draft.entered);
  const replaced = Object.entries(draft.kept).filter(([name]) => name in changes);
  const sent = draft.sent && Object(draft.sent);
  return {
    kept: { ...values, ...Object.fromEntries(replaced) },
    entered: { ...values, ...changes },
    interrupted: sent,
    repeat: sent && Object.keys(sent.keys).length > 0 ? { sent, isUnanswered: true } : undefined,
  };
}

/** Ends what is kept for the save of a form, or leaves it to the outbox if the session has ended meanwhile. */
function letGoOf(name: string, isAnswered = true): void {
  unanswered.delete(name);
  for (const end of held.get(name) ?? []) end(isAnswered);
  held.delete(name);
}

/**
 * For whoever leaves a form and looks for themselves what came of its save: the next one like it is a new one. Any
 * other form that waits for an answer still knows its own keys.
 */
export function giveUpUnanswered(): void {
  // The answer may still come, or is asked for again.
  for (const [name, { keys }] of unanswered) if (!underWay.has(name)) Object.values(keys).forEach(endKey);
}

/** Keeps what a form holds, and the keys of its save until that has been answered. */
export function useDraft({ kept, entered, record }: Draft, isHolding: boolean, isSending: boolean): void {
  const name = nameOf(kept);
  useEffect(() => {
    const sent = recovered[name]?.sent;
    if (sent) unanswered.set(name, sent);
    delete recovered[name];
    handedOver = {};
  }, [name]);
  useEffect(() => {
    const scope = getOfflineCacheScope();
    if (!isSending) return;
    return () => {
      if (!underWay.has(name)) letGoOf(name, scope === getOfflineCacheScope());
      keep(scope);
    };
  }, [name, isSending]);
  useEffect(() => {
    const scope = getOfflineCacheScope();
    if (!isHolding) return;
    open.set(name, { kept, entered, record });
    keep(scope);
    return () => {
      open.delete(name);
      keep(scope);
    };
  }, [name, kept, entered, record, isHolding]);
}

/** What has got no answer behind a form that was left. The app asks for that once more by itself. */
const lostBehind = new WeakSet<object>();

/** Sends what a form holds. The key that a write gets lies beside the draft before the write leaves. */
export async function sendDraft<Saved>(
  { values, request }: Omit<Sent, 'keys'>,
  kept: object,
  send: () => Promise<Saved>,
  screenTitle?: string,
): Promise<Saved> {
  const name = nameOf(kept);
  const scope = getOfflineCacheScope();
  underWay.add(name);
  const last = unanswered.get(name) ?? recovered[name]?.sent;
  let keys = last?.keys ?? {};
  const noteSent = () => {
    unanswered.set(name, { request, values, keys });
    return keepNow();
  };
  await Promise.all([recallKeys(keys), noteSent()]);
  const title = secrets > 0 || pages.has(name) ? undefined : (titles.get(name) ?? screenTitle);
  const stop = noteWrites(async ({ keys: added, write }) => {
    keys = { ...keys, ...added };
    await noteSent();
    if (title && write) held.set(name, [...(held.get(name) ?? []), await holdForForm(title, write)]);
  });
  try {
    const saved = await send();
    letGoOf(name);
    // Whoever left this form during its save has made the entry again in another one, which still waits for its answer.
    if (last && last.request !== request) unanswered.set(name, last);
    return saved;
  } catch (error) {
    if (isOutcomeUnknown(error) && !open.has(name)) {
      // Then the user is told to look for themselves, and the next one like it is a new one.
      if (lostBehind.has(values)) for (const key of Object.values(keys)) await endKey(key);
      lostBehind.add(values);
    }
    throw error;
  } finally {
    stop();
    underWay.delete(name);
    // The form has gone meanwhile.
    if (!open.has(name)) letGoOf(name, scope === getOfflineCacheScope());
  }
}

/** Leads the user back to the page that a form fills, however long they are away. */
export function useLastingDraft(values: object, isLasting = true): void {
  const name = nameOf(values);
  const [pathname] = useState(usePathname());
  const params = JSON.stringify(useLocalSearchParams());
  useEffect(() => {
    if (!isLasting) return;
    pages.set(name, { pathname, params: JSON.parse(params) });
    // Timers stand still in the background.
    const subscription = AppState.addEventListener('change', () => store());
    return () => {
      pages.delete(name);
      subscription.remove();
    };
  }, [name, pathname, params, isLasting]);
}

/** Finishes the save that the app has ended over, as the form is back. */
export function useInterruptedSave({ isInterrupted }: { isInterrupted: boolean }, save: () => unknown): void {
  const finish = useEffectEvent(save);
  useEffect(() => {
    if (isInterrupted) finish();
  }, [isInterrupted]);
}

/** Names a form that is a part of its page, or a sheet above it. */
export function useFormTitle(values: object, title: string): void {
  const name = nameOf(values);
  useEffect(() => {
    titles.set(name, title);
    return () => void titles.delete(name);
  }, [name, title]);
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
