import { apiClient, apiPath, createQueries, createWrites } from '@/data';
import type { DecimalString, PayrollRunRequest, PayrollStatus } from '@/domain';

export type PayrollRun = {
  id: string;
  /** The month, as "2027-01". */
  period: string;
  status: PayrollStatus;
  employeeCount: number;
  totalPayable: DecimalString;
  totalEmployerCost: DecimalString;
  /** Only the answers about one run have them; those of a draft are as they come to now. */
  lines?: PayrollLine[];
  /** Who worked in the month, but has no salary on the card. */
  withoutSalary?: string[];
};

/** One employee's pay. */
export type PayrollLine = {
  id: string;
  employeeName: string;
  paidDays: number;
  gross: DecimalString;
  net: DecimalString;
  /** What is paid out. */
  payable: DecimalString;
};

const { get } = createQueries('hr:attendance:payroll:');
const { post } = createWrites('hr:attendance:payroll:', 'personnel:');

export const payroll = {
  runs: () => get<PayrollRun[]>('payroll/runs', { staleMs: 0 }),
  run: (id: string) => get<PayrollRun>(apiPath`payroll/runs/${id}`),
  /** Anew each time, also after a lost answer: by then an advance may have been booked. */
  calculate: (body: PayrollRunRequest) => post<PayrollRun>('payroll/runs', body, { idempotent: true }),
  approve: (id: string) => post<PayrollRun>(apiPath`payroll/runs/${id}/approve`, {}),
  payslip: (id: string, lineId: string) =>
    apiClient.getBinary(apiPath`payroll/runs/${id}/lines/${lineId}/payslip`),
};
