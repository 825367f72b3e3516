import { useState } from 'react';
import { askForCode, nameOfCode } from '@/business/barcode-resolution';
import { describeError } from '@/data';
import type { ScanMessage } from '@/devices/barcode-scanner-sheet';
import { playFeedback } from '@/devices/scan-feedback';
import { useScanQueue } from '@/devices/use-scan-queue';
import { type RetailProduct, retail } from './retail-api';

/** Finds the products of the codes that the till reads. Its payment must know what the scanner is at. */
export function useScans(onProduct: (product: RetailProduct) => void) {
  const [visible, setVisible] = useState(false);
  const [busy, setBusy] = useState(false);
  const [message, say] = useState<ScanMessage>();
  const [missed, setMissed] = useState<readonly ScanMessage[]>([]);
  const miss = (next: ScanMessage) => {
    say(next);
    setMissed((last) => [...last, next]);
  };

  const show = (code: string, product?: RetailProduct) => {
    playFeedback(product ? 'success' : 'warn');
    if (!product) return miss({ tone: 'warning', text: `“${nameOfCode(code)}” bulunamadı.` });
    onProduct(product);
    say({ tone: 'success', text: `${product.name} eklendi.` });
  };
  const lookUp = async (code: string) => {
    setBusy(true);
    try {
      const [product] = await askForCode(
        code,
        (reading) => retail.barcode(reading).fetch({ fresh: true }),
        (found) => found.length > 0,
      );
      show(code, product);
    } catch (error) {
      playFeedback('error');
      miss({ tone: 'error', text: describeError(error, 'Barkod aranamadı.') });
    }
    setBusy(false);
    return false;
  };
  const { scan } = useScanQueue(true, lookUp);

  return {
    busy,
    /** What came of the codes that brought nothing into the cart since `cover`. */
    missed,
    open: () => setVisible(true),
    close: () => setVisible(false),
    /** The payment now lies above the scanner: codes that wait for their turn must not go missing unnoticed. */
    cover: () => setMissed([]),
    say,
    /** Takes a code that was typed outside the sheet. */
    scan,
    /** For the `BarcodeScannerSheet`, which reads one product after the other until the user closes it. */
    sheet: { visible, busy, message, onCode: lookUp, onClose: () => setVisible(false) },
  };
}
