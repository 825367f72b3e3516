/** The kinds of codes that the camera looks for. */
export const SCANNABLE_BARCODE_TYPES = [
  'ean13',
  'ean8',
  'upc_a',
  'upc_e',
  'code128',
  'code39',
  'code93',
  'itf14',
  'qr',
] as const;

export type ScanGate = {
  /**
   * Whether the code may be acted on. If so, the gate shuts behind it until `reset`. With `mayRepeat`
   * the same code counts again at once.
   */
  accept: (code: string, mayRepeat?: boolean) => boolean;
  /** Opens the gate again, save to the last code, which stays refused for one more window. */
  reset: () => void;
  readonly locked: boolean;
};

/** Keeps one code from being acted on twice: a camera reports it as long as it is in view. */
export function createScanGate(windowMs = 2000, now: () => number = Date.now): ScanGate {
  let locked = false;
  let lastCode: string | undefined;
  let lastTime = 0;
  return {
    accept(scanned, mayRepeat = false) {
      const code = scanned.trim();
      const repeated = !mayRepeat && code === lastCode && now() - lastTime < windowMs;
      if (!code || locked || repeated) return false;
      locked = true;
      lastCode = code;
      lastTime = now();
      return true;
    },
    reset() {
      locked = false;
      lastTime = now();
    },
    get locked() {
      return locked;
    },
  };
}
