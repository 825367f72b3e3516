import type { StockCountLine } from '@/data';
import {
  type DecimalString,
  nonNegativeQuantitySchema,
  STOCK_COUNT_LINE_NOTE_MAX,
  type SubmitStockCountLinesRequest,
} from '@/domain';
import { addDecimal, changedFields, compareDecimal, isDecimal, nullIfBlank, toTypedNumber } from '@/lib';

/** What was counted of a line. The quantity is empty until somebody has counted it. */
export type Counted = { quantity: DecimalString; note: string };

/** A line that the user has worked on. */
export type LineEntry = Counted & {
  /** What the service had of it when it was last read or saved. */
  stored: Counted;
  /** What was sent and not answered, so that the service may have it as well. */
  sent?: Counted;
  /** What somebody else has counted meanwhile. The user decides which of the two holds. */
  theirs?: Counted;
};

/** Without the zeros that the service fills its decimals up with. */
const shortest = (quantity: DecimalString | null) => toTypedNumber(quantity).replace(',', '.');

export const storedOf = ({ countedQuantity, note }: StockCountLine): Counted => ({
  quantity: shortest(countedQuantity),
  note: note ?? '',
});

/** What the user has changed and the service doesn't have yet. */
const changesOf = ({ quantity, note, stored }: LineEntry): Partial<Counted> =>
  changedFields(stored, { quantity, note: note.trim() });

export const isUnsaved = (entry: LineEntry) => Object.keys(changesOf(entry)).length > 0;

/** Why the quantity can't be saved. */
export function problemOf({ quantity, stored }: LineEntry): string | null {
  if (quantity) {
    const isValid = nonNegativeQuantitySchema.safeParse(quantity).success;
    return isValid ? null : 'Bir sayı girin, en çok 6 ondalıkla.';
  }
  return stored.quantity ? 'Kaydedilen miktar silinemez. Bir sayı girin; ürün yoksa 0 yazın.' : null;
}

/** What a save sends of a line: only what has changed and may be saved. */
export function toRequest(lineId: string, entry: LineEntry): SubmitStockCountLinesRequest['lines'] {
  const { quantity, note } = changesOf(entry);
  const countedQuantity = problemOf(entry) ? undefined : quantity;
  if (entry.theirs || (countedQuantity === undefined && note === undefined)) return [];
  return [{ lineId, countedQuantity, note: note === undefined ? undefined : nullIfBlank(note) }];
}

/** The entry once the service has what was sent; the user may have gone on meanwhile. */
export function afterSave(entry: LineEntry, sent: SubmitStockCountLinesRequest['lines'][number]): LineEntry {
  const { countedQuantity = entry.stored.quantity, note = entry.stored.note } = sent;
  return { ...entry, stored: { quantity: countedQuantity, note: note ?? '' }, sent: undefined };
}

/**
 * The entry beside what the service has by now: what the user left alone follows the service, and what
 * somebody else has changed as well waits for the user's decision. Null when nothing is left to save.
 */
export function afterRead(entry: LineEntry, now: Counted): LineEntry | null {
  const changes = changesOf(entry);
  const { theirs: _, ...merged } = { ...entry, stored: { ...entry.stored } };
  let isContested = false;
  for (const name of ['quantity', 'note'] as const) {
    const known = [entry.stored[name], entry.sent?.[name], changes[name]];
    if (!(name in changes)) merged[name] = now[name];
    if (name in changes && !known.includes(now[name])) isContested = true;
    else merged.stored[name] = now[name];
  }
  if (isContested) return { ...merged, theirs: now };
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

export function withoutSerial(note: string, serial: string): string {
  const serials = serialsIn(note);
  const before = note.slice(0, note.length - `Seri ${serials.join(', ')}`.length);
  const left = serials.filter((other) => other !== serial);
  if (left.length === serials.length) return note;
  return left.length > 0 ? `${before}Seri ${left.join(', ')}` : before.replace(/ · $/, '');
}
