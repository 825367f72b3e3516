/*
 * Lists shipments with a text search and a status filter, both of which go into the query, so the
 * service does the filtering. Users who may manage sales also get a button to the form for a new
 * shipment.
 */
import { useRouter } from 'expo-router';
import { useState } from 'react';
import { Permission, usePermissions, useQuery } from '@/data';
import { SHIPMENT_STATUS_LABELS, type ShipmentStatus } from '@/domain';
import { ShipmentCard } from '@/features/shipments/shipment-card';
import { shipments } from '@/features/shipments/shipments-api';
import { Button, FilterChips, ListSearch, NOTHING_FOUND, QueryList } from '@/ui';

/**
 * Shown only when neither filter is set. With one set, an empty list means that nothing matched,
 * and advice to create a shipment would mislead.
 */
const NO_SHIPMENTS = {
  title: 'Gönderi yok.',
  description: 'Satış belgesinden “Kargoya ver” ile ya da “Yeni gönderi” ile oluşturun.',
};

export default function ShipmentsScreen() {
  const router = useRouter();
  const { can } = usePermissions();
  const [status, setStatus] = useState<ShipmentStatus | null>(null);
  const [search, setSearch] = useState('');
  // A cleared status is null and a cleared search is '', and both become undefined so that they
  // don't count as filters.
  const list = useQuery(shipments.list({ status: status ?? undefined, search: search || undefined }));

  return (
    <QueryList
      query={list}
      empty={status || search ? NOTHING_FOUND : NO_SHIPMENTS}
      header={
        <>
          <ListSearch
            label="Ara"
            placeholder="Gönderi no, takip no veya alıcı"
            value={search}
            onSearch={setSearch}
          />
          <FilterChips label="Durum" labels={SHIPMENT_STATUS_LABELS} value={status} onChange={setStatus} />
        </>
      }
      footer={
        can(Permission.SALES_MANAGE) && (
          <Button label="Yeni gönderi" onPress={() => router.push('/finance/shipments/new')} />
        )
      }
      testID="shipments"
    >
      {(shipment) => <ShipmentCard shipment={shipment} />}
    </QueryList>
  );
}
