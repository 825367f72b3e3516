import { useLocalSearchParams } from 'expo-router';
import Pencil from 'lucide-react-native/icons/pencil';
import { inventory, type QueryResult, useQuery, type WarehouseRecord } from '@/data';
import { LocationTree } from '@/features/inventory/warehouses/location-tree';
import {
  CountsSection,
  MovementsSection,
  StockSection,
  TransfersSection,
} from '@/features/inventory/warehouses/warehouse-sections';
import { useWayTo } from '@/shell/screens/can-open';
import { KeyValues, Panel, QueryScreen, RecordScreen, StatusBadge } from '@/ui';

export default function WarehouseDetailScreen() {
  const { id } = useLocalSearchParams<{ id: string }>();
  const query = useQuery(inventory.warehouses.get(id));
  return (
    <QueryScreen query={query} errorTitle="Depo bulunamadı." ownScreen={false}>
      {(warehouse) => <WarehouseDetail warehouse={warehouse} query={query} />}
    </QueryScreen>
  );
}

type WarehouseDetailProps = { warehouse: WarehouseRecord; query: QueryResult<WarehouseRecord> };

function WarehouseDetail({ warehouse, query }: WarehouseDetailProps) {
  const { id, code, name, city, isMain, isSalesEnabled, isActive, locations } = warehouse;
  const edit = useWayTo()(`/inventory/warehouses/${id}/edit`);
  const status = isActive ? 'Aktif' : 'Pasif';
  return (
    <RecordScreen
      query={query}
      refreshAlso="inv:"
      title={name}
      subtitle={code}
      badge={<StatusBadge label={status} tone={isActive ? 'success' : 'neutral'} />}
      actions={[edit && { label: 'Düzenle', icon: Pencil, onPress: edit }]}
      sections={{
        Genel: (
          <Panel>
            <KeyValues
              values={{
                Şehir: city || '—',
                'Ana depo': isMain ? 'Evet' : 'Hayır',
                'Satışa açık': isSalesEnabled ? 'Evet' : 'Hayır',
                Durum: status,
              }}
            />
          </Panel>
        ),
        Stoklar: <StockSection warehouseId={id} />,
        Lokasyonlar: <LocationTree warehouseId={id} locations={locations} />,
        Hareketler: <MovementsSection warehouseId={id} />,
        Transferler: <TransfersSection warehouseId={id} />,
        Sayımlar: <CountsSection warehouseId={id} />,
      }}
      testID="warehouse"
    />
  );
}
