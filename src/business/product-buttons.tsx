import { useState } from 'react';
import type { ScanMessage } from '@/devices/barcode-scanner-sheet';
import { playFeedback } from '@/devices/scan-feedback';
import { Button, Notice } from '@/ui';
import { ProductPicker, type ProductPickerProps } from './product-picker';
import { type ProductPick, useBarcodeLookup } from './use-barcode-lookup';

type ProductButtonProps = Pick<ProductPickerProps, 'title' | 'warehouseId' | 'onPick'> & {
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

/** Opens the scanner right away, which stays for the next product. */
export function ScanButton({ label, onPick }: ScanButtonProps) {
  const [missed, setMissed] = useState<readonly string[]>([]);
  const miss = (name: string) => {
    playFeedback('error');
    setMissed((names) => [...names, name]);
  };
  const lookup = useBarcodeLookup(
    {
      async take(pick) {
        const { name } = pick.product;
        const said = (await onPick(pick)) ?? { tone: 'success', text: `${name} eklendi.` };
        if (said.tone === 'error') miss(name);
        else playFeedback('success');
        return said;
      },
      // The message of one is soon gone, as the next scan has one of its own.
      footer: () =>
        missed.length > 0 && <Notice tone="error">{`Eklenmeyenler: ${missed.join(', ')}`}</Notice>,
    },
    miss,
  );
  const open = () => {
    setMissed([]);
    lookup.open();
  };
  return (
    <>
      <Button label={label} variant="secondary" onPress={open} />
      {lookup.sheet}
    </>
  );
}
