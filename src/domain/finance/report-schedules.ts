/*
 * Defines what a saved report with an optional mail schedule must look like, and works out when a
 * schedule next runs and which days that run covers. savedReportRequestSchema nests
 * reportScheduleSchema; the parsed frequency, hour and day numbers suit describeReportSchedule and
 * nextReportRun, while the frequency and range mode suit scheduledReportDates. The functions keep
 * no state and take the instant as an argument. Days are Turkish calendar days held as YYYY-MM-DD
 * text, and nextReportRun turns them into instants at a fixed +03:00 offset.
 */
import { addDays, addMonths, isoWeekday, turkishDay, twoDigits } from '@/lib';
import { labelled } from '../core/common/open-table';
import { coercedWholeNumber, schema } from '../core/common/schema';
import { z } from '../core/common/zod';
import { BUSINESS_REPORT_IDS } from './business-reports';

export const REPORT_SCHEDULE_FREQUENCIES = ['DAILY', 'WEEKLY', 'MONTHLY'] as const;
export type ReportScheduleFrequency = (typeof REPORT_SCHEDULE_FREQUENCIES)[number];

export const REPORT_SCHEDULE_FREQUENCY_LABELS = labelled<ReportScheduleFrequency>({
  DAILY: 'Her gün',
  WEEKLY: 'Her hafta',
  MONTHLY: 'Her ay',
});

/** Which days a scheduled run covers. */
export const REPORT_RANGE_MODES = ['PREVIOUS', 'TO_DATE', 'SAVED'] as const;
export type ReportRangeMode = (typeof REPORT_RANGE_MODES)[number];

export const REPORT_RANGE_MODE_LABELS = labelled<ReportRangeMode>({
  PREVIOUS: 'Önceki dönem (dün / geçen hafta / geçen ay)',
  TO_DATE: 'Dönem başından bugüne',
  SAVED: 'Kayıttaki tarihler',
});

/** By weekday number, from 1 for Monday to 7 for Sunday. */
export const WEEKDAY_SHORT_LABELS = [
  '',
  'Pazartesi',
  'Salı',
  'Çarşamba',
  'Perşembe',
  'Cuma',
  'Cumartesi',
  'Pazar',
] as const;

/**
 * The day fields are nullish because each matters to one frequency only. The two refinements then
 * demand the one that the chosen frequency needs; `!= null` turns down a missing value as well as
 * a null. A weekday on a daily schedule is accepted and has no effect on its runs.
 */
export const reportScheduleSchema = schema(() =>
  z
    .object({
      frequency: z.enum(REPORT_SCHEDULE_FREQUENCIES),
      hour: coercedWholeNumber().min(0).max(23).default(8),
      weekday: coercedWholeNumber().min(1).max(7).nullish(),
      /** At most 28, so that every month has the day. */
      monthDay: coercedWholeNumber().min(1).max(28).nullish(),
      rangeMode: z.enum(REPORT_RANGE_MODES).default('PREVIOUS'),
      recipients: z
        .array(z.string().trim().toLowerCase().email('Geçerli bir e-posta girin.'))
        .min(1, 'En az bir alıcı girin.')
        .max(10, 'En fazla 10 alıcı girilebilir.'),
      isActive: z.boolean().default(true),
    })
    .refine((schedule) => schedule.frequency !== 'WEEKLY' || schedule.weekday != null, {
      path: ['weekday'],
      error: 'Haftanın gününü seçin.',
    })
    .refine((schedule) => schedule.frequency !== 'MONTHLY' || schedule.monthDay != null, {
      path: ['monthDay'],
      error: 'Ayın gününü seçin.',
    }),
);
export type ReportSchedule = z.output<typeof reportScheduleSchema>;

export const savedReportRequestSchema = schema(() =>
  z.object({
    reportId: z.enum(BUSINESS_REPORT_IDS),
    name: z.string().trim().min(2, 'Ad en az 2 karakter olmalıdır.').max(100),
    /** The filters of the report, as its screen sends them. */
    query: z.record(z.string(), z.union([z.string().max(100), z.boolean()])).default({}),
    isShared: z.boolean().default(false),
    /** Without one, no mail is sent. */
    schedule: reportScheduleSchema.nullish(),
  }),
);
/**
 * The input type leaves fields with a default optional; the output type below has them filled in.
 */
