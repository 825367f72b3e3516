/*
 * Serves vehicles over the routes: a resource for listing, opening and editing them, and three
 * reads for stock, transfers and counts. A vehicle keeps no quantities itself; its `warehouseId`
 * points at a warehouse, and what is on board is read from the stock there. `stockRows` joins that
 * load with the vehicle's targets, and both the summary and the stock route work from its rows, so
 * their figures agree. Opening a vehicle creates its warehouse first, and a later change of
 * `isActive` is carried over to that warehouse.
 */
import type { z } from 'zod';
import type { Vehicle as VehicleCard, VehicleStockRow, VehicleSummary } from '@/data/api/inventory/vehicles';
import {
  createVehicleRequestSchema,
  createWarehouseRequestSchema,
  paginationQuerySchema,
  updateVehicleRequestSchema,
  type VehicleStockTargetItem,
  vehicleListQuerySchema,
} from '@/domain';
import { sum } from '@/lib';
import type { Sent } from '../http';
import { stockBalances, stockOf } from '../inventory/stock-balances';
import type { CompanyRecords } from '../records';
import { resource } from '../resource';
import { get, type MemberContext, requireMember } from '../route';
import { Page, type Stored } from '../store';

export type Vehicle = z.output<typeof createVehicleRequestSchema> & {
  /** Where the goods on board are kept. */
  warehouseId: string;
  /**
   * Empty when a vehicle is opened. `stockRows` takes the first entry it finds for a variant, so a
   * second one for the same variant would not count towards the status.
   */
  targets: readonly VehicleStockTargetItem[];
};

/** What lies on a vehicle, by variant. */
export const loadOf = (records: CompanyRecords, { warehouseId }: Vehicle) =>
  records.products
    .with('type', 'STOCKED')
    .flatMap(({ id }) => stockBalances(records, id, { warehouseId }))
    .filter(({ onHand }) => onHand !== 0);

/**
 * Both bounds belong to the good range: with a minimum of 5 and a maximum of 10, 4 is BELOW_MIN, 5
 * and 10 are OK, and 11 is ABOVE_MAX. A target without a maximum is measured against infinity and
 * so can't be exceeded.
 */
function statusOf(onHand: number, target: VehicleStockTargetItem | undefined): string {
  // An inactive target counts as none here, though its row still shows its quantities.
  if (!target?.isActive) return 'NO_TARGET';
  if (onHand < Number(target.minimumQuantity)) return 'BELOW_MIN';
  return onHand > Number(target.maximumQuantity ?? Number.POSITIVE_INFINITY) ? 'ABOVE_MAX' : 'OK';
}

/** What lies on a vehicle, and what should, beside each other. */
function stockRows(records: CompanyRecords, vehicle: Vehicle): Sent<VehicleStockRow>[] {
  const { warehouseId, targets } = vehicle;
  const loaded = loadOf(records, vehicle);
  // `loadOf` leaves out variants at zero, so a target that has nothing on board would vanish just
  // when it matters. These targets get rows of their own.
  const missing = targets.filter(
    ({ productVariantId }) => !loaded.some((row) => row.productVariantId === productVariantId),
  );
  // A target has no cost, so the field is added as undefined to give both kinds of entry one
  // shape; it ends as null in the row.
  return [...loaded, ...missing.map((target) => ({ ...target, averageCost: undefined }))].map(
    ({ productId, productVariantId, averageCost }) => {
      const { code, name, variants } = records.products.get(productId);
      const target = targets.find((one) => one.productVariantId === productVariantId);
      // Quantities are read anew for both kinds of entry, since one that comes from a target
      // brings no `onHand` with it.
      const { onHand, available } = stockOf(records, productId, { productVariantId, warehouseId });
      return {
        productVariantId,
        productId,
        productCode: code,
        productName: name,
        variantSku: variants.find(({ id }) => id === productVariantId)?.sku ?? code,
        quantityOnHand: String(onHand),
        quantityAvailable: String(available),
        minimumQuantity: target?.minimumQuantity ?? null,
        targetQuantity: target?.targetQuantity ?? null,
        averageCost: averageCost?.toFixed(4) ?? null,
        stockStatus: statusOf(onHand, target),
      };
    },
  );
}

/**
 * The counts look at different rows. With 3 of one variant on board against a minimum of 5, and 0
 * of another against a minimum of 2, there is one SKU, a total of 3 and two variants below their
 * minimum.
 */
