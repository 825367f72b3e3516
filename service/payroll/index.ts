/*
 * Serves the monthly payroll: lists the runs, shows one, calculates and approves a month, and
 * hands out payslips as PDF. The routes read their lines through linesOf, so a draft is worked out
 * anew at each request while an approved run shows what was stored. A month has to be calculated
 * before it can be approved, since approval takes the id of an existing run.
 */
import { payrollRunRequestSchema } from '@/domain';
import type { Area } from '../area';
import { FileAnswer, forbidden } from '../http';
import { total } from '../money';
import type { CompanyRecords } from '../records';
import { get, type MemberContext, post, requireMember } from '../route';
import { Collection, notFound, type Stored } from '../store';
import { payslip } from './payslip';
import { approveRun, calculateRun, linesOf, type PayrollRun, withoutSalary } from './runs';
import { payrollHistory } from './runs.seed';

class PayrollRecords {
  readonly payrollRuns = new Collection<PayrollRun>();
}

/**
 * Takes the lines apart from the run, because those stored in a draft may be behind the records;
 * callers pass what linesOf gives.
 */
function runRow({ id, period, status }: Stored<PayrollRun>, lines: PayrollRun['lines']) {
  return {
    id,
    period,
    status,
    employeeCount: lines.length,
    totalPayable: total(lines.map(({ payable }) => payable)).toFixed(2),
    totalEmployerCost: total(lines.map(({ employerCost }) => employerCost)).toFixed(2),
  };
}

function runCard(records: CompanyRecords, run: Stored<PayrollRun>) {
  // Worked out once, so that the totals and the rows below come from the same calculation.
  const lines = linesOf(records, run);
  return {
    ...runRow(run, lines),
    withoutSalary: withoutSalary(records, run.period),
    lines: lines.map(({ employeeId, employeeName, paidDays, gross, net, payable }) => ({
      id: employeeId,
      employeeName,
      paidDays,
      gross: gross.toFixed(2),
      net: net.toFixed(2),
      payable: payable.toFixed(2),
    })),
  };
}

/**
 * Guards every route here; the two that write call requireManager on top.
 */
const mayView = requireMember('personnel.viewSalary');

/** Whoever runs the payroll sees what everybody earns, and needs both rights. */
function requireManager({ can }: MemberContext) {
  if (!can('personnel.manage')) throw forbidden();
}

/** What the employees earn each month. */
export const payroll: Area<PayrollRecords> = {
  module: 'hr',
  records: PayrollRecords,
  routes: [
    get('payroll/runs', mayView, ({ records }) =>
      records.payrollRuns
        .all()
        .sort((a, b) => b.period.localeCompare(a.period))
        .map((run) => runRow(run, linesOf(records, run))),
    ),
    get('payroll/runs/:id', mayView, ({ records, param }) =>
      runCard(records, records.payrollRuns.get(param('id'))),
    ),
    post('payroll/runs', mayView, (context) => {
      // Comes before the body is read, so a member without the right is refused whatever period
      // was sent.
      requireManager(context);
      const { records, body } = context;
      return runCard(records, calculateRun(records, body(payrollRunRequestSchema).period));
    }),
    post('payroll/runs/:id/approve', mayView, (context) => {
      requireManager(context);
      const { records, param } = context;
      return runCard(records, approveRun(records, records.payrollRuns.get(param('id'))));
    }),
    get('payroll/runs/:id/lines/:lineId/payslip', mayView, ({ records, company, param }) => {
      const run = records.payrollRuns.get(param('id'));
      const { period } = run;
      // The line id in the path is the employee's id, as runCard gives it out.
      const line = linesOf(records, run).find(({ employeeId }) => employeeId === param('lineId'));
      // An employee without a salary or without attendance in the month has no line in a draft,
      // and so no payslip.
      if (!line) throw notFound();
      return new FileAnswer({
        name: `bordro-${period}.pdf`,
        mimeType: 'application/pdf',
        bytes: payslip(company.name, period, line),
      });
    }),
  ],
  history: { furniture: payrollHistory },
};
