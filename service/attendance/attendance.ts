import type { z } from 'zod';
import { ABSENCE_STATUSES, type AttendanceStatus, type setAttendanceRequestSchema } from '@/domain';
import { addDays, addMonths, isoWeekday, sum } from '@/lib';
import type { Employee } from '../personnel/employees';
import type { CompanyRecords } from '../records';
import type { Stored } from '../store';
import { punchesOn, workedMinutes } from '../time-clock/punches';

/** A day that somebody has entered, or that an approved leave has filled. */
export type AttendanceEntry = z.output<typeof setAttendanceRequestSchema> & { leaveId?: string };

type AttendanceDay = {
  date: string;
  status: AttendanceStatus;
  overtimeHours: string;
  /** What tells the status: the calendar alone, unless somebody knew better. */
  source: 'calendar' | 'clock' | 'entry' | 'leave';
  leaveId?: string;
};

/** The public holidays that fall on the same day each year. */
const holidays = new Set(['01-01', '04-23', '05-01', '05-19', '07-15', '08-30', '10-29']);

/** Those of Ramazan Bayramı and Kurban Bayramı, by the month and day of a calendar that follows the moon. */
const feastDays = new Set(['10/1', '10/2', '10/3', '12/10', '12/11', '12/12', '12/13']);
const lunarDay = new Intl.DateTimeFormat('en-u-ca-islamic-umalqura', {
  day: 'numeric',
  month: 'numeric',
  timeZone: 'UTC',
});

const isHoliday = (day: string) =>
  holidays.has(day.slice(5)) || feastDays.has(lunarDay.format(new Date(day)));

const isDayOff = (day: string) => isoWeekday(day) > 5 || isHoliday(day);

/** The hours of a day for which the wage is paid; all others are overtime. */
export const usualHours = ({ timeClock }: CompanyRecords, day: string) =>
  isDayOff(day) ? 0 : timeClock.standardHours;

/** The days from Monday to Friday without public holidays, which alone count as leave. */
export function workingDays(from: string, to: string): string[] {
  const days: string[] = [];
  for (let day = from; day <= to; day = addDays(day, 1)) {
    if (!isDayOff(day)) days.push(day);
  }
  return days;
}

export function setAttendance({ attendance }: CompanyRecords, asked: AttendanceEntry) {
  const { employeeId, date } = asked;
  const entry = ABSENCE_STATUSES.includes(asked.status) ? { ...asked, overtimeHours: '0' } : asked;
  const last = attendance.with('employeeId', employeeId).find((one) => one.date === date);
  // A leave keeps the days that it has filled, until somebody says that they were none.
  const leaveId = last?.status === entry.status ? last.leaveId : undefined;
  return last ? attendance.update(last.id, { leaveId, ...entry }) : attendance.create(entry);
}

function dayByItself(records: CompanyRecords, employeeId: string, date: string): AttendanceDay {
  const punches = punchesOn(records, employeeId, date);
  if (punches.length > 0) {
    const overtime = workedMinutes(punches) - 60 * usualHours(records, date);
    // Half hours count once they are full.
    const overtimeHours = String(Math.max(0, Math.floor(overtime / 30) / 2));
    return { date, status: 'WORKED', overtimeHours, source: 'clock' };
  }
  const status = isoWeekday(date) > 5 ? 'WEEKEND' : isHoliday(date) ? 'HOLIDAY' : 'WORKED';
  return { date, status, overtimeHours: '0', source: 'calendar' };
}

/** The days of a "YYYY-MM" month on which the company employed somebody. */
export function attendanceOf(
  records: CompanyRecords,
  { id, startDate, endDate }: Stored<Employee>,
  month: string,
): AttendanceDay[] {
  const entries = new Map(records.attendance.with('employeeId', id).map((entry) => [entry.date, entry]));
  const first = `${month}-01`;
  const last = addDays(addMonths(first, 1), -1);
  const days: AttendanceDay[] = [];
  const end = endDate && endDate < last ? endDate : last;
  for (let date = startDate > first ? startDate : first; date <= end; date = addDays(date, 1)) {
    const entry = entries.get(date);
    if (!entry) {
      days.push(dayByItself(records, id, date));
      continue;
    }
    const { status, overtimeHours, leaveId } = entry;
    days.push({ date, status, overtimeHours, leaveId, source: leaveId ? 'leave' : 'entry' });
  }
  return days;
}

export const overtimeOf = (days: readonly AttendanceDay[]) =>
  sum(days.map(({ overtimeHours }) => Number(overtimeHours)));
