/*
 * Checks that 118 at 18 percent holds 18, and that a zero rate or a negative amount gives 0.
 */
import { taxFromGross } from './tax-from-gross';

test('the tax in an amount', () => {
  expect([taxFromGross(118, 18), taxFromGross(100, 0), taxFromGross(-118, 18)]).toEqual([18, 0, 0]);
});
