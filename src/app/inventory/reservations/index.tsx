/*
 * Lists stock reservations by status and lets those with the right create or release them. The
 * status filter is part of the query, so changing it asks the service for another list. The sheet
 * for a new reservation exists only while it is open; what it hands back on saving is kept by the
 * screen and given to the next one. Releasing belongs to the single card, which asks for
 * confirmation first.
 */
import { useLocalSearchParams } from 'expo-router';
import { useState } from 'react';
import { inventory, Permission, type StockReservation, usePaginatedQuery, usePermissions } from '@/data';
import { type ReservationStatus, reservationStatusSchema } from '@/domain';
import { type KeptFields, ReservationSheet } from '@/features/inventory/stock/reservation-sheet';
import { useGoods } from '@/features/inventory/use-goods';
import {
  Button,
  ConfirmAction,
  dateTime,
  EnumBadge,
  FilterChips,
  joinTexts,
  PagedList,
  qty,
  RecordCard,
} from '@/ui';

const STATUSES: Record<ReservationStatus, string> = {
  ACTIVE: 'Aktif',
  RELEASED: 'Çözüldü',
  EXPIRED: 'Süresi doldu',
  CONSUMED: 'Kullanıldı',
};

export default function ReservationsScreen() {
  const params = useLocalSearchParams<{ status?: string }>();
  // A link may open the screen on a given status. A missing or unknown value fails the parse and
  // gives 'ACTIVE'. The address is read once, at the first render; from then on the chips decide,
  // and null means no status filter.
  const [status, setStatus] = useState<ReservationStatus | null>(
    () => reservationStatusSchema.safeParse(params.status).data ?? 'ACTIVE',
  );
  const mayReserve = usePermissions().can(Permission.STOCK_RESERVE);
  const [isCreating, setCreating] = useState(false);
  /** What the next reservation begins with. */
  const [kept, setKept] = useState<KeptFields>({ warehouseId: '', quantity: '1', lastDay: '', lastTime: '' });
  const reservations = usePaginatedQuery(inventory.reservations.list({ status: status ?? undefined }));

  return (
    <PagedList
      query={reservations}
      header={<FilterChips label="Durum" labels={STATUSES} value={status} onChange={setStatus} />}
      empty={{ title: 'Rezervasyon yok', description: 'Bir müşteri için ayırdığınız mallar burada görünür.' }}
      footer={mayReserve && <Button label="Rezervasyon oluştur" onPress={() => setCreating(true)} />}
      sheet={
        isCreating && <ReservationSheet initial={kept} onSaved={setKept} onClose={() => setCreating(false)} />
      }
    >
      {(reservation) => <ReservationCard reservation={reservation} mayRelease={mayReserve} />}
    </PagedList>
  );
}

type ReservationCardProps = { reservation: StockReservation; mayRelease: boolean };

/**
 * A component of its own because it calls hooks: the goods are looked up by product id, and each
 * card has its own confirmation. A hook could not be called inside the list's render function.
 */
function ReservationCard({ reservation, mayRelease }: ReservationCardProps) {
  const { id, quantity, status, expiresAt, productId } = reservation;
  const { name, code, unit } = useGoods(productId);
  const [isReleasing, setReleasing] = useState(false);
  // Used on the card and in the question, so both name the same amount with the same unit.
  const amount = qty(quantity, unit);
  return (
    <>
      <RecordCard
        title={name}
        amount={amount}
        badge={<EnumBadge value={status} labels={STATUSES} tones={{ ACTIVE: 'success' }} />}
        lines={[joinTexts(code, expiresAt ? `Bitiş ${dateTime(expiresAt)}` : 'Süresiz')]}
        actions={[mayRelease && status === 'ACTIVE' && { label: 'Çöz', onPress: () => setReleasing(true) }]}
      />
      <ConfirmAction
        visible={isReleasing}
        title="Rezervasyon çözülsün mü?"
        description={`${joinTexts(name, amount)} yeniden satılabilir olur.`}
        confirmLabel="Çöz"
        action={() => inventory.reservations.release(id)}
        success="Rezervasyon çözüldü."
        fallback="Rezervasyon çözülemedi."
        onClose={() => setReleasing(false)}
      />
    </>
  );
}
