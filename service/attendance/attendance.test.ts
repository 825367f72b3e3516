/*
 * Checks the list of working days over spans that hold weekends, religious feasts and a fixed
 * national holiday.
 */
import { workingDays } from './attendance';

test.each([
  ['2026-05-25', '2026-05-29', ['2026-05-25', '2026-05-26']],
  ['2027-03-05', '2027-03-12', ['2027-03-05', '2027-03-08', '2027-03-12']],
  ['2027-04-22', '2027-04-26', ['2027-04-22', '2027-04-26']],
])('weekends, feasts and public holidays are no working days: %s to %s', (from, to, days) => {
  expect(workingDays(from, to)).toEqual(days);
});
