import {
  ApiRequestError,
  changedMeanwhile,
  inventory,
  isConflict,
  isRetryable,
  isUnreachableError,
  onQueryCacheCleared,
  type StockCountLine,
} from '@/data';
import type { AddStockCountExtraLineRequest } from '@/domain';
import { compareDecimal, createEmitter, createMutex, hasChanges } from '@/lib';
import { type CountList, learnBarcodes, nothingKnown, withProducts } from './count-list';
import { CountScans } from './count-scans';
import { KeptCount } from './kept-count';
import {
  afterRead,
  afterSave,
  besideStock,
  type Counted,
  classOf,
  isUnsaved,
  type LineClass,
  type LineEntry,
  movedFrom,
  problemOf,
  storedOf,
  toRequest,
} from './line-entry';

const AUTOSAVE_MS = 900;
const RETRY_MS = 5000;
/** By then a colleague who has saved the same line at the same moment has done so. */
const CHECK_MS = 3000;
const LINES_AT_ONCE = 5000;
/** After what wasn't on the list: whoever finds one such product finds more, and each read brings the whole list. */
const NEW_LINES_MS = 3000;

/** Stands for the id of a line that was added here, until the list has been read again. */
const newLineId = (variantId: string) => `new:${variantId}`;

/** What was counted, by line. */
type CountedGoods = Readonly<Record<string, number | ''>>;

/**
 * A count as it is being made on this phone. What the user enters stands here, on the device at once and
 * a moment later at the service. Rows follow their own line, so that an entry draws one of them.
 */
export class CountSession {
  private readonly changed = createEmitter();
  readonly subscribe = this.changed.subscribe;
  readonly scans = new CountScans(this);

  private list: CountList | null = null;
  private lines = new Map<string, StockCountLine>();
  /** The first line of each variant. */
  private linesByVariant = new Map<string, StockCountLine>();
  /** The variants with several lines, as they lie in several lots or places. */
  private spread: ReadonlySet<string> = new Set();
  private readonly entries = new Map<string, LineEntry>();
  /** The lines that differ from what the service has; worked out once for each change. */
  private unsavedLines: readonly string[] | null = null;
  /** The counted lines whose stock has changed since. */
  private moved: readonly string[] = [];
  private conflict = false;

  /** Reads and saves take turns, so that no answer is older than what it meets. */
  private readonly runExclusive = createMutex();
  private readonly kept: KeptCount;
  private readonly restored: Promise<void>;
  private readAt = 0;
  private hasBarcodes = false;
  private hasNewLines = false;
  private known = nothingKnown();
  private timer?: ReturnType<typeof setTimeout>;
  private ended = false;

  constructor(readonly id: string) {
    this.kept = new KeptCount(id);
    this.restored = this.restore();
  }

  readonly getList = () => this.list;
  /** Whether the service refuses to save, as the stock or the count has changed. */
  readonly hasConflict = () => this.conflict;
  readonly dismissConflict = (): void => {
    this.conflict = false;
    this.tell();
  };
  readonly entryOf = (lineId: string) => this.entries.get(lineId);
  /** What the books say of a counted line by now, where that has changed since it was counted. */
  readonly movedTo = ({ productVariantId, countedQuantity, systemQuantity }: StockCountLine) => {
    // The stock of the whole warehouse says nothing of one place.
    const now = this.spread.has(productVariantId) ? undefined : this.list?.onHand[productVariantId];
    const hasMoved = countedQuantity && now && compareDecimal(now, systemQuantity) !== 0;
    return this.isOpen() && hasMoved ? now : null;
  };
  readonly isOpen = () => this.list?.status === 'DRAFT';

  /** How many lines wait to be sent, as the service doesn't have them as they stand here. */
  readonly countUnsaved = () => (this.isOpen() ? this.unsaved().length : 0);
  /** How many lines came too late: the count was approved without them. */
  readonly countLeftOut = () => (this.isOpen() ? 0 : this.unsaved().length);

