import { useEffect, useRef, useState } from 'react';
import { createScanGate } from './scan-gate';

/** Acts on a code, and answers false when reading is to go on. */
export type CodeHandler = (code: string) => unknown;

/** Hands on the codes that are read while `open`: one at a time, and each once for as long as it is in view. */
export function useCodeHandover(open: boolean, onCode: CodeHandler) {
  const [gate] = useState(() => createScanGate());
  const opening = useRef<{ handling: boolean }>(undefined);

  useEffect(() => {
    if (!open) return;
    gate.reset();
    opening.current = { handling: false };
    return () => {
      opening.current = undefined;
    };
  }, [open, gate]);

  return {
    async offer(code: string): Promise<void> {
      const current = opening.current;
      if (!current || !gate.accept(code)) return;
      current.handling = true;
      let taken: unknown = false;
      try {
        taken = await onCode(code.trim());
      } catch {
        // The handler tells the user itself.
      }
      current.handling = false;
      if (taken === false && opening.current === current) gate.reset();
    },
    /** Goes on after a code that was taken. */
    reopen() {
      if (!opening.current?.handling) gate.reset();
    },
  };
}
