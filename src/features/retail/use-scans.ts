import { useState } from 'react';
import type { ScanMessage } from '@/devices/barcode-scanner-sheet';

/** What the till's scanner is at, of which its payment must know. */
export function useScans() {
  const [visible, setVisible] = useState(false);
  const [busy, setBusy] = useState(false);
  const [message, setMessage] = useState<ScanMessage>();
  const [missed, setMissed] = useState<readonly ScanMessage[]>([]);
  return {
    busy,
    /** What came of the codes that brought nothing into the cart since `cover`. */
    missed,
    open: () => setVisible(true),
    close: () => setVisible(false),
    /** The payment now lies above the scanner: codes that wait for their turn must not go missing unnoticed. */
    cover: () => setMissed([]),
    say: setMessage,
    /** For the `ScanSheet`. */
    sheet: {
      visible,
      busy,
      onBusy: setBusy,
      message,
      onMessage(next: ScanMessage) {
        setMessage(next);
        if (next.tone !== 'success') setMissed((last) => [...last, next]);
      },
      onClose: () => setVisible(false),
    },
  };
}
