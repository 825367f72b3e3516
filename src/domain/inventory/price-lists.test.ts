/*
 * Pins the fallback to the default sale price, for a level left null as well as for an unknown
 * level 4, and the demand for exactly three names that are not blank after trimming.
 */
import { priceLevelNamesSchema, productPriceForLevel } from './price-lists';

test.each([
  [1, '100'],
  [2, '100'],
  [3, '80'],
  [4, '100'],
])('the price of level %i is %s', (level, price) => {
  const product = { defaultSalePrice: '100', salePrice2: null, salePrice3: '80' };
  expect(productPriceForLevel(product, level)).toBe(price);
});

test('the company names exactly three levels', () => {
  expect(priceLevelNamesSchema.parse({ names: [' Perakende', 'Toptan', 'Bayi'] })).toEqual({
    names: ['Perakende', 'Toptan', 'Bayi'],
  });
  for (const names of [
    ['A', 'B'],
    ['A', 'B', 'C', 'D'],
    ['A', ' ', 'C'],
  ]) {
    expect(priceLevelNamesSchema.safeParse({ names }).success).toBe(false);
  }
});
