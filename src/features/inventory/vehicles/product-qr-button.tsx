import { useRouter } from 'expo-router';
import { useRef, useState } from 'react';
import { describeError, inventory } from '@/data';
import { BarcodeScannerSheet, type ScanMessage } from '@/devices/barcode-scanner-sheet';
import { Button } from '@/ui';

/** Gives the id of the product whose label has been read, or says why there is none. */
async function findLabelled(code: string): Promise<string | ScanMessage> {
  try {
    const { outcome, productId } = await inventory.productQr.resolve({ code });
    if (productId) return productId;
    return outcome === 'AMBIGUOUS'
      ? { tone: 'warning', text: 'Birden fazla ürün eşleşti. Manuel arama kullanın.' }
      : { tone: 'error', text: 'Ürün bulunamadı.' };
  } catch (error) {
    return { tone: 'error', text: describeError(error, 'QR çözümlenemedi.') };
  }
}

/** Opens a product's page by the QR code on its label. */
export function ProductQrButton() {
  const router = useRouter();
  const [scanning, setScanning] = useState(false);
  const [busy, setBusy] = useState(false);
  const [message, setMessage] = useState<ScanMessage | null>(null);
  /** An answer that comes once the scanner is closed opens nothing. */
  const isOpen = useRef(false);

  const show = (open: boolean) => {
    isOpen.current = open;
    setScanning(open);
    setMessage(null);
  };
  /** Answers whether the scanner is done. */
  const take = async (code: string): Promise<boolean> => {
    setBusy(true);
    setMessage(null);
    const found = await findLabelled(code);
    setBusy(false);
    if (!isOpen.current) return false;
    if (typeof found !== 'string') {
      setMessage(found);
      return false;
    }
    show(false);
    router.push(`/inventory/products/${found}`);
    return true;
  };
  return (
    <>
      <Button label="QR ile ürün bul" variant="secondary" onPress={() => show(true)} />
      <BarcodeScannerSheet
        visible={scanning}
        title="Ürün QR tara"
        busy={busy}
        message={message}
        onCode={take}
        onClose={() => show(false)}
      />
    </>
  );
}
