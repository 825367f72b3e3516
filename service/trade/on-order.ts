/*
 * Works out what purchase orders still have to bring, by setting each order line against the
 * posted documents derived from its order.
 */
import { roundHalfUp, sum } from '@/lib';
import type { CompanyRecords } from '../records';
import { wasPosted } from './documents';
import { derivedFrom } from './taken-over';

/** How much of each product is still to come by purchase orders, drafts among them, to all warehouses or one. */
export function quantitiesOnOrder(records: CompanyRecords, warehouseId?: string) {
  // An order that names no warehouse counts for the main one.
  const mainId = records.warehouses.all().find(({ isMain }) => isMain)?.id;
  const orders = records.tradeDocuments
    .with('kind', 'PURCHASE_ORDER')
    .filter(
      (order) =>
        order.status !== 'CANCELLED' && (!warehouseId || (order.warehouseId ?? mainId) === warehouseId),
    );
  const open = new Map<string, number>();
  for (const order of orders) {
    const arrived = derivedFrom(records, order)
      .filter(wasPosted)
      .flatMap(({ lines }) => lines);
    for (const { id, productId, quantity } of order.lines) {
      if (!productId) continue;
      const came = sum(
        arrived.filter((line) => line.sourceLineId === id).map((line) => Number(line.quantity)),
      );
      // Lines of one product add up: 10 ordered with 4 arrived leaves 6, and a further 5 makes 11.
      // Rounding drops floating-point remainders.
      open.set(productId, roundHalfUp((open.get(productId) ?? 0) + Number(quantity) - came, 6));
    }
  }
  return open;
}
