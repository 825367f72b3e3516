/** For tests alone: makes up what calls need from what the service holds. */
import { z } from 'zod';
import { apiClient } from '@/data';
import { addDays, isRecord } from '@/lib';
import { todayIso } from '@/ui';
import { blanks, inPath, isBlank } from './find-calls';

const FEW_RECORDS = 6;
const MOST_RECORDS = 20;
const MOST_VALUES = 20;

const singular = (name: string) => name.replace(/ies$/, 'y').replace(/s$/, '');
const inCamelCase = (name: string) => name.replace(/-(\w)/g, (_, letter: string) => letter.toUpperCase());

/** What other records call the id of a record in this list: "currentAccountId" for "current-accounts". */
export const idNameOf = (list: string) => `${inCamelCase(singular(list.split('/').at(-1) ?? ''))}Id`;

export const idsIn = (answer: unknown): string[] =>
  Object.values(Object(answer)).flatMap((one) => {
    if (Array.isArray(one)) return idsIn(one);
    return isRecord(one) && typeof one.id === 'string' ? [one.id] : [];
  });

/** Whether one name says the same as the other with more words: "fromCashAccountId" and "cashAccountId". */
function areRelated(one: string, other: string): boolean {
  const [short = '', long = ''] = [one, other]
    .map((name) => name.toLowerCase().replace(/id$/, ''))
    .sort((a, b) => a.length - b.length);
  return short.length > 2 && (long.startsWith(short) || long.endsWith(short));
}

/** The values that the service holds. */
export class Held {
  private readonly values = new Map<string, Set<unknown>>();
  private readonly found = new Map<string, unknown[]>();
  /** The status of each record, and the kinds of others that name its id. */
  private readonly namedBy = new Map<unknown, Set<string>>();

  private readonly versions = new Map<unknown, unknown>();

  constructor(records: readonly object[]) {
    for (const record of records) {
      // Those of one kind begin alike.
      this.note(record, '', Object.keys(record).slice(0, 3).join());
      if (!('id' in record)) continue;
      if ('version' in record) this.versions.set(record.id, record.version);
      if ('status' in record) this.addKind(record.id, `${Object(record).kind} ${record.status}`);
    }
  }

  versionOf = (id: unknown) => this.versions.get(id);

  /** Notes values under the name that records have for them. */
  note(value: unknown, name: string, kind = ''): void {
    if (Array.isArray(value)) for (const one of value) this.note(one, singular(name), kind);
    else if (isRecord(value))
      for (const [member, part] of Object.entries(value)) this.note(part, member, kind);
    else if (value !== null && value !== undefined && name !== 'id') {
      const known = this.values.get(name) ?? new Set();
      if (known.size < MOST_VALUES) this.values.set(name, known.add(value));
      if (name.endsWith('Id')) this.addKind(value, kind);
    }
  }

  private addKind(id: unknown, kind: string): void {
    this.namedBy.set(id, (this.namedBy.get(id) ?? new Set()).add(kind));
  }

  /** The values of this name, and of names that say the same. */
  named(name: string): unknown[] {
    const found =
      this.found.get(name) ??
      [name, ...[...this.values.keys()].filter((other) => other !== name && areRelated(name, other))].flatMap(
        (one) => [...(this.values.get(one) ?? [])],
      );
    this.found.set(name, found);
    return found;
  }

  /** A few of these records, among them one of each status and one for each kind of others that name them. */
  mostNamed(ids: readonly string[]): string[] {
    const seen = new Set<string>();
    const newKinds = (id: string) =>
      [...(this.namedBy.get(id) ?? [])].filter((kind) => !seen.has(kind)).length;
    const rest = [...ids];
    const chosen: string[] = [];
    while (rest.length > 0) {
      const most = Math.max(...rest.map(newKinds));
      if (most === 0 && chosen.length >= FEW_RECORDS) break;
      const [next = ''] = rest.splice(
        rest.findIndex((id) => newKinds(id) === most),
        1,
      );
      for (const kind of this.namedBy.get(next) ?? []) seen.add(kind);
      chosen.push(next);
    }
    return chosen;
  }
}

