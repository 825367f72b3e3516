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
  expect(formatTypedDay(keys)).toBe(shown);
  expect(readTypedDay(shown)).toBe(day);
});

test.each([
  ['2026-03-5', '2026-03-05'],
  ['05.03.26', '2026-03-05'],
  ['05.03', '05.03'],
])('whoever leaves the field at %s means %s', (text, day) => {
  expect(completeTypedDay(text)).toBe(day);
});
