/*
 * Serves the attendance of a month and takes in single days. Reading goes through attendanceOf,
 * which works out each day from entries, punches and the calendar, so an ordinary day needs no
 * record. Writing checks the dates of employment, then the payroll, then the overtime, and reaches
 * setAttendance only when all three pass.
 */
import { type AttendanceStatus, attendanceMonthQuerySchema, setAttendanceRequestSchema } from '@/domain';
import { turkishDay } from '@/lib';
import type { Area } from '../area';
import { invalid, invalidField } from '../http';
import { requireOpenPay } from '../payroll/runs';
import { fullName } from '../personnel/people';
import { get, put, requireMember } from '../route';
import { Collection, matching, now } from '../store';
import { type AttendanceEntry, attendanceOf, overtimeOf, setAttendance, usualHours } from './attendance';
import { attendanceHistory } from './attendance.seed';

class AttendanceRecords {
  readonly attendance = new Collection<AttendanceEntry>();
}

/** Who was at work on which day. */
export const attendance: Area<AttendanceRecords> = {
  module: 'hr',
  records: AttendanceRecords,
  routes: [
    get('hr/attendance', requireMember('hr.attendance'), ({ records, query }) => {
      const { month, department } = query(attendanceMonthQuerySchema);
      const today = turkishDay(now());
      const rows = records.employees.all().flatMap((employee) => {
        const days = attendanceOf(records, employee, month);
        // An empty list lets flatMap drop whoever wasn't employed in this month, instead of
        // showing a row of zeros.
        if (days.length === 0) return [];
        // Leave may be planned, but nobody has worked yet on the days to come.
        const known = days.filter(({ date, status }) => date <= today || status !== 'WORKED');
        // A day to come counts here only with a status other than WORKED. The overtime below is
        // summed over all days of the month.
        const count = (counted: AttendanceStatus) => known.filter(({ status }) => status === counted).length;
        return {
          employee: { id: employee.id, fullName: fullName(employee), department: employee.department },
          department: employee.department,
          days,
          totals: {
            worked: count('WORKED'),
            leave: count('LEAVE'),
            sick: count('SICK'),
            absent: count('ABSENT'),
            overtimeHours: String(overtimeOf(days)),
          },
        };
      });
      return { rows: matching(rows, { department }, { sortBy: ({ employee }) => employee.fullName }) };
    }),
    put('hr/attendance', requireMember('hr.attendance'), ({ records, body }) => {
      const entry = body(setAttendanceRequestSchema);
      const { startDate, endDate } = records.employees.get(entry.employeeId);
      // The first and the last day of employment are both allowed. Dates are "YYYY-MM-DD" texts,
      // whose alphabetical order is that of time.
      if (entry.date < startDate || (endDate && entry.date > endDate)) {
        throw invalid('Çalışan bu tarihte işte değildi.');
      }
      requireOpenPay(records, entry.employeeId, entry.date);
      // On a day off the usual hours are 0, so all 24 may be overtime; with 8 standard hours a
      // working day leaves 16.
      const left = 24 - usualHours(records, entry.date);
      if (Number(entry.overtimeHours) > left) {
        throw invalidField('overtimeHours', `Bu günün fazla mesaisi en çok ${left} saat olabilir.`);
      }
      setAttendance(records, entry);
    }),
  ],
  history: { furniture: attendanceHistory },
};
