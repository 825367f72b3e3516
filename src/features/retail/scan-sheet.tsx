import { useState } from 'react';
import { describeError } from '@/data';
import {
  BarcodeScannerSheet,
  type BarcodeScannerSheetProps,
  type ScanMessage,
} from '@/devices/barcode-scanner-sheet';
import { playFeedback } from '@/devices/scan-feedback';
import { type RetailProduct, retail } from './retail-api';

type ScanSheetProps = Pick<BarcodeScannerSheetProps, 'visible' | 'onClose' | 'footer'> & {
  onProduct: (product: RetailProduct) => void;
  /** Whether a code is being looked up. */
  busy: boolean;
  onBusy: (busy: boolean) => void;
};

/** Reads one product after the other, until the user closes it. */
export function ScanSheet({ onProduct, busy, onBusy, ...sheet }: ScanSheetProps) {
  const [message, setMessage] = useState<ScanMessage | null>(null);

  const lookUp = async (code: string) => {
    onBusy(true);
    try {
      const [product] = await retail.barcode(code).fetch({ fresh: true });
      if (product) onProduct(product);
      playFeedback(product ? 'success' : 'warn');
      setMessage(
        product
          ? { tone: 'success', text: `${product.name} eklendi.` }
          : { tone: 'warning', text: `“${code}” bulunamadı.` },
      );
    } catch (error) {
      playFeedback('error');
      setMessage({ tone: 'error', text: describeError(error, 'Barkod aranamadı.') });
    }
    onBusy(false);
    return false;
  };
  return <BarcodeScannerSheet {...sheet} title="Ürün okut" message={message} busy={busy} onCode={lookUp} />;
}
