/*
 * Reserves two products in one warehouse, each until its own day.
 */
import { addDays, turkishDay } from '@/lib';
import { findByName, type HistoryEvent } from '../history';
import { now } from '../store';
import { reserveStock } from './stock';

/** The tables that customers have asked to keep for them. */
export const reserveTables: HistoryEvent = {
  daysAgo: 3,
  apply(records) {
    const { id: warehouseId } = findByName(records.warehouses, 'Merkez Depo');
    for (const [name, quantity, days] of [
      ['Meşe Yemek Masası 180 cm', '2', 14],
      ['Ofis Dolabı Kilitli', '1', 2],
    ] as const) {
      // The last number is days from the current one: on 1 March the table is kept until 15 March
      // and the cabinet until 3 March, both at 18:00 UTC.
      reserveStock(records, {
        productId: findByName(records.products, name).id,
        warehouseId,
        quantity,
        expiresAt: `${addDays(turkishDay(now()), days)}T18:00:00.000Z`,
      });
    }
  },
};
