/*
 * Checks the wording of a schedule, the calculation of its next run, the days a run covers and the
 * two request schemas. The instants are written in UTC while the expected days and hours follow
 * Turkish time, three hours ahead, so several rows sit just beside a Turkish midnight or the hour
 * of the run. The cases share no changing state and can run in any order.
 */
import {
  describeReportSchedule,
  nextReportRun,
  type ReportRangeMode,
  type ReportScheduleFrequency,
  reportScheduleSchema,
  savedReportRequestSchema,
  scheduledReportDates,
} from './report-schedules';

const daily = (hour: number) => ({ frequency: 'DAILY' as const, hour });
const weekly = (hour: number, weekday?: number) => ({ frequency: 'WEEKLY' as const, hour, weekday });
const monthly = (hour: number, monthDay?: number) => ({ frequency: 'MONTHLY' as const, hour, monthDay });

// The weekly row without a weekday expects Monday, the fallback for a missing day.
test.each([
  [daily(0), 'Her gün 00:00'],
  [weekly(8), 'Her Pazartesi 08:00'],
  [weekly(10, 7), 'Her Pazar 10:00'],
  [monthly(18, 15), 'Her ayın 15. günü 18:00'],
])('%j reads "%s"', (schedule, text) => {
  expect(describeReportSchedule(schedule)).toBe(text);
});

// A run at exactly `now` doesn't count: 05:00Z is 08:00 in Turkey, so the daily run moves on to
// the 16th. At 21:30Z on the 15th it is already 00:30 on the 16th there, so the 23:00 run comes at
// 20:00Z on the 16th.
test.each([
  [daily(8), '2024-03-15T04:59:59Z', '2024-03-15T05:00:00Z'],
  [daily(8), '2024-03-15T05:00:00Z', '2024-03-16T05:00:00Z'],
  [daily(23), '2024-03-15T21:30:00Z', '2024-03-16T20:00:00Z'],
  [weekly(9, 1), '2024-03-18T05:59:00Z', '2024-03-18T06:00:00Z'],
  [weekly(9, 1), '2024-03-18T06:00:00Z', '2024-03-25T06:00:00Z'],
  [weekly(8, 7), '2024-03-13T10:00:00Z', '2024-03-17T05:00:00Z'],
  [monthly(8, 28), '2024-12-28T05:00:00Z', '2025-01-28T05:00:00Z'],
  [monthly(8, 1), '2024-01-31T10:00:00Z', '2024-02-01T05:00:00Z'],
  [monthly(0), '2024-03-01T00:00:00Z', '2024-03-31T21:00:00Z'],
])('%j runs after %s at %s', (schedule, now, run) => {
  expect(nextReportRun(schedule, new Date(now))).toEqual(new Date(run));
});

// 21:30Z on Sunday 17 March is already Monday the 18th in Turkey, so the previous week is the one
// that has just ended, from the 11th to the 17th.
test.each<[ReportScheduleFrequency, ReportRangeMode, string, string, string]>([
  ['DAILY', 'PREVIOUS', '2024-03-01T10:00:00Z', '2024-02-29', '2024-02-29'],
  ['DAILY', 'TO_DATE', '2024-02-29T22:00:00Z', '2024-03-01', '2024-03-01'],
  ['WEEKLY', 'PREVIOUS', '2024-03-17T21:30:00Z', '2024-03-11', '2024-03-17'],
  ['WEEKLY', 'TO_DATE', '2024-03-17T10:00:00Z', '2024-03-11', '2024-03-17'],
  ['MONTHLY', 'PREVIOUS', '2024-03-01T10:00:00Z', '2024-02-01', '2024-02-29'],
  ['MONTHLY', 'PREVIOUS', '2024-01-15T10:00:00Z', '2023-12-01', '2023-12-31'],
  ['MONTHLY', 'TO_DATE', '2024-01-15T10:00:00Z', '2024-01-01', '2024-01-15'],
])('%s %s at %s covers %s to %s', (frequency, mode, runAt, dateFrom, dateTo) => {
  expect(scheduledReportDates(frequency, mode, new Date(runAt))).toEqual({ dateFrom, dateTo, asOf: dateTo });
});

test('a run over the saved dates has none of its own', () => {
  expect(scheduledReportDates('WEEKLY', 'SAVED', new Date())).toBeNull();
});

describe('a schedule', () => {
  const schedule = { frequency: 'DAILY', recipients: [' Ayse@Ornek.TEST '] };

  test('fills in its defaults and cleans the recipients', () => {
    // The hour comes in as text and leaves as a number, while a null weekday stays null because a
    // daily schedule needs none.
    expect(reportScheduleSchema.parse({ ...schedule, hour: '9', weekday: null })).toEqual({
      frequency: 'DAILY',
      hour: 9,
      weekday: null,
      rangeMode: 'PREVIOUS',
      recipients: ['ayse@ornek.test'],
      isActive: true,
    });
  });

  test.each([
    [{ frequency: 'WEEKLY' }, 'weekday', 'Haftanın gününü seçin.'],
    [{ frequency: 'MONTHLY', monthDay: null }, 'monthDay', 'Ayın gününü seçin.'],
    [{ recipients: [] }, 'recipients', 'En az bir alıcı girin.'],
    [{ recipients: Array(11).fill('a@ornek.test') }, 'recipients', 'En fazla 10 alıcı girilebilir.'],
    [{ recipients: ['ornek.test'] }, 'recipients.0', 'Geçerli bir e-posta girin.'],
  ])('%j is refused', (change, path, message) => {
    const issues = reportScheduleSchema.safeParse({ ...schedule, ...change }).error?.issues;
    // Comparing the whole list also proves that a bad value raises one issue and no others beside
    // it.
    expect(issues?.map((issue) => [issue.path.join('.'), issue.message])).toEqual([[path, message]]);
  });

  test('is optional in a saved report, whose filters are texts and flags', () => {
    const report = { reportId: 'customer-sales', name: 'Satışlar' };
    expect(savedReportRequestSchema.parse({ ...report, schedule: null })).toMatchObject({
      query: {},
      isShared: false,
    });
    // A number is neither text nor a flag, so a page number must be sent as text.
    expect(savedReportRequestSchema.safeParse({ ...report, query: { page: 1 } }).success).toBe(false);
  });
});
