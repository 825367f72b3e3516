import {
  calculatePayroll,
  type EmployeeTransactionType,
  PAYROLL_DEFAULTS_2026,
  type PayrollResult,
  type PayrollStatus,
} from '@/domain';
import { addMonths, daysBetween, sum } from '@/lib';
import { attendanceOf, overtimeOf } from '../attendance/attendance';
import { conflict, invalid } from '../http';
import { total } from '../money';
import type { Employee } from '../personnel/employees';
import { fullName } from '../personnel/people';
import type { CompanyRecords } from '../records';
import type { Stored } from '../store';

export type PayrollLine = PayrollResult & { employeeId: string; employeeName: string; paidDays: number };

export type PayrollRun = { period: string; status: PayrollStatus; lines: PayrollLine[] };

/** A month has 30 paid days, whatever the calendar says, and loses those without pay. */
function paidDaysOf(records: CompanyRecords, days: ReturnType<typeof attendanceOf>, period: string): number {
  const firstDay = `${period}-01`;
  const isWholeMonth = days.length === daysBetween(firstDay, addMonths(firstDay, 1));
  const unpaid = days.filter(
    ({ status, leaveId }) =>
      status === 'ABSENT' || (leaveId && records.leaves.get(leaveId).type === 'UNPAID'),
  );
  return Math.max(0, (isWholeMonth ? 30 : Math.min(days.length, 30)) - unpaid.length);
}

function lineOf(records: CompanyRecords, employee: Stored<Employee>, period: string): PayrollLine[] {
  const { id, grossSalary } = employee;
  const days = attendanceOf(records, employee, period);
  if (!grossSalary || days.length === 0) return [];

  const earlier = records.payrollRuns
    .all()
    .filter((run) => run.period.slice(0, 4) === period.slice(0, 4) && run.period < period)
    .flatMap(({ lines }) => lines.filter(({ employeeId }) => employeeId === id));
  const booked = (type: EmployeeTransactionType) =>
    sum(
      records.employeeTransactions
        .with('employeeId', id)
        .filter((one) => one.type === type && one.date.startsWith(period))
        .map(({ amount }) => Number(amount)),
    );
  const paidDays = paidDaysOf(records, days, period);
  const result = calculatePayroll(
    {
      monthlyGross: Number(grossSalary),
      paidDays,
      overtimeHours: overtimeOf(days),
      bonus: booked('BONUS'),
      previousCumulativeBase: total(earlier.map(({ incomeTaxBase }) => incomeTaxBase)),
      previousMinWageBase: total(earlier.map(({ minWageBase }) => minWageBase)),
      advances: booked('ADVANCE') - booked('ADVANCE_REPAYMENT'),
      deductions: booked('DEDUCTION'),
    },
    PAYROLL_DEFAULTS_2026,
  );
  return [{ ...result, employeeId: id, employeeName: fullName(employee), paidDays }];
}

/** Works out a month, anew as long as nobody has approved it. */
export function calculateRun(records: CompanyRecords, period: string): Stored<PayrollRun> {
  const { payrollRuns, employees } = records;
  const last = payrollRuns.with('period', period)[0];
  if (last && last.status !== 'DRAFT') throw conflict('Bu dönemin bordrosu onaylanmış.');
  const lines = employees.all().flatMap((employee) => lineOf(records, employee, period));
  if (lines.length === 0) throw invalid('Bu dönemde ücreti girilmiş çalışan yok.');
  return last
    ? payrollRuns.update(last.id, { lines })
    : payrollRuns.create({ period, status: 'DRAFT', lines });
}

export function approveRun({ payrollRuns }: CompanyRecords, { id, status }: Stored<PayrollRun>) {
  if (status !== 'DRAFT') throw conflict('Bu bordro taslak değil.');
  return payrollRuns.update(id, { status: 'APPROVED' });
}
