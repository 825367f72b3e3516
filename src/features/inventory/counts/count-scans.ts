import type { ProductPick } from '@/business/use-barcode-lookup';
import { isConflict, isOutcomeUnknown } from '@/data';
import type { DecimalString } from '@/domain';
import { createEmitter } from '@/lib';
import { learnProduct, toCountedProduct, variantWithCode } from './count-list';
import type { CountSession } from './count-session';
import { addOne, hasSerial, withoutSerial, withSerial } from './line-entry';

type Scanned = Pick<ProductPick, 'variantId' | 'serialNumber'>;

export type ScanOutcome = {
  /** A repeated scan of a line counts on; one of the same serial number changes nothing. */
  kind: 'first' | 'repeated' | 'known-serial' | 'new-line';
  variantId: string;
  /** What now stands at the line. */
  quantity: DecimalString;
};

const MOST_RECENT = 5;

/** Turns scans into entries of a count. */
export class CountScans {
  private readonly changed = createEmitter();
  readonly subscribe = this.changed.subscribe;

  private recent: readonly string[] = [];
  private latest: string | null = null;
  /** How often a code was scanned in vain. */
  private missed: ReadonlyMap<string, number> = new Map();
  private last: (Scanned & { quantity: DecimalString }) | null = null;
  /** The serial numbers that have counted, as a line's note has room only for so many. */
  private readonly serials = new Set<string>();
  /** Products whose new line got no answer: the next scan repeats the request, and doesn't count again. */
  private readonly unsure = new Set<string>();

  constructor(private readonly session: CountSession) {}

  readonly getRecent = () => this.recent;
  /** The variant that was scanned last. */
  readonly getLatest = () => this.latest;
  readonly getMissed = () => this.missed;
  readonly canUndo = () => this.last !== null;

  readonly note = (code: string, variantId: string): void => {
    this.recent = [code, ...this.recent].slice(0, MOST_RECENT);
    this.latest = variantId;
    this.changed.emit();
  };

  /** Remembers a code that couldn't be counted: its message is soon gone, as the next scan has one of its own. */
  readonly miss = (code: string): void => {
    this.missed = new Map(this.missed).set(code, (this.missed.get(code) ?? 0) + 1);
    this.changed.emit();
  };
  readonly forgetMissed = (): void => {
    this.missed = new Map();
    this.changed.emit();
  };

  /** Counts a code that the phone knows, without asking the service; null for any other. */
  scanCode(code: string): ScanOutcome | null {
    const list = this.session.getList();
    const variantId = list && variantWithCode(list, code);
    return variantId ? this.count({ variantId }) : null;
  }

  /** Counts one of what the lookup has found, on a new line if need be. */
  async scanProduct(pick: ProductPick): Promise<ScanOutcome> {
    this.learn(pick);
    return this.count(pick) ?? (await this.countOnNewLine(pick));
  }

  /** Takes the last scan back, if there is one, and answers what now stands at its line. */
  undo(): (Scanned & { quantity: DecimalString }) | null {
    const { last, session } = this;
    const line = last && session.lineOf(last.variantId);
    if (!line) return null;
    const { quantity, serialNumber: serial } = last;
    const { note } = session.countedOf(line);
    if (serial) this.serials.delete(serial);
    session.change(line.id, { quantity, note: serial ? withoutSerial(note, serial) : note });
    this.last = null;
    this.changed.emit();
    return last;
  }

  private async countOnNewLine(pick: ProductPick, hasLookedAgain = false): Promise<ScanOutcome> {
    const { session, unsure } = this;
    const { variantId, serialNumber } = pick;
    const newLine: ScanOutcome = { kind: 'new-line', variantId, quantity: '1' };
    try {
      await session.addLine({
        productVariantId: variantId,
        countedQuantity: '1',
        note: serialNumber ? withSerial('', serialNumber) : undefined,
      });
    } catch (error) {
      if (isOutcomeUnknown(error)) unsure.add(variantId);
      if (!isConflict(error) || hasLookedAgain) throw error;
      await session.read();
      // Stock has moved since the count was last read.
      if (!session.lineOf(variantId)) return this.countOnNewLine(pick, true);
      // The line is there: by an earlier request of this phone, or because a colleague has found the product, too.
      const onTheirLine = unsure.delete(variantId) ? newLine : this.count(pick);
      if (!onTheirLine) throw error;
      return onTheirLine;
    }
    unsure.delete(variantId);
    return newLine;
  }

  /** Adds one to the line of a product; null when the count has none. */
  private count({ variantId, serialNumber: serial }: Scanned): ScanOutcome | null {
    const { session } = this;
    const line = session.lineOf(variantId);
    if (!line || this.unsure.has(variantId)) return null;
    const { quantity, note } = session.countedOf(line);
    if (serial && (this.serials.has(serial) || hasSerial(note, serial))) {
      return { kind: 'known-serial', variantId, quantity };
    }
    if (serial) this.serials.add(serial);
    const counted = addOne(quantity);
    session.change(line.id, { quantity: counted, note: serial ? withSerial(note, serial) : note });
    this.last = { variantId, serialNumber: serial, quantity };
    this.changed.emit();
    return { kind: quantity ? 'repeated' : 'first', variantId, quantity: counted };
  }

  /** Remembers a product's barcodes, so that the next scan of one needs no answer. */
  private learn(pick: ProductPick): void {
    const list = this.session.getList();
    if (!list) return;
    list.products[pick.variantId] ??= toCountedProduct(pick);
    learnProduct(list, pick.product);
  }
}
