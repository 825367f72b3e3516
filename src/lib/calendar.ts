/** Calendar arithmetic on "YYYY-MM-DD" days. It runs in UTC, where every day has 24 hours. */

const dayMs = 86_400_000;

export const twoDigits = (number: number) => String(number).padStart(2, '0');

const isoDay = (time: number) => new Date(time).toISOString().slice(0, 10);

export function daysInMonth(year: number, month: number): number {
  return new Date(Date.UTC(year, month, 0)).getUTCDate();
}

/** Whether the text is a day in the form "YYYY-MM-DD" that the calendar has. */
export function isCalendarDay(text: string): boolean {
  const match = /^(\d{4})-(\d{2})-(\d{2})$/.exec(text);
  if (!match) return false;
  const [year, month, day] = match.slice(1).map(Number) as [number, number, number];
  return month >= 1 && month <= 12 && day >= 1 && day <= daysInMonth(year, month);
}

/** The day as people write it, "05.03.2026". */
export const dottedDay = (day: string) => day.split('-').reverse().join('.');

export const addDays = (day: string, count: number) => isoDay(Date.parse(day) + count * dayMs);

/** The same day `count` months later, or the last one of a month that is too short for it. */
export function addMonths(day: string, count: number): string {
  const [year, month, date] = day.slice(0, 10).split('-').map(Number) as [number, number, number];
  const months = year * 12 + (month - 1) + count;
  const newYear = Math.floor(months / 12);
  const newMonth = (months % 12) + 1;
  return `${newYear}-${twoDigits(newMonth)}-${twoDigits(Math.min(date, daysInMonth(newYear, newMonth)))}`;
}

/** Whole days from one day to another, negative when `to` comes first. */
export const daysBetween = (from: string, to: string) =>
  Math.round((Date.parse(to) - Date.parse(from)) / dayMs);

/** 1 for Monday to 7 for Sunday. */
export const isoWeekday = (day: string) => new Date(day).getUTCDay() || 7;

/** A moment of that day on the device's clock. */
export const noonOf = (day: string) => new Date(`${day}T12:00`);

/** Date and time in Türkiye, whose clocks stand at UTC+3 all year. */
const turkishClock = (now: Date) => new Date(now.getTime() + 3 * 3_600_000).toISOString();

export const turkishDay = (now: Date) => turkishClock(now).slice(0, 10);

/** "HH:MM". */
export const turkishTime = (now: Date) => turkishClock(now).slice(11, 16);
