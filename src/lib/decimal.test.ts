/*
 * Checks the conversion between texts and scaled bigints in both directions, then the arithmetic
 * built on it, whose results pass through `fromScaled` and so come out with two decimals.
 */
import {
  addDecimal,
  applyPercent,
  compareDecimal,
  DecimalFormatError,
  fromScaled,
  isDecimal,
  normalizeDecimalInput,
  subtractDecimal,
  toScaled,
} from './decimal';

test.each([
  ['1,5', 150000000n],
  [' \u00A0+007.25\n', 725000000n],
  ['0.123456789', 12345678n],
  ['-0.000000009', 0n],
])('reads "%s"', (text, scaled) => {
  expect(toScaled(text)).toBe(scaled);
});

test.each(['1.', '.5', '1.2.3', '1 000', '1e5', '1.234,50', '-', ''])('refuses "%s"', (text) => {
  expect(isDecimal(text)).toBe(false);
  // Given an error object, `toThrow` compares the message, so the error has to name the refused
  // text.
  expect(() => toScaled(text)).toThrow(new DecimalFormatError(text));
});

// With two places a step is 1000000: 4999999 plus half a step is 5499999, which divides to 5,
// while 400000 gives 0 and so loses its minus sign.
test.each([
  [-4999999n, 2, '-0.05'],
  [-400000n, 2, '0.00'],
  [-500000n, 2, '-0.01'],
  [150000000n, 0, '2'],
  [150000000n, 3, '1.500'],
  [-1n, 8, '-0.00000001'],
])('writes %s with %s decimals', (scaled, places, text) => {
  expect(fromScaled(scaled, places)).toBe(text);
});

test('calculates exactly', () => {
  expect(addDecimal('0.1', '0.2')).toBe('0.30');
  expect(addDecimal('99999999999999999999.99', '0.01')).toBe('100000000000000000000.00');
  expect(subtractDecimal('1', '1.005')).toBe('-0.01');
  expect(applyPercent('99.99', '10', 'decrease')).toBe('89.99');
  // Exactly 0.075 before rounding, a half that goes up.
  expect(applyPercent('0.05', '50', 'increase')).toBe('0.08');
  expect(applyPercent('100', '150', 'decrease')).toBe('-50.00');
  expect([compareDecimal('2', '10'), compareDecimal('-0', '0'), compareDecimal('3', '2,9')]).toEqual([
    -1, 0, 1,
  ]);
});

test('typed input loses its spaces and gets a point', () => {
  expect(normalizeDecimalInput(' 1 234,50 ')).toBe('1234.50');
  expect(normalizeDecimalInput('1,2,3')).toBe('1.2,3');
});
