/*
 * Lists, makes and releases stock reservations. Expiry is worked out when a reservation is read
 * and is not written back, so a stored status can still be ACTIVE after its time; code that needs
 * the real state has to go through current or isActive.
 */
import { createReservationRequestSchema, reservationListQuerySchema } from '@/domain';
import { conflict, invalid } from '../http';
import { resource } from '../resource';
import { post, requireMember } from '../route';
import { now, type Stored } from '../store';
import { reserveStock } from './stock';
import type { Reservation } from './stock-balances';

/** A reservation whose time is over says so. */
const current = (reservation: Stored<Reservation>): Stored<Reservation> => {
  const { status, expiresAt } = reservation;
  // Both times are ISO strings in UTC, so comparing them as text compares them as times. The very
  // moment of expiry counts as over, as it does in stockOf; without an expiry a reservation never
  // runs out.
  const isOver = status === 'ACTIVE' && expiresAt && expiresAt <= now().toISOString();
  return isOver ? { ...reservation, status: 'EXPIRED' } : reservation;
};

export const isActive = (reservation: Stored<Reservation>) => current(reservation).status === 'ACTIVE';

/** A day or a time as it was typed, in the one form that times are compared in. */
function timeOf(typed: string | undefined): string | undefined {
  if (!typed) return undefined;
  const time = new Date(typed);
  // Checked first because toISOString throws a RangeError on an unreadable date.
  if (Number.isNaN(time.getTime())) throw invalid('Bitiş zamanı okunamadı. Örnek: 2027-01-31T18:00');
  return time.toISOString();
}

export const reservationRoutes = [
  ...resource('inventory-reservations', {
    collection: ({ reservations }) => reservations,
    view: (reservation) => ({ ...current(reservation), expiresAt: reservation.expiresAt ?? null }),
    can: { read: 'stock.movementView' },
    query: reservationListQuerySchema,
  }),
  post('inventory-reservations', requireMember('stock.reserve'), ({ records, body }) => {
    // The idempotency key is taken out here, as it is no part of a stored reservation.
    const { idempotencyKey: _, expiresAt, ...request } = body(createReservationRequestSchema);
    return reserveStock(records, { ...request, expiresAt: timeOf(expiresAt) });
  }),
  post(
    'inventory-reservations/:id/release',
    requireMember('stock.reserve'),
    ({ records: { reservations }, param }) => {
      const reservation = reservations.get(param('id'));
      // Refuses what has expired too, even if its stored status is still ACTIVE.
      if (!isActive(reservation)) throw conflict('Yalnızca aktif rezervasyon çözülebilir.');
      return reservations.update(reservation.id, { status: 'RELEASED' });
    },
  ),
];
