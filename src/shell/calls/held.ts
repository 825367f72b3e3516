/** For tests alone: what the service holds, by the names that its records have for it. */
import { apiClient } from '@/data';
import { isRecord } from '@/lib';
import { blanks, inPath } from './find-calls';

const FEW_RECORDS = 6;
const MOST_RECORDS = 20;
const MOST_VALUES = 20;

/** The tools for a list are about its records. */
const singulars = [
  [/-tools$/, 's'],
  [/ies$/, 'y'],
  [/s$/, ''],
] as const;
export const singular = (name: string) =>
  singulars.reduce((text, [ending, other]) => text.replace(ending, other), name);
const inCamelCase = (name: string) => name.replace(/-(\w)/g, (_, letter: string) => letter.toUpperCase());

/** What other records call the id of a record in this list: "currentAccountId" for "current-accounts". */
export const idNameOf = (list: string) => `${inCamelCase(singular(list.split('/').at(-1) ?? ''))}Id`;

/** Whether one name says the same as the other with more words: "fromCashAccountId" and "cashAccountId". */
export function areRelated(one: string, other: string): boolean {
  const [short = '', long = ''] = [one, other]
    .map((name) => name.toLowerCase().replace(/id$/, ''))
    .sort((a, b) => a.length - b.length);
  return short.length > 2 && (long.startsWith(short) || long.endsWith(short));
}

const idsIn = (answer: unknown): string[] =>
  Object.values(Object(answer)).flatMap((one) => {
    if (Array.isArray(one)) return idsIn(one);
    if (!isRecord(one)) return [];
    // Some rows say more about a record of another list.
    const id = one.id ?? Object.entries(one).find(([name]) => name.endsWith('Id'))?.[1];
    return typeof id === 'string' ? [id] : [];
  });

export class Held {
  private readonly records = new Map<unknown, object>();
  /** For each record the ids of all of its kind, the newest first. */
  private readonly kinds = new Map<unknown, string[]>();
  /** A record of each list that the app has read, by the area and the name: "bank-statements/lines". */
  private readonly lists = new Map<string, unknown>();
  private readonly values = new Map<string, Set<unknown>>();
  private readonly found = new Map<string, unknown[]>();
  /** What tells records of one kind apart: their status, the lists that they have, and who names their ids. */
  private readonly traits = new Map<unknown, Set<string>>();

  constructor(kinds: readonly (readonly [name: string, records: readonly object[]])[]) {
    for (const [kind, records] of kinds) {
      const ids: string[] = [];
      for (const record of records) {
        this.note(record, '', kind);
        if (!('id' in record)) continue;
        this.records.set(record.id, record);
        this.kinds.set(record.id, ids);
        ids.unshift(`${record.id}`);
      }
    }
    for (const [id, record] of this.records) {
      if (!this.traits.has(id)) this.addTrait(id, 'unused');
      const state = `${Object(record).kind} ${Object(record).status}`;
      this.addTrait(id, state);
      for (const [name, part] of Object.entries(record)) {
        if (Array.isArray(part) && part.length > 0) this.addTrait(id, `with ${name}`);
        // Such as an order that is new, and has its invoice.
        if (name.endsWith('Id') && part) this.addTrait(id, `${state} with ${name}`);
        if (/type$/i.test(name)) this.addTrait(id, `${name} ${part}`);
      }
    }
  }

  private note(value: unknown, name: string, kind: string): void {
    if (Array.isArray(value)) for (const one of value) this.note(one, singular(name), kind);
    else if (isRecord(value)) {
      for (const [member, part] of Object.entries(value)) this.note(part, member, kind);
      if (name) this.note(value.id, `${name}Id`, kind);
    } else if (value !== null && value !== undefined && name !== 'id') {
      const known = this.values.get(name) ?? new Set();
      if (known.size < MOST_VALUES) this.values.set(name, known.add(value));
      if (name.endsWith('Id')) this.addTrait(value, kind);
    }
  }

