/*
 * Shows the full stock list of the vehicle named in the route, using the same card as the detail
 * page's stock section but with `detailed` set.
 */
import { useLocalSearchParams } from 'expo-router';
import { inventory, useQuery } from '@/data';
import { VehicleStockCard } from '@/features/inventory/vehicles/vehicle-stock-card';
import { QueryScreen } from '@/ui';

export default function VehicleStockScreen() {
  const { id } = useLocalSearchParams<{ id: string }>();
  return (
    <QueryScreen query={useQuery(inventory.vehicles.stock(id))} empty={{ title: 'Stok satırı yok' }}>
      {(rows) => rows.map((row) => <VehicleStockCard key={row.productVariantId} row={row} detailed />)}
    </QueryScreen>
  );
}
