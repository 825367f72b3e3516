import { type BarcodeMatch, nameOfCode, resolveBarcode } from '@/business/barcode-resolution';
import { isOtherUnit, type ProductPick, pickOf, refusalText } from '@/business/use-barcode-lookup';
import { describeError, isConflict, isOutcomeUnknown, isUnreachableError } from '@/data';
import type { ScanMessage } from '@/devices/barcode-scanner-sheet';
import { playFeedback } from '@/devices/scan-feedback';
import type { DecimalString } from '@/domain';
import { createEmitter } from '@/lib';
import { joinTexts, qty } from '@/ui';
import { learnCode, learnProduct, toCountedProduct, variantWithCode } from './count-list';
import type { CountSession } from './count-session';
import type { Unsent } from './kept-count';
import { addOne, hasSerial, withoutSerial, withSerial } from './line-entry';

type Scanned = Pick<ProductPick, 'variantId' | 'serialNumber'>;

type ScanOutcome = {
  /** A repeated scan of a line counts on; one of the same serial number changes nothing. */
  kind: 'first' | 'repeated' | 'known-serial' | 'new-line';
  variantId: string;
  /** What now stands at the line. */
  quantity: DecimalString;
};

/** Whether a code told no more than what it stands for, so that the next scan of it means the same. */
const isPlain = (pick: ProductPick) => !pick.lotCode && !pick.serialNumber && !isOtherUnit(pick);

/** A code that may mean several products. */
type Question = { code: string; matches: BarcodeMatch[] };

const MOST_RECENT = 5;
const RETRY_MS = 5000;
const FAILED = 'Sayımda olmayan ürün eklenemedi.';

