import Boxes from 'lucide-react-native/icons/boxes';
import Pencil from 'lucide-react-native/icons/pencil';
import { inventory, pageOf, useQuery, type Vehicle } from '@/data';
import { CHECK_STATUS_LABELS, CHECK_STATUS_TONES } from '@/features/inventory/vehicles/check-status';
import { VehicleStockCard } from '@/features/inventory/vehicles/vehicle-stock-card';
import { useWayTo } from '@/shell/screens/can-open';
import {
  date,
  EnumBadge,
  joinTexts,
  KeyValues,
  ListGroup,
  ListItem,
  Panel,
  QueryView,
  RecordRoute,
  RecordScreen,
  StatusBadge,
} from '@/ui';

export default function VehicleDetailScreen() {
  return (
    <RecordRoute read={inventory.vehicles.get} errorTitle="Araç bulunamadı.">
      {(vehicle) => <VehicleDetail vehicle={vehicle} />}
    </RecordRoute>
  );
}

function VehicleDetail({ vehicle }: { vehicle: Vehicle }) {
  const { id, code, plateNumber, displayName, brand, model, isActive, notes } = vehicle;
  const wayTo = useWayTo();
  const check = wayTo('/inventory/vehicle-stock-control');
  const edit = wayTo(`/inventory/vehicles/${id}/edit`);
  const showStock = wayTo(`/inventory/vehicles/${id}/stock`);
  const status = isActive ? 'Aktif' : 'Pasif';
  return (
    <RecordScreen
      refreshAlso="inv:vehicle"
      title={displayName}
      subtitle={joinTexts(plateNumber, code)}
      badge={<StatusBadge label={status} tone={isActive ? 'success' : 'neutral'} />}
      next={check && { label: 'Stok kontrolü başlat', onPress: check }}
      actions={[
        edit && { label: 'Düzenle', icon: Pencil, onPress: edit },
        showStock && { label: 'Tam stok listesi', icon: Boxes, onPress: showStock },
      ]}
      sections={{
        Genel: (
          <Panel>
            <KeyValues
              values={{
                Depo: `${vehicle.warehouseCode} — ${vehicle.warehouseName}`,
                'Marka / model': [brand, model].filter(Boolean).join(' / ') || '—',
                Durum: status,
                Notlar: notes,
              }}
            />
          </Panel>
        ),
        Stok: <StockSection vehicleId={id} />,
        Transferler: <TransfersSection vehicleId={id} />,
        Sayımlar: <ChecksSection vehicleId={id} />,
      }}
    />
  );
}

type SectionProps = { vehicleId: string };

function StockSection({ vehicleId }: SectionProps) {
  const stock = useQuery(inventory.vehicles.stock(vehicleId));
  return (
    <QueryView query={stock} empty={{ title: 'Stok satırı yok' }}>
      {(rows) => rows.map((row) => <VehicleStockCard key={row.productVariantId} row={row} />)}
    </QueryView>
  );
}

function TransfersSection({ vehicleId }: SectionProps) {
  const transfers = useQuery(pageOf(inventory.vehicles.transfers(vehicleId)));
  const wayTo = useWayTo();
  return (
    <QueryView query={transfers} empty={{ title: 'Transfer yok' }}>
      {({ items }) => (
        <ListGroup iconInset={false}>
          {items.map(({ id, transferNumber, transferDate }) => (
            <ListItem
              key={id}
              title={transferNumber}
              subtitle={date(transferDate)}
              onPress={wayTo(`/inventory/transfers/${id}`)}
            />
          ))}
        </ListGroup>
      )}
    </QueryView>
  );
}

function ChecksSection({ vehicleId }: SectionProps) {
  const checks = useQuery(pageOf(inventory.vehicles.counts(vehicleId, {})));
  const wayTo = useWayTo();
  return (
    <QueryView query={checks} empty={{ title: 'Sayım yok' }}>
      {({ items }) => (
        <ListGroup iconInset={false}>
          {items.map(({ id, sessionNumber, startedAt, status }) => (
            <ListItem
              key={id}
              title={sessionNumber}
              subtitle={date(startedAt)}
              right={<EnumBadge value={status} labels={CHECK_STATUS_LABELS} tones={CHECK_STATUS_TONES} />}
              onPress={wayTo(`/inventory/vehicle-stock-control/${id}`)}
            />
          ))}
        </ListGroup>
      )}
    </QueryView>
  );
}
