import type { z } from 'zod';
import type {
  createReservationRequestSchema,
  DecimalString,
  ReservationStatus,
  StockMovementType,
  StockVoucherKind,
} from '@/domain';
import { roundHalfUp, sum } from '@/lib';
import type { CompanyRecords } from '../records';
import { derived, now, type Stored } from '../store';
import type { Product } from './products';

export type StockLine = {
  id: string;
  productId: string;
  productVariantId: string;
  warehouseId: string;
  direction: 'IN' | 'OUT';
  /** In the product's base unit. */
  quantity: DecimalString;
  /** In lira. */
  unitCost?: DecimalString;
  /** Whether it moved at what the goods had cost on average, as nobody has named a cost. */
  isAtAverage?: boolean;
  /** The lines whose goods it brings on or was made of, with its share of their worth. */
  madeOf?: { lineIds: readonly string[]; share: number };
  locationId?: string | null;
  lotCode?: string;
  serialNumbers?: string[];
  note?: string;
};

export type StockMovement = {
  documentNumber: string;
  type: StockMovementType;
  documentDate: string;
  description?: string;
  externalReference?: string;
  /** The record that moved the goods, such as a "TRADE_DOCUMENT"; none for a movement made by hand. */
  referenceType?: string;
  referenceId?: string;
  /** What somebody has written the movement as, where several kinds are of one type. */
  voucherKind?: StockVoucherKind;
  /** On a reversal, the movement that it undoes. */
  reversalOfId?: string;
  lines: StockLine[];
};

export type Reservation = Omit<z.output<typeof createReservationRequestSchema>, 'idempotencyKey'> & {
  productVariantId: string;
  status: ReservationStatus;
};

/** What lies of a variant in a warehouse, and what a unit of it has cost on average. */
type Balance = Pick<StockLine, 'productId' | 'productVariantId' | 'warehouseId'> & {
  onHand: number;
  averageCost: number;
};

function withLine({ onHand, averageCost, ...place }: Balance, line: StockLine): Balance {
  const { direction, quantity, unitCost, isAtAverage } = line;
  const moved = (direction === 'IN' ? 1 : -1) * Number(quantity);
  const after = roundHalfUp(onHand + moved, 6);
  const cost = isAtAverage && onHand > 0 ? averageCost : Number(unitCost ?? averageCost);
  // Only what is there has a value: goods that left before they came cost what the next ones do.
  const mixed = onHand > 0 && after > 0 ? (onHand * averageCost + moved * cost) / after : 0;
  return {
    ...place,
    onHand: after,
    averageCost: mixed > 0 ? mixed : direction === 'IN' ? cost : averageCost,
  };
}

/** The balances of each product, by its id and then by variant and warehouse. */
export type Balances = Map<string, Map<string, Balance>>;

export const placeOf = ({
  productVariantId,
  warehouseId,
}: Pick<StockLine, 'productVariantId' | 'warehouseId'>) => `${productVariantId} ${warehouseId}`;

export function addLine(balances: Balances, line: StockLine) {
  const { productId, productVariantId, warehouseId, unitCost } = line;
  const ofProduct = balances.get(productId) ?? new Map<string, Balance>();
  const place = { productId, productVariantId, warehouseId };
  const before = ofProduct.get(placeOf(line)) ?? { ...place, onHand: 0, averageCost: Number(unitCost ?? 0) };
  balances.set(productId, ofProduct.set(placeOf(line), withLine(before, line)));
}

/** The movements that stand. One that was undone takes its cost along, and so does what has undone it. */
export function standingAmong(movements: readonly Stored<StockMovement>[]) {
  const undone = new Set(
    movements.flatMap(({ id, reversalOfId }) => (reversalOfId ? [id, reversalOfId] : [])),
  );
  return movements.filter(({ id }) => !undone.has(id));
}

function balancesAfter(movements: readonly Stored<StockMovement>[]): Balances {
  const balances: Balances = new Map();
  for (const line of standingAmong(movements).flatMap(({ lines }) => lines)) addLine(balances, line);
  return balances;
}

const balancesOf = derived(balancesAfter);

export const standingMovements = ({ stockMovements }: CompanyRecords) => standingAmong(stockMovements.all());

/** Whether a movement brings nothing in or out: the costs of an import only change what goods are worth. */
export const isRevaluation = ({ referenceType }: StockMovement) => referenceType === 'TRADE_FILE';

/** Whether a movement stands: it is no reversal and has none. */
export const isStanding = ({ stockMovements }: CompanyRecords, { id, reversalOfId }: Stored<StockMovement>) =>
  !reversalOfId && stockMovements.with('reversalOfId', id).length === 0;

/** What lay in the warehouses at the end of a day. */
export const stockBalancesOn = ({ stockMovements }: CompanyRecords, day: string) =>
  [...balancesAfter(stockMovements.all().filter(({ documentDate }) => documentDate <= day)).values()].flatMap(
    (ofProduct) => [...ofProduct.values()],
  );

