import { exchangeDifference } from './exchange-differences';

test.each([
  [1000, 30, 33, 100],
  [-1000, 30, 33, -100],
  // Half cents go up, on both sides of zero.
  [1, 8, 9, 0.13],
  [1, 8, 7, -0.12],
  [1000, 0, 33, 0],
  [1000, 30, -1, 0],
  [1000, Number.NaN, 33, 0],
])('%d lira, from a rate of %d to %d, differ by %d', (amount, oldRate, newRate, difference) => {
  expect(exchangeDifference(amount, oldRate, newRate)).toBe(difference);
});
