/*
 * Adds two stock counts to the history: an approved one 95 days back and a draft 2 days back that
 * is partly uncounted. Each event finds its warehouse and products by name and reads the books
 * when it is applied, so the differences hold whatever the stock is by then.
 */
import { randomUUID } from 'node:crypto';
import { takeNumber } from '../company/numbering';
import { findByName, type HistoryEvent } from '../history';
import { now } from '../store';
import { approveCount } from './counts';
import { defaultVariantId } from './stock';
import { booksOf } from './stock-balances';

/** How many more, or fewer, there were than the books said. Null was not counted yet. */
type Differences = Record<string, number | null>;

const countWarehouse = (
  daysAgo: number,
  warehouse: string,
  differences: Differences,
  approved: boolean,
): HistoryEvent => ({
  daysAgo,
  apply(records) {
    const { id: warehouseId } = findByName(records.warehouses, warehouse);
    const lines = Object.entries(differences).map(([name, difference]) => {
      const product = findByName(records.products, name);
      const productVariantId = defaultVariantId(product);
      const goods = { productId: product.id, productVariantId };
      const books = booksOf(records, { ...goods, warehouseId });
      // Keeps the find from going below zero: 1 on the books with a difference of -2 gives 0.
      const found = Math.max(0, Number(books.systemQuantity) + (difference ?? 0));
      return {
        id: randomUUID(),
        ...goods,
        ...books,
        countedQuantity: difference === null ? null : String(found),
      };
    });
    // Created as a draft even if it is to be approved, because approveCount refuses any other
    // status.
    const count = records.stockCounts.create({
      countNumber: takeNumber(records, 'STOCK_COUNT'),
      status: 'DRAFT',
      startedAt: now().toISOString(),
      warehouseId,
      lines,
    });
    if (approved) approveCount(records, count);
  },
});

/**
 * A difference of 0 is a count that agrees with the books and moves nothing.
 */
export const countStock: HistoryEvent[] = [
  countWarehouse(
    95,
    'Merkez Depo',
    { 'Suntalam Levha 18 mm': -2, 'Frenli Menteşe': 14, 'MDF Levha 18 mm': 0, 'Kitaplık 5 Raflı': 0 },
    true,
  ),
  countWarehouse(
    2,
    'Selçuklu Mağaza Deposu',
    { 'Berjer Göreme': 0, 'Üçlü Kanepe Bergama': null, 'TV Ünitesi 160 cm': null },
    false,
  ),
];
