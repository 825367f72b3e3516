import { ApiRequestError, createQueries, createWrites, entryOf, type Query } from '@/data';
import type { AttendanceMonthQuery, AttendanceStatus, DecimalString, SetAttendanceRequest } from '@/domain';

export type AttendanceDay = {
  date: string;
  status: AttendanceStatus;
  overtimeHours: DecimalString;
  /** "leave" for a day that an approved leave has filled. */
  source: string;
};

export type AttendanceRow = {
  /** The employee's. */
  id: string;
  employee: { id: string; fullName: string; department?: string };
  days: AttendanceDay[];
  /** Days, and hours of overtime. */
  totals: { worked: number; leave: number; sick: number; absent: number; overtimeHours: DecimalString };
};

const { get } = createQueries('hr:attendance:');
const { put } = createWrites('hr:attendance:');

/** Everybody's month; with a department, that of its employees. */
function month(query: AttendanceMonthQuery): Query<AttendanceRow[]> {
  const { key, fetch } = get<{ rows: Omit<AttendanceRow, 'id'>[] }>('hr/attendance', { query });
  return {
    key,
    fetch: async (options) => (await fetch(options)).rows.map((row) => ({ ...row, id: row.employee.id })),
  };
}

export const attendance = {
  month,
  /** One day of an employee, for whoever changes it: the service tells it with its month alone. */
  day(employeeId: string, date: string): Query<AttendanceDay> {
    const { key, fetch } = entryOf(month({ month: date.slice(0, 7) }), employeeId);
    return {
      key: `${key}#${date}`,
      async fetch(options) {
        const day = (await fetch(options)).days.find((one) => one.date === date);
        if (!day) throw new ApiRequestError('Bu kayıt artık yok.', 404, 'NOT_FOUND');
        return day;
      },
    };
  },
  set: (body: SetAttendanceRequest) => put('hr/attendance', body),
};
