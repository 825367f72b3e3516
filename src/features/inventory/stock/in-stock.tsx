import { useAvailable } from '@/business/use-available';
import { useUnitCode } from '@/data';
import type { DecimalString } from '@/domain';
import { joinTexts, Muted, qty } from '@/ui';

type InStockProps = {
  line: { productId: string; productVariantId?: string; sku?: string; available: DecimalString | null };
  /** The unit that stock is kept in. */
  unitId: string;
  warehouseId?: string;
};

/** Which variant a line is about, and how much there is to take. */
export function InStock({ line, unitId, warehouseId }: InStockProps) {
  const available = useAvailable({ ...line, total: line.available }, warehouseId);
  const unit = useUnitCode()(unitId);
  return <Muted>{joinTexts(line.sku, available && `Kullanılabilir: ${qty(available, unit)}`)}</Muted>;
}
