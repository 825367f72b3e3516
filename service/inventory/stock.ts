import { randomUUID } from 'node:crypto';
import type { z } from 'zod';
import type {
  createReservationRequestSchema,
  DecimalString,
  ReservationStatus,
  StockMovementType,
  StockVoucherKind,
  Undoing,
} from '@/domain';
import { roundHalfUp, sum, turkishDay } from '@/lib';
import { closedDayText, requireOpenDay } from '../company/fiscal-periods';
import { takeNumber } from '../company/numbering';
import { conflict, invalid } from '../http';
import { COST_DIGITS } from '../money';
import type { CompanyRecords } from '../records';
import { derived, now, type Stored } from '../store';
import type { Product } from './products';

type StockLine = {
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
type Balances = Map<string, Map<string, Balance>>;

const placeOf = ({ productVariantId, warehouseId }: Pick<StockLine, 'productVariantId' | 'warehouseId'>) =>
  `${productVariantId} ${warehouseId}`;

function addLine(balances: Balances, line: StockLine) {
  const { productId, productVariantId, warehouseId, unitCost } = line;
  const ofProduct = balances.get(productId) ?? new Map<string, Balance>();
  const place = { productId, productVariantId, warehouseId };
  const before = ofProduct.get(placeOf(line)) ?? { ...place, onHand: 0, averageCost: Number(unitCost ?? 0) };
  balances.set(productId, ofProduct.set(placeOf(line), withLine(before, line)));
}

/** The movements that stand. One that was undone takes its cost along, and so does what has undone it. */
function standingAmong(movements: readonly Stored<StockMovement>[]) {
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

/** What lay in the warehouses at the end of a day. */
export const stockBalancesOn = ({ stockMovements }: CompanyRecords, day: string) =>
  [...balancesAfter(stockMovements.all().filter(({ documentDate }) => documentDate <= day)).values()].flatMap(
    (ofProduct) => [...ofProduct.values()],
  );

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

/** The variant that stands for the product where none is named. */
export function defaultVariantId({ name, variants }: Product): string {
  const variant = variants.find(({ isDefault }) => isDefault) ?? variants[0];
  if (!variant) throw new Error(`"${name}" has no variant.`);
  return variant.id;
}

/** The product decides whether its stock may fall below 0, and else the warehouse. */
function mayFallShort({ warehouses }: CompanyRecords, { allowNegativeStock }: Product, warehouseId: string) {
  return allowNegativeStock ?? warehouses.get(warehouseId).negativeStockPolicy !== 'DENY';
}

const tooFew = ({ name }: Product, onHand: number, taken: number) =>
  `${name}: depoda ${onHand} var, ${taken} çıkılamaz.`;

/** What a movement is made of. The variant may be left out, and so may a cost that is the average so far. */
export type NewLine = Omit<StockLine, 'id' | 'productVariantId' | 'isAtAverage'> & {
  /** For another line that is `madeOf` this one. */
  id?: string;
  productVariantId?: string;
};
type NewMovement = Omit<StockMovement, 'documentNumber' | 'lines'> & { lines: readonly NewLine[] };

/** Moves goods in and out of warehouses, whatever the reason. */
export function moveStock(records: CompanyRecords, { lines, ...movement }: NewMovement) {
  requireOpenDay(records, movement.documentDate);
  const left = new Map<string, number>();
  const complete = lines.map((line): StockLine => {
    const { productId, warehouseId, direction, quantity, id = randomUUID() } = line;
    const product = records.products.get(productId);
    const place = { productVariantId: line.productVariantId ?? defaultVariantId(product), warehouseId };
    const [balance] = stockBalances(records, productId, place);
    const before = left.get(placeOf(place)) ?? balance?.onHand ?? 0;
    const after = roundHalfUp(before + (direction === 'IN' ? 1 : -1) * Number(quantity), 6);
    left.set(placeOf(place), after);
    if (direction === 'OUT' && after < 0 && !mayFallShort(records, product, warehouseId)) {
      throw invalid(tooFew(product, before, Number(quantity)));
    }
    if (line.unitCost !== undefined) return { ...line, ...place, id };
    const unitCost = (balance?.averageCost ?? averageCostOf(records, productId)).toFixed(COST_DIGITS);
    return { ...line, ...place, id, unitCost, isAtAverage: true };
  });
  const documentNumber = takeNumber(records, 'STOCK_MOVEMENT');
  return records.stockMovements.create({ ...movement, documentNumber, lines: complete });
}

/** Values anew what has moved since a movement that no longer counts. A closed period keeps its costs. */
function valueWithout(records: CompanyRecords, { lines: gone }: StockMovement) {
  const { products, stockMovements } = records;
  const affected = new Set(gone.map(({ productId }) => productId));
  const balances: Balances = new Map();
  /** By how much the worth of each line has changed. */
  const changes = new Map<string, number>();

  const costOf = (line: StockLine) => {
    const { productId, quantity, unitCost, isAtAverage, madeOf } = line;
    if (madeOf) {
      const change = madeOf.share * sum(madeOf.lineIds.map((id) => changes.get(id) ?? 0));
      return change === 0 ? unitCost : (Number(unitCost) + change / Number(quantity)).toFixed(COST_DIGITS);
    }
    if (!isAtAverage || !affected.has(productId)) return unitCost;
    const ofProduct = balances.get(productId);
    const average =
      ofProduct?.get(placeOf(line))?.averageCost ??
      averageOf([...(ofProduct?.values() ?? [])], products.get(productId));
    return average.toFixed(COST_DIGITS);
  };

  for (const { id, documentDate, lines } of standingAmong(stockMovements.all())) {
    const isClosed = closedDayText(records, documentDate) !== undefined;
    const valued = lines.map((line) => {
      const unitCost = isClosed ? line.unitCost : costOf(line);
      if (unitCost === line.unitCost) return line;
      affected.add(line.productId);
      changes.set(line.id, Number(line.quantity) * (Number(unitCost) - Number(line.unitCost)));
      return { ...line, unitCost };
    });
    for (const line of valued) addLine(balances, line);
    if (valued.some((line, index) => line !== lines[index])) stockMovements.update(id, { lines: valued });
  }
}

/** Whether a movement stands: it is no reversal and has none. */
export const isStanding = ({ stockMovements }: CompanyRecords, { id, reversalOfId }: Stored<StockMovement>) =>
  !reversalOfId && stockMovements.with('reversalOfId', id).length === 0;

/** Moves goods back to where a movement took them from, once. */
export function reverseMovement(records: CompanyRecords, movement: Stored<StockMovement>, reason?: string) {
  if (!isStanding(records, movement)) throw conflict('Bu hareket zaten tersine çevrilmiş.');
  const { id, documentNumber, referenceType, referenceId, lines } = movement;
  const reversal = moveStock(records, {
    type: 'REVERSAL',
    documentDate: turkishDay(now()),
    description: `Ters kayıt: ${documentNumber}${reason ? ` · ${reason}` : ''}`,
    referenceType,
    referenceId,
    reversalOfId: id,
    lines: lines.map(({ id: _, isAtAverage: __, madeOf: ___, ...line }) => ({
      ...line,
      direction: line.direction === 'IN' ? 'OUT' : 'IN',
    })),
  });
  valueWithout(records, movement);
  return reversal;
}

/** Takes back all that a record has moved, the last of it first. */
export function reverseMovementsOf(records: CompanyRecords, referenceId: string, reason?: string) {
  for (const movement of [...records.stockMovements.with('referenceId', referenceId)].reverse()) {
    if (isStanding(records, movement)) reverseMovement(records, movement, reason);
  }
}

/** What undoing movements comes to: of some goods there may be too few left. */
export function undoingOfMovements(
  records: CompanyRecords,
  movements: readonly Stored<StockMovement>[],
): Undoing {
  const standing = standingAmong(movements);
  const moved: Balances = new Map();
  for (const line of standing.flatMap(({ lines }) => lines)) addLine(moved, line);
  const short = [...moved].flatMap(([productId, places]) =>
    [...places.values()].flatMap(({ onHand: brought, ...place }) => {
      const onHand = stockBalances(records, productId, place)[0]?.onHand ?? 0;
      const left = roundHalfUp(onHand - brought, 6);
      const product = records.products.get(productId);
      return brought > 0 && left < 0 ? [{ ...place, product, onHand, brought, left }] : [];
    }),
  );
  const refused = short.find(({ product, warehouseId }) => !mayFallShort(records, product, warehouseId));
  return {
    obstacle: refused && { reason: tooFew(refused.product, refused.onHand, refused.brought) },
    effects: standing.length > 0 ? ['STOCK'] : [],
    shortages: short.map(({ product, left }) => ({ productName: product.name, quantity: String(left) })),
  };
}

/** Keeps goods for a purpose, until they are used, released or the time is over. */
export function reserveStock(
  records: CompanyRecords,
  request: Omit<Reservation, 'status' | 'productVariantId'> & { productVariantId?: string },
) {
  const product = records.products.get(request.productId);
  const productVariantId = request.productVariantId ?? defaultVariantId(product);
  const { warehouseId, quantity } = request;
  const { available } = stockOf(records, product.id, { productVariantId, warehouseId });
  if (Number(quantity) > available) throw invalid(`${product.name}: ayrılabilecek stok ${available}.`);
  return records.reservations.create({ ...request, productVariantId, status: 'ACTIVE' });
}

/** Below how much the stock is low: the reorder level or the minimum, whichever is reached first. */
export const lowLevelOf = ({ minStock, reorderLevel }: Pick<Product, 'minStock' | 'reorderLevel'>) =>
  Math.max(Number(minStock ?? 0), Number(reorderLevel ?? 0));

/** Whether the stock is low, and whether none is left to sell; services and what is out of use never are. */
export function shortageOf(records: CompanyRecords, product: Stored<Product>, warehouseId?: string) {
  if (product.type !== 'STOCKED' || product.status !== 'ACTIVE') return { isLow: false, isOut: false };
  const { available } = stockOf(records, product.id, { warehouseId });
  return { isLow: available < lowLevelOf(product), isOut: available <= 0 };
}
