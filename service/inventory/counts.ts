import type { DecimalString } from '@/domain';
import { roundHalfUp, turkishDay } from '@/lib';
import { conflict } from '../http';
import type { CompanyRecords } from '../records';
import { now, type Stored } from '../store';
import { moveStock } from './stock';
import { booksOf } from './stock-balances';

export type StockCount = {
  countNumber: string;
  status: 'DRAFT' | 'COMPLETED';
  startedAt: string;
  warehouseId: string;
  notes?: string;
  lines: {
    id: string;
    productId: string;
    productVariantId: string;
    systemQuantity: DecimalString;
    /** How much of it the books were put right by until then. */
    corrected: number;
    countedQuantity: DecimalString | null;
    note?: string | null;
  }[];
};

/**
 * Whoever reads an open count sees the stock as it is by now; beside what was counted, as it was then. What was put
 * right since, such as by another count, is no difference any more.
 */
export function upToDate(records: CompanyRecords, count: Stored<StockCount>): Stored<StockCount> {
  if (count.status !== 'DRAFT') return count;
  const { id, warehouseId, lines } = count;
  const current = lines.map((line) => {
    const books = booksOf(records, { ...line, warehouseId });
    if (line.countedQuantity === null) return { ...line, ...books };
    const { corrected } = books;
    const systemQuantity = roundHalfUp(Number(line.systemQuantity) + corrected - line.corrected, 6);
    return { ...line, corrected, systemQuantity: String(systemQuantity) };
  });
  return records.stockCounts.update(id, { lines: current });
}

/** Books what was counted beyond the books, or less, and closes the count. */
export function approveCount(records: CompanyRecords, count: Stored<StockCount>) {
  if (count.status !== 'DRAFT') throw conflict('Bu sayım zaten onaylanmış.');
  const { id, warehouseId, countNumber, lines: counted } = upToDate(records, count);
  const differences = counted.flatMap(({ countedQuantity, systemQuantity, ...line }) => {
    const difference = roundHalfUp(Number(countedQuantity ?? systemQuantity) - Number(systemQuantity), 6);
    return difference === 0 ? [] : [{ ...line, difference }];
  });
  for (const direction of ['IN', 'OUT'] as const) {
    const lines = differences.filter(({ difference }) => difference > 0 === (direction === 'IN'));
    if (lines.length === 0) continue;
    moveStock(records, {
      type: direction === 'IN' ? 'COUNT_SURPLUS' : 'COUNT_DEFICIT',
      documentDate: turkishDay(now()),
      description: `Sayım ${countNumber}`,
      referenceType: 'STOCK_COUNT',
      referenceId: id,
      lines: lines.map(({ productId, productVariantId, difference }) => ({
        productId,
        productVariantId,
        warehouseId,
        direction,
        quantity: String(Math.abs(difference)),
      })),
    });
  }
  return records.stockCounts.update(id, { status: 'COMPLETED' });
}
