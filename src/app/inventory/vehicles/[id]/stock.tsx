import { useLocalSearchParams } from 'expo-router';
import { inventory, useQuery } from '@/data';
import { VehicleStockCard } from '@/features/inventory/vehicles/vehicle-stock-card';
import { QueryScreen, StatusBadge } from '@/ui';

export default function VehicleStockScreen() {
  const { id } = useLocalSearchParams<{ id: string }>();
  return (
    <QueryScreen query={useQuery(inventory.vehicles.stock(id))}>
      {(rows) =>
        rows.length === 0 ? (
          <StatusBadge label="Stok satırı yok" tone="neutral" />
        ) : (
          rows.map((row) => <VehicleStockCard key={row.productVariantId} row={row} detailed />)
        )
      }
    </QueryScreen>
  );
}
