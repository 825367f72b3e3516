/** For tests alone: gives each member of the service's answers a value of its own, by which a screen shows its name. */
import { addDays, isRecord } from '@/lib';
import { date, longDay } from '@/ui';

/** Below it lie the counts and ordinals that screens make themselves. */
const FIRST_FIGURE = 10_007;
const MOST_ROWS = 8;

const isPrime = (number: number) => {
  for (let factor = 2; factor * factor <= number; factor++) if (number % factor === 0) return false;
  return true;
};

/** Follows from the member's name, so that it is the same in every run. */
const hashOf = (member: string, size: number) =>
  [...member].reduce((hash, letter) => (hash * 31 + letter.charCodeAt(0)) % size, 7);

const figures = new Map<string, number>();
const memberOfFigure = new Map<number, string>();

/**
 * A rate below a hundred, or else a prime: then a sum over several rows tells as well what it adds up, and how many of
 * them.
 */
function figureOf(member: string): number {
  const known = figures.get(member);
  if (known !== undefined) return known;
  const isRate = /(rate|percent)$/i.test(member);
  const isFree = (figure: number) => !memberOfFigure.has(figure) && (isRate || isPrime(figure));
  const [first, step] = isRate
    ? [1 + hashOf(member, 3000) / 100, 0.01]
    : [FIRST_FIGURE + hashOf(member, 900_000), 1];
  let figure = first;
  while (!isFree(figure)) figure = Number((figure + step).toFixed(2));
  figures.set(member, figure);
  memberOfFigure.set(figure, member);
  return figure;
}

const memberOfDay = new Map<string, string>();

/** A day far from today, on the same side of it. Each row of a list has its own. */
function dayOf(value: string, member: string, row: number): string {
  const start = Date.parse(value) <= Date.now() ? '1000-01-01' : '2100-01-01';
  const day = addDays(start, 2 * (MOST_ROWS * hashOf(member, 20_000) + (row % MOST_ROWS)));
  // Late in the evening it is the next one in Türkiye.
  for (const one of [day, addDays(day, 1)])
    for (const written of [one, date(one), longDay(one)]) memberOfDay.set(written, member);
  return day;
}

const ID = /[\da-f]{8}(-[\da-f]{4}){3}-[\da-f]{12}/g;
/** What the service calls the record behind each id, and its place among those of its kind. */
const recordOf = new Map<unknown, { name: string; place: number }>();

export function nameRecords(records: readonly [name: string, records: object[]][]): void {
  for (const [name, held] of records)
    for (const [place, record] of held.entries())
      if ('id' in record) recordOf.set(record.id, { name: name.replace(/s$/, ''), place });
}

/** The number of a row in a text, where it takes no room. */
const unseen = (row: number) =>
  row === 0 ? '' : row.toString(2).replaceAll('0', '\u200b').replaceAll('1', '\u200c');
const UNSEEN = /[\u200b\u200c]/g;

const isFigure = (value: string, name: string) =>
  /^-?\d+(\.\d+)?$/.test(value) && !/(code|four|number|no|barcode|iban|key|id)$/i.test(name);
/** Such numbers say which one it is, and not how much. */
const isPlace = (name: string) =>
  /(month|year|version|pages?|size|level|depth|order|day|position|padding|withholdingRate)$/i.test(name);
/** Forms take these only as they are, so a record couldn't be saved again. */
const isChecked = (name: string) =>
  /(email|phone|identifier|nationalId|hour|^code|^limit|^parallelUnits|^triggerDays)$/i.test(name);
/** Screens go by such values, whatever they show: states, keys, days and months, colours, addresses. */
const steers = (value: string) =>
  /^([A-Z_]+|[A-Z]+\d*_[A-Z\d_]+|[a-z][a-zA-Z\d]*([.:_-]\w+)*|\d{4}-\d\d.*|\d\d:\d\d.*|\d{1,4}|\d+[-+]\d*|#.*|\w+:.*)$/.test(
    value,
  );

/** What else a company may look like than one where much has happened. */
export type Company = 'empty' | 'in debt';
let company: Company | undefined;

/** From now on the answers are those of such a company. */
export function answerAs(one?: Company): void {
  company = one;
}

