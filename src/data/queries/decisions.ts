/** A press counts for what the user saw: the README of `src/data` tells how. */
import { within } from '@/lib';
import { ApiRequestError } from '../http/errors';
import { decisiveParts } from './decisive-parts';
import { isOwnChange, nextMoment } from './query-cache';

/** What a press is about: a record by its id, an answer by its key, or those of its lines that name one of these. */
export type About = string | { key: string; linesOf: readonly string[] };

/** An answer on a mounted screen. */
export type ShownAnswer = {
  readonly key: string | null;
  readonly inFront: boolean;
  readonly shown: Shown;
  /** Asks the service again for as much of the answer as holds the record. */
  readAgain(about: About): Promise<ReadAgain>;
};

type Shown = { answer: unknown; readAt: number };
type ReadAgain = { answer: unknown; show: () => Promise<void> };

/** What a decision rested on, by the keys of its answers: a write that the app ends over is sent by the next start. */
export type Grounds = readonly { key: string; about: About; part: unknown }[];

/** What all screens showed at one moment, such as when a question was asked. */
export type Sight = ReadonlyMap<ShownAnswer, Shown>;

const mounted = new Set<ShownAnswer>();

export function addShownAnswer(answer: ShownAnswer): () => void {
  mounted.add(answer);
  return () => void mounted.delete(answer);
}

export const takeSight = (): Sight => new Map([...mounted].map((answer) => [answer, answer.shown]));

/** What the running actions were decided on, where that isn't what the screens show as their writes begin. */
const decisions: (Sight | 'merged')[] = [];

/** Runs an action whose writes count for what the screens showed then, whatever they have read since. */
export async function decidedOn<T>(sight: Sight | 'merged', action: () => Promise<T>): Promise<T> {
  decisions.push(sight);
  try {
    return await action();
  } finally {
    decisions.splice(decisions.indexOf(sight), 1);
  }
}

/** Runs the save of a form that has compared the record by itself. */
export const alreadyMerged = <T>(save: () => Promise<T>): Promise<T> => decidedOn('merged', save);

/** Says that nothing was sent, as what the user decided on has changed. */
export const changedMeanwhile = () =>
  new ApiRequestError(
    'Bu kayıt bu arada değişti. Güncel halini kontrol edin; yine de istiyorsanız yeniden basın.',
    409,
    'CHANGED_MEANWHILE',
  );

/**
 * Takes down what the user sees as they press. What it gives reads that anew, and fails where what the decision
 * rests on has changed: the new state shows then, and the next press counts. Of the names that a write has for
 * what it is about, the first that stands on a screen counts.
 */
export function noteDecision(names: readonly About[]): (isRepeated?: boolean) => Promise<Grounds> {
  const decision = decisions.at(-1);
  if (names.length === 0 || decision === 'merged') return async () => [];
  const pressedAt = nextMoment();
  const seen = new Map([...takeSight(), ...(decision ?? [])]);
  return async (isRepeated = false) => {
    for (const about of names) {
      const held = showing(about, seen);
      if (held.length === 0) continue;
      const foreign = held.filter(([{ key }, { readAt }]) => !isOwnChange(key, readAt, pressedAt));
      const changes = await Promise.all(foreign.map((answer) => hasChanged(about, answer, isRepeated)));
      if (changes.includes(true)) throw changedMeanwhile();
      return foreign.flatMap(([{ key }, { answer }]) =>
        key !== null && isRecordId(about, key) ? [{ key, about, part: partOf(answer, about, key) }] : [],
      );
    }
    return [];
  };
}

/** The same for a write that the app has ended over: `read` asks the service for what is at a path. */
export async function checkGrounds(
  grounds: Grounds,
  read: (path: string) => Promise<unknown>,
): Promise<void> {
  for (const { key, about, part } of grounds) {
    // The key of a read is its family, then its path and query.
    const answer = await read(key.slice(key.lastIndexOf(':', key.indexOf('?')) + 1));
    if (stopsWrite(part, partOf(answer, about, key), true)) throw changedMeanwhile();
  }
}

/** The members that tell where a record or a part of it stands, whatever it comes to. */
const STAND = /(status|stage|active|cancelled|reversed|costed|awaitedPayment|nextRunDate)$/i;

/** Those that somebody has entered, or that follow from these alone. What is paid or left moves with each payment. */
const ENTERED =
  /^(currentAccountName|description|ledgerAccountId|quantity|unitPrice|amount|value|debit|credit|currency|exchangeRate|grandTotal|total|totalPayable|(document|start|end)Date)$/;

function valuesOf(names: RegExp, part: unknown): string {
  const values: unknown[] = [];
  JSON.stringify(part, (name, value: unknown) => {
    if (names.test(name)) values.push(value);
    return value;
  });
  return JSON.stringify(values);
}

/**
 * Whether the user has to decide anew. An attempt without an answer may have arrived: only what it can't have changed
 * by itself counts then. Once the record is gone or has moved on, the service tells what came of it.
 */
function stopsWrite(seen: unknown, now: unknown, isRepeated: boolean): boolean {
  if (!isRepeated) return textOf(seen) !== textOf(now);
  const isSame = (names: RegExp) => valuesOf(names, seen) === valuesOf(names, now);
  return now !== undefined && isSame(STAND) && !isSame(ENTERED);
}

/** Lists and previews, which any write may move, have no id. */
const isRecordId = (about: About, key: string | null) => typeof about === 'string' && about !== key;

/** Which answers show it, each read once however many parts of a screen show it: those in front, or the one below. */
function showing(about: About, seen: Sight): (readonly [ShownAnswer, Shown])[] {
  const held = [...seen].filter(
    ([shown, { answer }]) => mounted.has(shown) && partOf(answer, about, shown.key) !== undefined,
  );
  const inFront = held.filter(([{ inFront }]) => inFront);
  const nearest = inFront.length > 0 ? inFront : held.slice(-1);
  return [...new Map(nearest.map((shown) => [shown[0].key, shown])).values()];
}

/** A line that answers no sooner mustn't hold up the write. */
const LONGEST_CHECK_MS = 3000;

async function hasChanged(
  about: About,
  [shown, { answer }]: readonly [ShownAnswer, Shown],
  isRepeated: boolean,
): Promise<boolean> {
  if (isRepeated && !isRecordId(about, shown.key)) return false;
  // What can't be read, or may not any more, is the service's to refuse.
  const now = await within(LONGEST_CHECK_MS, shown.readAgain(about)).catch(() => undefined);
  const partIn = (read: unknown) => partOf(read, about, shown.key);
  if (!now || !stopsWrite(partIn(answer), partIn(now.answer), isRepeated)) return false;
  await now.show();
  return true;
}

/** What the decision rests on, if the answer holds it. What was worked out for the decision counts whole. */
function partOf(answer: unknown, about: About, key: string | null): unknown {
  if (typeof about === 'string') return about === key ? answer : decisiveParts(recordIn(answer, about));
  if (about.key !== key || !Array.isArray(answer)) return undefined;
  return answer.filter((line) => Object.values(line).some((value) => about.linesOf.includes(String(value))));
}

/** The record of this id, wherever it stands in an answer. */
export function recordIn(answer: unknown, id: string): unknown {
  if (typeof answer !== 'object' || answer === null) return undefined;
  if ('id' in answer && answer.id === id) return answer;
  for (const part of Object.values(answer)) {
    const found = recordIn(part, id);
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
