/*
 * Shows a vehicle's master data along with its stock, transfers and stock checks. The head and the
 * general section are drawn from the loaded vehicle, while the other three sections get just its
 * id and run a query of their own. A slow or failed request in one of them therefore leaves the
 * others alone. Which actions appear depends on the routes this user has a way to.
 */
import Boxes from 'lucide-react-native/icons/boxes';
import Pencil from 'lucide-react-native/icons/pencil';
import { inventory, pageOf, useQuery, type Vehicle } from '@/data';
import { RecordLinks } from '@/features/inventory/record-links';
import { CHECK_STATUS_LABELS, CHECK_STATUS_TONES } from '@/features/inventory/vehicles/check-status';
import { VehicleStockCard } from '@/features/inventory/vehicles/vehicle-stock-card';
import { useWayTo } from '@/shell/screens/can-open';
import {
  date,
  EnumBadge,
  joinTexts,
  KeyValues,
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
  // This and the next two are handlers, or nothing where the user has no way to the route. The
  // falsy value then drops the button, so no separate permission check is needed here.
  const check = wayTo('/inventory/vehicle-stock-control');
  const edit = wayTo(`/inventory/vehicles/${id}/edit`);
  const showStock = wayTo(`/inventory/vehicles/${id}/stock`);
  // Serves both the badge and the status row of the general section, which keeps the two texts the
  // same.
  const status = isActive ? 'Aktif' : 'Pasif';
  return (
    <RecordScreen
      refreshAlso="inv:"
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
  // Needs no reshaping, unlike the two sections below: the query gives the rows themselves and not
  // a page. Rows are keyed by variant, so a vehicle must have one row for each variant.
  const stock = useQuery(inventory.vehicles.stock(vehicleId));
  return (
    <QueryView query={stock} empty={{ title: 'Stok satırı yok' }}>
      {(rows) => rows.map((row) => <VehicleStockCard key={row.productVariantId} row={row} />)}
    </QueryView>
  );
}

function TransfersSection({ vehicleId }: SectionProps) {
  const transfers = useQuery(pageOf(inventory.vehicles.transfers(vehicleId)));
  // The rows sit in `items` of the loaded page, while RecordLinks is given them directly as
  // `data`. All other query state is carried over by the spread, and `data` has to follow it to
  // replace the page. The optional access keeps `data` undefined until a page is there, so that
  // loading is not mistaken for an empty list.
  const query = { ...transfers, data: transfers.data?.items };
  return (
    <RecordLinks query={query} empty="Transfer yok" path="/inventory/transfers">
      {({ transferNumber, transferDate }) => ({ title: transferNumber, subtitle: date(transferDate) })}
    </RecordLinks>
  );
}

function ChecksSection({ vehicleId }: SectionProps) {
  // The empty object sets no filters, so checks are asked for whatever their status; the badge on
  // each row tells them apart.
  const checks = useQuery(pageOf(inventory.vehicles.counts(vehicleId, {})));
  // Replaces the page by its rows, as the transfers section does.
  const query = { ...checks, data: checks.data?.items };
  return (
    <RecordLinks query={query} empty="Sayım yok" path="/inventory/vehicle-stock-control">
      {({ sessionNumber, startedAt, status }) => ({
        title: sessionNumber,
        subtitle: date(startedAt),
        right: <EnumBadge value={status} labels={CHECK_STATUS_LABELS} tones={CHECK_STATUS_TONES} />,
      })}
    </RecordLinks>
  );
}
