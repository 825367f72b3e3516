/*
 * Shows a product's stock on a vehicle as a card that leads to the product's page. The stock
 * status picks the badge, and detailed picks between a short and a long line of quantities. The
 * average cost appears in either one only for users who may see it.
 */
import { Permission, usePermissions, type VehicleStockRow } from '@/data';
import type { BadgeTone } from '@/design-system';
import { useWayTo } from '@/shell/screens/can-open';
import { joinTexts, money, qty, RecordCard, StatusBadge } from '@/ui';

/**
 * Keyed by plain strings, so the compiler doesn't notice when a status has no entry here.
 */
const STATUSES: Record<string, { label: string; tone: BadgeTone }> = {
  OK: { label: 'Tamam', tone: 'success' },
  BELOW_MIN: { label: 'Eksik', tone: 'warning' },
  ABOVE_MAX: { label: 'Fazla', tone: 'neutral' },
};

/**
 * Shown for every status that STATUSES doesn't list.
 */
const NO_TARGET = { label: 'Hedef yok', tone: 'neutral' } as const;

type VehicleStockCardProps = {
  row: VehicleStockRow;
  /** Tells also how much of it is free, and how little there may be. */
  detailed?: boolean;
};

/** What lies on a vehicle of a product, against what should. */
export function VehicleStockCard({ row, detailed = false }: VehicleStockCardProps) {
  const { productId, productCode, productName, variantSku, averageCost, stockStatus } = row;
  const { minimumQuantity, targetQuantity } = row;
  const wayTo = useWayTo();
  const { can } = usePermissions();
  // Null without the permission as well as without an average cost. Both texts below test only
  // this value, so a new place that shows the cost should use it too and not averageCost.
  const cost = can(Permission.STOCK_VIEW_COST) && averageCost ? money(averageCost) : null;
  const onHand = `Mevcut ${qty(row.quantityOnHand)}`;
  return (
    <RecordCard
      title={`${productCode} — ${productName}`}
      badge={<StatusBadge {...(STATUSES[stockStatus] ?? NO_TARGET)} />}
      lines={[
        detailed
          ? joinTexts(
              variantSku,
              onHand,
              `Kullanılabilir ${qty(row.quantityAvailable)}`,
              minimumQuantity && `Min ${qty(minimumQuantity)}`,
              targetQuantity && `Hedef ${qty(targetQuantity)}`,
              cost && `Ort. maliyet ${cost}`,
            )
          : joinTexts(variantSku, onHand, `Hedef ${qty(targetQuantity)}`, cost && `Ort. ${cost}`),
      ]}
      onPress={wayTo(`/inventory/products/${productId}`)}
    />
  );
}
