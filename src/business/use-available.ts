import { inventory, useQuery } from '@/data';
import type { DecimalString } from '@/domain';
import { roundHalfUp, sum } from '@/lib';

type Quantity = 'quantityAvailable' | 'quantityOnHand';

type Goods = {
  productId: string;
  productVariantId?: string | null;
  total?: DecimalString;
};

/**
 * What can be taken of goods from a warehouse, as soon as it has been read; from all of them together while none
 * is named. A product that has never been in stock anywhere has no figure. What is reserved counts only for all
 * that lies there, the `quantityOnHand`.
 */
export function useAvailable(
  { productId, productVariantId, total }: Goods,
  warehouseId: string | undefined,
  quantity: Quantity = 'quantityAvailable',
): DecimalString | undefined {
  const isAsked = Boolean(warehouseId && productId);
  const balances = useQuery(isAsked ? inventory.products.stock(productId) : null).data;
  if (!isAsked) return total;
  if (!balances?.length) return balances && total && '0';
  const there = balances.filter(
    (balance) =>
      balance.warehouseId === warehouseId &&
      (!productVariantId || balance.productVariantId === productVariantId),
  );
  return sumIn(there, quantity);
}

export const sumIn = (
  balances: readonly Record<Quantity, DecimalString>[],
  quantity: Quantity = 'quantityAvailable',
): DecimalString => String(roundHalfUp(sum(balances.map((balance) => Number(balance[quantity]))), 6));
