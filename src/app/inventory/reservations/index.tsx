import { useLocalSearchParams } from 'expo-router';
import { useState } from 'react';
import { inventory, Permission, type StockReservation, usePaginatedQuery, usePermissions } from '@/data';
import { type ReservationStatus, reservationStatusSchema } from '@/domain';
import { type KeptFields, ReservationSheet } from '@/features/inventory/stock/reservation-sheet';
import { Button, dateTime, FilterChips, joinTexts, PagedList, qty, RecordCard, useAction } from '@/ui';

/** The service's own words. */
const STATUSES: Record<ReservationStatus, string> = {
  ACTIVE: 'ACTIVE',
  RELEASED: 'RELEASED',
  EXPIRED: 'EXPIRED',
  CONSUMED: 'CONSUMED',
};

export default function ReservationsScreen() {
  const params = useLocalSearchParams<{ status?: string }>();
  const [status, setStatus] = useState<ReservationStatus | null>(
    () => reservationStatusSchema.safeParse(params.status).data ?? 'ACTIVE',
  );
  const mayReserve = usePermissions().can(Permission.STOCK_RESERVE);
  const { run } = useAction();
  const [isCreating, setCreating] = useState(false);
  /** What the next reservation begins with. */
  const [kept, setKept] = useState<KeptFields>({ warehouseId: '', quantity: '1', expiresAt: '' });
  const reservations = usePaginatedQuery(inventory.reservations.list({ status: status ?? undefined }));

  const release = (id: string) =>
    run(id, () => inventory.reservations.release(id), {
      success: 'Rezervasyon çözüldü.',
      fallback: 'Rezervasyon çözülemedi.',
    });

  return (
    <PagedList
      query={reservations}
      header={<FilterChips label="Durum" labels={STATUSES} value={status} onChange={setStatus} />}
      empty={{ title: 'Rezervasyon yok', description: 'Süresi dolan kayıtlar EXPIRED olarak yenilenir.' }}
      footer={mayReserve && <Button label="Rezervasyon oluştur" onPress={() => setCreating(true)} />}
      sheet={
        isCreating && <ReservationSheet initial={kept} onSaved={setKept} onClose={() => setCreating(false)} />
      }
    >
      {(reservation) => (
        <ReservationCard
          reservation={reservation}
          onPress={mayReserve && reservation.status === 'ACTIVE' ? () => release(reservation.id) : undefined}
        />
      )}
    </PagedList>
  );
}

type ReservationCardProps = { reservation: StockReservation; onPress?: () => void };

function ReservationCard({ reservation, onPress }: ReservationCardProps) {
  const { quantity, status, expiresAt, productId } = reservation;
  return (
    <RecordCard
      title={joinTexts(qty(quantity), status)}
      lines={[joinTexts(expiresAt ? `Bitiş ${dateTime(expiresAt)}` : 'Süresiz', productId.slice(0, 8))]}
      onPress={onPress}
    />
  );
}
