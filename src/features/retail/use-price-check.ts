import { useState } from 'react';
import { money } from '@/ui';
import { type CartLine, lineKey, takePrices } from './cart';
import { type RetailProduct, retail } from './retail-api';

type Cart = readonly CartLine[];

/**
 * The service sells at the prices of the moment, whatever the cart says. So the cart takes those that have
 * changed before anybody pays, and `warnings` tell of them, and of what goes out free.
 */
export function usePriceCheck(cart: Cart, setCart: (change: (cart: Cart) => Cart) => void) {
  const [busy, setBusy] = useState(false);
  const [changes, setChanges] = useState<readonly string[]>([]);
  const check = async () => {
    setBusy(true);
    setChanges([]);
    const products = (await Promise.all(cart.map(({ product }) => readAgain(product)))).flat();
    setCart((last) => takePrices(last, products));
    setChanges(products.map(({ name, priceGross }) => `Fiyat değişti: ${name} artık ${money(priceGross)}.`));
    setBusy(false);
  };
  const free = cart.filter(({ product }) => Number(product.priceGross) === 0);
  const warnings = [...changes, ...free.map(({ product }) => `${product.name} bedelsiz: satış fiyatı yok.`)];
  return { busy, warnings, check };
}

/** The product, if its price has changed. One that can't be read stays as it is: its sale would fail as well. */
async function readAgain(product: RetailProduct): Promise<RetailProduct[]> {
  const found = await retail
    .search(product.code)
    .fetch({ fresh: true })
    .catch(() => []);
  return found.filter(
    (now) => lineKey(now) === lineKey(product) && Number(now.priceGross) !== Number(product.priceGross),
  );
}
