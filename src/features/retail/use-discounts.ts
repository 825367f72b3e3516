import { useQuery } from '@/data';
import { useDebounced } from '@/ui';
import type { CartLine } from './cart';
import { retail } from './retail-api';

const PAUSE_MS = 200;

/**
 * What the running campaigns take off this very cart; `pending` until that is known. Where it can't be known,
 * `askAgain` does so.
 */
export function useDiscounts(cart: readonly CartLine[]) {
  const settled = useDebounced(cart, PAUSE_MS);
  const lines = settled.map(({ product, quantity }, index) => ({
    key: String(index),
    productId: product.id,
    quantity: String(quantity),
    unitPriceGross: Number(product.priceGross).toFixed(2),
  }));
  const { data, loading, error, refresh } = useQuery(lines.length > 0 ? retail.discounts(lines) : null);
  if (cart.length === 0) return { pending: false, discount: 0 };
  if (cart !== settled) return { pending: true, discount: 0 };
  const names = data?.applied.map(({ name }) => name).join(', ');
  const askAgain = error && !data ? refresh : undefined;
  return { pending: loading, discount: Number(data?.totalDiscount) || 0, names, askAgain };
}
