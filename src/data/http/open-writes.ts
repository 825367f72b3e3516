import { hash } from '@/lib';
import { deviceStore } from '../offline/device-store';
import type { Grounds } from '../queries/decisions';
import type { QueryFamily } from '../queries/families';
import { isRefusal } from './errors';

type OpenWrite = { key: string; triedAt: number; inMemory?: boolean };

/** After this time the same entry is meant as another one, such as the next sale of the same bread. */
const rememberedMs = 10 * 60_000;

const storageKey = 'kl-open-writes';

/** The writes without an answer. The device keeps them too, as people end an app that seems to hang. */
const open = new Map<string, OpenWrite>();
const underWay = new Map<string, Promise<unknown>>();
let loading: Promise<void> | undefined;
let waitingForms = 0;

async function load(): Promise<void> {
  try {
    const kept: [string, OpenWrite][] = JSON.parse((await deviceStore.get(storageKey)) ?? '[]');
    for (const [id, write] of kept) open.set(id, write);
  } catch {
    // Without its record a write only counts as new.
  }
}

async function store(): Promise<void> {
  const kept = [...open].filter(([, { inMemory }]) => !inMemory);
  await deviceStore.set({ [storageKey]: JSON.stringify(kept) }).catch(() => {});
}

/** Forgets no write until the returned function is called, for a form that will send its own again. */
export function keepOpenWrites(): () => void {
  waitingForms += 1;
  return () => {
    waitingForms -= 1;
  };
}

/** Keys by the hash of their write. */
export type WriteKeys = Readonly<Record<string, string>>;

/** A write as it can be sent again. */
export type SentWrite = {
  key: string;
  /** Whose it is, as the offline cache names them. */
  owner?: string | null;
  method: 'POST' | 'PUT' | 'PATCH';
  path: string;
  body: unknown;
  changes: readonly QueryFamily[];
  /** Whether it says how something is to be: sent later, it would undo what others have done since. */
  mayUndo?: boolean;
  /** What the user decided on. */
  grounds?: Grounds;
};

type Note = (sent: { keys: WriteKeys; write?: SentWrite }) => Promise<void>;

const notes = new Set<Note>();

/** Tells of each write that begins until the returned function is called. It leaves once that is noted. */
export function noteWrites(note: Note): () => void {
  notes.add(note);
  return () => void notes.delete(note);
}

/** Tells of a write that needs no key to be known again by. */
export async function noteWrite(write: SentWrite): Promise<void> {
  for (const note of notes) await note({ keys: {}, write });
}

/** Knows writes again whose keys were noted, however long ago that was. */
export async function recallKeys(keys: WriteKeys): Promise<void> {
  loading ??= load();
  await loading;
  for (const [id, key] of Object.entries(keys)) open.set(id, { key, triedAt: Date.now() });
}

/**
 * Ends the key of a write that has been delivered, whoever began it, or that the user has left without an answer: the
 * next one like it is a new one.
 */
export async function endKey(key: string): Promise<void> {
  loading ??= load();
  await loading;
  for (const [id, write] of open) if (write.key === key) open.delete(id);
  await store();
}

function forgetOld(): void {
  if (waitingForms > 0) return;
  const oldest = Date.now() - rememberedMs;
  for (const [id, { triedAt }] of open) if (triedAt < oldest && !underWay.has(id)) open.delete(id);
}

type WriteOptions = {
  /** Runs ahead of each attempt. A repeated one may find what the one before has done. */
  before?: (isRepeated: boolean) => Promise<void>;
  /** Whether it could be guessed by its hash, so that the device must not keep that. */
  mayHoldPassword?: boolean;
  /** How it can be sent again by others than who began it. */
  describe?: (key: string) => SentWrite;
};

/**
 * Runs a write under the key by which the service does it only once. The same write keeps its key
 * until it is settled, whichever form or button sends it again: by a success or by a refusal.
 * Whoever sends it while it is under way gets its answer, as one alone might be lost.
 */
export async function runUnderKey<T>(
  write: readonly unknown[],
  createKey: () => string,
  run: (key: string) => Promise<T>,
  { before, mayHoldPassword: inMemory, describe }: WriteOptions = {},
): Promise<T> {
  loading ??= load();
  await loading;
  forgetOld();

  // What is written stays off the device.
  const id = hash(JSON.stringify(write));
  const running = underWay.get(id);
  if (running) return running as Promise<T>;

  const known = open.get(id)?.key;
  const key = known ?? createKey();
  const attempt = async () => {
    await before?.(known !== undefined);
    open.set(id, { key, triedAt: Date.now(), inMemory });
    store();
    for (const note of inMemory ? [] : notes) await note({ keys: { [id]: key }, write: describe?.(key) });
    try {
      const answer = await run(key);
      open.delete(id);
      return answer;
    } catch (error) {
      if (isRefusal(error)) open.delete(id);
      // Unless it has been delivered meanwhile.
      else if (open.has(id)) open.set(id, { key, triedAt: Date.now(), inMemory });
      throw error;
    } finally {
      store();
    }
  };
  const attempted = attempt().finally(() => underWay.delete(id));
  underWay.set(id, attempted);
  return attempted;
}
