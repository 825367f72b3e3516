/*
 * Compares whole path strings, so a change in rounding, direction, starting angle or arc flags
 * shows up here.
 */
import { slicePaths } from './slice-path';

test('slices follow one another clockwise from the top', () => {
  expect(slicePaths([0.75, 0.25], false)).toEqual([
    'M100 100 L100 8 A92 92 0 1 1 8 100 Z',
    'M100 100 L8 100 A92 92 0 0 1 100 8 Z',
  ]);
  expect(slicePaths([0.25], true)).toEqual(['M100 8 A92 92 0 0 1 192 100 L152 100 A52 52 0 0 0 100 48 Z']);
});
