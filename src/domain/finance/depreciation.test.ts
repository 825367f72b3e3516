/*
 * Checks yearly schedules and the amount written off by a given date, with figures that can be
 * worked out by hand. The cases start from one asset of 10,000 over five years, 2000 a year, and
 * name only what differs.
 */
import {
  accumulatedDepreciationAsOf,
  buildDepreciationSchedule,
  type DepreciationInput,
} from './depreciation';

const schedule = (changes: Partial<DepreciationInput> = {}) =>
  buildDepreciationSchedule({
    cost: 10_000,
    salvageValue: 0,
    usefulLifeYears: 5,
    method: 'STRAIGHT_LINE',
    acquisitionDate: '2024-03-15',
    prorateFirstYear: false,
    ...changes,
  });

const amounts = (changes?: Partial<DepreciationInput>) => schedule(changes).map((row) => row.depreciation);

// March leaves 13 - 3 = 10 months, so the missing two make a sixth row.
test('a first year that counts from the acquisition month leaves a short last one', () => {
  const rows = schedule({ prorateFirstYear: true, salvageValue: 1000 });
  expect(rows.map(({ year, months }) => [year, months])).toEqual([
    [2024, 10],
    [2025, 12],
    [2026, 12],
    [2027, 12],
    [2028, 12],
    [2029, 2],
  ]);
  // 9000 / 5 × 10 / 12 = 1500.
  expect(rows[0]).toMatchObject({ opening: 10_000, depreciation: 1500, accumulated: 1500, closing: 8500 });
  // The last row takes what remains, 9000 - 1500 - 4 × 1800 = 300, and so ends exactly at the
  // salvage value.
  expect(rows[5]).toMatchObject({ opening: 1300, depreciation: 300, accumulated: 9000, closing: 1000 });
  expect(amounts({ prorateFirstYear: true })).toEqual([1666.67, 2000, 2000, 2000, 2000, 333.33]);
});

test('a declining balance turns to even amounts once they are larger', () => {
  // At 40 percent the fourth year would give 864 of 2160; half of the rest, 1080, is more.
  expect(amounts({ method: 'DECLINING_BALANCE' })).toEqual([4000, 2400, 1440, 1080, 1080]);
  // Two thirds is capped at one half.
  expect(amounts({ method: 'DECLINING_BALANCE', usefulLifeYears: 3 })).toEqual([5000, 2500, 2500]);
});

// January counts twelve months, so no extra row follows.
test.each<[string, Partial<DepreciationInput>, number]>([
  ['life of one year', { usefulLifeYears: 1 }, 1],
  ['acquisition in January', { acquisitionDate: '2024-01-31', prorateFirstYear: true }, 5],
  ['salvage value as high as the cost', { salvageValue: 10_000 }, 0],
  ['disposal in the year of acquisition', { disposalDate: '2024-12-31' }, 0],
  ['disposal in the third year', { disposalDate: '2026-01-01' }, 2],
])('%s', (_, changes, rows) => {
  expect(schedule(changes)).toHaveLength(rows);
});

// The last month of 2029 adds half of 333.33 to 9666.67.
test.each([
  ['2023-12-31', 0],
  ['2024-02-29', 0],
  ['2024-03-31', 166.67],
  ['2024-12-31', 1666.67],
  ['2025-06-30', 2666.67],
  ['2029-01-31', 9833.34],
  ['2030-01-31', 10_000],
])('by %s it has written off %d', (date, amount) => {
  expect(accumulatedDepreciationAsOf(schedule({ prorateFirstYear: true }), date)).toBe(amount);
});
