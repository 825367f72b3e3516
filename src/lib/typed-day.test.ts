/*
 * Follows a typed day from the keys to its meaning: `formatTypedDay` shapes the text,
 * `readTypedDay` reads what is shown, and `completeTypedDay` fills up a short form when the field
 * is left.
 */
import { completeTypedDay, formatTypedDay, readTypedDay } from './typed-day';

/** Types one key after another, as the field shows them. */
const typeKeys = (keys: string) => [...keys].reduce((text, key) => formatTypedDay(text + key), '');

test.each([
  ['20260305', '2026-03-05', '2026-03-05'],
  ['2026-3-5', '2026-03-5', null],
  ['05032026', '05.03.2026', '2026-03-05'],
  ['20032026', '20.03.2026', '2026-03-20'],
  ['5.3.2026', '05.03.2026', '2026-03-05'],
  ['20.3.2026', '20.03.2026', '2026-03-20'],
  ['31.02.2026', '31.02.2026', null],
  ['202603', '2026-03', null],
])('the keys %s show %s and mean %s', (keys, shown, day) => {
  expect(typeKeys(keys)).toBe(shown);
  // Text that arrives in one piece has to end up the same as text typed key by key.
  expect(formatTypedDay(keys)).toBe(shown);
  expect(readTypedDay(shown)).toBe(day);
});

// Where no day can be read, the text comes back unchanged: "05.03.20" may still be the start of a
// longer year.
test.each([
  ['2026-03-5', true, '2026-03-05'],
  ['05.03.26', true, '2026-03-05'],
  ['05.03.20', true, '05.03.20'],
  ['05.03.85', true, '05.03.85'],
  ['05.03', true, '05.03'],
  ['2026-03-5', false, '2026-03-5'],
  ['05.03.26', false, '05.03.26'],
  ['5.3.2026', false, '2026-03-05'],
])('whoever leaves the field at %s, with signs of their own: %s, means %s', (text, isSigned, day) => {
  expect(completeTypedDay(text, isSigned)).toBe(day);
});
