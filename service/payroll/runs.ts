import {
  calculatePayroll,
  type EmployeeTransactionType,
  PAYROLL_DEFAULTS_2026,
  type PayrollResult,
  type PayrollStatus,
} from '@/domain';
import { addDays, addMonths, daysBetween, dottedDay, sum, turkishDay } from '@/lib';
import { attendanceOf, overtimeOf } from '../attendance/attendance';
import { conflict, invalid, invalidField } from '../http';
import { total } from '../money';
import type { Employee } from '../personnel/employees';
import { fullName } from '../personnel/people';
import type { CompanyRecords } from '../records';
import { now, type Stored } from '../store';

export type PayrollLine = PayrollResult & {
  employeeId: string;
  employeeName: string;
  paidDays: number;
  /** What it withholds of the advances. */
  advances: number;
  /** What the pay was too little for; the next one withholds it. */
  rest: { advances: number; deductions: number };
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
  const workdays = days.filter(({ status }) => status !== 'WEEKEND' && status !== 'HOLIDAY');
  if (unpaid.length > 0 && unpaid.length === workdays.length) return 0;
  const lost = unpaid.length + 2 * Math.floor(unpaid.length / 5);
  return Math.max(0, (isWholeMonth ? 30 : Math.min(days.length, 30)) - lost);
}

const hasSalary = ({ grossSalary }: Employee) => Number(grossSalary ?? 0) > 0;

function lineOf(records: CompanyRecords, employee: Stored<Employee>, period: string): PayrollLine[] {
  const { id, grossSalary } = employee;
  const days = attendanceOf(records, employee, period);
  if (!hasSalary(employee) || days.length === 0) return [];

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
      advances: 0,
      deductions: 0,
    },
    PAYROLL_DEFAULTS_2026,
  );
  const open = restBefore(records, id, period);
  const owed = {
    deductions: total([booked('DEDUCTION'), open.deductions]),
    advances: Math.max(0, total([booked('ADVANCE'), -booked('ADVANCE_REPAYMENT'), open.advances])),
  };
  const deductions = Math.min(owed.deductions, result.net);
  const advances = Math.min(owed.advances, total([result.net, -deductions]));
  return [
    {
      ...result,
      payable: total([result.net, -deductions, -advances]),
      employeeId: id,
      employeeName: fullName(employee),
      paidDays,
      advances,
      rest: {
        advances: total([owed.advances, -advances]),
        deductions: total([owed.deductions, -deductions]),
      },
    },
  ];
}

/** What the last approved pay has left open. */
function restBefore(
  { payrollRuns }: CompanyRecords,
  employeeId: string,
  period: string,
): PayrollLine['rest'] {
  const last = payrollRuns
    .all()
    .filter((run) => run.period < period && run.status !== 'DRAFT')
    .sort((a, b) => a.period.localeCompare(b.period))
    .findLast(({ lines }) => lines.some((line) => line.employeeId === employeeId));
  const line = last?.lines.find((one) => one.employeeId === employeeId);
  return line?.rest ?? { advances: 0, deductions: 0 };
}

/** Whether the pay of a month is settled for an employee, so that nothing more can be booked in it. */
export const isPaidOut = ({ payrollRuns }: CompanyRecords, employeeId: string, day: string) =>
  payrollRuns
    .with('period', day.slice(0, 7))
    .some(({ status, lines }) => status !== 'DRAFT' && lines.some((line) => line.employeeId === employeeId));

/** Refuses what would have changed the pay of a month that is over and settled. The rest of one that runs may be told. */
export function requireOpenPay(records: CompanyRecords, employeeId: string, day: string) {
  if (day.slice(0, 7) < turkishDay(now()).slice(0, 7) && isPaidOut(records, employeeId, day)) {
    throw conflict(`${dottedDay(day)} gününün bordrosu onaylandı; puantajı artık değişmez.`);
  }
}

const calculate = (records: CompanyRecords, period: string) =>
  records.employees.all().flatMap((employee) => lineOf(records, employee, period));

/** The lines as they were approved; those of a draft as they come to now. */
export const linesOf = (records: CompanyRecords, { status, period, lines }: PayrollRun) =>
  status === 'DRAFT' ? calculate(records, period) : lines;

/** Who worked in a month without a salary on the card, and gets nothing. */
export const withoutSalary = (records: CompanyRecords, period: string) =>
  records.employees
    .all()
    .filter((employee) => !hasSalary(employee) && attendanceOf(records, employee, period).length > 0)
    .map(fullName);

/** Works out a month, anew as long as nobody has approved it. */
export function calculateRun(records: CompanyRecords, period: string): Stored<PayrollRun> {
  const { payrollRuns } = records;
  if (period > turkishDay(now()).slice(0, 7)) {
    throw invalidField('period', 'Gelecek bir ayın bordrosu hesaplanamaz.');
  }
  const last = payrollRuns.with('period', period)[0];
  if (last && last.status !== 'DRAFT') throw conflict('Bu dönemin bordrosu onaylanmış.');
  const lines = calculate(records, period);
  if (lines.length === 0) throw invalid('Bu dönemde ücreti girilmiş çalışan yok.');
  return last
    ? payrollRuns.update(last.id, { lines })
    : payrollRuns.create({ period, status: 'DRAFT', lines });
}

/** Settles a month as it comes to now. What the pay has withheld of the advances counts as paid back. */
export function approveRun(records: CompanyRecords, run: Stored<PayrollRun>) {
  const { id, status, period } = run;
  if (status !== 'DRAFT') throw conflict('Bu bordro taslak değil.');
  const lines = linesOf(records, run);
  for (const { employeeId, advances } of lines) {
    if (advances === 0) continue;
    records.employeeTransactions.create({
      employeeId,
      type: 'ADVANCE_REPAYMENT',
      amount: advances.toFixed(2),
      // Within the month, or it would be set off against the advances of the next.
      date: addDays(addMonths(`${period}-01`, 1), -1),
      description: `${period} bordrosu`,
    });
  }
  return records.payrollRuns.update(id, { status: 'APPROVED', lines });
}
