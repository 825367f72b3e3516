import type { DecimalString, StockMovementType } from '@/domain';
import { roundHalfUp, sum, turkishDay } from '@/lib';
import { takeNumber } from '../company/numbering';
import type { CompanyRecords } from '../records';
import { now, type Stored } from '../store';
import type { Product } from './products';

export type StockMovement = {
  documentNumber: string;
  type: StockMovementType;
  documentDate: string;
  description?: string;
  /** The document that moved the goods. */
  tradeDocumentId?: string;
  lines: {
    productId: string;
    warehouseId: string;
    direction: 'IN' | 'OUT';
    /** In the product's base unit. */
    quantity: DecimalString;
    unitCost?: DecimalString;
  }[];
};

export const moveStock = (records: CompanyRecords, movement: Omit<StockMovement, 'documentNumber'>) =>
  records.stockMovements.create({ ...movement, documentNumber: takeNumber(records, 'STOCK_MOVEMENT') });

/** Moves goods back to where a movement took them from. */
export const moveStockBack = (
  records: CompanyRecords,
  { documentNumber, lines, tradeDocumentId }: StockMovement,
) =>
  moveStock(records, {
    type: 'REVERSAL',
    documentDate: turkishDay(now()),
    description: `Ters kayıt: ${documentNumber}`,
    tradeDocumentId,
    lines: lines.map((line) => ({ ...line, direction: line.direction === 'IN' ? 'OUT' : 'IN' })),
  });

/** What lies in one warehouse, or in all of them together. */
export function quantityOnHand(
  { stockMovements }: CompanyRecords,
  productId: string,
  warehouseId?: string,
): number {
  const moved = stockMovements
    .all()
    .flatMap(({ lines }) => lines)
    .filter((line) => line.productId === productId && line.warehouseId === (warehouseId ?? line.warehouseId));
  const total = sum(moved.map(({ direction, quantity }) => (direction === 'IN' ? 1 : -1) * Number(quantity)));
  return roundHalfUp(total, 6);
}

/** Whether the stock is below the reorder level, and whether none is left; services never are. */
export function shortageOf(records: CompanyRecords, { id, type, reorderLevel }: Stored<Product>) {
  if (type !== 'STOCKED') return { isLow: false, isOut: false };
  const onHand = quantityOnHand(records, id);
  return { isLow: onHand < Number(reorderLevel ?? 0), isOut: onHand <= 0 };
}
