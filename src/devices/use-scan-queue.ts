import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { createScanGate } from './scan-gate';

/** Acts on a code, and answers false when reading is to go on. */
export type CodeHandler = (code: string) => unknown;

type Opening = {
  /** Whether a code is being acted on. */
  handling: boolean;
  /** What waits for its turn. */
  scans: string[];
  /** What the camera has seen: when it last did, and whether that has counted. */
  views: Map<string, { time: number; counted: boolean }>;
};

/** A code that the camera hasn't seen for so long has left its view. */
const VIEW_MS = 2000;

/** Hands on the codes that are read while `open`, one at a time, until one is taken. */
export function useScanQueue(open: boolean, onCode: CodeHandler) {
  const [gate] = useState(() => createScanGate());
  const opening = useRef<Opening>(undefined);
  const [refusals, setRefusals] = useState(0);

  useEffect(() => {
    if (!open) return;
    gate.reset();
    opening.current = { handling: false, scans: [], views: new Map() };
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
    async offer(code: string) {
      const views = opening.current?.views;
      const now = Date.now();
      const last = views?.get(code);
      const view = last && now - last.time < VIEW_MS ? last : { time: now, counted: false };
      view.time = now;
      views?.set(code, view);
      if (view.counted || gate.locked) return;
      const handled = handOn(code);
      view.counted = gate.locked;
      await handled;
    },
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
