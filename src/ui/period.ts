/*
 * Turns a named period into its first and last day, counted from the current time unless another
 * is given. The list of presets yields their type, which the labels and the switch both follow.
 */
import { todayIso } from './format';

export const PERIOD_PRESETS = ['this-month', 'last-month', 'this-quarter', 'this-year', 'last-year'] as const;
export type PeriodPreset = (typeof PERIOD_PRESETS)[number];

export const PERIOD_PRESET_LABELS: Record<PeriodPreset, string> = {
  'this-month': 'Bu ay',
  'last-month': 'Geçen ay',
  'this-quarter': 'Bu çeyrek',
  'this-year': 'Bu yıl',
  'last-year': 'Geçen yıl',
};

/** Days in the form "YYYY-MM-DD", both of them included. */
export type DateRange = { dateFrom: string; dateTo: string };

/**
 * Months count from 0, and Date carries over what is out of range: day 0 is the last day of the
 * month before.
 */
const isoDay = (year: number, month: number, day: number) => todayIso(new Date(year, month, day));

/** The days of a period on the device's calendar. One that still runs ends today. */
export function presetRange(preset: PeriodPreset, now = new Date()): DateRange {
  const year = now.getFullYear();
  const month = now.getMonth();
  const today = todayIso(now);

  switch (preset) {
    case 'this-month':
      return { dateFrom: isoDay(year, month, 1), dateTo: today };
    case 'last-month':
      // In January 2025 the month is 0: month -1 gives 2024-12-01, and day 0 gives 2024-12-31.
      return { dateFrom: isoDay(year, month - 1, 1), dateTo: isoDay(year, month, 0) };
    case 'this-quarter':
      // In August the month is 7 and 7 % 3 is 1, so the quarter starts at month 6, July.
      return { dateFrom: isoDay(year, month - (month % 3), 1), dateTo: today };
    case 'this-year':
      return { dateFrom: isoDay(year, 0, 1), dateTo: today };
    case 'last-year':
      return { dateFrom: isoDay(year - 1, 0, 1), dateTo: isoDay(year, 0, 0) };
  }
}
