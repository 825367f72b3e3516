/*
 * Checks `budgetVariance` for its sign, its rounding and its null result.
 */
import { budgetVariance } from './budgets';

// Halves go upwards on both sides of zero: 17 against 16 is 6.25 percent and gives 6.3, 15 against
// 16 is -6.25 and gives -6.2.
test.each([
  [16, 17, 6.3],
  [16, 15, -6.2],
  [300, 100, -66.7],
  [100, 100, 0],
  [1000, 999.9, 0],
  [0, 100, null],
  [-100, 100, null],
])('a plan of %d against %d', (planned, actual, variance) => {
  expect(budgetVariance(planned, actual)).toBe(variance);
});
