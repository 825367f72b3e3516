/*
 * Reads up to 30 active products for a search and keeps them as state for a picker. A change of
 * any argument aborts the running request and, while enabled, starts the next. A failure sets the
 * error but leaves the earlier products in place.
 */
import { useEffect, useState } from 'react';
import { describeError, firstMatches, inventory, isNamed, type ProductSummary } from '@/data';

type Found = { products: ProductSummary[]; loading: boolean; error: string | null };

/** The first products that fit. */
function findProducts(search: string, stockedOnly: boolean) {
  const list = inventory.products.list({
    search: search || undefined,
    pageSize: 30,
    status: 'ACTIVE',
    type: stockedOnly ? 'STOCKED' : undefined,
  });
  return firstMatches(
    list,
    'products',
    (product) =>
      isNamed(product, search) && product.status === 'ACTIVE' && (!stockedOnly || product.type === 'STOCKED'),
  );
}

/** The first products that fit, while `enabled`. Those of the last search stay until the next have come. */
export function useProductSearch(enabled: boolean, search: string, stockedOnly: boolean): Found {
  // Loading from the start, so that the empty list isn't taken for a search without matches.
  const [found, setFound] = useState<Found>({ products: [], loading: true, error: null });

  useEffect(() => {
    if (!enabled) return;
    const request = new AbortController();
    const update = (changes: Partial<Found>) => {
      // An aborted request can still settle; without this check its late result would overwrite
      // that of the newer search.
      if (!request.signal.aborted) setFound((last) => ({ ...last, ...changes }));
    };
    update({ loading: true, error: null });
    findProducts(search, stockedOnly)
      .fetch({ signal: request.signal })
      .then(
        ({ items }) => update({ products: items, loading: false }),
        (error: unknown) => update({ error: describeError(error, 'Ürünler yüklenemedi.'), loading: false }),
      );
    return () => request.abort();
  }, [enabled, search, stockedOnly]);

  return found;
}
