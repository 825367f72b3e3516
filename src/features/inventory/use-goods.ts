import { inventory, newestFirst, useQuery, useUnitCode, useWarehouses } from '@/data';
import type { DecimalString } from '@/domain';
import { toTypedNumber } from '@/lib';
import { money } from '@/ui';

/** What goods are called, for records that tell only their ids. */
export function useGoods(productId?: string, productVariantId?: string | null) {
  const product = useQuery(productId ? newestFirst(inventory.products.get(productId)) : null).data;
  const unitCode = useUnitCode();
  const variant =
    product && product.variants.length > 1
      ? product.variants.find(({ id }) => id === productVariantId)
      : undefined;
  return {
    name: product?.name ?? 'Ürün',
    /** Of the variant, where the product has several. */
    code: variant?.sku ?? product?.code,
    unit: product && unitCode(product.baseUnitId),
    /** Of all its prices, those of its variants too. */
    currency: product?.currency,
    /** Writes one of them, and no sign before it until the currency is known. */
    priceText: (price: DecimalString) =>
      product ? money(price, product.currency) : toTypedNumber(price, { isAmount: true }),
  };
}

/** Names a warehouse by its id. */
export function useWarehouseName() {
  const warehouses = useWarehouses().data;
  return (id?: string) => warehouses?.find((warehouse) => warehouse.id === id)?.name;
}
