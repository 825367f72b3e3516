/*
 * Pins the check digit to a known EAN-13 number and shows internal numbers losing their sign and
 * fraction and wrapping at 1e11.
 */
import { ean13CheckDigit, internalEan13 } from './internal-barcodes';

test('the check digit of a printed number', () => {
  expect(ean13CheckDigit('590123412345')).toBe(7);
});

test.each([
  [12345, '2000000123455'],
  [0, '2000000000008'],
  [1e11, '2000000000008'],
  [123456789012, '2234567890127'],
  [-7.9, '2000000000077'],
])('the internal barcode of %d', (number, barcode) => {
  expect(internalEan13(number)).toBe(barcode);
});
