/** For tests alone: makes up what calls send from what the service holds. */
import { z } from 'zod';
import { addDays, isRecord } from '@/lib';
import { todayIso } from '@/ui';
import { isBlank } from './find-calls';
import { areRelated, type Held, singular } from './held';

/** A file that any import can read: the headings, and a row. */
const headings = ['code', 'name', 'baseUnitCode', 'order id', 'product name', 'quantity', 'item-price'];
const row = ['YENI-1', 'Yeni', 'ADET', '1', 'Yeni', '1', '100'];
export const anyTable = [headings, row].map((cells) => cells.join(';')).join('\n');

/** How an entry is made up: each turn chooses others, for all members of a request or for names and what it needs. */
export type Way = {
  turn: number;
  whole: boolean;
  /** Makes names and codes differ. */
  number: number;
  /** What others call the id of the record that is changed. */
  idName?: string;
  version?: unknown;
  /** Where its values come from, the nearest first. */
  from: readonly Held[];
  /** What a record says that belongs together: the entry repeats it, under a name of its own. */
  like?: object;
};

/** Where something stands in an entry, beside which ids, and what the record says that the entry is like. */
type Place = { name: string; index: number; idsBeside: Set<unknown>; said: unknown; saidAround?: unknown };

const hasBlank = (sent: unknown): boolean => (Array.isArray(sent) ? sent.some(hasBlank) : isBlank(sent));

/** The rows of a record that say what such an entry is about, such as the goods that a line returns. */
function rowsFor(entry: z.core.$ZodType, record: unknown): unknown[] {
  if (entry instanceof z.ZodUnion) return entry.options.flatMap((option) => rowsFor(option, record));
  const names = entry instanceof z.ZodObject ? Object.keys(entry.shape).filter((one) => /Id$/.test(one)) : [];
  const lists = Object.values(Object(record)).filter(Array.isArray);
  return lists.find(([first]) => names.some((name) => Object(first)[name])) ?? [];
}

/** An entry that the contract takes. What the call has sent itself stays. */
export function entryFor(
  schema: z.core.$ZodType,
  sent: unknown,
  way: Way,
  place: Place = { name: '', index: 0, idsBeside: new Set(), said: way.like },
): unknown {
  const { name, said } = place;
  const isTaken = (value: unknown) => z.safeParse(schema, value).success;
  const pick = <T>(choices: readonly T[], turn = way.turn): T | undefined =>
    choices[turn % (choices.length || 1)];
  /** An entry like another one is of the usual kind. */
  const pickKind = <T>(kinds: readonly T[]) => pick(kinds, way.like && !way.whole ? 0 : way.turn);

  if (said === null && isTaken(null)) return null;
  if (schema instanceof z.ZodOptional || schema instanceof z.ZodNullable || schema instanceof z.ZodDefault)
    return entryFor(schema.unwrap(), sent, way, place);
  if (schema instanceof z.ZodPipe)
    return entryFor(schema.in instanceof z.ZodTransform ? schema.out : schema.in, sent, way, place);
  if (schema instanceof z.ZodObject) {
    const given = isRecord(sent) ? sent : {};
    const inside = { idsBeside: new Set(), saidAround: said };
    const entries = Object.entries<z.core.$ZodType>(schema.shape).map(([member, inner], index) => {
      const own = given[member];
      if (own !== undefined && !hasBlank(own)) return [member, own];
      // A search would leave nothing in a list, and a change without a new name may change nothing in sight.
      const isWanted = way.whole ? member !== 'search' : way.number > 0 && /name$/i.test(member);
      const isNew = said === way.like && /(name|code|sku|number|plate|email)$/i.test(member);
      const repeated = isNew ? undefined : Object(said)[member in Object(said) ? member : singular(member)];
      if (!isWanted && repeated === undefined && z.safeParse(inner, undefined).success) return [member];
      return [member, entryFor(inner, undefined, way, { ...inside, name: member, index, said: repeated })];
    });
    return Object.fromEntries(entries.filter(([, value]) => value !== undefined));
  }
  if (schema instanceof z.ZodArray) {
    const rows = Array.isArray(said) ? said : [said ?? pick(rowsFor(schema.element, place.saidAround))];
    return rows.map((one) =>
      entryFor(schema.element, undefined, way, { ...place, name: singular(name), said: one }),
    );
  }
  if (schema instanceof z.ZodUnion) {
    const option = pickKind(schema.options);
    return option && entryFor(option, sent, way, place);
  }
  if (schema instanceof z.ZodRecord) {
    const keys = schema.keyType instanceof z.ZodEnum ? schema.keyType.options : headings;
    return Object.fromEntries(keys.map((key) => [key, key]));
  }
  if (said !== undefined && isTaken(said)) return said;
  if (schema instanceof z.ZodEnum) return pickKind(schema.options);
  if (schema instanceof z.ZodLiteral) return schema.value;
  if (name === 'version') return way.version;

  const known = (called = name) => way.from.flatMap((held) => held.named(called)).filter(isTaken);
  if (/(Id|^id)$/.test(name)) return idFor();
  // Amounts beside each other make up a whole, such as what is accepted and what is refused.
  if (way.like && isTaken('0') && !isTaken('-'))
    return pick(
      ['0', ...(way.from[0]?.named(name) ?? [])].filter(isTaken),
      Math.floor(way.turn / 3) + place.index,
    );
  const day = addDays(todayIso(), way.like ? way.turn * 400 : way.turn);
  if (/(date|day|start|end|from|to)$/i.test(name) && isTaken(day)) return day;
  const { number } = way;
  const texts = [
    `Yeni ${name} ${number}`,
    `YENI-${number}`,
    '2',
    day,
    day.slice(0, 7),
    '09:00',
    `100.${number}`,
  ];
  const made = [...texts, 2, true].find(isTaken);
  return way.turn > 1 ? (pick(known(), way.turn - 2) ?? made) : (made ?? pick(known()));

  function idFor(): unknown {
    const { idName = name } = way;
    let ids = name === 'id' || areRelated(name, idName) ? known(idName) : [];
    if (ids.length === 0) ids = known();
    if (ids.length === 0) ids = way.from.flatMap((held) => held.listedLike(name));
    const others = ids.filter((id) => !place.idsBeside.has(id));
    // Later turns look further.
    const id = pick(others.length > 0 ? others : ids, way.turn > 1 ? way.turn * 3 : way.turn);
    place.idsBeside.add(id);
    return id;
  }
}
