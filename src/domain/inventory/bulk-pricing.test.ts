/*
 * Covers a bulk price change in three layers: rounding alone, the operations with rounding to
 * cents, and the request schema with the combinations it refuses.
 */
import { type BulkPriceRounding, bulkPriceRequestSchema, computeBulkPrice, roundPrice } from './bulk-pricing';

// Under X99 a price of 0.3 gives 0.99, but 0.00004 is 0 at four decimals and stays 0.
test.each<[BulkPriceRounding, number, number]>([
  ['NONE', 1.23456, 1.2346],
  ['CENT', 12.344, 12.34],
  ['INTEGER', 12.5, 13],
  ['HALF', 12.26, 12.5],
  ['HALF', 12.24, 12],
  ['FIVE', 12.5, 15],
  ['TEN', 15, 20],
  ['X99', 12, 11.99],
  ['X99', 12.0001, 12.99],
  ['X99', 12.00004, 11.99],
  ['X99', 11.99, 11.99],
  ['X99', 0.3, 0.99],
  ['X99', 0.00004, 0],
  ['X99', -3, 0],
])('%s rounds %d to %d', (rounding, price, rounded) => {
  expect(roundPrice(price, rounding)).toBe(rounded);
});

// A missing starting price gives null even when the other price is known; only SET needs neither.
test.each([
  ['PERCENT', 10, 100, null, 110],
  ['PERCENT', -99.5, 100, null, 0.5],
  ['PERCENT', 10, null, 80, null],
  ['AMOUNT', -150, 100, null, 0],
  ['AMOUNT', 5, null, null, null],
  ['SET', 42, null, null, 42],
  ['FROM_FIELD', 25, null, 80, 100],
  ['FROM_FIELD', 25, 100, null, null],
] as const)(
  '%s by %d of the price %p and the source %p gives %p',
  (operation, value, current, source, price) => {
    expect(computeBulkPrice(current, source, { operation, value, rounding: 'CENT' })).toBe(price);
  },
);

test.each([
  [{ operation: 'SET', value: -1 }, 'value', 'Fiyat negatif olamaz.'],
  [{ operation: 'PERCENT', value: -100 }, 'value', 'Yüzde -100’den büyük olmalı.'],
  [{ operation: 'FROM_FIELD', value: 25 }, 'sourceField', 'Kaynak fiyatı hedeften farklı seçin.'],
  [
    { operation: 'FROM_FIELD', value: 25, sourceField: 'SALE1' },
    'sourceField',
    'Kaynak fiyatı hedeften farklı seçin.',
  ],
])('%j is refused', (fields, path, message) => {
  const request = { filter: {}, field: 'SALE1', ...fields };
  // toMatchObject compares arrays at full length, so each request must raise this one issue and no
  // other.
  expect(bulkPriceRequestSchema.safeParse(request).error?.issues).toMatchObject([{ path: [path], message }]);
});