function summary(
  vehicle: Stored<Vehicle>,
  { records }: MemberContext,
): Sent<VehicleSummary> & { branchId?: string | null } {
  const { id, code, plateNumber, displayName, branchId, assignedUserId, responsibleUserId, isActive } =
    vehicle;
  const rows = stockRows(records, vehicle);
  return {
    id,
    code,
    plateNumber,
    displayName,
    branchId,
    branchName: branchId ? records.branches.get(branchId).name : null,
    assignedUserId: assignedUserId ?? null,
    responsibleUserId: responsibleUserId ?? null,
    productSkuCount: rows.filter(({ quantityOnHand }) => Number(quantityOnHand) !== 0).length,
    totalQuantity: String(sum(rows.map(({ quantityOnHand }) => Number(quantityOnHand)))),
    belowMinimumCount: rows.filter(({ stockStatus }) => stockStatus === 'BELOW_MIN').length,
    isActive,
  };
}

function card(vehicle: Stored<Vehicle>, { records }: MemberContext): Sent<VehicleCard> {
  // Taking out `warehouseId` and `targets` keeps them from being sent with the rest; the card
  // names the warehouse by code and name instead.
  const { warehouseId, targets: _, ...values } = vehicle;
  const { code, name } = records.warehouses.get(warehouseId);
  return {
    ...values,
    brand: values.brand || null,
    model: values.model || null,
    notes: values.notes || null,
    branchId: values.branchId ?? null,
    assignedUserId: values.assignedUserId ?? null,
    responsibleUserId: values.responsibleUserId ?? null,
    warehouseCode: code,
    warehouseName: name,
  };
}

/** Opens a vehicle with the warehouse that its goods are kept in. */
export function openVehicle(
  { warehouses }: CompanyRecords,
  vehicle: z.output<typeof createVehicleRequestSchema>,
): Vehicle {
  const { code, displayName: name, branchId, responsibleUserId, isActive } = vehicle;
  // The warehouse shares the vehicle's code and takes its display name as its own. `isActive` is
  // added after the parse. Only the warehouse is stored here; the vehicle is handed back for the
  // caller to store.
  const warehouse = createWarehouseRequestSchema.parse({
    code,
    name,
    branchId,
    responsibleUserId,
    warehouseType: 'VEHICLE',
  });
  return { ...vehicle, warehouseId: warehouses.create({ ...warehouse, isActive }).id, targets: [] };
}

const mayView = requireMember('vehicle.view');

export const vehicleRoutes = [
  ...resource('vehicles', {
    collection: ({ vehicles }) => vehicles,
    view: summary,
    card,
    can: { read: 'vehicle.view', write: 'vehicle.manage' },
    query: vehicleListQuerySchema,
    search: ({ code, plateNumber, displayName }) => [code, plateNumber, displayName],
    // The screens ask for no other order.
    filters: { sort: () => true, order: () => true },
    sortBy: ({ displayName }) => displayName,
    unique: 'code',
    create: ({ records, body }) => openVehicle(records, body(createVehicleRequestSchema)),
    update({ records, body }, { warehouseId }) {
      // The test is against undefined, so that false is passed on too, while a request that
      // doesn't mention `isActive` leaves the warehouse alone.
      const changes = body(updateVehicleRequestSchema);
      // Nobody books goods in a vehicle that is out of use.
      if (changes.isActive !== undefined)
        records.warehouses.update(warehouseId, { isActive: changes.isActive });
      return changes;
    },
  }),
  get('vehicles/:id/stock', mayView, ({ records, param, can }) => {
    const rows = stockRows(records, records.vehicles.get(param('id')));
    // Without the right to see costs the rows stay the same but for a null cost, which is also
    // what a row without a known cost shows.
    return can('stock.viewCost') ? rows : rows.map((row) => ({ ...row, averageCost: null }));
  }),
  get('vehicles/:id/transfers', mayView, ({ records, param, query }) => {
    // Transfers know warehouses and not vehicles, so the vehicle's own warehouse is matched, as
    // source or as destination.
    const { warehouseId } = records.vehicles.get(param('id'));
    const rows = records.stockTransfers
      .all()
      .filter((transfer) =>
        [transfer.sourceWarehouseId, transfer.destinationWarehouseId].includes(warehouseId),
      )
      .map(({ id, transferNumber, transferDate }) => ({ id, transferNumber, transferDate }));
    // Reversing in place is harmless to the collection, because `filter` and `map` have made a new
    // array.
    return new Page(rows.reverse(), query(paginationQuerySchema));
  }),
  get('vehicles/:id/counts', mayView, ({ records, param, query }) => {
    const checks = records.vehicleStockChecks.with('vehicleId', param('id'));
    const rows = checks.map(({ id, sessionNumber, startedAt, status }) => ({
      id,
      sessionNumber,
      startedAt,
      status,
    }));
    return new Page(rows.reverse(), query(paginationQuerySchema));
  }),
];