  private addTrait(id: unknown, trait: string): void {
    this.traits.set(id, (this.traits.get(id) ?? new Set()).add(trait));
  }

  noteLists(path: string, answer: unknown, list = path.split('/').at(-1)): void {
    if (Array.isArray(answer)) this.lists.set(`${path.split('/')[0]}/${list}`, Object(answer[0]).id);
    else if (isRecord(answer))
      for (const [member, part] of Object.entries(answer))
        this.noteLists(path, part, member === 'items' ? list : member);
  }

  recordOf = (id: unknown) => this.records.get(id);

  /** The ids of all records of the same kind, whoever may see them in a list. */
  alike = (id: unknown): string[] => this.kinds.get(id) ?? [];

  listed = (list: string) => this.alike(this.lists.get(list));

  /** The values of this name, and of names that say the same. */
  named(name: string): unknown[] {
    const known = this.found.get(name);
    if (known) return known;
    const related = [...this.values.keys()].filter((one) => one !== name && areRelated(name, one));
    const found = [name, ...related].flatMap((one) => [...(this.values.get(one) ?? [])]);
    this.found.set(name, found);
    return found;
  }

  /** The ids in lists that share a name's first word, such as "custom-fields" and "fieldDefinitionId". */
  listedLike(name: string): string[] {
    const [word = name] = /^[a-z]+/.exec(name) ?? [];
    return [...this.lists.keys()].flatMap((list) => (list.includes(word) ? this.listed(list) : []));
  }

  /** A few of these records, among them one with each trait. */
  mostVaried(ids: readonly string[]): string[] {
    const seen = new Set<string>();
    const newTraits = (id: string) => [...(this.traits.get(id) ?? [])].filter((trait) => !seen.has(trait));
    const rest = [...ids];
    const chosen: string[] = [];
    while (rest.length > 0) {
      const most = Math.max(...rest.map((id) => newTraits(id).length));
      if (most === 0 && chosen.length >= FEW_RECORDS) break;
      const place = rest.findIndex((id) => newTraits(id).length === most);
      const [next = ''] = rest.splice(place, 1);
      for (const trait of newTraits(next)) seen.add(trait);
      chosen.push(next);
    }
    return chosen;
  }
}

/** Finds what calls can be given, so that their paths name records that are there. */
export function argumentFinder(held: Held, { everybodys = false } = {}) {
  const known = new Map<string, string[]>();
  const ask = (path: string) =>
    apiClient.get<unknown>(path, { inPassing: true, query: { pageSize: 100 } }).catch(() => null);

  /** What may follow a path: the records of a list, a record's own lines, or what others name so. */
  async function idsAfter(path: string): Promise<string[]> {
    const [last = '', ...before] = path.split('/').reverse();
    const record = before.reverse().join('/');
    const listed = idsIn(await ask(path));
    // Some lists show the user's own records, and those of others for the asking.
    const ofOthers = everybodys && !record.includes('/') ? held.alike(listed[0]) : [];
    if (listed.length > 0) return [...listed, ...ofOthers];
    const lines = idsIn(Object(record && (await ask(record)))[inCamelCase(last)]);
    if (lines.length > 0) return lines;
    const inArea = held.listed(`${path.split('/')[0]}/${last}`);
    return inArea.length > 0 ? inArea : held.named(idNameOf(path)).map(String);
  }

  return async function argumentsFor(path: string, given = blanks): Promise<string[][]> {
    const blank = blanks.find((one) => path.includes(inPath(one)));
    if (!blank) return [given];
    const list = path.slice(0, path.indexOf(inPath(blank)) - 1);
    // What follows an id is no other one.
    const isDecision = given.some((id) => list.endsWith(`/${id}`));
    const ids =
      known.get(list) ??
      (isDecision ? ['approve', 'reject'] : held.mostVaried([...new Set(await idsAfter(list))]));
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
