/*
 * Checks the helpers that clean stored preferences and keep short lists of ids. Stored data is
 * passed in as unknown values: unusable parts are dropped and the usable rest is kept, without an
 * error being thrown. The list helpers put the newest id first and cut at a limit.
 */
import {
  HOME_SHORTCUTS,
  pushRecent,
  sanitizeHomeShortcuts,
  sanitizeIdLists,
  sanitizeWorkDefaults,
  toggleInList,
} from './work-preferences';

/**
 * Both have the form of an id, unlike the 'x' used below, so they serve as company keys and as
 * stored values.
 */
const company = '11111111-1111-1111-1111-111111111111';
const record = '22222222-2222-2222-2222-222222222222';

test('stored shortcuts keep known keys once, at most twelve', () => {
  // A value that is no list gives undefined, while an empty list stays empty, so a caller can tell
  // the two apart.
  expect(sanitizeHomeShortcuts('collection')).toBeUndefined();
  expect(sanitizeHomeShortcuts([])).toEqual([]);
  // The unknown 'other', the number 7 and the second 'payment' are dropped; the rest keeps its
  // stored order.
  expect(sanitizeHomeShortcuts(['payment', 'other', 7, 'expense', 'payment'])).toEqual([
    'payment',
    'expense',
  ]);
  const keys = HOME_SHORTCUTS.map(({ key }) => key);
  expect(sanitizeHomeShortcuts(keys)).toEqual(keys.slice(0, 12));
});

test('the newest id stands first and the oldest drops out', () => {
  expect(pushRecent(undefined, 'a')).toEqual(['a']);
  // An id already in the list moves to the front instead of standing there twice.
  expect(pushRecent(['a', 'b', 'c'], 'c')).toEqual(['c', 'a', 'b']);
  // With a limit of 3, adding 'd' makes four, so 'c' at the end drops out.
  expect(pushRecent(['a', 'b', 'c'], 'd', 3)).toEqual(['d', 'a', 'b']);
  expect(toggleInList(['a', 'b', 'c'], 'd', 3)).toEqual(['d', 'a', 'b']);
  // Toggling an id that is present removes each occurrence. The limit of 1 does not cut the two
  // that remain, as it applies when an id is added.
  expect(toggleInList(['a', 'b', 'a', 'c'], 'a', 1)).toEqual(['b', 'c']);
});

test('stored lists keep ids under company ids', () => {
  expect(sanitizeIdLists([company])).toEqual({});
  // The repeated record and the 'x' leave the list. The second key is a valid id but holds no
  // list, and the last key is no id, so both entries go.
  expect(sanitizeIdLists({ [company]: [record, 'x', record], [record]: {}, x: [record] })).toEqual({
    [company]: [record],
  });
});

test('stored work defaults keep usable values only', () => {
  // Stores one entry under the company and reads back what is left of it.
  const cleaned = (entry: unknown) => sanitizeWorkDefaults({ [company]: entry })[company];
  const whole = { warehouseId: record, cashAccountId: record, paymentDays: 30, priceLevel: 2 };
  expect(cleaned({ ...whole, other: 1 })).toEqual(whole);
  // Payment days must be a whole number, not negative and below 366. The text '30' is refused and
  // not converted. A bad field is dropped alone, so the entry itself stays as an empty object.
  for (const paymentDays of [30.5, -1, 366, '30']) expect(cleaned({ paymentDays })).toEqual({});
  for (const priceLevel of ['2', 4]) expect(cleaned({ priceLevel })).toEqual({});
  // An entry that is no object leaves nothing under the company, unlike an object whose fields are
  // all unusable.
  expect(cleaned(null)).toBeUndefined();
});
