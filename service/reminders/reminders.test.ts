/*
 * Checks how repeating reminders move on: first nextTurn by itself at a fixed time, then snoozing
 * and finishing through the routes.
 */
import type { ReminderRepeat } from '@/domain';
import { createService } from '../service';
import { withTime } from '../store';
import { client } from '../testing';
import { nextTurn } from './reminders';

test.each<[ReminderRepeat, string, string | null]>([
  ['NONE', '2027-03-01T06:00:00.000Z', null],
  ['DAILY', '2027-03-09T06:00:00.000Z', '2027-03-11T06:00:00.000Z'],
  ['WEEKLY', '2027-03-20T06:00:00.000Z', '2027-03-27T06:00:00.000Z'],
  ['MONTHLY', '2027-01-31T06:00:00.000Z', '2027-03-31T06:00:00.000Z'],
  ['YEARLY', '2024-02-29T06:00:00.000Z', '2028-02-29T06:00:00.000Z'],
])('a reminder with the repeat %s of %s is due again at %s', (repeat, remindAt, next) => {
  // At midday on 10 March the daily turn of 06:00 that day has passed, so the 11th is next. The
  // weekly one is not due until the 20th, yet its next turn is the 27th, not the 20th again.
  const midday = new Date('2027-03-10T12:00:00Z');
  expect(withTime(midday, () => nextTurn({ repeat, remindAt }))).toBe(next);
});

test('a snoozed reminder is due an hour later than it was, and its next turn keeps the day', async () => {
  const ask = await client(createService());
  const remindAt = '2040-01-31T20:30:00.000Z';
  const { data } = await ask<{ id: string }>('POST', 'reminders', {
    title: 'Kira',
    remindAt,
    repeat: 'MONTHLY',
  });
  const act = (step: string, body: object) => ask('POST', `reminders/${data.id}/${step}`, body);
  expect(await act('snooze', { minutes: 60 })).toMatchObject({
    data: { remindAt: '2040-01-31T21:30:00.000Z' },
  });
  // The extra hour of the snooze is gone again, and the short February does not pull the March
  // turn to the 29th.
  for (const next of ['2040-02-29', '2040-03-31']) {
    expect(await act('done', { done: true })).toMatchObject({ data: { remindAt: `${next}T20:30:00.000Z` } });
  }
});