  /** Lets go of what came too late, once the user knows of it. */
  readonly dropLeftOut = (): void => {
    if (this.isOpen()) return;
    this.entries.clear();
    this.tell();
    this.keepUnsent();
  };

  /** The lines that can't be saved before the user has looked at them. */
  readonly linesToMend = () =>
    [...this.entries].flatMap(([id, entry]) => {
      const line = this.lines.get(id);
      return entry.theirs || problemOf(entry) || (line && movedFrom(entry, line)) ? [id] : [];
    });

  /** Those, and the lines whose stock has moved since they were counted; of an approved count what it lacks. */
  readonly linesToCheck = () =>
    this.isOpen() ? [...new Set([...this.linesToMend(), ...this.moved])] : this.unsaved();
  readonly countMoved = () => this.moved.length;

  readonly classOfLine = (line: StockCountLine): LineClass =>
    classOf((this.isOpen() ? this.countedOf(line) : storedOf(line)).quantity, line.systemQuantity);

  countClasses(): Record<LineClass, number> {
    const counts = { surplus: 0, deficit: 0, equal: 0, uncounted: 0 };
    for (const line of this.lines.values()) counts[this.classOfLine(line)] += 1;
    return counts;
  }

  /** What stands in the fields of a line. */
  readonly countedOf = (line: StockCountLine): Counted => this.entries.get(line.id) ?? storedOf(line);

  readonly change = (lineId: string, changes: Partial<Counted>): void => {
    const line = this.lines.get(lineId);
    if (!line || !this.isOpen()) return;
    const stored = storedOf(line);
    const seen = 'quantity' in changes ? { seen: { at: Date.now(), stock: line.systemQuantity } } : {};
    this.entries.set(lineId, { ...stored, stored, ...this.entries.get(lineId), ...changes, ...seen });
    this.noteChange();
  };

  /** Ends the question what holds of a line that somebody else has counted, or whose stock has moved. */
  readonly decide = (lineId: string, counted: Counted): void => {
    const entry = this.entries.get(lineId);
    if (!entry) return;
    const { theirs, ...mine } = entry;
    this.entries.set(lineId, { ...mine, stored: theirs ?? mine.stored });
    this.change(lineId, counted);
  };

  readonly productOf = (variantId: string) => this.list?.products[variantId];

  readonly lineOf = (variantId: string) => this.linesByVariant.get(variantId);

  /** Adds a line for what was found and isn't on the list. */
  async addLine(added: AddStockCountExtraLineRequest): Promise<void> {
    await this.runExclusive(async () => {
      await inventory.counts.addExtraLine(this.id, added);
      if (!this.list) return;
      const { productVariantId } = added;
      const id = newLineId(productVariantId);
      // What the books say is read a little later.
      const line = { ...added, id, note: added.note ?? undefined, systemQuantity: '0' };
      this.take({ ...this.list, lines: [...this.list.lines, line] });
      this.hasNewLines = true;
    });
    this.tell();
    this.saveSoon(AUTOSAVE_MS);
  }

  /** Reads the count again; without a connection it stays as it was last read. */
  readonly read = (): Promise<CountList> =>
    this.runExclusive(async () => {
      await this.restored;
      try {
        return await this.readNow(true);
      } catch (error) {
        if (!this.list || !isUnreachableError(error)) throw error;
        return this.list;
      }
    });

  /** Saves all that waits. Raises what keeps it from being saved. */
  readonly save = async (): Promise<void> => {
    clearTimeout(this.timer);
    try {
      while (this.hasNewLines || this.waiting().length > 0) await this.runExclusive(this.saveNow);
    } catch (error) {
      if (isConflict(error)) this.noteConflict();
      else this.saveLater(error);
      throw error;
    }
  };

