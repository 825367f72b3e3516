/*
 * Checks that a quantity is taken from rows in their order, each emptied before the next is
 * touched.
 */
import { allocateFifo } from './consignments';

/**
 * The 1e-10 counts as used up: 7 units come from 2 and 5 alone, and 8 give null.
 */
const rows = [2, 0, 1e-10, 5].map((remaining) => ({ remaining }));

test.each([
  [
    3.5,
    [
      [0, 2],
      [3, 1.5],
    ],
  ],
  [
    7,
    [
      [0, 2],
      [3, 5],
    ],
  ],
  [8, null],
  [0, []],
])('%d units are taken from the oldest rows', (quantity, expected) => {
  const pieces = allocateFifo(rows, quantity);
  expect(pieces?.map((piece) => [rows.indexOf(piece.row), piece.quantity]) ?? null).toEqual(expected);
});

test('fractions leave no noise behind', () => {
  // In floating point 0.1 + 0.2 is slightly more than 0.3, yet the rows must still suffice.
  const tenths = [0.1, 0.2].map((remaining) => ({ remaining }));
  expect(allocateFifo(tenths, 0.1 + 0.2)?.map((piece) => piece.quantity)).toEqual([0.1, 0.2]);
});