/** Whether a movement puts the books right, as somebody has counted the goods. */
const isCorrection = ({ referenceType, description }: StockMovement) =>
  // The app tells a quick adjustment apart by its description alone.
  referenceType === 'STOCK_COUNT' || description?.startsWith('Hızlı stok düzeltme');

const correctionsOf = derived((movements: readonly Stored<StockMovement>[]) =>
  balancesAfter(standingAmong(movements).filter(isCorrection)),
);

/** What the books say of a variant in a warehouse, and how much of that they were put right by so far. */
export function booksOf(
  records: CompanyRecords,
  place: Pick<StockLine, 'productId' | 'productVariantId' | 'warehouseId'>,
) {
  const corrections = correctionsOf(records.stockMovements).get(place.productId);
  return {
    systemQuantity: String(stockOf(records, place.productId, place).onHand),
    corrected: corrections?.get(placeOf(place))?.onHand ?? 0,
  };
}

/** A part of the stock: that of one variant, in one warehouse, or both. */
type Part = { productVariantId?: string; warehouseId?: string };

const isIn = (place: Part, { productVariantId, warehouseId }: Part) =>
  (!productVariantId || place.productVariantId === productVariantId) &&
  (!warehouseId || place.warehouseId === warehouseId);

/** What lies of a product in each warehouse and variant that it has ever moved in. */
export const stockBalances = ({ stockMovements }: CompanyRecords, productId: string, part: Part = {}) =>
  [...(balancesOf(stockMovements).get(productId)?.values() ?? [])].filter((balance) => isIn(balance, part));

export function averageOf(balances: readonly Balance[], { defaultPurchasePrice }: Product): number {
  const inStock = balances.filter(({ onHand }) => onHand > 0);
  const value = sum(inStock.map(({ onHand, averageCost }) => onHand * averageCost));
  const last = balances.at(-1)?.averageCost ?? Number(defaultPurchasePrice ?? 0);
  return inStock.length > 0 ? value / sum(inStock.map(({ onHand }) => onHand)) : last;
}

/**
 * What goods are worth, in whole kuruş, so that every sum of them is the same. Those that left before they came are
 * worth nothing, and take nothing from others.
 */
export const worthOf = ({ onHand, averageCost }: Pick<Balance, 'onHand' | 'averageCost'>) =>
  roundHalfUp(Math.max(0, onHand) * averageCost, 2);

/** What a unit of a product has cost on average, wherever it lies. */
export const averageCostOf = (records: CompanyRecords, productId: string) =>
  averageOf(stockBalances(records, productId), records.products.get(productId));

/** How much there is of a product, how much of it is kept for somebody, and how much is free. */
export function stockOf(records: CompanyRecords, productId: string, part: Part = {}) {
  const time = now().toISOString();
  const kept = records.reservations
    .with('productId', productId)
    .filter(
      ({ status, expiresAt, ...place }) =>
        status === 'ACTIVE' && (!expiresAt || expiresAt > time) && isIn(place, part),
    );
  const onHand = sum(stockBalances(records, productId, part).map((balance) => balance.onHand));
  const reserved = sum(kept.map(({ quantity }) => Number(quantity)));
  const round = (quantity: number) => roundHalfUp(quantity, 6);
  return { onHand: round(onHand), reserved: round(reserved), available: round(onHand - reserved) };
}

/** Below how much the stock is low: the reorder level or the minimum, whichever is reached first. */
export const lowLevelOf = ({ minStock, reorderLevel }: Pick<Product, 'minStock' | 'reorderLevel'>) =>
  Math.max(Number(minStock ?? 0), Number(reorderLevel ?? 0));

/**
 * Where a product runs short: each variant in each warehouse that has kept it, or the first in the main one where none
 * has. Vehicles have minimums of their own; services and what is out of use never run short.
 */
export function shortagesOf(records: CompanyRecords, product: Stored<Product>, warehouseId?: string) {
  const { id, type, status, variants } = product;
  if (type !== 'STOCKED' || status !== 'ACTIVE') return [];
  const warehouses = records.warehouses
    .with('isActive', true)
    .filter(({ warehouseType }) => warehouseType !== 'VEHICLE');
  const places: Required<Part>[] = stockBalances(records, id);
  const [variant] = variants;
  const main = warehouses.find(({ isMain }) => isMain);
  if (places.length === 0 && variant && main)
    places.push({ productVariantId: variant.id, warehouseId: main.id });
  const level = lowLevelOf(product);
  return places
    .filter((place) => isIn(place, { warehouseId }) && warehouses.some(({ id }) => id === place.warehouseId))
    .map((place) => ({ ...place, ...stockOf(records, id, place), level }))
    .filter(({ available }) => available < level);
}

/** Whether a product runs short anywhere, and whether none is left to sell. */
export function shortageOf(records: CompanyRecords, product: Stored<Product>) {
  if (product.type !== 'STOCKED' || product.status !== 'ACTIVE') return { isLow: false, isOut: false };
  return {
    isLow: shortagesOf(records, product).length > 0,
    isOut: stockOf(records, product.id).available <= 0,
  };
}
