import { countRecords, countsOnDevice, invalidateQueries } from '@/data';
import type { CountList } from './count-list';
import type { LineEntry } from './line-entry';

/** What of a count isn't at the service yet. */
export type Unsent = {
  lines: Record<string, LineEntry>;
  /** Codes that are still to be looked up. */
  waiting: readonly string[];
  /** How often each code was scanned in vain. */
  missed: readonly (readonly [code: string, count: number])[];
};

/** The counts on this phone. What waits of one is sent only once it has been opened. */
export const keptCounts = { key: 'inv:counts:kept:', staleMs: 0, fetch: () => countsOnDevice<CountList>() };

/** What the phone keeps of a count. A full device costs only the copy. */
export class KeptCount {
  private readonly records: ReturnType<typeof countRecords<CountList, Unsent>>;
  private hadUnsent?: boolean;
  private writing = false;
  private outdated = false;
  private ended = false;

  constructor(id: string) {
    this.records = countRecords(id);
  }

  readonly load = () => Promise.all([this.records.list.load(), this.records.unsent.load()]);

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
