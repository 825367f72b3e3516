import type { StockCountLine } from '@/data';
import {
  type DecimalString,
  nonNegativeQuantitySchema,
  STOCK_COUNT_LINE_NOTE_MAX,
  type SubmitStockCountLinesRequest,
} from '@/domain';
import {
  addDecimal,
  changedFields,
  compareDecimal,
  hasChanges,
  isDecimal,
  nullIfBlank,
  roundHalfUp,
  toTypedNumber,
} from '@/lib';

/** What was counted of a line. The quantity is empty until somebody has counted it. */
export type Counted = { quantity: DecimalString; note: string };

/** A line that the user has worked on. */
export type LineEntry = Counted & {
  /** What the service had of it when it was last read or saved. */
  stored: Counted;
  /** What was sent and not answered, so that the service may have it as well. */
  sent?: Counted;
  /** When this phone last saved, and what it has saved over, until it is sure that this holds. */
  saved?: { at: number; over: Partial<Counted> };
  /** What somebody else has counted meanwhile. The user decides what holds. */
  theirs?: Counted;
  /** When the quantity was entered, and what the books said then as far as the phone knew. */
  seen?: { at: number; stock: DecimalString };
};

/** Without the zeros that the service fills its decimals up with. */
const shortest = (quantity?: DecimalString) => toTypedNumber(quantity).replace(',', '.');

/** A note as it is, a quantity however it was typed. */
const plain = (value: string) => (isDecimal(value) ? shortest(value) : value);

export const storedOf = ({ countedQuantity, note }: StockCountLine): Counted => ({
  quantity: shortest(countedQuantity),
  note: note ?? '',
});

/** What the user has changed and the service doesn't have yet. */
const changesOf = ({ quantity, note, stored }: LineEntry): Partial<Counted> =>
  changedFields(stored, { quantity, note: note.trim() });

export const isUnsaved = (entry: LineEntry) => Object.keys(changesOf(entry)).length > 0;

/** Why the quantity can't be saved. */
export function problemOf({ quantity }: Counted): string | null {
  const isValid = quantity === '' || nonNegativeQuantitySchema.safeParse(quantity).success;
  return isValid ? null : 'Bir sayı girin, en çok 6 ondalıkla.';
}

/** The books are read a moment after each entry, unless there was no connection. */
const LATE_MS = 60_000;

/**
 * The entry beside the books of now. What was sent at once belongs to them; after a longer while nobody knows
 * whether the goods that have moved were counted.
 */
export function besideStock(entry: LineEntry, stock: DecimalString): LineEntry {
  const { seen } = entry;
  const isLate = seen && Date.now() - seen.at > LATE_MS && compareDecimal(seen.stock, stock) !== 0;
  return isLate || !seen ? entry : { ...entry, seen: { ...seen, stock } };
}

/** What the books said when the line was counted, where the user has to look again. */
export const movedFrom = (entry: LineEntry, { systemQuantity }: StockCountLine): DecimalString | null =>
  entry.seen && changesOf(entry).quantity && compareDecimal(entry.seen.stock, systemQuantity) !== 0
    ? entry.seen.stock
    : null;

/**
 * What a save sends of a line with changes: all of it, as the service empties what is missing. A quantity that may not
 * be saved stays as it was.
 */
export function toRequest(lineId: string, entry: LineEntry): SubmitStockCountLinesRequest['lines'] {
  const { stored, theirs } = entry;
  const counted = { ...stored, ...changesOf(entry), ...(problemOf(entry) && { quantity: stored.quantity }) };
  if (theirs || !hasChanges(stored, counted)) return [];
  const { quantity, note } = counted;
  return [{ lineId, countedQuantity: quantity || undefined, note: nullIfBlank(note) }];
}

/** The entry once the service has what was sent; the user may have gone on meanwhile. */
export function afterSave(entry: LineEntry, sent: SubmitStockCountLinesRequest['lines'][number]): LineEntry {
  const stored = { quantity: sent.countedQuantity ?? '', note: sent.note ?? '' };
  const over = { ...entry.saved?.over, ...changedFields(stored, entry.stored) };
  return { ...entry, stored, saved: { at: Date.now(), over }, sent: undefined };
}

/** Whoever saves has read the line just before, though on a weak line what is sent may take that long. */
const SURE_MS = 60_000;

