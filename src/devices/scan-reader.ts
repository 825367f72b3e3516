import type { ScanTerminator } from '@/domain';

type ScanReader = {
  /** What has been typed of the next scan. */
  readonly pending: string;
  /** Takes the field's new text and gives the scans in it that have ended, each with its end key. */
  read: (text: string, terminator: ScanTerminator) => string[];
  /** Ends the scan at what has been typed of it. */
  end: () => string;
};

/**
 * Tells scans apart in what a scanner types into a field. A slow phone empties the field only after
 * the next scan has begun, so that a text may still start with scans that were taken already.
 */
export function createScanReader(): ScanReader {
  let pending = '';
  let taken = '';
  let byKeys = false;

  return {
    get pending() {
      return pending;
    },
    read(text, terminator) {
      // Handed over whole, a new code may well start like the last one.
      const isUnmistakable = byKeys || /[\r\n\t]$/.test(taken);
      if (!isUnmistakable || text.length <= taken.length || !text.startsWith(taken)) taken = '';
      const typed = text.slice(taken.length);
      byKeys = typed.length === pending.length + 1;

      const scans: string[] = [];
      let ended = 0;
      const endKeys = terminator === 'tab' ? /\r\n|[\r\n\t]/g : /\r\n|[\r\n]/g;
      for (const { 0: key, index } of typed.matchAll(endKeys)) {
        scans.push(typed.slice(ended, index + key.length));
        ended = index + key.length;
      }
      taken += typed.slice(0, ended);
      pending = typed.slice(ended);
      return scans;
    },
    end() {
      const scan = pending;
      taken += scan;
      pending = '';
      return scan;
    },
  };
}
