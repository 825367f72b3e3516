import type { ReminderRepeat } from '@/domain';
import { withTime } from '../store';
import { nextTurn } from './reminders';

test.each<[ReminderRepeat, string, string | null]>([
  ['NONE', '2027-03-01T06:00:00.000Z', null],
  ['DAILY', '2027-03-09T06:00:00.000Z', '2027-03-11T06:00:00.000Z'],
  ['WEEKLY', '2027-03-20T06:00:00.000Z', '2027-03-27T06:00:00.000Z'],
  ['MONTHLY', '2027-01-31T06:00:00.000Z', '2027-03-31T06:00:00.000Z'],
  ['YEARLY', '2024-02-29T06:00:00.000Z', '2028-02-29T06:00:00.000Z'],
])('a reminder with the repeat %s of %s is due again at %s', (repeat, remindAt, next) => {
  const midday = new Date('2027-03-10T12:00:00Z');
  expect(withTime(midday, () => nextTurn({ repeat, remindAt }))).toBe(next);
});
