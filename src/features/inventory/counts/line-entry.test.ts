/*
 * Checks the rules for one line of a count without a screen or a service: merging an entry with a
 * newer read, noticing moved stock, adding two counts, and keeping serial numbers in the note.
 * Entries are plain objects, and age is set through timestamps relative to now.
 */
import {
  addOne,
  afterRead,
  besideStock,
  hasSerial,
  type LineEntry,
  movedFrom,
  sumOf,
  withoutSerial,
  withSerial,
} from './line-entry';

const counted = (quantity: string, note = '') => ({ quantity, note });

// Each row gives the entry, what the service has now, and the part of the result that matters;
// null means nothing is left to save or watch. Take the 5 that was saved over an empty line and
// now reads 7: the 7 is unknown here, so the stored quantity goes back to empty and the 7 waits as
// theirs.
test.each<[string, LineEntry, ReturnType<typeof counted>, Partial<LineEntry> | null]>([
  [
    'a count that the service has by now is settled',
    { ...counted('5'), stored: counted(''), sent: counted('5') },
    counted('5'),
    null,
  ],
  [
    'the same quantity may stand in two rooms',
    { ...counted('5'), stored: counted('') },
    counted('5', 'Raf 2'),
    { ...counted('5', 'Raf 2'), theirs: counted('5', 'Raf 2') },
  ],
  [
    'one piece with its serial number stands in one place',
    { ...counted('1', 'Seri A'), stored: counted('') },
    counted('1', 'Seri A'),
    null,
  ],
  [
    "one that was sent without an answer is no colleague's",
    { ...counted('6'), stored: counted(''), sent: counted('5') },
    counted('5'),
    { ...counted('6'), stored: counted('5') },
  ],
  [
    'what somebody else has saved over at the same moment waits for a decision, beside all that was counted here',
    { ...counted('5'), stored: counted('5'), saved: { at: Date.now(), over: { quantity: '' } } },
    counted('7'),
    { ...counted('5'), stored: counted(''), theirs: counted('7') },
  ],
  [
    'a save that holds is watched, as somebody may be about to save over it',
    { ...counted('1.50'), stored: counted('1.50'), saved: { at: Date.now(), over: { quantity: '' } } },
    counted('1.5', 'Raf 2'),
    { ...counted('1.5', 'Raf 2'), saved: { at: expect.any(Number), over: { quantity: '1.5' } } },
  ],
  [
    'after a minute whoever changes it knows of it',
    { ...counted('5'), stored: counted('5'), saved: { at: 0, over: { quantity: '' } } },
    counted('5'),
    null,
  ],
  [
    'what the user left alone follows the service',
    { ...counted('', 'Kırık'), stored: counted('') },
    counted('4'),
    counted('4', 'Kırık'),
  ],
  [
    'what a colleague has counted as well waits for a decision, however often it is read',
    { ...counted('5'), stored: counted('3'), theirs: counted('4') },
    counted('4'),
    { ...counted('5'), theirs: counted('4') },
  ],
])('%s', (_, entry, now, merged) => {
  const read = afterRead(entry, now);
  if (merged) expect(read).toMatchObject(merged);
  else expect(read).toBeNull();
});

// The books went from 10 to 7. After one second the entry takes over the 7 and nothing is asked.
// After an hour, past the limit of one minute, it keeps the 10, which differs from 7 and is
// reported.
test.each([
  ['at once', 1000, null],
  ['after an hour', 3_600_000, '10'],
])('a count that is sent %s beside moved stock', (_, age, asksAbout) => {
  const line = { id: '', productVariantId: '', systemQuantity: '7' };
  const entry = { ...counted('10'), stored: counted(''), seen: { at: Date.now() - age, stock: '10' } };
  expect(movedFrom(besideStock(entry, line.systemQuantity), line)).toBe(asksAbout);
});

test('two counts of a line add up to what each has found', () => {
  const theirs = counted('3', 'Seri A, B, C');
  // Serial C is in both notes, so it counts once: 3 + 2 - 1 = 4.
  expect(sumOf({ ...counted('2', 'Raf 1 · Seri C, D'), stored: counted(''), theirs })).toEqual(
    counted('4', 'Raf 1 · Seri A, B, C, D'),
  );
  // Only what was added since the stored 5 counts, so 7 + 1 = 8. The 4 below lies under the stored
  // 5 and adds nothing.
  expect(sumOf({ ...counted('6'), stored: counted('5'), theirs: counted('7') })).toEqual(counted('8'));
  expect(sumOf({ ...counted('4'), stored: counted('5'), theirs: counted('7') })).toBeNull();
});

test('scans add up exactly, and serial numbers come and go in the note', () => {
  // Decimals keep their places, and twenty nines are more than a number could hold exactly.
  expect(['', '7', '2.50', '99999999999999999999'].map(addOne)).toEqual([
    '1',
    '8',
    '3.50',
    '100000000000000000000',
  ]);
  const note = withSerial(withSerial('Raf 3', 'A-1'), 'A-12');
  expect(note).toBe('Raf 3 · Seri A-1, A-12');
  // Serial numbers are compared whole, so a piece of one isn't found.
  expect([hasSerial(note, 'A-1'), hasSerial(note, '-1')]).toEqual([true, false]);
  expect(withoutSerial(note, 'A-1')).toBe('Raf 3 · Seri A-12');
  expect(withoutSerial('Raf 3 · Seri A-1', 'A-1')).toBe('Raf 3');
  // The serial number would make the note 509 characters long, over the limit, so the note comes
  // back unchanged.
  expect(withSerial('x'.repeat(498), 'A-1')).toHaveLength(498);
});
