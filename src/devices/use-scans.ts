import { useEffect, useEffectEvent, useState } from 'react';
import { describeError } from '@/data';
import type { ScanMessage } from './barcode-scanner-sheet';
import { playFeedback } from './scan-feedback';

/** One scan: the same code may come again, and means one more. */
type Scan = { code: string };

/** A scan that has led to nothing, by the name of its goods where that is known. */
export type MissedScan = Scan & { name?: string };

/** Why a scan leads to nothing, though it was looked up. */
export class ScanRefusal extends Error {
  constructor(
    readonly said: ScanMessage,
    readonly goods?: string,
  ) {
    super(said.text);
  }
}

type ScanActions<Found> = {
  /** Finds out what a code stands for. */
  find: (code: string) => Promise<Found>;
  /** Acts on it as the screen is by then, and says what has come of it. */
  take: (found: Found) => ScanMessage | Promise<ScanMessage>;
};

/**
 * For a screen that takes scan after scan. Each is looked up in its turn, and whatever the user does meanwhile, it is
 * either taken or stays among the `missed` until somebody has seen it or a retry has found it.
 */
export function useScans<Found>({ find, take }: ScanActions<Found>) {
  const [waiting, setWaiting] = useState<readonly Scan[]>([]);
  const [missed, setMissed] = useState<readonly MissedScan[]>([]);
  const [message, say] = useState<ScanMessage | null>(null);
  const [next] = waiting;

  const lookUp = useEffectEvent(find);
  const act = useEffectEvent(async (found: Found) => take(found));
  useEffect(() => {
    if (!next) return;
    const miss = (error: unknown): ScanMessage => {
      const refusal = error instanceof ScanRefusal ? error : undefined;
      setMissed((last) => [...last, { ...next, name: refusal?.goods }]);
      return refusal?.said ?? { tone: 'error', text: describeError(error, 'Barkod aranamadı.') };
    };
    const run = async () => {
      const said = await lookUp(next.code).then(act).catch(miss);
      playFeedback(said.tone === 'error' ? 'error' : said.tone === 'warning' ? 'warn' : 'success');
      say(said);
      setWaiting((last) => last.filter((scan) => scan !== next));
    };
    run();
  }, [next]);

  return {
    scan: (code: string) => setWaiting((last) => [...last, { code }]),
    /** Whether a code still has to be looked up. */
    busy: waiting.length > 0,
    /** What has come of the last scan. */
    message,
    say,
    missed,
    forgetMissed: () => setMissed([]),
    retryMissed() {
      setWaiting((last) => [...last, ...missed]);
      setMissed([]);
    },
  };
}