/** How an entry is made up: each turn chooses others, for all members of a request or for names and what it needs. */
export type Way = {
  turn: number;
  whole: boolean;
  /** Makes names and codes differ. */
  number: number;
  /** The record that is changed. */
  record?: string;
  /** What others call the id of such a record. */
  idName?: string;
};

/** An entry that the contract takes. What the call has sent itself stays. */
export function entryFor(schema: z.core.$ZodType, sent: unknown, held: Held, way: Way, name = ''): unknown {
  const pick = <T>(choices: readonly T[]): T | undefined => choices[way.turn % (choices.length || 1)];
  const isTaken = (value: unknown) => z.safeParse(schema, value).success;

  if (schema instanceof z.ZodOptional || schema instanceof z.ZodNullable || schema instanceof z.ZodDefault)
    return entryFor(schema.unwrap(), sent, held, way, name);
  if (schema instanceof z.ZodPipe)
    return entryFor(schema.in instanceof z.ZodTransform ? schema.out : schema.in, sent, held, way, name);
  if (schema instanceof z.ZodObject) {
    const given = isRecord(sent) ? sent : {};
    const entries = Object.entries<z.core.$ZodType>(schema.shape).map(([member, inner]) => {
      const own = given[member];
      if (own !== undefined && !isBlank(own)) return [member, own];
      // A search would leave nothing in a list, and a change without a new name may change nothing in sight.
      const isWanted = way.whole ? member !== 'search' : way.number > 0 && /name$/i.test(member);
      const isNeeded = isWanted || !z.safeParse(inner, undefined).success;
      return [member, isNeeded ? entryFor(inner, undefined, held, way, member) : undefined];
    });
    return Object.fromEntries(entries.filter(([, value]) => value !== undefined));
  }
  if (schema instanceof z.ZodArray) return [entryFor(schema.element, undefined, held, way, singular(name))];
  if (schema instanceof z.ZodUnion) {
    const option = pick(schema.options);
    return option && entryFor(option, sent, held, way, name);
  }
  if (schema instanceof z.ZodEnum) return pick(schema.options);
  if (schema instanceof z.ZodLiteral) return schema.value;

  if (name === 'version') return held.versionOf(way.record);
  const known = held.named(name === 'id' ? (way.idName ?? name) : name).filter(isTaken);
  if (/(Id|^id)$/.test(name)) return pick(known);
  const day = addDays(todayIso(), way.turn);
  const made = [
    `Yeni ${name} ${way.number}`,
    `YENI-${way.number}`,
    '2',
    2,
    true,
    day,
    day.slice(0, 7),
    '09:00',
  ];
  return made.find(isTaken) ?? pick(known);
}

/** Finds what calls can be given, so that their paths name records that are there. */
export function argumentFinder(held: Held) {
  const known = new Map<string, string[]>();
  const ask = (path: string) =>
    apiClient.get<unknown>(path, { inPassing: true, query: { pageSize: 100 } }).catch(() => null);

  /** What may follow a path: the records of a list, a record's own lines, or what others name so. */
  async function idsAfter(path: string): Promise<string[]> {
    const [last = '', ...before] = path.split('/').reverse();
    const record = before.reverse().join('/');
    const listed = idsIn(await ask(path));
    const lines =
      listed.length > 0 ? listed : idsIn(Object(record && (await ask(record)))[inCamelCase(last)]);
    return held.mostNamed(lines.length > 0 ? lines : held.named(idNameOf(path)).map(String));
  }

  return async function argumentsFor(path: string, given = blanks): Promise<string[][]> {
    const blank = blanks.find((one) => path.includes(inPath(one)));
    if (!blank) return [given];
    const list = path.slice(0, path.indexOf(inPath(blank)) - 1);
    const ids = known.get(list) ?? (await idsAfter(list));
    known.set(list, ids);
    const choices: string[][] = [];
    for (const id of ids) {
      if (choices.length >= MOST_RECORDS) break;
      const next = given.map((one) => (one === blank ? id : one));
      choices.push(...(await argumentsFor(path.replace(inPath(blank), id), next)));
    }
    return choices;
  };
}
