import type { ProductVariant } from '@/data';
import { joinTexts, RecordCard } from '@/ui';

/** The product's variants with the barcodes that each is scanned by. */
export const VariantsSection = ({ variants }: { variants: readonly ProductVariant[] }) =>
  variants.map(({ id, sku, isDefault, isActive, barcodes }) => (
    <RecordCard
      key={id}
      title={joinTexts(sku, isDefault && 'varsayılan', !isActive && 'pasif')}
      lines={
        barcodes.length > 0
          ? barcodes.map(({ barcode, isPrimary }) => joinTexts(barcode, isPrimary && 'birincil'))
          : ['Barkod yok']
      }
    />
  ));
