/*
 * Tests bulk price rules, price lists and campaigns through the service's routes, as a client
 * would use them. Each test opens its own service, changes data by request and reads it back. The
 * figures expected rest on the products that the service starts with.
 */
import type { Campaign } from '@/data/api/campaigns';
import type { EffectivePrice, PriceList, PriceListItem } from '@/data/api/inventory/price-lists';
import type { ProductRecord } from '@/data/api/inventory/products';
import { createService } from '../service';
import { client } from '../testing';

/**
 * Serves the preview as well as the history, though the preview is read for its count alone.
 */
type Change = { id: string; changed: number; revertedAt: string | null };

const open = async () => {
  const ask = await client(createService());
  // Takes the first hit of a search, so the name must be distinct enough to bring the wanted
  // product to the front.
  const product = async (name: string) => {
    const { data } = await ask<[ProductRecord]>('GET', `products?search=${encodeURIComponent(name)}`);
    return data[0];
  };
  return { ask, product };
};

test('a rule changes the prices of a category and what lies below it, and back but for those changed since', async () => {
  const { ask, product } = await open();
  const { categoryId: parentId, ...chair } = await product('Meşe Sandalye');
  await ask('POST', 'product-categories', { code: 'BAR', name: 'Bar', parentId });
  const { data: categories } = await ask<{ id: string; code: string }[]>('GET', 'product-categories');
  const stool = await product('Bar Taburesi');
  const categoryId = categories.find(({ code }) => code === 'BAR')?.id;
  // Moves the stool into the new category below the chair's, so that a rule on the parent has to
  // reach down one level.
  await ask('PATCH', `products/${stool.id}`, { categoryId, version: stool.version });

  const rule = { filter: { categoryId: parentId }, field: 'SALE1', operation: 'PERCENT', value: 10 };
  const { data: preview } = await ask<Change>('POST', 'bulk-prices/preview', rule);
  // The preview must leave prices as they are.
  expect(Number((await product('Meşe Sandalye')).defaultSalePrice)).toBe(4250);
  expect((await ask('POST', 'bulk-prices/apply', rule)).data).toEqual({ changed: preview.changed });
  // 4250 raised by 10 percent is 4675; the stool's 6160 is likewise 5600 plus 560, which shows
  // that the lower category was included.
  expect(Number((await product('Meşe Sandalye')).defaultSalePrice)).toBe(4675);
  const raised = await product('Bar Taburesi');
  expect(Number(raised.defaultSalePrice)).toBe(6160);

  // A change by hand between the two runs of the rule, sent with the version read after the first
  // run.
  await ask('PATCH', `products/${stool.id}`, { defaultSalePrice: '5999', version: raised.version });
  const history = async () => (await ask<[Change]>('GET', 'bulk-prices/history')).data;
  // Taken before the second run, so entry stays the first run and is what revert takes back when
  // it is called without an argument.
  const [entry] = await history();
  const revert = ({ id } = entry) => ask('POST', `bulk-prices/history/${id}/revert`, {});
  await ask('POST', 'bulk-prices/apply', rule);
  // The first run cannot be taken back while the later one still stands.
  expect((await revert()).status).toBe(409);
  // The history has the newest first, so this takes back the second run and puts the stool at 5999
  // again.
  await revert((await history())[0]);
  // The stool no longer has the price that the first run gave it, so it is skipped and all the
  // others go back.
  expect((await revert()).data).toEqual({ reverted: preview.changed - 1, skipped: 1 });
  expect((await product('Meşe Sandalye')).defaultSalePrice).toBe(chair.defaultSalePrice);
  expect(Number((await product('Bar Taburesi')).defaultSalePrice)).toBe(5999);
  // A run that was taken back once cannot be taken back again.
  expect((await revert()).status).toBe(409);
});

test('a list gives its price from the quantity on, before the card, and keeps one price for the same goods', async () => {
  const { ask, product } = await open();
  const { id: productId, baseUnitId: unitId } = await product('Berjer');
  const { data: list } = await ask<PriceList>('POST', 'price-lists', { name: 'Yaz', type: 'SALES' });
  const keep = (price: string) =>
    ask('POST', `price-lists/${list.id}/items`, { productId, unitId, minQuantity: '3', price });
  await keep('14000');
  // Same goods, unit and quantity, so this replaces 14000; the match below would fail on a second
  // item, as it also compares the length of the array.
  await keep('13500');
  expect((await ask<PriceListItem[]>('GET', `price-lists/${list.id}/items`)).data).toMatchObject([
    { productId, price: '13500', productVariantId: null },
  ]);
  const priceOf = async (quantity: number) => {
    const query = `productId=${productId}&type=SALES&quantity=${quantity}`;
    return (await ask<EffectivePrice>('GET', `price-lists/effective-price?${query}`)).data;
  };
  // Three reaches the quantity of the list, two does not. The list's price is formatted with two
  // decimals, while the card's comes as it is stored.
  expect(await priceOf(3)).toMatchObject({ price: '13500.00', source: 'Yaz' });
  expect(await priceOf(2)).toMatchObject({ price: '14900', source: 'Ürün kartı' });
});

test('a campaign is listed by its state, and a save replaces it as a whole', async () => {
  const { ask } = await open();
  const list = async (state: string) =>
    (await ask<Campaign[]>('GET', `campaigns?state=${state}`)).data.map(({ name, state }) => [name, state]);
  const request = { name: 'Sepette 5 ₺', type: 'CART_AMOUNT', value: '5', startsAt: '2026-01-01' };
  const { data: campaign } = await ask<Campaign>('POST', 'campaigns', { ...request, minAmount: '50' });
  expect(await list('RUNNING')).toContainEqual([request.name, 'RUNNING']);

  // The save leaves out minAmount, which must come back as null instead of keeping 50. The code is
  // not in the request either, but stays.
  const { data: saved } = await ask('PUT', `campaigns/${campaign.id}`, { ...request, endsAt: '2026-01-31' });
  expect(saved).toMatchObject({ code: campaign.code, minAmount: null, state: 'ENDED' });
  // Switching off outweighs the end date: the campaign leaves ENDED and is listed as PASSIVE.
  await ask('PATCH', `campaigns/${campaign.id}/active`, { isActive: false });
  expect(await list('ENDED')).not.toContainEqual([request.name, 'ENDED']);
  expect(await list('PASSIVE')).toContainEqual([request.name, 'PASSIVE']);
});
