/*
 * Checks the first dates of a report at the turn of a day in Türkiye, and the bounds between the
 * turnover classes.
 */
import { defaultReportRange, type ReportDefaultRange, turnoverClass } from './business-reports';

// Türkiye is three hours ahead of UTC, so 20:59:59Z is still 31 March there and 21:00:00Z is
// already 1 April.
test.each<[ReportDefaultRange, string, string, string]>([
  ['month', '2024-03-31T20:59:59Z', '2024-03-01', '2024-03-31'],
  ['month', '2024-03-31T21:00:00Z', '2024-04-01', '2024-04-01'],
  ['year', '2023-12-31T21:00:00Z', '2024-01-01', '2024-01-01'],
  ['today', '2024-06-10T22:00:00Z', '2024-06-11', '2024-06-11'],
])('a report over the %s at %s', (range, now, dateFrom, dateTo) => {
  expect(defaultReportRange(range, new Date(now))).toEqual({ dateFrom, dateTo });
});

// Both bounds belong to the faster class, and a quantity of zero outweighs even a ratio of 10.
test.each([
  [6, 1, 'FAST'],
  [5.99, 1, 'NORMAL'],
  [2, 1, 'NORMAL'],
  [1.99, 1, 'SLOW'],
  [0, 1, 'SLOW'],
  [null, 1, 'DEAD'],
  [10, 0, 'DEAD'],
])('a turnover of %p with a quantity of %d is %s', (ratio, quantity, expected) => {
  expect(turnoverClass(ratio, quantity)).toBe(expected);
});
