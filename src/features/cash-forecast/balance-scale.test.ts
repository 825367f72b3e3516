/*
 * Checks the scale of the balance chart at a width of 360: the ticks, the edges of the plot and
 * the day under a finger.
 */
import { balanceScale } from './balance-scale';

// For 100 and 50 the span is 100, so the top is 108; the bottom equals zero and its tick is
// dropped.
test.each([
  ['nothing but zeros', [0, 0], [0.08, 0]],
  ['balances above zero', [100, 50], [108, 0]],
  ['balances on both sides', [100, -100], [116, 0, -116]],
  ['balances below zero', [-100, -50], [8, 0, -108]],
])('the scale of %s holds zero', (_, balances, ticks) => {
  const scale = balanceScale(balances, 360);
  expect(scale.ticks.map((tick) => Number(tick.toFixed(2)))).toEqual(ticks);
  expect([scale.x(0), scale.x(1)]).toEqual([52, 352]);
  expect(scale.y(Math.max(...ticks))).toBe(14);
  expect(scale.y(Math.min(...ticks))).toBeCloseTo(178, 6);
});

test('a finger beside the plot selects its first or last day', () => {
  const { indexAt } = balanceScale([1, 2, 3, 4], 360);
  expect([0, 149, 360].map(indexAt)).toEqual([0, 1, 3]);
});