  readonly getCounted = (): CountedGoods =>
    Object.fromEntries(
      [...this.lines.values()].map((line) => {
        const { quantity } = this.countedOf(line);
        return [line.id, quantity && Number(quantity)];
      }),
    );

  /** Books the differences, of what the service has: what can't be saved stops it, and what differs from the question. */
  readonly approve = async (asked: CountedGoods): Promise<void> => {
    try {
      await this.save();
    } catch (error) {
      if (!isConflict(error)) throw error;
      const text = 'Stok değişti. Girdiğiniz miktarlar duruyor; listeyi yenileyebilirsiniz.';
      throw new ApiRequestError(text, 409, 'CONFLICT');
    }
    await this.runExclusive(() => this.readNow());
    if (hasChanges(asked, this.getCounted())) throw changedMeanwhile();
    try {
      await this.runExclusive(() => inventory.counts.approve(this.id));
      this.kept.saveList(null);
    } catch (error) {
      if (isConflict(error)) this.noteConflict();
      throw error;
    }
  };

  /** Ends with the session of the user, whose entries stay on the device. */
  end(): void {
    this.ended = true;
    this.kept.end();
    this.scans.end();
    clearTimeout(this.timer);
  }

  readonly keepUnsent = (): void => {
    this.kept.saveUnsent(() => ({
      lines: Object.fromEntries([...this.entries].filter(([, entry]) => isUnsaved(entry))),
      ...this.scans.toKeep(),
    }));
  };

  private tell(): void {
    this.unsavedLines = null;
    this.changed.emit();
  }

  private unsaved(): readonly string[] {
    this.unsavedLines ??= [...this.entries].flatMap(([id, entry]) => (isUnsaved(entry) ? [id] : []));
    return this.unsavedLines;
  }

  private waiting() {
    if (!this.isOpen()) return [];
    const lines = [...this.entries].flatMap(([id, entry]) => {
      const line = this.lines.get(id);
      const isNew = line && id === newLineId(line.productVariantId);
      return line && !isNew && !movedFrom(entry, line) ? toRequest(id, entry) : [];
    });
    return lines.slice(0, LINES_AT_ONCE);
  }

  private noteChange(): void {
    this.tell();
    this.keepUnsent();
    this.saveSoon(AUTOSAVE_MS);
  }

  private saveSoon(ms: number): void {
    clearTimeout(this.timer);
    if (this.ended) return;
    this.timer = setTimeout(
      () => {
        this.runExclusive(this.saveNow).then(this.saveRest, this.saveLater);
      },
      // Each save reads the whole list first: the longer it is, the more entries go together.
      Math.max(ms, this.hasNewLines ? NEW_LINES_MS : 0, this.lines.size),
    );
  }

  private readonly saveRest = (): void => {
    if (this.waiting().length > 0) this.saveSoon(AUTOSAVE_MS);
  };

  private readonly saveLater = (error: unknown): void => {
    if (isConflict(error)) this.lookAgain();
    else if (isRetryable(error)) this.saveSoon(RETRY_MS);
  };

  /** Goods are sold while others are counted: the list then tells which lines that concerns, and the rest is saved. */
  private lookAgain(): void {
    const hasJustLooked = Date.now() - this.readAt < RETRY_MS;
    if (hasJustLooked) this.noteConflict();
    else this.read().catch(() => this.noteConflict());
  }

  private readonly saveNow = async (): Promise<void> => {
    if (!this.hasNewLines && this.waiting().length === 0) return;
    // A colleague may have counted the same goods a moment ago.
    await this.readNow();
    const lines = this.waiting();
    if (lines.length === 0) return;
    for (const { lineId } of lines)
      this.updateEntry(lineId, ({ quantity, note }) => ({ sent: { quantity, note } }));
    this.keepUnsent();
    await inventory.counts.submitLines(this.id, { lines });
    for (const line of lines) this.updateEntry(line.lineId, (entry) => afterSave(entry, line));
    this.conflict = false;
    this.tell();
    this.keepUnsent();
    this.checkSoon();
  };

