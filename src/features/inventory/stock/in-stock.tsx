import { useAvailable } from '@/business/use-available';
import { useUnitCode } from '@/data';
import type { DecimalString } from '@/domain';
import { joinTexts, Muted, qty } from '@/ui';

type InStockProps = {
  line: { productId: string; productVariantId?: string; sku?: string };
  /** What there is in all warehouses: to take, or with `onHand` all that lies there. */
  total?: DecimalString;
  onHand?: boolean;
  /** The unit that stock is kept in. */
  unitId: string;
  warehouseId?: string;
};

/** Which variant a line is about, and how much of it there is. */
export function InStock({ line, total, onHand, unitId, warehouseId }: InStockProps) {
  const inStock = useAvailable(
    { ...line, total },
    warehouseId,
    onHand ? 'quantityOnHand' : 'quantityAvailable',
  );
  const unit = useUnitCode()(unitId);
  const label = onHand ? 'Mevcut' : 'Kullanılabilir:';
  return <Muted>{joinTexts(line.sku, inStock && `${label} ${qty(inStock, unit)}`)}</Muted>;
}
