/*
 * Shows one warehouse with its main facts, stock, locations, movements, transfers and counts in
 * named sections. The route loads the record, and the inner component passes its id to the
 * sections, while the location tree also gets the locations that came with the record. Permissions
 * decide which sections and actions are offered.
 */
import Pencil from 'lucide-react-native/icons/pencil';
import { inventory, Permission, usePermissions, type WarehouseRecord } from '@/data';
import { LocationTree } from '@/features/inventory/warehouses/location-tree';
import {
  CountsSection,
  MovementsSection,
  StockSection,
  TransfersSection,
} from '@/features/inventory/warehouses/warehouse-sections';
import { useWayTo } from '@/shell/screens/can-open';
import { KeyValues, Panel, RecordRoute, RecordScreen, StatusBadge } from '@/ui';

export default function WarehouseDetailScreen() {
  return (
    <RecordRoute read={inventory.warehouses.get} errorTitle="Depo bulunamadı.">
      {(warehouse) => <WarehouseDetail warehouse={warehouse} />}
    </RecordRoute>
  );
}

function WarehouseDetail({ warehouse }: { warehouse: WarehouseRecord }) {
  const { id, code, name, city, isMain, isSalesEnabled, isActive, locations } = warehouse;
  // Serves as both check and handler: a falsy value keeps the edit action out of the list,
  // anything else is what the button calls.
  const edit = useWayTo()(`/inventory/warehouses/${id}/edit`);
  const { can } = usePermissions();
  const status = isActive ? 'Aktif' : 'Pasif';
  // A section whose permission is missing has the value false instead of an element, so its
  // component is never mounted. Movements and transfers share one permission, counts have their
  // own, and the other sections are shown without a check here.
  return (
    <RecordScreen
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
        Hareketler: can(Permission.STOCK_MOVEMENT_VIEW) && <MovementsSection warehouseId={id} />,
        Transferler: can(Permission.STOCK_MOVEMENT_VIEW) && <TransfersSection warehouseId={id} />,
        Sayımlar: can(Permission.STOCK_COUNT) && <CountsSection warehouseId={id} />,
      }}
      testID="warehouse"
    />
  );
}