  private checkSoon(): void {
    clearTimeout(this.timer);
    if (this.ended) return;
    this.timer = setTimeout(() => {
      this.runExclusive(() => this.readNow()).catch(() => {});
    }, CHECK_MS);
  }

  private updateEntry(lineId: string, update: (entry: LineEntry) => Partial<LineEntry>): void {
    const entry = this.entries.get(lineId);
    if (entry) this.entries.set(lineId, { ...entry, ...update(entry) });
  }

  private noteConflict(): void {
    this.conflict = true;
    this.tell();
  }

  private async readNow(readStock = false): Promise<CountList> {
    const count = await inventory.counts.get(this.id).fetch({ fresh: true });
    // The lines can be counted without their names, which may take a while.
    if (!this.list) this.take({ onHand: {}, ...this.known, ...count });
    this.tell();
    const known = this.list ?? this.known;
    const list = await withProducts(count, known, readStock).catch(() => ({
      onHand: {},
      ...known,
      ...count,
    }));
    this.readAt = Date.now();
    this.hasNewLines = false;
    const shown = this.take(list);
    for (const line of list.lines) {
      this.adoptEntry(line);
      const entry = this.entries.get(line.id);
      const merged = entry && afterRead(besideStock(entry, line.systemQuantity), storedOf(line));
      if (merged) this.entries.set(line.id, merged);
      else this.entries.delete(line.id);
    }
    this.tell();
    this.keepUnsent();
    this.keepList();
    this.saveRest();
    this.scans.lookUpWaiting();
    if (this.isOpen() && !this.hasBarcodes) this.prepareScans();
    return shown;
  }

  /** Gives what was counted on a new line to the line that the service has made of it. */
  private adoptEntry({ id, productVariantId }: StockCountLine): void {
    const entry = this.entries.get(newLineId(productVariantId));
    if (!entry) return;
    this.entries.delete(newLineId(productVariantId));
    this.entries.set(id, entry);
  }

  /** Shows a list. A line that is as it was stays the same object, and isn't drawn again. */
  private take(list: CountList): CountList {
    const lines = list.lines.map((line) => {
      const before = this.lines.get(line.id);
      if (!before || before === line) return line;
      return hasChanges(before, line) ? line : before;
    });
    this.list = { ...list, lines };
    this.lines = new Map(lines.map((line) => [line.id, line]));
    this.linesByVariant = new Map(lines.toReversed().map((line) => [line.productVariantId, line]));
    this.spread = new Set(
      lines.flatMap((line) => (this.lineOf(line.productVariantId) === line ? [] : [line.productVariantId])),
    );
    this.moved = lines.flatMap((line) => (this.movedTo(line) ? [line.id] : []));
    return this.list;
  }

  private async prepareScans(): Promise<void> {
    if (!this.list) return;
    this.hasBarcodes = true;
    await learnBarcodes(this.list).catch(() => {
      // The next read goes on; until then the service is asked for each code.
      this.hasBarcodes = false;
    });
    this.keepList();
    this.kept.saveKnown(this.list);
  }

  private async restore(): Promise<void> {
    const [list, unsent] = await this.kept.load();
    for (const [id, entry] of Object.entries(unsent?.lines ?? {})) this.entries.set(id, entry);
    if (unsent) this.scans.restore(unsent);
    if (list) this.take(list);
    else this.known = await this.kept.loadKnown();
    this.tell();
  }

  private keepList(): void {
    this.kept.saveList(this.isOpen() ? this.list : null);
  }
}

const sessions = new Map<string, CountSession>();

/** The count stays in hand while the user looks at other screens. */
export function countSession(id: string): CountSession {
  const session = sessions.get(id) ?? new CountSession(id);
  sessions.set(id, session);
  return session;
}

onQueryCacheCleared(() => {
  for (const session of sessions.values()) session.end();
  sessions.clear();
});
