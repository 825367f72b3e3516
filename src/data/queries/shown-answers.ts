/**
 * What the user sees of the service's records, and decides on. Before a write about a record goes out, the
 * record is read anew: a press that was decided on an old state must not count for the new one.
 */
import type { RequestOptions } from '../http/client';
import { ApiRequestError, isUnreachableError } from '../http/errors';
import { wasDroppedSince } from './query-cache';

/** An answer on a mounted screen. */
export type ShownAnswer = {
  readonly key: string | null;
  readonly inFront: boolean;
  readonly shown: Shown;
  /** Asks the service for the record that the answer holds under this id or key. */
  readRecord(about: string, options: ReadOptions): Promise<RecordNow | undefined>;
};

/** A write that would rather wait on the device than for the line asks only once. */
export type ReadOptions = Pick<RequestOptions, 'maxRetries'>;

export type RecordNow = {
  /** Undefined when the answer doesn't hold it any more. */
  record: unknown;
  /** Shows the answer as it is now. */
  show: () => Promise<void>;
};

type Shown = { answer: unknown; readAt: number };

/** What all screens showed at one moment, such as when a question was asked. */
export type Sight = ReadonlyMap<ShownAnswer, Shown>;

const mounted = new Set<ShownAnswer>();

export function addShownAnswer(answer: ShownAnswer): () => void {
  mounted.add(answer);
  return () => void mounted.delete(answer);
}

export const takeSight = (): Sight => new Map([...mounted].map((answer) => [answer, answer.shown]));

let decision: Sight | 'merged' | undefined;

function decide<T>(on: typeof decision, send: () => T): T {
  const outer = decision;
  decision = on;
  try {
    return send();
  } finally {
    decision = outer;
  }
}

/** Sends a write that was decided on what the screens showed then, whatever they have read since. */
export const decidedOn = <T>(sight: Sight | undefined, send: () => T): T => decide(sight, send);

/** Sends a write whose form has compared the record by itself. */
export const alreadyMerged = <T>(send: () => T): T => decide('merged', send);

/** How often a record that differs at each read has stopped the user. */
let stopped = { about: '', times: 0 };

/**
 * Takes down what the user sees as they press. What it gives reads the record anew, and fails where it is no
 * longer as it was shown: the new state shows then, and the next press counts. `about` names it by its id or
 * by the key of its query, the most exact name first.
 */
export function noteDecision(about: readonly string[], options: ReadOptions = {}): () => Promise<void> {
  if (about.length === 0 || decision === 'merged') return async () => {};
  const seen = new Map([...takeSight(), ...(decision ?? [])]);
  return async () => {
    for (const name of about) {
      const answers = showing(name, seen);
      if (answers.length === 0) continue;
      const changed = await Promise.all(answers.map((answer) => hasChanged(answer, name, options)));
      if (!changed.includes(true)) break;
      stopped = { about: name, times: stopped.about === name ? stopped.times + 1 : 1 };
      if (stopped.times > 2) break;
      throw new ApiRequestError(
        'Bu kayıt bu arada değişti. Güncel halini kontrol edin; yine de istiyorsanız yeniden basın.',
        409,
        'CHANGED_MEANWHILE',
      );
    }
    stopped = { about: '', times: 0 };
  };
}

type Held = { answer: ShownAnswer; record: unknown };

/** Which answers show the record: those in front, or else the one right below. */
function showing(about: string, seen: Sight): Held[] {
  const held = [...seen].flatMap(([answer, { answer: data, readAt }]) => {
    const record = recordIn(data, about, answer.key);
    // What the user has just changed is being read again, and will differ.
    const isOwnChange = answer.key === null || wasDroppedSince(answer.key, readAt);
    return record === undefined || isOwnChange || !mounted.has(answer) ? [] : [{ answer, record }];
  });
  const inFront = held.filter(({ answer }) => answer.inFront);
  return inFront.length > 0 ? inFront : held.slice(-1);
}

async function hasChanged({ answer, record }: Held, about: string, options: ReadOptions): Promise<boolean> {
  try {
    const now = await answer.readRecord(about, options);
    if (!now || textOf(now.record) === textOf(record)) return false;
    await now.show();
    return true;
  } catch (error) {
    if (isUnreachableError(error)) throw error;
    // A record that can't be read, or is gone, is the service's to refuse.
    return false;
  }
}

/** The record of this id, wherever it stands in an answer; the whole answer where `about` is its key. */
export function recordIn(data: unknown, about: string, key: string | null): unknown {
  if (typeof data !== 'object' || data === null) return undefined;
  if (key === about || ('id' in data && data.id === about)) return data;
  for (const part of Object.values(data)) {
    const found = recordIn(part, about, null);
    if (found !== undefined) return found;
  }
  return undefined;
}

/** Signed addresses and times of day differ from read to read, and nobody decides by them. */
const PASSING = /^(https?:|\d{4}-\d\d-\d\dT)/;

const textOf = (record: unknown) =>
  JSON.stringify(record, (_, value: unknown) =>
    value === null || (typeof value === 'string' && PASSING.test(value)) ? undefined : value,
  );