/**
 * The entry beside what the service has by now: what the user left alone follows the service, and what
 * somebody else has changed as well waits for the user's decision, also where both have saved at the same
 * moment. Null when nothing is left to save or to watch.
 */
export function afterRead(entry: LineEntry, now: Counted): LineEntry | null {
  const changes = changesOf(entry);
  const { theirs: _, saved, ...merged } = { ...entry, stored: { ...entry.stored } };
  const over = { ...saved?.over };
  let isContested = false;
  for (const name of ['quantity', 'note'] as const) {
    const known = [entry.stored[name], entry.sent?.[name], changes[name]];
    const isKnown = known.some((value) => value !== undefined && plain(value) === plain(now[name]));
    if (!isKnown && (name in changes || name in over)) {
      isContested = true;
      merged.stored[name] = over[name] ?? entry.stored[name];
    } else {
      if (!(name in changes)) merged[name] = now[name];
      merged.stored[name] = now[name];
      if (name in over) over[name] = now[name];
    }
  }
  // Two people may have found the same quantity, each in a room of their own.
  const stored = { ...entry.stored, note: 'note' in changes ? entry.stored.note : now.note };
  const contested = { ...merged, stored, theirs: now };
  const isSame = changes.quantity === now.quantity && entry.sent?.quantity !== now.quantity;
  if (isSame && sumOf(contested)) return contested;
  if (isContested) return { ...merged, theirs: now };
  if (saved && Date.now() - saved.at < SURE_MS) return { ...merged, saved: { ...saved, over } };
  return isUnsaved(merged) ? merged : null;
}

export type LineClass = 'surplus' | 'deficit' | 'equal' | 'uncounted';

/** How what was counted compares with the books. */
export function classOf(quantity: DecimalString, systemQuantity: DecimalString): LineClass {
  if (!isDecimal(quantity)) return 'uncounted';
  return ({ '1': 'surplus', '0': 'equal', '-1': 'deficit' } as const)[
    compareDecimal(quantity, systemQuantity)
  ];
}

export function addOne(quantity: DecimalString): DecimalString {
  if (!isDecimal(quantity)) return '1';
  const { length } = quantity.split('.')[1] ?? '';
  return addDecimal(quantity, '1', length);
}

const serialsIn = (note: string) => /Seri (.+)$/.exec(note)?.[1]?.split(', ') ?? [];

export const hasSerial = (note: string, serial: string) => serialsIn(note).includes(serial);

/** The note with one more serial number, as long as there is room for it. */
export function withSerial(note: string, serial: string): string {
  const longer =
    serialsIn(note).length > 0
      ? `${note}, ${serial}`
      : [note.trim(), `Seri ${serial}`].filter(Boolean).join(' · ');
  return longer.length > STOCK_COUNT_LINE_NOTE_MAX ? note : longer;
}

const textBeforeSerials = (note: string) => note.replace(/( · |^)Seri .+$/, '').trim();

export function withoutSerial(note: string, serial: string): string {
  const serials = serialsIn(note);
  if (!serials.includes(serial)) return note;
  return serials.filter((other) => other !== serial).reduce(withSerial, textBeforeSerials(note));
}

/** Both counts together, for goods that stand in two places; null where only one has counted. */
export function sumOf({ quantity, note, stored, theirs }: LineEntry): Counted | null {
  const quantities = [quantity, theirs?.quantity, stored.quantity || '0'];
  if (!theirs || !quantities.every((one) => one !== undefined && isDecimal(one))) return null;
  const before = new Set(serialsIn(stored.note));
  const [mine, others] = [note, theirs.note].map((text) => serialsIn(text).filter((one) => !before.has(one)));
  const twice = mine?.filter((serial) => others?.includes(serial)).length ?? 0;
  const added = Number(quantity) - Number(stored.quantity) - twice;
  if (added <= 0 || theirs.quantity === stored.quantity) return null;
  const texts = [...new Set([theirs.note, note].map(textBeforeSerials))].filter(Boolean).join(' · ');
  return {
    quantity: String(roundHalfUp(Number(theirs.quantity) + added, 6)),
    note: [...new Set([...serialsIn(theirs.note), ...serialsIn(note)])].reduce(
      withSerial,
      texts.slice(0, STOCK_COUNT_LINE_NOTE_MAX),
    ),
  };
}
