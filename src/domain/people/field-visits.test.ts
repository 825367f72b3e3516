/*
 * Pins the two rules for a visit's times: a reported moment is held between the present and a week
 * before it, and a planned time is empty or a full two-digit hour and minute.
 */
import { clampOccurredAt, fieldVisitRequestSchema } from './field-visits';

const now = new Date('2026-03-15T12:00:00Z');

// The row with an offset is 12:00 UTC three days back, so it stays. The last is ten days back and
// is moved up to the limit of seven.
test.each([
  [undefined, now],
  ['', now],
  ['dün', now],
  ['2026-03-15T13:00:00Z', now],
  ['2026-03-12T15:00:00+03:00', new Date('2026-03-12T12:00:00Z')],
  ['2026-03-05T12:00:00Z', new Date('2026-03-08T12:00:00Z')],
])('a visit reported at %s', (reported, recorded) => {
  expect(clampOccurredAt(reported, now)).toEqual(recorded);
});

test.each([
  ['09:30', []],
  ['', []],
  ['9:30', ['Saat SS:DD biçiminde olmalı.']],
  ['24:00', ['Saat SS:DD biçiminde olmalı.']],
])('a visit planned at "%s"', (plannedTime, messages) => {
  const visit = { currentAccountId: 'a3bb189e-8bf9-4888-9912-ace4e6543002', plannedDate: '2026-03-15' };
  const result = fieldVisitRequestSchema.safeParse({ ...visit, plannedTime });
  expect(result.error?.issues.map((issue) => issue.message) ?? []).toEqual(messages);
});
