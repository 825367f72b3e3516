/*
 * Lists the warehouses with a search field, a way to each one's details and, where the user may
 * open that page, a button for a new one. The list is queried once without the search text; typing
 * only filters what has arrived.
 */
import { useRouter } from 'expo-router';
import { useState } from 'react';
import { inventory, useQuery } from '@/data';
import { isFoundBy } from '@/features/inventory/warehouses/search';
import { useWayTo } from '@/shell/screens/can-open';
import {
  Button,
  EmptyState,
  joinTexts,
  pullToRefresh,
  QueryView,
  RecordCard,
  Screen,
  SearchField,
  StatusBadge,
} from '@/ui';

export default function WarehousesScreen() {
  const router = useRouter();
  const addNew = useWayTo()('/inventory/warehouses/new');
  const query = useQuery(inventory.warehouses.list());
  const [search, setSearch] = useState('');
  return (
    <Screen
      {...pullToRefresh(query)}
      footer={addNew && <Button label="Yeni depo" onPress={addNew} />}
      testID="warehouses"
    >
      <SearchField label="Depo ara" value={search} onChange={setSearch} />
      <QueryView query={query}>
        {(warehouses) => {
          const found = warehouses.filter(isFoundBy(search));
          // Reached both when nothing matches the search and when there are no warehouses at all.
          if (found.length === 0)
            return <EmptyState title="Depo yok" description="Aramaya uyan depo bulunamadı." />;
          // Parts that do not apply are handed to `joinTexts` as false. An active main warehouse
          // has its city and 'Ana depo' to show.
          return found.map(({ id, code, name, city, isMain, isActive }) => (
            <RecordCard
              key={id}
              title={`${code} — ${name}`}
              badge={
                <StatusBadge label={isActive ? 'Aktif' : 'Pasif'} tone={isActive ? 'success' : 'neutral'} />
              }
              lines={[joinTexts(city, isMain && 'Ana depo', !isActive && 'Pasif')]}
              onPress={() => router.push(`/inventory/warehouses/${id}`)}
            />
          ));
        }}
      </QueryView>
    </Screen>
  );
}
