/*
 * Checks the arithmetic behind charts with an axis: how wide a drawing gets, which labels are
 * written, where values land and how stacks pile up. The expected numbers follow from the
 * constants in cartesian-scale.ts, so changing a margin or slot there moves them.
 */
import type { ChartData } from '@/domain';
import { cartesianScale, labelStep, stackPieces } from './cartesian-scale';

const chart = (count: number, ...series: number[][]): ChartData => ({
  labels: Array.from({ length: count }, (_, index) => `${index + 1}`),
  series: series.map((values, index) => ({ key: `${index}`, label: `${index}`, kind: 'number', values })),
  grouped: 0,
});

// Three bar series want 14 + 10 * 3 = 44 for each label: 30 * 44 + 54 of margins = 1374.
test.each([
  ['bar', chart(30, [], [], []), 1374],
  ['stacked', chart(30, [], [], []), 774],
  ['line', chart(30, [], [], []), 594],
  ['line', chart(5, []), 360],
] as const)(
  'a %s chart grows when its labels need more than the 360 points there are',
  (view, data, width) => {
    expect(cartesianScale(view, data, 360).width).toBe(width);
  },
);

// They want 12 * 24 + 54 = 342, but 80% of that, 273.6, fits into 296.
test('twelve months stand whole on a phone', () => {
  expect(cartesianScale('bar', chart(12, []), 296).width).toBe(296);
});

test('labels are written as far as there is room', () => {
  // A width of 200 holds three labels of 54, so twelve get every fourth; 20 holds none, which
  // counts as one.
  expect([labelStep(12, 200), labelStep(3, 200), labelStep(3, 20)]).toEqual([4, 1, 3]);
});

// In the stacked row 5 + 3 and -3 - 5 reach 8 and -8, so zero lies midway, at 94.
test.each([
  ['positive values stand on the bottom', 'bar', chart(2, [4, 8]), { 8: 12, 4: 94, 0: 176 }],
  ['negative values hang from the top', 'line', chart(2, [-4, -8]), { 0: 12, '-8': 176 }],
  ['stacks count with their sums', 'stacked', chart(1, [5], [-3], [3], [-5]), { 8: 12, 0: 94, '-8': 176 }],
  ['nothing but zeros lies on the bottom', 'area', chart(2, [0, 0]), { 0: 176 }],
] as const)('%s', (_, view, data, expected) => {
  const scale = cartesianScale(view, data, 360);
  const heights = Object.keys(expected).map((value) => [value, scale.y(Number(value))]);
  expect(Object.fromEntries(heights)).toEqual(expected);
});

test('a stack grows from zero in both directions', () => {
  // The empty series counts as 0 and leaves a piece without height at 7.
  expect(stackPieces(chart(1, [5], [-3], [2], []), 0)).toEqual([
    { from: 0, to: 5 },
    { from: 0, to: -3 },
    { from: 5, to: 7 },
    { from: 7, to: 7 },
  ]);
});
