/*
 * Lists vehicles page by page with a search that is part of the query, so the matching is done by
 * the service and not on the loaded cards. Each card opens the vehicle's detail route. The count
 * of targets below minimum is added to a card only when it is above 0.
 */
import { useRouter } from 'expo-router';
import { useState } from 'react';
import { inventory, usePaginatedQuery } from '@/data';
import { useWayTo } from '@/shell/screens/can-open';
import { Button, joinTexts, PagedList, qty, RecordCard, StatusBadge } from '@/ui';

export default function VehiclesScreen() {
  const router = useRouter();
  const wayTo = useWayTo();
  const [search, setSearch] = useState('');
  // An empty search box is passed as undefined, so that no search term is set instead of an empty
  // one.
  const vehicles = usePaginatedQuery(inventory.vehicles.list({ search: search || undefined }));
  // Nothing comes back where the user has no way to the form, and the footer button is then left
  // out.
  const add = wayTo('/inventory/vehicles/new');
  return (
    <PagedList
      query={vehicles}
      search={{ label: 'Araç ara', placeholder: 'Plaka, kod veya ad', value: search, onSearch: setSearch }}
      empty={{
        title: 'Araç yok',
        description: 'Aramaya uyan araç bulunamadı veya yetkiniz kapsamında kayıt yok.',
      }}
      footer={add && <Button label="Yeni araç" onPress={add} />}
    >
      {({ id, displayName, plateNumber, isActive, belowMinimumCount, ...vehicle }) => (
        <RecordCard
          title={`${displayName} (${plateNumber})`}
          badge={<StatusBadge label={isActive ? 'Aktif' : 'Pasif'} tone={isActive ? 'success' : 'neutral'} />}
          lines={[
            joinTexts(
              vehicle.code,
              vehicle.branchName,
              `SKU ${vehicle.productSkuCount}`,
              `Stok ${qty(vehicle.totalQuantity)}`,
              belowMinimumCount > 0 && `${belowMinimumCount} eksik hedef`,
            ),
          ]}
          onPress={() => router.push(`/inventory/vehicles/${id}`)}
        />
      )}
    </PagedList>
  );
}
