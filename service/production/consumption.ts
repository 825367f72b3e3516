import type { DecimalString } from '@/domain';
import { roundHalfUp, sum } from '@/lib';
import { groupedBy } from '../grouped-by';
import { invalid } from '../http';
import { defaultVariantId, moveStock } from '../inventory/stock';
import { stockOf } from '../inventory/stock-balances';
import type { CompanyRecords } from '../records';

/** Production names no variants, so it takes and makes the usual one. */
export function stockIn(records: CompanyRecords, productId: string, warehouseId: string) {
  const productVariantId = defaultVariantId(records.products.get(productId));
  return stockOf(records, productId, { productVariantId, warehouseId });
}

type Movement = Omit<Parameters<typeof moveStock>[1], 'type' | 'lines'>;
type Goods = { productId: string; quantity: DecimalString };

/** Takes what is made into something else. What isn't there can't have been used, also where a sale may run ahead of the stock. */
export function consumeGoods(
  records: CompanyRecords,
  movement: Movement,
  warehouseId: string,
  goods: readonly Goods[],
) {
  for (const [productId, lines] of groupedBy(goods, (line) => line.productId)) {
    const { onHand } = stockIn(records, productId, warehouseId);
    const used = roundHalfUp(sum(lines.map(({ quantity }) => Number(quantity))), 6);
    if (onHand < used) {
      const { name } = records.products.get(productId);
      throw invalid(`${name}: depoda ${onHand} var, ${used} gerekiyor.`);
    }
  }
  return moveStock(records, {
    ...movement,
    type: 'PRODUCTION_CONSUME',
    lines: goods.map(({ productId, quantity }) => ({ productId, quantity, warehouseId, direction: 'OUT' })),
  });
}

/** Lets what was made of goods cost as much more or less as they do, should their own cost change. */
export const madeOf = ({ lines }: ReturnType<typeof consumeGoods>, share: number) => ({
  lineIds: lines.map(({ id }) => id),
  share: Number.isFinite(share) ? share : 0,
});
