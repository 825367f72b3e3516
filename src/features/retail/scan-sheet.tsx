/*
 * Looks up each code the scanner hands over and passes the product found to the caller. `lookUp`
 * reports busy, asks for the code, and leaves the outcome to `show`, which adds the product or
 * warns. A failed request ends as an error message instead, and both ways lead on to
 * `onBusy(false)`.
 */
import { askForCode } from '@/business/barcode-resolution';
import { describeError } from '@/data';
import {
  BarcodeScannerSheet,
  type BarcodeScannerSheetProps,
  type ScanMessage,
} from '@/devices/barcode-scanner-sheet';
import { playFeedback } from '@/devices/scan-feedback';
import { type RetailProduct, retail } from './retail-api';

type ScanSheetProps = Omit<BarcodeScannerSheetProps, 'title' | 'onCode'> & {
  onProduct: (product: RetailProduct) => void;
  onMessage: (message: ScanMessage) => void;
  /** Told whether a code is being looked up. */
  onBusy: (busy: boolean) => void;
};

/** Reads one product after the other, until the user closes it. */
export function ScanSheet({ onProduct, onMessage, onBusy, ...sheet }: ScanSheetProps) {
  const show = (code: string, product?: RetailProduct) => {
    if (product) onProduct(product);
    playFeedback(product ? 'success' : 'warn');
    onMessage(
      product
        ? { tone: 'success', text: `${product.name} eklendi.` }
        : { tone: 'warning', text: `“${code}” bulunamadı.` },
    );
  };
  const lookUp = async (code: string) => {
    onBusy(true);
    try {
      // An empty list leaves `product` undefined, which `show` takes as not found.
      const [product] = await askForCode(
        code,
        (reading) => retail.barcode(reading).fetch({ fresh: true }),
        (found) => found.length > 0,
      );
      show(code, product);
    } catch (error) {
      // `show` runs inside the `try`, so an error thrown by `onProduct` ends here too.
      playFeedback('error');
      onMessage({ tone: 'error', text: describeError(error, 'Barkod aranamadı.') });
    }
    onBusy(false);
    return false;
  };
  return <BarcodeScannerSheet {...sheet} title="Ürün okut" onCode={lookUp} />;
}
