import {
  calculatePayroll,
  type EmployeeTransactionType,
  PAYROLL_DEFAULTS_2026,
  type PayrollResult,
  type PayrollStatus,
} from '@/domain';
import { addDays, addMonths, daysBetween, sum } from '@/lib';
import { attendanceOf, overtimeOf } from '../attendance/attendance';
import { conflict, invalid } from '../http';
import { total } from '../money';
import type { Employee } from '../personnel/employees';
import { fullName } from '../personnel/people';
import type { CompanyRecords } from '../records';
import type { Stored } from '../store';

export type PayrollLine = PayrollResult & {
  employeeId: string;
  employeeName: string;
  paidDays: number;
  /** What it withholds of the month's advances. */
  advances: number;
};

export type PayrollRun = { period: string; status: PayrollStatus; lines: PayrollLine[] };

/**
 * A month has 30 paid days, whatever the calendar says, and loses those without pay. Five of them are a
 * week, which takes its weekend along.
 */
function paidDaysOf(records: CompanyRecords, days: ReturnType<typeof attendanceOf>, period: string): number {
  const firstDay = `${period}-01`;
  const isWholeMonth = days.length === daysBetween(firstDay, addMonths(firstDay, 1));
  const unpaid = days.filter(
    ({ status, leaveId }) =>
      status === 'ABSENT' || (leaveId && records.leaves.get(leaveId).type === 'UNPAID'),
  );
  const weekdays = days.filter(({ status }) => status !== 'WEEKEND');
  if (unpaid.length > 0 && unpaid.length === weekdays.length) return 0;
  const lost = unpaid.length + 2 * Math.floor(unpaid.length / 5);
  return Math.max(0, (isWholeMonth ? 30 : Math.min(days.length, 30)) - lost);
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
  const advances = booked('ADVANCE') - booked('ADVANCE_REPAYMENT');
  const result = calculatePayroll(
    {
      monthlyGross: Number(grossSalary),
      paidDays,
      overtimeHours: overtimeOf(days),
      bonus: booked('BONUS'),
      previousCumulativeBase: total(earlier.map(({ incomeTaxBase }) => incomeTaxBase)),
      previousMinWageBase: total(earlier.map(({ minWageBase }) => minWageBase)),
      advances,
      deductions: booked('DEDUCTION'),
    },
    PAYROLL_DEFAULTS_2026,
  );
  return [{ ...result, employeeId: id, employeeName: fullName(employee), paidDays, advances }];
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

/** From then on, what the pay has withheld of the advances counts as paid back. */
export function approveRun(records: CompanyRecords, { id, status, period, lines }: Stored<PayrollRun>) {
  if (status !== 'DRAFT') throw conflict('Bu bordro taslak değil.');
  for (const { employeeId, advances, payable } of lines) {
    // Where the pay was too little for it, the rest stays open.
    const withheld = advances + Math.min(0, payable);
    if (withheld <= 0 || !records.employees.find(employeeId)) continue;
    records.employeeTransactions.create({
      employeeId,
      type: 'ADVANCE_REPAYMENT',
      amount: withheld.toFixed(2),
      // Within the month, or it would be set off against the advances of the next.
      date: addDays(addMonths(`${period}-01`, 1), -1),
      description: `${period} bordrosu`,
    });
  }
  return records.payrollRuns.update(id, { status: 'APPROVED' });
}
