import { randomUUID } from 'node:crypto';
import type { z } from 'zod';
import type {
  createReservationRequestSchema,
  DecimalString,
  ReservationStatus,
  StockMovementType,
  StockVoucherKind,
} from '@/domain';
import { roundHalfUp, sum, turkishDay } from '@/lib';
import { requireOpenPeriod } from '../company/fiscal-periods';
import { takeNumber } from '../company/numbering';
import { conflict, invalid } from '../http';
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

function withLine({ onHand, averageCost, ...place }: Balance, { direction, quantity, unitCost }: StockLine) {
  const moved = (direction === 'IN' ? 1 : -1) * Number(quantity);
  const after = roundHalfUp(onHand + moved, 6);
  const cost = Number(unitCost ?? averageCost);
  // Only what is there has a value: goods that left before they came cost what the next ones do.
  const mixed = onHand > 0 && after > 0 ? (onHand * averageCost + moved * cost) / after : 0;
  return {
    ...place,
    onHand: after,
    averageCost: mixed > 0 ? mixed : direction === 'IN' ? cost : averageCost,
  };
}

/** The balances of each product after these movements, by its id. */
function balancesAfter(movements: readonly Stored<StockMovement>[]) {
  const balances = new Map<string, Map<string, Balance>>();
  for (const line of movements.flatMap(({ lines }) => lines)) {
    const { productId, productVariantId, warehouseId } = line;
    const ofProduct = balances.get(productId) ?? new Map<string, Balance>();
    const place = `${productVariantId} ${warehouseId}`;
    const before = ofProduct.get(place) ?? {
      productId,
      productVariantId,
      warehouseId,
      onHand: 0,
      averageCost: 0,
    };
    balances.set(productId, ofProduct.set(place, withLine(before, line)));
  }
  return balances;
}

const balancesOf = derived(balancesAfter);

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

/** What a unit of a product has cost on average, wherever it lies. */
export function averageCostOf(records: CompanyRecords, productId: string): number {
  const balances = stockBalances(records, productId);
  const inStock = balances.filter(({ onHand }) => onHand > 0);
  const value = sum(inStock.map(({ onHand, averageCost }) => onHand * averageCost));
  const last =
    balances.at(-1)?.averageCost ?? Number(records.products.get(productId).defaultPurchasePrice ?? 0);
  return inStock.length > 0 ? value / sum(inStock.map(({ onHand }) => onHand)) : last;
}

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

/** What a movement is made of. The variant may be left out, and so may a cost that is the average so far. */
export type NewLine = Omit<StockLine, 'id' | 'productVariantId'> & { productVariantId?: string };
type NewMovement = Omit<StockMovement, 'documentNumber' | 'lines'> & { lines: readonly NewLine[] };

/** Moves goods in and out of warehouses, whatever the reason. */
export function moveStock(records: CompanyRecords, { lines, ...movement }: NewMovement) {
  requireOpenPeriod(records, movement.documentDate);
  const left = new Map<string, number>();
  const complete = lines.map((line): StockLine => {
    const { productId, warehouseId, direction, quantity } = line;
    const product = records.products.get(productId);
    const place = { productVariantId: line.productVariantId ?? defaultVariantId(product), warehouseId };
    const [balance] = stockBalances(records, productId, place);
    if (direction === 'OUT') {
      const key = Object.values(place).join(' ');
      const before = left.get(key) ?? balance?.onHand ?? 0;
      left.set(key, before - Number(quantity));
      if (before < Number(quantity) && !mayFallShort(records, product, warehouseId)) {
        throw invalid(`${product.name}: depoda ${before} var, ${Number(quantity)} çıkılamaz.`);
      }
    }
    const averageCost = balance?.averageCost ?? averageCostOf(records, productId);
    return { ...line, ...place, unitCost: line.unitCost ?? averageCost.toFixed(4), id: randomUUID() };
  });
  const documentNumber = takeNumber(records, 'STOCK_MOVEMENT');
  return records.stockMovements.create({ ...movement, documentNumber, lines: complete });
}

/** Whether a movement stands: it is no reversal and has none. */
export const isStanding = ({ stockMovements }: CompanyRecords, { id, reversalOfId }: Stored<StockMovement>) =>
  !reversalOfId && stockMovements.with('reversalOfId', id).length === 0;

/** Moves goods back to where a movement took them from, once. */
export function reverseMovement(records: CompanyRecords, movement: Stored<StockMovement>, reason?: string) {
  if (!isStanding(records, movement)) throw conflict('Bu hareket zaten tersine çevrilmiş.');
  const { id, documentNumber, referenceType, referenceId, lines } = movement;
  return moveStock(records, {
    type: 'REVERSAL',
    documentDate: turkishDay(now()),
    description: `Ters kayıt: ${documentNumber}${reason ? ` · ${reason}` : ''}`,
    referenceType,
    referenceId,
    reversalOfId: id,
    lines: lines.map((line) => ({ ...line, direction: line.direction === 'IN' ? 'OUT' : 'IN' })),
  });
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

/** Whether the stock is below the reorder level, and whether none is left; services never are. */
export function shortageOf(records: CompanyRecords, { id, type, reorderLevel }: Stored<Product>) {
  if (type !== 'STOCKED') return { isLow: false, isOut: false };
  const { available } = stockOf(records, id);
  return { isLow: available < Number(reorderLevel ?? 0), isOut: available <= 0 };
}
