/*
 * Starting point for vehicle stock checks: the user picks a vehicle and starts a session, or goes
 * back to an open or closed one. Vehicles and recent checks are loaded together and handed to the
 * hub, which narrows the vehicles to those this user may check. Starting creates the session
 * first, then opens its route, then refetches the list of checks in the background.
 */
import { useRouter } from 'expo-router';
import { useState } from 'react';
import {
  combineQueries,
  inventory,
  Permission,
  pageOf,
  type QueryResult,
  toOptions,
  useAuth,
  usePermissions,
  useQuery,
  type VehicleStockCheckSummary,
  type VehicleSummary,
} from '@/data';
import { CHECK_STATUS_LABELS, CHECK_STATUS_TONES, isOpen } from '@/features/inventory/vehicles/check-status';
import { ProductQrButton } from '@/features/inventory/vehicles/product-qr-button';
import {
  Button,
  date,
  EmptyState,
  EnumBadge,
  joinTexts,
  ListGroup,
  ListItem,
  PickerField,
  QueryScreen,
  RecordCard,
  RefreshError,
  Screen,
  useAction,
} from '@/ui';

/**
 * The closed checks are taken from the page of 50 below, so fewer can appear: with 42 open ones
 * among the 50, the history shows the remaining 8.
 */
const SHOWN_CLOSED = 15;

/**
 * Built once at module level, so that the screen's query and the refetch after a start use the
 * same query object. Change its parameters here and both follow.
 */
const lastChecks = pageOf(inventory.vehicleStockChecks.list({ pageSize: 50 }));

export default function VehicleStockControlScreen() {
  // Asks for one page of up to 100 active vehicles; `useChoosable` then filters within that page.
  const vehicles = useQuery(pageOf(inventory.vehicles.list({ isActive: true, pageSize: 100 })));
  const checks = useQuery(lastChecks);
  // Joined into one query, so the hub is drawn with both lists at hand and has a single refresh
  // and a single error to deal with.
  const query = combineQueries({ vehicles, checks });
  return (
    <QueryScreen query={query} ownScreen={false}>
      {(data) => (
        <VehicleStockControlHub vehicles={data.vehicles.items} checks={data.checks.items} query={query} />
      )}
    </QueryScreen>
  );
}

type HubProps = {
  vehicles: readonly VehicleSummary[];
  checks: readonly VehicleStockCheckSummary[];
  query: QueryResult<unknown>;
};

function VehicleStockControlHub({ vehicles, checks, query }: HubProps) {
  const router = useRouter();
  const { busy, run } = useAction();
  const choosable = useChoosable(vehicles);
  const [chosenId, setChosenId] = useState<string | null>(null);
  // With exactly one vehicle to choose from there is nothing to decide, so it is preselected.
  const onlyId = choosable.length === 1 ? choosable[0]?.id : undefined;
  // The chosen id counts only while it is still among the choosable vehicles. With vehicles 'a'
  // and 'b' and no choice yet the result is undefined and the start button is disabled; with 'a'
  // alone it is 'a'. If a refresh drops the chosen vehicle, the selection falls back in the same
  // way.
  const vehicleId = choosable.find(({ id }) => id === chosenId)?.id ?? onlyId;

  const start = async () => {
    if (!vehicleId) return;
    const check = await run('start', () => inventory.vehicleStockChecks.create({ vehicleId }), {
      fallback: 'Kontrol oturumu başlatılamadı.',
    });
    // Without a check there is no id to open, so the user stays on this screen.
    if (!check) return;
    // The user is taken to the session without waiting for the refetch below. A failure of that
    // refetch is swallowed, because the session has already been created by then.
    router.push(`/inventory/vehicle-stock-control/${check.id}`);
    // The copy for reading offline then has it, too: the connection may be gone when the user comes back.
    lastChecks.fetch().catch(() => {});
  };
  const open = (id: string) => () => router.push(`/inventory/vehicle-stock-control/${id}`);
  const openChecks = checks.filter(isOpen);
  // The filter comes before the cut, so that open checks don't use up the 15 places.
  const closedChecks = checks.filter((check) => !isOpen(check)).slice(0, SHOWN_CLOSED);

  return (
    <Screen
      refreshing={query.refreshing}
      onRefresh={query.refresh}
      footer={
        <Button label="Kontrol başlat" disabled={!vehicleId} loading={busy === 'start'} onPress={start} />
      }
    >
      {query.error && <RefreshError message={query.error} onRetry={query.refresh} />}
      {choosable.length > 0 ? (
        <PickerField
          label="Araç"
          placeholder="Araç seçin"
          options={toOptions(choosable, ({ displayName, plateNumber }) => `${displayName} (${plateNumber})`)}
          value={vehicleId ?? ''}
          onChange={setChosenId}
        />
      ) : (
        <EmptyState
          title="Atanmış araç yok"
          description="Size atanmış aktif araç bulunamadı. Yöneticinizle iletişime geçin."
        />
      )}
      <ProductQrButton />
      {openChecks.length === 0 && (
        <EmptyState
          title="Açık oturum yok"
          description="Yeni bir kontrol başlatabilir veya geçmiş oturumlara listeden gidebilirsiniz."
        />
      )}
      {openChecks.map(({ id, sessionNumber, vehicleDisplayName, startedAt, status }) => (
        <RecordCard
          key={id}
          title={sessionNumber}
          badge={<EnumBadge value={status} labels={CHECK_STATUS_LABELS} tones={CHECK_STATUS_TONES} />}
          lines={[joinTexts(vehicleDisplayName, date(startedAt))]}
          onPress={open(id)}
        />
      ))}
      <ListGroup title="Geçmiş oturumlar" iconInset={false}>
        {closedChecks.map(({ id, sessionNumber, vehicleDisplayName, status }) => (
          <ListItem
            key={id}
            title={sessionNumber}
            subtitle={joinTexts(vehicleDisplayName, CHECK_STATUS_LABELS[status])}
            onPress={open(id)}
          />
        ))}
      </ListGroup>
    </Screen>
  );
}

/** Who doesn't manage the vehicles checks those that they drive or answer for. */
function useChoosable(vehicles: readonly VehicleSummary[]) {
  const userId = useAuth().user?.id;
  const { can } = usePermissions();
  // Without a signed-in user nobody's vehicles can be matched, so the list is empty and the screen
  // shows its notice of no assigned vehicle.
  if (!userId) return [];
  if (can(Permission.VEHICLE_MANAGE)) return vehicles;
  // Either role is enough: a vehicle assigned to 'u1' with 'u2' responsible is offered to both of
  // them.
  return vehicles.filter(
    ({ assignedUserId, responsibleUserId }) => assignedUserId === userId || responsibleUserId === userId,
  );
}
