/*
 * Adds and changes the storage locations of a warehouse and tells how much stands at each.
 * Quantities aren't kept on the location: they are worked out from the lines of the stock
 * movements and joined on when a warehouse's locations are listed. Both routes use that list to
 * check a request, the one for a free code and a valid parent, the other for a parent that doesn't
 * close a circle.
 */
import type { z } from 'zod';
import type { WarehouseLocation as LocationView } from '@/data/api/inventory/warehouses';
import {
  AppError,
  createWarehouseLocationRequestSchema,
  updateWarehouseLocationRequestSchema,
} from '@/domain';
import { roundHalfUp, withoutBranch } from '@/lib';
import { invalid } from '../http';
import type { CompanyRecords } from '../records';
import { type MemberContext, patch, post, requireMember } from '../route';
import { derived, notFound } from '../store';
import type { StockMovement } from './stock-balances';

export type WarehouseLocation = z.output<typeof createWarehouseLocationRequestSchema> & {
  warehouseId: string;
};

/** What came to each location, less what left it. */
const netQuantities = derived<StockMovement, Map<string, number>>((movements) => {
  const quantities = new Map<string, number>();
  for (const { locationId, direction, quantity } of movements.flatMap(({ lines }) => lines)) {
    // A line without a location counts towards none, so the quantities here can add up to less
    // than the stock of the warehouse.
    if (!locationId) continue;
    const moved = (direction === 'IN' ? 1 : -1) * Number(quantity);
    // Rounding at every step keeps binary fractions from piling up: 0.1 in and 0.2 in give 0.3,
    // not 0.30000000000000004.
    quantities.set(locationId, roundHalfUp((quantities.get(locationId) ?? 0) + moved, 6));
  }
  return quantities;
});

/**
 * A location that nothing has moved through shows "0", and inactive ones are listed too.
 */
export const locationsOf = (records: CompanyRecords, warehouseId: string): LocationView[] =>
  records.warehouseLocations
    .with('warehouseId', warehouseId)
    .map(({ id, code, name, parentLocationId, isActive }) => ({
      id,
      code,
      name,
      parentLocationId: parentLocationId ?? undefined,
      isActive,
      netQuantity: String(netQuantities(records.stockMovements).get(id) ?? 0),
    }));

function addLocation({ records, param, body }: MemberContext) {
  const { id: warehouseId } = records.warehouses.get(param('id'));
  const location = body(createWarehouseLocationRequestSchema);
  const others = locationsOf(records, warehouseId);
  // Codes are unique within a warehouse, not across the company, and an inactive location still
  // holds its code.
  if (others.some(({ code }) => code === location.code)) {
    throw new AppError('ALREADY_EXISTS', `"${location.code}" kodu bu depoda kullanılıyor.`, 409);
  }
  refuseForeign(others, location.parentLocationId);
  return records.warehouseLocations.create({ ...location, warehouseId });
}

function changeLocation({ records, param, body }: MemberContext) {
  const { id, warehouseId } = records.warehouseLocations.get(param('locationId'));
  // The location's id alone would find it under any warehouse, so the one in the path has to match
  // as well.
  if (warehouseId !== param('id')) throw notFound();
  const changes = body(updateWarehouseLocationRequestSchema);
  const others = locationsOf(records, warehouseId);
  // The location and all that lies below it are taken out of the possible parents. With HAM-1
  // below HAM, HAM can't be moved under HAM-1, which would cut both off from the top.
  refuseForeign(
    withoutBranch(id, others, (location) => location.parentLocationId),
    changes.parentLocationId,
  );
  return records.warehouseLocations.update(id, changes);
}

/** A location lies below one of the same warehouse, and never below itself. */
function refuseForeign(parents: readonly LocationView[], parentId: string | null | undefined) {
  // No parent passes: null and undefined name nothing that could be foreign.
  if (parentId && parents.every(({ id }) => id !== parentId)) {
    throw invalid('Üst lokasyon aynı depoda olmalı ve lokasyonun altında bulunmamalıdır.');
  }
}

const mayManage = requireMember('warehouse.manage');

export const warehouseLocationRoutes = [
  post('warehouses/:id/locations', mayManage, addLocation),
  patch('warehouses/:id/locations/:locationId', mayManage, changeLocation),
];
