/*
 * Keeps the rules of leave: who may ask for which dates, what a decision does, and how many days
 * are left. A request is stored as pending with its working days counted once, and those stored
 * days are what the balance later adds up. A decision is taken only on a pending leave, and an
 * approval also writes each working day into the attendance.
 */
import type { z } from 'zod';
import type { createLeaveRequestSchema, decideLeaveRequestSchema, LeaveStatus } from '@/domain';
import { addDays, addMonths, sum } from '@/lib';
import { setAttendance, workingDays } from '../attendance/attendance';
import { conflict, invalid } from '../http';
import { requireOpenPay } from '../payroll/runs';
import type { Employee } from '../personnel/employees';
import { yearsOfService } from '../personnel/people';
import type { CompanyRecords } from '../records';
import type { Stored } from '../store';

type Request = z.output<typeof createLeaveRequestSchema>;

export type Leave = Request & {
  employeeId: string;
  status: LeaveStatus;
  /** Working days. */
  days: number;
  decisionNote?: string | null;
};

export function requestLeave({ leaves }: CompanyRecords, request: Request & { employeeId: string }) {
  // Only working days count, and a request that holds none of them is refused.
  const days = workingDays(request.startDate, request.endDate).length;
  if (days === 0) throw invalid('Bu tarihlerde iş günü yok.');
  // Both ends are inclusive: with a leave from the 10th to the 14th, one from the 14th is refused
  // and one from the 15th is accepted. Rejected and cancelled leaves don't block their dates.
  const overlaps = leaves
    .with('employeeId', request.employeeId)
    .some(
      ({ status, startDate, endDate }) =>
        (status === 'PENDING' || status === 'APPROVED') &&
        startDate <= request.endDate &&
        endDate >= request.startDate,
    );
  if (overlaps) throw conflict('Bu tarihlerde başka bir izin talebi var.');
  return leaves.create({ ...request, days, status: 'PENDING' });
}

export function requirePending({ status }: Leave) {
  if (status !== 'PENDING') throw conflict('Bu talep artık karar beklemiyor.');
}

/** An approved leave fills its days in the attendance. */
export function decideLeave(
  records: CompanyRecords,
  leave: Stored<Leave>,
  { decision, note }: z.output<typeof decideLeaveRequestSchema>,
) {
  requirePending(leave);
  const { id, employeeId, type, startDate, endDate } = leave;
  if (decision === 'APPROVED') {
    for (const date of workingDays(startDate, endDate)) {
      // Only unpaid leave depends on the payroll of the day still being open.
      if (type === 'UNPAID') requireOpenPay(records, employeeId, date);
      // Every type but sick leave is marked alike; leaveId tells which leave filled the day.
      const status = type === 'SICK' ? 'SICK' : 'LEAVE';
      setAttendance(records, { employeeId, date, status, overtimeHours: '0', leaveId: id });
    }
  }
  return records.leaves.update(id, { status: decision, decisionNote: note });
}

/** The days of annual leave that so many full years of service earn. */
function entitlementAfter(years: number): number {
  // Five full years still give 14 days, six to fourteen give 20, and fifteen or more give 26.
  if (years < 1) return 0;
  if (years <= 5) return 14;
  return years < 15 ? 20 : 26;
}

/** The annual leave of the current year of service. */
export function leaveBalance({ leaves }: CompanyRecords, employee: Stored<Employee>) {
  const { id, startDate } = employee;
  const years = yearsOfService(employee);
  // The year runs from one anniversary to the day before the next: for a start on 2021-03-10 and 3
  // full years, from 2024-03-10 to 2025-03-09.
  const serviceYearStart = addMonths(startDate, 12 * years);
  const serviceYearEnd = addDays(addMonths(startDate, 12 * (years + 1)), -1);
  // A leave belongs wholly to the year in which it begins, even when it runs past the year's end.
  const ofYear = leaves
    .with('employeeId', id)
    .filter(
      ({ type, startDate: day }) => type === 'ANNUAL' && day >= serviceYearStart && day <= serviceYearEnd,
    );
  const daysIn = (counted: LeaveStatus) =>
    sum(ofYear.filter(({ status }) => status === counted).map(({ days }) => days));
  const entitlement = entitlementAfter(years);
  const used = daysIn('APPROVED');
  // Pending days are shown but not taken off: with 14 days earned, 10 approved and 5 pending, 4
  // remain. Nothing stops remaining from falling below zero.
  return {
    serviceYearStart,
    serviceYearEnd,
    entitlement,
    used,
    pending: daysIn('PENDING'),
    remaining: entitlement - used,
  };
}
