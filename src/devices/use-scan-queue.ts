import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { createScanGate } from './scan-gate';

/** Acts on a code, and answers false when reading is to go on. */
export type CodeHandler = (code: string) => unknown;

type Opening = {
  /** Whether a code is being acted on. */
  handling: boolean;
  /** What waits for its turn. */
  scans: string[];
};

/** Hands on the codes that are read while `open`, one at a time, until one is taken. */
export function useScanQueue(open: boolean, onCode: CodeHandler) {
  const [gate] = useState(() => createScanGate());
  const opening = useRef<Opening>(undefined);
  const [refusals, setRefusals] = useState(0);

  useEffect(() => {
    if (!open) return;
    gate.reset();
    opening.current = { handling: false, scans: [] };
    return () => {
      opening.current = undefined;
    };
  }, [open, gate]);

  const handOn = async (code: string, mayRepeat = false): Promise<void> => {
    const current = opening.current;
    if (!current || !gate.accept(code, mayRepeat)) return;
    current.handling = true;
    let taken: unknown = false;
    try {
      taken = await onCode(code.trim());
    } catch {
      // The handler tells the user itself.
    }
    if (opening.current !== current) return;
    if (taken === false) {
      setRefusals((count) => count + 1);
    } else {
      current.handling = false;
      current.scans = [];
    }
  };
  const handOnScan = () => {
    const current = opening.current;
    const code = current?.handling ? undefined : current?.scans.shift();
    if (code) handOn(code, true);
  };

  const goOn = useEffectEvent(() => {
    if (!opening.current) return;
    opening.current.handling = false;
    gate.reset();
    handOnScan();
  });
  // Only now does the screen that acts on the codes know what came of the last one.
  useEffect(() => {
    if (refusals > 0) goOn();
  }, [refusals]);

  return {
    /** For what a camera sees: counts once for as long as it is in view, and not while a code is acted on. */
    offer: (code: string) => handOn(code),
    /** For what is scanned or typed on purpose: all of it counts, and waits for its turn. */
    scan(code: string) {
      opening.current?.scans.push(code);
      handOnScan();
    },
    /** Goes on after a code that was taken. */
    reopen() {
      if (!opening.current?.handling) gate.reset();
    },
  };
}
