/*
 * Checks that a missing number of days becomes 30, that text becomes a number, and that 45 gives
 * exactly one message.
 */
import { cashForecastQuerySchema } from './cash-forecast';

test('a forecast looks 30, 60 or 90 days ahead', () => {
  expect(cashForecastQuerySchema.parse({})).toEqual({ days: 30 });
  expect(cashForecastQuerySchema.parse({ days: '60' })).toEqual({ days: 60 });
  const issues = cashForecastQuerySchema.safeParse({ days: 45 }).error?.issues;
  expect(issues?.map((issue) => issue.message)).toEqual(['Gün 30, 60 veya 90 olmalıdır.']);
});
