import { countRecords, countsOnDevice, invalidateQueries } from '@/data';
import type { DecimalString } from '@/domain';
import type { CountList } from './count-list';
import { isUnsaved, type LineEntry } from './line-entry';

/** The list with the books as they were when a line was counted, where they have changed since. */
type KeptList = CountList & { countedAt: Record<string, DecimalString> };

/** The counts on this phone. What waits of one is sent only once it has been opened. */
export const keptCounts = { key: 'inv:counts:kept:', staleMs: 0, fetch: () => countsOnDevice<KeptList>() };

/** What the phone keeps of a count. A full device costs only the copy. */
export class KeptCount {
  private readonly records: ReturnType<typeof countRecords<KeptList, Record<string, LineEntry>>>;
  private hasUnsent?: boolean;
  private writing = false;
  private outdated = false;
  private ended = false;

  constructor(id: string) {
    this.records = countRecords(id);
  }

  readonly load = () => Promise.all([this.records.list.load(), this.records.unsent.load()]);

  saveList(list: KeptList | null): void {
    if (!this.ended) this.records.list.save(list).catch(() => {});
  }

  /** Writes the lines that wait: at once, and once more at the end for all that changes meanwhile. */
  async saveUnsent(entries: ReadonlyMap<string, LineEntry>): Promise<void> {
    this.outdated = true;
    if (this.writing) return;
    this.writing = true;
    while (this.outdated && !this.ended) {
      this.outdated = false;
      const unsaved = [...entries].filter(([, entry]) => isUnsaved(entry));
      const hasUnsent = unsaved.length > 0;
      await this.records.unsent.save(hasUnsent ? Object.fromEntries(unsaved) : null).catch(() => {});
      if (hasUnsent !== this.hasUnsent) invalidateQueries('inv:counts:kept:');
      this.hasUnsent = hasUnsent;
    }
    this.writing = false;
  }

  /** Leaves what lies here to the user's next session. */
  end(): void {
    this.ended = true;
  }
}