const signOf = { empty: 0, 'in debt': -1 };

function markValue(value: unknown, member: string, row: number): unknown {
  const name = member.slice(member.lastIndexOf('.') + 1);
  if (isPlace(name) || isChecked(name)) return value;
  // An entry has one side.
  if (/(debit|credit)$/i.test(name) && Number(value) === 0) return value;
  const sign = company ? signOf[company] : 1;
  if (typeof value === 'number') return sign * figureOf(member);
  if (typeof value !== 'string' || value === '' || value.match(ID)) return value;
  if (/^\d{4}-\d\d-\d\d(T.*)?$/.test(value)) return dayOf(value, member, row) + value.slice(10);
  if (isFigure(value, name)) return (sign * figureOf(member)).toFixed(2);
  return steers(value) && !/website$/i.test(name) ? value : `‹${member || 'value'}›${unseen(row)}`;
}

/** The states and the gaps that a marked answer shows. */
const statesIn = (marked: unknown): string[] =>
  JSON.stringify(marked)
    ?.replace(ID, '')
    .replace(UNSEEN, '')
    .replace(/\d+(T[\d:.]+Z)?/g, '')
    .match(/("\w+":)?("[^"]*"|true|false|null)/g) ?? [];

/**
 * The answer with its marks. Of a list those rows are left that show a state which none before them has. A record has
 * the same marks in every answer, and every second one another currency.
 */
export function mark(value: unknown, member = '', row = 0): unknown {
  if (isRecord(value)) {
    const record = recordOf.get(value.id);
    const markPart = (name: string, part: unknown) =>
      name === 'currency' && record && record.place % 2 === 1
        ? 'EUR'
        : mark(part, [member, name.replace(ID, 'id')].filter(Boolean).join('.'), record?.place ?? row);
    return Object.fromEntries(Object.entries(value).map(([name, part]) => [name, markPart(name, part)]));
  }
  if (!Array.isArray(value)) return markValue(value, member, row);
  // Weekdays and the like.
  if (value.every((one) => typeof one === 'number')) return value;
  if (company === 'empty') return [];
  const seen = new Set<string>();
  const isNew = (one: unknown) => {
    const before = seen.size;
    for (const state of statesIn(mark(one, member))) seen.add(state);
    return seen.size > before || before === 0;
  };
  // Two at least, as screens may show only the first.
  const rows = value.filter((one, index) => isNew(one) || index === 1).slice(0, MOST_ROWS);
  return rows.map((one, index) => mark(one, member, MOST_ROWS * row + index));
}

/** As screens write days: 05.03.2026, 5 Mart Perşembe or 2026-03-05. */
const DAY = /\d\d\.\d\d\.\d{4}|\d{4}-\d\d-\d\d|\d{1,2} \p{Lu}\p{Ll}+ \p{Lu}\p{Ll}+/gu;
const FIGURE = /\d{1,3}(\.\d{3})+(,\d+)?|\d+(,\d+)?/g;

function readDay(written: string): string {
  const member = memberOfDay.get(written);
  return member ? `‹${member}›` : written;
}

function readFigure(written: string): string {
  const figure = Number(written.replaceAll('.', '').replace(',', '.'));
  const member = memberOfFigure.get(figure);
  if (member) return `‹${member}›`;
  if (figure < FIRST_FIGURE || !Number.isInteger(figure)) return written;
  const summed = [...memberOfFigure].find(([one]) => figure % one === 0 && figure / one < 100);
  return summed ? `${figure / summed[0]}×‹${summed[1]}›` : written;
}

/** The text with the names of the members in place of their marks. */
export const readMarks = (text: string): string =>
  text
    .replace(UNSEEN, '')
    .replace(/(%3F|\?)0/g, '‹id›')
    // Made up afresh in each run.
    .replace(/"(id|clientOperationId)":"[^"‹]*"/g, '"$1":"…"')
    .replace(/(?<=_)[\da-f]{8}(?=_)/g, '…')
    .replace(ID, (id) => `‹${recordOf.get(id)?.name ?? 'id'}›`)
    .replace(DAY, readDay)
    .replace(FIGURE, readFigure);