/**
 * Turns scans into entries of a count: at once where the phone knows the code. The others are looked up one after
 * the other, also once the scanner is closed, and wait on the device for as long as there is no connection.
 */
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

  /** What came of the last scan. */
  private message: ScanMessage | null = null;
  private waiting: readonly string[] = [];
  private questions: readonly Question[] = [];
  private isLookingUp = false;
  private timer?: ReturnType<typeof setTimeout>;
  private ended = false;

  constructor(private readonly session: CountSession) {}

  readonly getRecent = () => this.recent;
  /** The variant that was scanned last. */
  readonly getLatest = () => this.latest;
  readonly getMissed = () => this.missed;
  readonly canUndo = () => this.last !== null;

  readonly getMessage = () => this.message;
  readonly getQuestion = () => this.questions[0] ?? null;
  /** How many codes are still to be looked up. */
  readonly countWaiting = () => this.waiting.length + this.questions.length;

  readonly forgetMissed = (): void => {
    this.missed = new Map();
    this.keep();
  };

  toKeep(): Omit<Unsent, 'lines'> {
    return {
      waiting: [...this.questions.map(({ code }) => code), ...this.waiting],
      missed: [...this.missed],
    };
  }

  restore({ waiting, missed }: Unsent): void {
    this.waiting = [...waiting, ...this.waiting];
    this.missed = new Map([...missed, ...this.missed]);
    this.changed.emit();
  }

  end(): void {
    this.ended = true;
    clearTimeout(this.timer);
  }

  readonly scan = (code: string): void => {
    if (this.countKnown(code)) return;
    this.waiting = [...this.waiting, code];
    this.say({ tone: 'info', text: `${nameOfCode(code)} aranıyor…` });
    this.keep();
    this.lookUpWaiting();
  };

  /** Looks up what waits, the oldest first; after a lost connection it goes on by itself. */
  readonly lookUpWaiting = async (): Promise<void> => {
    if (this.isLookingUp || !this.session.getList()) return;
    this.isLookingUp = true;
    clearTimeout(this.timer);
    for (let [code] = this.waiting; code !== undefined && !this.ended; [code] = this.waiting) {
      const isDone = await this.lookUp(code);
      if (!isDone) {
        this.timer = setTimeout(this.lookUpWaiting, RETRY_MS);
        break;
      }
      this.waiting = this.waiting.slice(1);
      this.keep();
    }
    this.isLookingUp = false;
  };

  /** Ends the question which product a code means. */
  readonly answer = async (match: BarcodeMatch | null): Promise<void> => {
    const [question, ...others] = this.questions;
    if (!question) return;
    this.questions = others;
    if (!match) this.miss(question.code);
    else {
      await this.take(pickOf(match, question.code)).catch((error) =>
        this.refuse(match.product.code, describeError(error, FAILED)),
      );
    }
    this.keep();
  };

  /** Answers false where the code has to wait for a connection. */
  private async lookUp(code: string): Promise<boolean> {
    if (!this.session.isOpen()) this.miss(code);
    else if (!this.countKnown(code)) {
      try {
        await this.resolve(code);
      } catch (error) {
        if (isUnreachableError(error)) return false;
        this.refuse(code, describeError(error, FAILED));
      }
    }
    return true;
  }

  private async resolve(code: string): Promise<void> {
    const found = await resolveBarcode(code);
    if (found.kind === 'multiple') {
      playFeedback('warn');
      this.questions = [...this.questions, { code, matches: found.matches }];
    } else if (found.kind === 'found') {
      const pick = pickOf(found, code);
      const list = this.session.getList();
      // The text of a label is on no product's card.
      if (list && isPlain(pick)) learnCode(list, code, pick.variantId);
      await this.take(pick);
    } else this.refuse(code, refusalText(code, found.kind));
  }

  /** Counts one of what the service knows, on a new line if need be. */
  private async take(pick: ProductPick): Promise<void> {
    this.learn(pick);
    this.tell(this.count(pick) ?? (await this.countOnNewLine(pick)), pick);
  }

  /** Counts a code that the phone knows, without asking the service. */
  private countKnown(code: string): boolean {
    const list = this.session.getList();
    const variantId = list && variantWithCode(list, code);
    const outcome = variantId ? this.count({ variantId }) : null;
    if (outcome) this.tell(outcome);
    return outcome !== null;
  }

  private say(message: ScanMessage): void {
    this.message = message;
    this.changed.emit();
  }

  /** Remembers a code that couldn't be counted: its message is soon gone, as the next scan has one of its own. */
  private miss(code: string): void {
    const name = nameOfCode(code);
    this.missed = new Map(this.missed).set(name, (this.missed.get(name) ?? 0) + 1);
    this.changed.emit();
  }

  private refuse(code: string, text: string): void {
    playFeedback('error');
    this.miss(code);
    this.say({ tone: 'error', text });
  }

  private keep(): void {
    this.changed.emit();
    this.session.keepUnsent();
  }

  private textOf({ variantId, quantity }: Pick<ScanOutcome, 'variantId' | 'quantity'>): string {
    const product = this.session.productOf(variantId);
    return `${joinTexts(product?.code, product?.name)}: ${quantity ? qty(quantity) : 'sayılmadı'}`;
  }

  private tell(outcome: ScanOutcome, pick?: ProductPick): void {
    const { kind, variantId } = outcome;
    const code = this.session.productOf(variantId)?.code ?? '';
    const isBox = pick !== undefined && isOtherUnit(pick);
    // Whoever counts by ear has to look up when a box has counted as one piece.
    playFeedback(isBox ? 'error' : kind === 'first' || kind === 'new-line' ? 'success' : 'warn');
    if (kind === 'known-serial') {
      this.say({ tone: 'warning', text: `${code}: bu seri zaten sayıldı.` });
      return;
    }
    const recent = kind === 'new-line' ? `Yeni satır ${code}` : `${code} ${pick?.lotCode ?? ''}`.trim();
    this.recent = [recent, ...this.recent].slice(0, MOST_RECENT);
    this.latest = variantId;
    const text = this.textOf(outcome);
    this.say(
      isBox
        ? { tone: 'warning', text: `${text}. Barkod başka bir birimin; miktarı kontrol edin.` }
        : { tone: 'success', text },
    );
  }

  /** Takes the last scan back, if there is one. */
  readonly undo = (): void => {
    const { last, session } = this;
    const line = last && session.lineOf(last.variantId);
    if (!line) return;
    const { quantity, serialNumber: serial } = last;
    const { note } = session.countedOf(line);
    if (serial) this.serials.delete(serial);
    session.change(line.id, { quantity, note: serial ? withoutSerial(note, serial) : note });
    this.last = null;
    this.say({ tone: 'info', text: `Geri alındı. ${this.textOf(last)}` });
  };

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
    if (!list.products[pick.variantId]?.productId) list.products[pick.variantId] = toCountedProduct(pick);
    learnProduct(list, pick.product);
  }
}
