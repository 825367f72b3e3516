/*
 * Checks that the latest day's rate is picked from an unsorted list, read forwards and backwards.
 */
import { lastRate } from './use-day-rate';

test('the rate of the last day is found in whichever order they come', () => {
  const rates = ['2027-01-11', '2027-02-09', '2027-02-08'].map((rateDate) => ({ rateDate }));
  for (const told of [rates, rates.toReversed()]) expect(lastRate(told)?.rateDate).toBe('2027-02-09');
});
