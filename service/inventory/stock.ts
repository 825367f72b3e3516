import { randomUUID } from 'node:crypto';
import type { DecimalString, Undoing } from '@/domain';
import { roundHalfUp, sum, turkishDay } from '@/lib';
import { closedDayText, requireOpenDay } from '../company/fiscal-periods';
import { takeNumber } from '../company/numbering';
import { conflict, invalid } from '../http';
import { COST_DIGITS } from '../money';
import type { CompanyRecords } from '../records';
import { now, type Stored } from '../store';
import type { Product } from './products';
import {
  addLine,
  averageCostOf,
  averageOf,
  type Balances,
  isStanding,
  placeOf,
  type Reservation,
  type StockLine,
  type StockMovement,
  standingAmong,
  stockBalances,
  stockOf,
} from './stock-balances';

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

/**
 * Values anew what has moved of some products, or once some lines cost something else. A closed period keeps
 * its costs.
 */
export function valueAnew(
  records: CompanyRecords,
  productIds: readonly string[],
  costs: ReadonlyMap<string, DecimalString> = new Map(),
) {
  const { products, stockMovements } = records;
  const affected = new Set(productIds);
  const balances: Balances = new Map();
  /** By how much the worth of each line has changed. */
  const changes = new Map<string, number>();

  const costOf = (line: StockLine) => {
    const { id, productId, quantity, isAtAverage, madeOf } = line;
    const unitCost = costs.get(id) ?? line.unitCost;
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
  valueAnew(
    records,
    lines.map(({ productId }) => productId),
  );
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
