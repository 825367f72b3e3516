/*
 * Builds the vehicle part of a sample company's history: a fleet, a loaded van and two stock
 * checks. Each event says how many days ago it happened and writes to the records when applied.
 * They depend on one another: loading and checking look up the van that `openFleet` creates, and
 * the checks expect what `loadVan` put on board.
 */
import { type CreateVehicleRequest, createVehicleRequestSchema } from '@/domain';
import { turkishDay } from '@/lib';
import { companyAge, findByName, type HistoryEvent, type Staff } from '../history';
import { defaultVariantId } from '../inventory/stock';
import { transferStock } from '../inventory/transfers';
import type { CompanyRecords } from '../records';
import { now } from '../store';
import { countCode, openCheck } from './stock-checks';
import { openVehicle } from './vehicles';

/**
 * People are named by their key in `Staff`, because their ids are known only when the event is
 * applied.
 */
type Opening = Omit<CreateVehicleRequest, 'assignedUserId' | 'responsibleUserId'> & {
  driver?: keyof Staff;
  responsible?: keyof Staff;
};

const fleet: Opening[] = [
  {
    code: 'ARAC-01',
    plateNumber: '42 CNR 101',
    displayName: 'Montaj Aracı',
    brand: 'Ford',
    model: 'Transit',
    notes: 'Montaj ekibinin aracı. Vernik kutuları her akşam depoya iner.',
    driver: 'storekeeper',
    responsible: 'manager',
  },
  {
    code: 'ARAC-02',
    plateNumber: '42 CNR 204',
    displayName: 'Teslimat Kamyoneti — Konya ve Çevre İlçeler',
    brand: 'Isuzu',
    responsible: 'salesperson',
  },
  { code: 'ARAC-00', plateNumber: '42 AYD 77', displayName: 'Eski Panelvan', isActive: false },
];

/**
 * Placed relative to `companyAge`, so it moves along if that changes.
 */
const openFleet: HistoryEvent = {
  daysAgo: companyAge - 20,
  apply(records, staff) {
    // Undefined if there is no branch, hence the optional access.
    const branchId = records.branches.all()[0]?.id;
    for (const { driver, responsible, ...vehicle } of fleet) {
      // Parsing applies the request schema to the seed data too; an entry that breaks it throws
      // instead of being stored.
      const request = createVehicleRequestSchema.parse({
        ...vehicle,
        branchId: vehicle.isActive === false ? null : branchId,
        assignedUserId: driver && staff[driver].id,
        responsibleUserId: responsible && staff[responsible].id,
      });
      records.vehicles.create(openVehicle(records, request));
    }
  },
};

/**
 * Takes numbers for readability and gives strings, the form quantities have in the records.
 */
const between = (minimum: number, usual: number, maximum: number) => ({
  minimumQuantity: String(minimum),
  targetQuantity: String(usual),
  maximumQuantity: String(maximum),
  isActive: true,
});

/** What the fitters have with them: how much there is, and between which limits it should lie. */
const load: Record<string, { quantity: number; target?: ReturnType<typeof between> }> = {
  'Frenli Menteşe': { quantity: 24, target: between(10, 20, 40) },
  'Gazlı Amortisör 100 N': { quantity: 3, target: between(6, 10, 20) },
  'Parlak Vernik': { quantity: 5, target: between(1, 2, 4) },
  'Meşe Sandalye': { quantity: 2 },
};

/**
 * Finds the van by its code, which must stay the same as in `fleet`.
 */
const findVan = ({ vehicles }: CompanyRecords) => {
  const van = vehicles.all().find(({ code }) => code === 'ARAC-01');
  // Fails loudly, as a missing van means that the events ran in the wrong order or the code was
  // changed.
  if (!van) throw new Error('The history speaks of a van that there is not.');
  return van;
};

const loadVan: HistoryEvent = {
  daysAgo: 40,
  apply(records) {
    // The van has a warehouse of its own, so loading it is an ordinary transfer between two
    // warehouses.
    const { id, warehouseId } = findVan(records);
    // Prepared once for two uses: the transfer lines take the quantities, the vehicle takes the
    // targets.
    const goods = Object.entries(load).map(([name, { quantity, target }]) => {
      const product = findByName(records.products, name);
      const variant = { productId: product.id, productVariantId: defaultVariantId(product) };
      return { variant, unitId: product.baseUnitId, quantity: String(quantity), target };
    });
    transferStock(records, {
      sourceWarehouseId: findByName(records.warehouses, 'Merkez Depo').id,
      destinationWarehouseId: warehouseId,
      transferDate: turkishDay(now()),
      lines: goods.map(({ variant, unitId, quantity }) => ({ ...variant, unitId, quantity })),
    });
    // Goods without a target are left out, here the chair. The rest include one below its minimum
    // (3 dampers, at least 6) and one above its maximum (5 varnishes, at most 4).
    records.vehicles.update(id, {
      targets: goods.flatMap(({ variant, target }) => (target ? [{ ...variant, ...target }] : [])),
    });
  },
};

/** A check that was approved some weeks ago, and one that is still open. */
const checkVan = (daysAgo: number, codes: Record<string, number>, approved: boolean): HistoryEvent => ({
  daysAgo,
  apply(records) {
    // Reassigned on each count, because `countCode` works from the lines of the check it is given;
    // passing the first one again would lose the earlier counts.
    let check = openCheck(records, findVan(records).id);
    // In the approved check the varnish is counted as 4 where 5 were loaded, so that line ends as
    // `MISSING` and the others as `PRESENT`. The open check counts only the hinges and leaves the
    // rest `UNSCANNED`.
    for (const [name, quantity] of Object.entries(codes))
      check = countCode(records, check, findByName(records.products, name).code, quantity);
    // Sets the status directly in the records, without the routes and their `SUBMITTED` step.
    if (approved) records.vehicleStockChecks.update(check.id, { status: 'APPROVED' });
  },
});

export const vehicleHistory = [
  openFleet,
  loadVan,
  checkVan(
    30,
    { 'Frenli Menteşe': 24, 'Gazlı Amortisör 100 N': 3, 'Parlak Vernik': 4, 'Meşe Sandalye': 2 },
    true,
  ),
  checkVan(1, { 'Frenli Menteşe': 24 }, false),
];
