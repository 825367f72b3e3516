import { useState } from 'react';
import { inventory, type PriceListItem, readAnew } from '@/data';
import type { DecimalString } from '@/domain';
import { applyPercent, compareDecimal, isDecimal } from '@/lib';
import { useAction } from '@/ui';

type Change = { id: string; from: DecimalString; to: DecimalString };

/**
 * One price after the other. After a failure a second press goes on where the first one stopped, and
 * what a colleague has changed since the preview stays. Answers how many prices that were.
 */
async function changePrices(listId: string, changes: readonly Change[]) {
  const current = await readAnew(inventory.priceLists.listItems(listId));
  let left = 0;
  for (const { id, from, to } of changes) {
    const item = current.find((one) => one.id === id);
    if (!item || compareDecimal(item.price, from) !== 0) {
      if (item && compareDecimal(item.price, to) !== 0) left += 1;
      continue;
    }
    const { productId, productVariantId, unitId, minQuantity, isActive } = item;
    await inventory.priceLists.upsertItem(
      listId,
      {
        productId,
        productVariantId: productVariantId ?? undefined,
        unitId,
        minQuantity,
        isActive,
        price: to,
      },
      null,
    );
  }
  return left;
}

/** Raises or lowers all prices of a list by one percentage, once the user has seen the new ones. */
export function usePercentChange(listId: string, items: readonly PriceListItem[] = []) {
  const [percent, setPercent] = useState('');
  const [error, setError] = useState<string>();
  const [changes, setChanges] = useState<readonly Change[]>();
  const { busy, run } = useAction();

  const preview = (mode: 'increase' | 'decrease') => {
    if (!isDecimal(percent)) return setError('Yüzde sayı olmalı.');
    if (Number(applyPercent('100', percent, mode)) <= 0) return setError('İndirim %100’den az olmalı.');
    setError(undefined);
    setChanges(
      items
        .filter(({ isActive }) => isActive)
        .map(({ id, price }) => ({ id, from: price, to: applyPercent(price, percent, mode) })),
    );
  };

  const send = async (all: readonly Change[]) => {
    const left = await changePrices(listId, all);
    setChanges(undefined);
    return left;
  };

  return {
    field: {
      value: percent,
      onChange: (next: string) => {
        setPercent(next);
        setError(undefined);
        // Those that were shown are for another percentage.
        setChanges(undefined);
      },
      error,
    },
    preview,
    isPreviewed: changes !== undefined,
    newPriceOf: ({ id }: PriceListItem) => changes?.find((change) => change.id === id)?.to,
    busy: busy !== null,
    apply: () =>
      changes &&
      run('apply', () => send(changes), {
        success: (left) =>
          left > 0 ? `${left} fiyatı bu arada başkası değiştirdi; onlar olduğu gibi kaldı.` : undefined,
        fallback: 'Toplu fiyat uygulanamadı. Uygulanan satırlar sunucuda duruyor.',
      }),
  };
}
