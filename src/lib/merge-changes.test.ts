/*
 * Merges two edited copies of one starting value and checks both the result and the names of the
 * clashing fields. The table writes lists of keyed lines as short texts, which `linesOf` and
 * `textOf` convert in either direction, so that order, additions and deletions show in one string.
 * The other tests pass records with several fields or with richer lines.
 */
import { mergeChanges } from './merge-changes';

/** "a1 b1" are two lines, a and b, each with what it holds. */
const linesOf = (text: string) =>
  text
    .split(' ')
    .filter(Boolean)
    .map((line) => ({ key: line.charAt(0), value: line.slice(1) }));
const textOf = (lines: ReturnType<typeof linesOf>) => lines.map(({ key, value }) => key + value).join(' ');

// Order comes from one's own list only if one has moved lines. With "c1 a1 b1" against "a1 x1 b1
// c1", x follows a in the other list and so is put behind a: "c1 a1 x1 b1".
test.each([
  ['different lines changed', 'a1 b1 c1', 'a2 b1 c1', 'a1 b2 c1', 'a2 b2 c1', false],
  ['the same change', 'a1 b1', 'a2 b1', 'a2 b1', 'a2 b1', false],
  ['the same line changed', 'a1 b1', 'a2 b1', 'a3 b2', 'a2 b2', true],
  ['one line deleted, another changed', 'a1 b1 c1', 'b1 c1', 'a1 b2 c1', 'b2 c1', false],
  ['a changed line deleted', 'a1 b1', 'a2 b1', 'b1', 'a2 b1', true],
  ['a deleted line changed', 'a1 b1', 'b1', 'a2 b1', 'b1', true],
  ['lines added in different places', 'a1 b1', 'a1 x1 b1', 'a1 b1 y1', 'a1 x1 b1 y1', false],
  ['lines moved, and one added', 'a1 b1 c1', 'c1 a1 b1', 'a1 x1 b1 c1', 'c1 a1 x1 b1', false],
  ['lines moved by others, and one added', 'a1 b1 c1', 'a1 b1 x1 c1', 'c1 a1 b1', 'c1 a1 b1 x1', false],
])('%s', (_, before, mine, theirs, both, isClash) => {
  const [first, second, third] = [before, mine, theirs].map((text) => ({ name: 'x', lines: linesOf(text) }));
  if (!first || !second || !third) throw new Error();
  const { merged, clashes } = mergeChanges(first, second, third);
  expect(textOf(merged.lines)).toBe(both);
  // A clash is reported by the name of the field, not by the key of the line.
  expect(clashes).toEqual(isClash ? ['lines'] : []);
});

test('plain values in a list are told apart by themselves; other fields clash as a whole', () => {
  const before = { tags: ['a', 'b'], days: [1], name: 'Masa', note: '' };
  const mine = { ...before, tags: ['b', 'c'], name: 'Meşe masa' };
  const theirs = { ...before, tags: ['a', 'b', 'd'], name: 'Ceviz masa', note: 'Yeni' };
  // In `tags`, "a" goes because only `mine` dropped it, and "d" comes from `theirs`. "c" is placed
  // behind "b", which it follows in `mine`.
  expect(mergeChanges(before, mine, theirs)).toEqual({
    merged: { tags: ['b', 'c', 'd'], days: [1], name: 'Meşe masa', note: 'Yeni' },
    clashes: ['name'],
  });
});

test('of a line that both have changed, the other one’s changes stay where one has none of one’s own', () => {
  const before = { lines: [{ key: 'a', quantity: '1', note: '' }] };
  const mine = { lines: [{ key: 'a', quantity: '2', note: '' }] };
  const theirs = { lines: [{ key: 'a', quantity: '3', note: 'Acele' }] };
  // The line starts from `theirs` and takes over just the quantity, the one field that `mine`
  // changed, so "Acele" survives although the line clashes.
  expect(mergeChanges(before, mine, theirs)).toEqual({
    merged: { lines: [{ key: 'a', quantity: '2', note: 'Acele' }] },
    clashes: ['lines'],
  });
});
