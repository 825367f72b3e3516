import { useState } from 'react';
import { generateRequestId } from '@/data';
import { type CartLine, changeCart } from './cart';
import type { RetailProduct } from './retail-api';

type Cart = readonly CartLine[];
type Carts = { id: string; cart: Cart; next: Cart };

const NO_LINES: Cart = [];

const nextOf = ({ next }: Carts): Carts => ({ id: generateRequestId(), cart: next, next: NO_LINES });

/** The cart of this sale, and what is scanned for the next one while nothing may change in this. */
export function useCarts() {
  const [carts, setCarts] = useState<Carts>(() => nextOf({ id: '', cart: NO_LINES, next: NO_LINES }));
  return {
    ...carts,
    setCart: (change: (cart: Cart) => Cart) =>
      setCarts((last) => {
        const cart = change(last.cart);
        return cart.length > 0 ? { ...last, cart } : nextOf(last);
      }),
    addToNext: (product: RetailProduct) =>
      setCarts((last) => ({ ...last, next: changeCart(last.next, product, 1) })),
    /** Goes on with the next cart. */
    end: () => setCarts(nextOf),
  };
}
