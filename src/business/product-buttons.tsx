import { useState } from 'react';
import { BarcodeScannerSheet, type ScanMessage } from '@/devices/barcode-scanner-sheet';
import { Button } from '@/ui';
import { MissedScans, MissedScansSheet } from './missed-scans';
import { ProductPicker, type ProductPickerProps } from './product-picker';
import { type ProductPick, useProductScans } from './use-barcode-lookup';

type ProductButtonProps = Pick<ProductPickerProps, 'title' | 'warehouseId' | 'many' | 'onPick'> & {
  label: string;
  /** Says what the product is for, where several buttons of a form have one label. */
  accessibilityLabel?: string;
  /** False offers services, too, and what isn't counted. */
  stockedOnly?: boolean;
  disabled?: boolean;
};

/** Opens the search for a product, in which a code can be scanned as well. */
export function ProductButton({
  label,
  accessibilityLabel = label,
  disabled,
  stockedOnly = true,
  ...picker
}: ProductButtonProps) {
  const [open, setOpen] = useState(false);
  return (
    <>
      <Button
        label={label}
        aria-label={accessibilityLabel}
        variant="secondary"
        disabled={disabled}
        onPress={() => setOpen(true)}
      />
      <ProductPicker {...picker} stockedOnly={stockedOnly} visible={open} onClose={() => setOpen(false)} />
    </>
  );
}

type ScanButtonProps = {
  label: string;
  /** May say what has come of a product. One that fails is told of as long as the scanner is open. */
  onPick: ((pick: ProductPick) => void) | ((pick: ProductPick) => Promise<ScanMessage>);
};

/** Opens the scanner right away, which stays for the next product. What it has read goes on being looked up once it is closed. */
export function ScanButton({ label, onPick }: ScanButtonProps) {
  const [open, setOpen] = useState(false);
  const scans = useProductScans(
    async (pick) => (await onPick(pick)) ?? { tone: 'success', text: `${pick.product.name} eklendi.` },
  );
  const { message, busy, question } = scans;
  const begin = () => {
    scans.say(null);
    setOpen(true);
  };
  const close = () => {
    scans.forgetMissed();
    setOpen(false);
  };
  return (
    <>
      <Button label={label} variant="secondary" onPress={begin} />
      <BarcodeScannerSheet
        visible={open}
        onClose={close}
        onCode={scans.scan}
        many
        message={message}
        busy={busy}
        question={question}
        footer={<MissedScans {...scans} />}
      />
      <MissedScansSheet {...scans} title={label} visible={!open} />
    </>
  );
}
