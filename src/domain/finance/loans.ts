import { addMonths, roundNudged as cent, roundHalfUp } from '@/lib';
import type { LoanRepayment } from './loan-cards';

export { addMonths as addMonthsIso };

export type LoanScheduleInput = {
  principal: number;
  /** Rates are percentages; BSMV and KKDF are levied on the interest. */
  annualRate: number;
  bsmvRate: number;
  kkdfRate: number;
  termMonths: number;
  repayment: LoanRepayment;
  firstDueDate: string;
};

export type LoanScheduleRow = {
  sequence: number;
  dueDate: string;
  principal: number;
  interest: number;
  /** BSMV and KKDF. */
  tax: number;
  total: number;
  /** The principal left after this instalment. */
  remaining: number;
};

/** The monthly plan of a loan. The last instalment repays whatever rounding has left. */
export function buildLoanSchedule(input: LoanScheduleInput): LoanScheduleRow[] {
  const count = Math.max(Math.trunc(input.termMonths), 1);
  const loan = cent(input.principal);
  const monthlyRate = input.annualRate / 100 / 12;
  const taxRatio = (input.bsmvRate + input.kkdfRate) / 100;
  // The levies grow with the interest, so a level instalment has to reckon with both.
  const loadedRate = monthlyRate * (1 + taxRatio);
  const level = loadedRate > 0 ? (loan * loadedRate) / (1 - (1 + loadedRate) ** -count) : loan / count;

  const principalPart = (interest: number, tax: number) => {
    if (input.repayment === 'EQUAL_INSTALLMENT') return cent(level - interest - tax);
    return input.repayment === 'EQUAL_PRINCIPAL' ? cent(loan / count) : 0;
  };

  const rows: LoanScheduleRow[] = [];
  let remaining = loan;
  for (let sequence = 1; sequence <= count; sequence++) {
    const interest = cent(remaining * monthlyRate);
    const tax = cent(interest * taxRatio);
    const wanted = sequence === count ? remaining : principalPart(interest, tax);
    const principal = Math.min(Math.max(wanted, 0), remaining);
    remaining = cent(remaining - principal);
    rows.push({
      sequence,
      dueDate: addMonths(input.firstDueDate, sequence - 1),
      principal,
      interest,
      tax,
      total: cent(principal + interest + tax),
      remaining,
    });
  }
  return rows;
}

/**
 * The yearly cost, in percent, at which the monthly payments are worth what was received: the
 * compounded root of their discounted sum, found by Newton's method. Null where there is none.
 */
export function loanEffectiveAnnualCost(netReceived: number, payments: readonly number[]): number | null {
  if (netReceived <= 0 || payments.length === 0) return null;

  let rate = 0.02;
  for (let step = 0; step < 100; step++) {
    let excess = -netReceived;
    let slope = 0;
    payments.forEach((payment, index) => {
      const month = index + 1;
      excess += payment / (1 + rate) ** month;
      slope -= (month * payment) / (1 + rate) ** (month + 1);
    });
    if (Math.abs(slope) < 1e-12) break;
    const next = rate - excess / slope;
    if (!Number.isFinite(next)) return null;
    const settled = Math.abs(next - rate) < 1e-10;
    rate = settled ? next : Math.max(next, -0.99);
    if (settled) break;
  }
  return roundHalfUp(((1 + rate) ** 12 - 1) * 100);
}