export type SavedReportRequest = z.input<typeof savedReportRequestSchema>;
export type SavedReport = z.output<typeof savedReportRequestSchema>;

/** When a schedule runs. */
type RunTimes = Pick<ReportSchedule, 'frequency' | 'hour' | 'weekday' | 'monthDay'>;

/** Such as "Her Pazartesi 08:00". */
export function describeReportSchedule({ frequency, hour, weekday, monthDay }: RunTimes): string {
  const time = `${twoDigits(hour)}:00`;
  switch (frequency) {
    case 'DAILY':
      return `Her gün ${time}`;
    case 'WEEKLY':
      // Index 0 of the labels is taken, so the weekday number picks its label without subtracting
      // one.
      return `Her ${WEEKDAY_SHORT_LABELS[weekday ?? 1]} ${time}`;
    default:
      return `Her ayın ${monthDay ?? 1}. günü ${time}`;
  }
}

/** The first run after `now`. */
export function nextReportRun({ frequency, hour, weekday, monthDay }: RunTimes, now: Date): Date {
  const today = turkishDay(now);
  const firstOf = (day: string, following: string) => {
    // The explicit offset keeps the result independent of the server's own time zone: hour 8 gives
    // 05:00Z.
    const runOn = (date: string) => new Date(`${date}T${twoDigits(hour)}:00:00+03:00`);
    // The comparison is strict, so passing the instant of a run gives the one after it and not the
    // same run again.
    return runOn(day) > now ? runOn(day) : runOn(following);
  };
  switch (frequency) {
    case 'DAILY':
      return firstOf(today, addDays(today, 1));
    case 'WEEKLY': {
      // Days until the wanted weekday, from 0 to 6. From Wednesday (3) to Sunday (7) it is (7 - 3
      // + 7) % 7 = 4. Adding 7 keeps the remainder from going negative, and 0 keeps today as a
      // candidate while its hour is still ahead.
      const day = addDays(today, ((weekday ?? 1) - isoWeekday(today) + 7) % 7);
      return firstOf(day, addDays(day, 7));
    }
    default: {
      // This day may already be past: on 31 January with day 1 it is 1 January, and the step of
      // one month gives 1 February. Days up to 28 exist in every month.
      const day = `${today.slice(0, 8)}${twoDigits(monthDay ?? 1)}`;
      return firstOf(day, addMonths(day, 1));
    }
  }
}

export type ReportDates = { dateFrom: string; dateTo: string; asOf: string };

/** The days that a run at `runAt` covers, or null where the saved report's own dates count. */
export function scheduledReportDates(
  frequency: ReportScheduleFrequency,
  mode: ReportRangeMode,
  runAt: Date,
): ReportDates | null {
  if (mode === 'SAVED') return null;
  const today = turkishDay(runAt);
  const days = (dateFrom: string, dateTo: string) => ({ dateFrom, dateTo, asOf: dateTo });
  // The first day of the day, week or month that holds the run. On Sunday 17 March the week starts
  // 1 - 7 = -6 days away, on Monday the 11th.
  const periodStart = {
    DAILY: today,
    WEEKLY: addDays(today, 1 - isoWeekday(today)),
    MONTHLY: `${today.slice(0, 8)}01`,
  }[frequency];
  if (mode === 'TO_DATE') return days(periodStart, today);
  const previousStart = {
    DAILY: addDays(periodStart, -1),
    WEEKLY: addDays(periodStart, -7),
    MONTHLY: addMonths(periodStart, -1),
  }[frequency];
  // Ending on the day before the current period leaves no gap or overlap between runs. A monthly
  // run on 15 January 2024 covers 2023-12-01 to 2023-12-31.
  return days(previousStart, addDays(periodStart, -1));
}
