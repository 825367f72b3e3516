import { countRecords, countsOnDevice, invalidateQueries } from '@/data';
import { type CountList, type KnownProducts, nothingKnown } from './count-list';
import type { LineEntry } from './line-entry';

/** What of a count isn't at the service yet. */
export type Unsent = {
  lines: Record<string, LineEntry>;
  /** Codes that are still to be looked up. */
  waiting: readonly string[];
  /** How often each code was scanned in vain. */
  missed: readonly (readonly [code: string, count: number])[];
};

/** A barcode may come to another product, so that the phone doesn't trust what it has known for long. */
const KNOWN_MS = 7 * 24 * 3_600_000;

/** The counts on this phone. What waits of one is sent only once it has been opened. */
export const keptCounts = { key: 'inv:counts:kept:', staleMs: 0, fetch: () => countsOnDevice<CountList>() };

/** What the phone keeps of a count. A full device costs only the copy. */
export class KeptCount {
  private readonly records: ReturnType<
    typeof countRecords<CountList, Unsent, KnownProducts & { since: number }>
  >;
  private knownSince = Date.now();
  private hadUnsent?: boolean;
  private writing = false;
  private outdated = false;
  private ended = false;

  constructor(id: string) {
    this.records = countRecords(id);
  }

  readonly load = () => Promise.all([this.records.list.load(), this.records.unsent.load()]);

  /** What earlier counts have taught the phone. */
  async loadKnown(): Promise<KnownProducts> {
    const known = await this.records.known.load();
    if (!known || Date.now() - known.since > KNOWN_MS) return nothingKnown();
    this.knownSince = known.since;
    return known;
  }

  saveKnown({ products, codes, learned }: KnownProducts): void {
    if (this.ended) return;
    this.records.known.save({ products, codes, learned, since: this.knownSince }).catch(() => {});
  }

  saveList(list: CountList | null): void {
    if (!this.ended) this.records.list.save(list).catch(() => {});
  }

  /** Writes what waits: at once, and once more at the end for all that changes meanwhile. */
  async saveUnsent(read: () => Unsent): Promise<void> {
    this.outdated = true;
    if (this.writing) return;
    this.writing = true;
    while (this.outdated && !this.ended) {
      this.outdated = false;
      const unsent = read();
      const { lines, waiting, missed } = unsent;
      const hasUnsent = Object.keys(lines).length + waiting.length + missed.length > 0;
      await this.records.unsent.save(hasUnsent ? unsent : null).catch(() => {});
      if (hasUnsent !== this.hadUnsent) invalidateQueries('inv:counts:kept:');
      this.hadUnsent = hasUnsent;
    }
    this.writing = false;
  }

  /** Leaves what lies here to the user's next session. */
  end(): void {
    this.ended = true;
  }
}
