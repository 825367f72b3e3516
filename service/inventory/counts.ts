import type { DecimalString } from '@/domain';
import { roundHalfUp, turkishDay } from '@/lib';
import { conflict } from '../http';
import type { CompanyRecords } from '../records';
import { now, type Stored } from '../store';
import { moveStock } from './stock';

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
    countedQuantity: DecimalString | null;
    note?: string | null;
  }[];
};

/** Books what was counted beyond the books, or less, and closes the count. */
export function approveCount(records: CompanyRecords, count: Stored<StockCount>) {
  if (count.status !== 'DRAFT') throw conflict('Bu sayım zaten onaylanmış.');
  const { id, warehouseId, countNumber } = count;
  const differences = count.lines.flatMap(({ countedQuantity, systemQuantity, ...line }) => {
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
