import { useEffect, useState } from 'react';
import { generateRequestId, isOutcomeUnknown, isRefusal, keepOpenWrites } from '@/data';
import type { CreateRetailSaleRequest } from '@/domain';
import { sendDraft, useDraft, useLastingDraft, withDraft } from '@/ui';
import { type CartLine, changeCart } from './cart';
import { type RetailProduct, retail } from './retail-api';

type Cart = readonly CartLine[];
type Carts = { id: string; cart: Cart; next: Cart };

const NO_LINES: Cart = [];
const NO_CARTS: Carts = { id: '', cart: NO_LINES, next: NO_LINES };

const nextOf = ({ next }: Carts): Carts => ({ id: generateRequestId(), cart: next, next: NO_LINES });

/**
 * The cart of this sale, and what is scanned for the next one while nothing may change in this. Both are there
 * again when Android has ended the app.
 */
export function useCarts(isSelling: boolean) {
  const [{ entered, repeat }] = useState(() => withDraft(NO_CARTS));
  const [carts, setCarts] = useState<Carts>(() => (entered.id ? entered : nextOf(NO_CARTS)));
  // Nobody knows whether the cart has been sold: a changed one would be sold beside it.
  const [isUnclear, setUnclear] = useState(repeat !== undefined);
  useEffect(() => (isUnclear ? keepOpenWrites() : undefined), [isUnclear]);
  useDraft({ kept: NO_CARTS, entered: carts }, carts.cart.length > 0, isSelling || isUnclear);
  useLastingDraft(NO_CARTS);
  return {
    ...carts,
    isUnclear,
    setCart: (change: (cart: Cart) => Cart) =>
      setCarts((last) => {
        const cart = change(last.cart);
        return cart.length > 0 ? { ...last, cart } : nextOf(last);
      }),
    addToNext: (product: RetailProduct) =>
      setCarts((last) => ({ ...last, next: changeCart(last.next, product, 1) })),
    async sell(request: CreateRetailSaleRequest) {
      const send = () => retail.sell(request, carts.id);
      const sale = await sendDraft({ request, values: carts }, NO_CARTS, send).catch((error: unknown) => {
        setUnclear((last) => isOutcomeUnknown(error) || (last && !isRefusal(error)));
        throw error;
      });
      setUnclear(false);
      return sale;
    },
    /** Goes on with the next cart. */
    end: () => setCarts(nextOf),
  };
}
