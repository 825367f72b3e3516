/*
 * Checks how typed text becomes a plain decimal string or null, and how a stored number is shown
 * with a decimal comma; isAmount changes the outcome in both directions.
 */
import { readTypedNumber, toTypedNumber } from './typed-number';

test.each([
  ['1.234,50', '1234.50'],
  ['1234,5', '1234.5'],
  ['12.5', '12.5'],
  ['1.234.567', '1234567'],
  [' 1 234\u00A0567,8', '1234567.8'],
  [',5', '0.5'],
  ['12,', '12'],
  ['', null],
  [',', null],
  ['12.34,5', null],
  ['1.23.456', null],
  ['1,2,3', null],
  ['1,234.50', null],
  ['1e3', null],
  ['-5', null],
])('"%s" is read as %s', (typed, number) => {
  expect(readTypedNumber(typed)).toBe(number);
});

// The point in "1.250" groups thousands here, but "0.125" stays a decimal, as such a group can't
// start with zero.
test.each([
  ['1.250', '1250'],
  ['0.125', '0.125'],
  ['12.5', '12.5'],
  ['12.3456', '12.3456'],
  ['1.2345,50', '12345.50'],
  ['1.250.000', '1250000'],
  ['12.5a', null],
])('as an amount, "%s" is read as %s', (typed, number) => {
  expect(readTypedNumber(typed, { isAmount: true })).toBe(number);
});

test('a minus counts only where the field takes one', () => {
  // One minus is taken off before the digits are read, so "--5" fails on its second and "-" leaves
  // nothing.
  const typed = ['-1.234,5', '-', '--5', '5'];
  expect(typed.map((text) => readTypedNumber(text, { signed: true }))).toEqual(['-1234.5', null, null, '5']);
});

// Zeros fill the fraction up to two digits, but longer ones like "12.3456" stay whole.
test.each([
  ['1234567.5', '1.234.567,50'],
  ['-1250', '-1.250,00'],
  ['12.3456', '12,3456'],
  ['', ''],
])('the stored amount %s is shown as "%s"', (stored, shown) => {
  expect(toTypedNumber(stored, { isAmount: true })).toBe(shown);
});

test.each([
  ['1234.50', '1234,5'],
  ['1500.0000', '1500'],
  ['1500', '1500'],
  [0.25, '0,25'],
  [null, ''],
])('the stored %s is shown as "%s"', (stored, shown) => {
  expect(toTypedNumber(stored)).toBe(shown);
});
