/*
 * Pins the run day for a start on a Monday, a zone offset that falls back into Sunday in UTC, and
 * a year's end.
 */
import { nextBackupRun } from './backups';

test.each([
  ['WEEKLY', '2026-03-02T10:00:00Z', '2026-03-09'],
  ['WEEKLY', '2026-03-01T23:59:00Z', '2026-03-02'],
  ['WEEKLY', '2026-03-02T01:00:00+03:00', '2026-03-02'],
  ['MONTHLY', '2026-03-01T00:00:00Z', '2026-04-01'],
  ['MONTHLY', '2026-12-31T12:00:00Z', '2027-01-01'],
])('the %s backup after %s', (frequency, now, day) => {
  expect(nextBackupRun(frequency, new Date(now)).toISOString()).toBe(`${day}T00:00:00.000Z`);
});
