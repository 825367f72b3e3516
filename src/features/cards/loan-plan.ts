import {
  buildLoanSchedule,
  type LoanRepayment,
  type LoanScheduleRow,
  loanEffectiveAnnualCost,
  roundMoney,
} from '@/domain';
import { sum } from '@/lib';
import { isIsoDate } from '@/ui';

/** What somebody enters of a new loan, as far as its plan depends on it. */
type LoanTerms = {
  principal: string;
  annualRate: string;
  bsmvRate: string;
  kkdfRate: string;
  fees: string;
  termMonths: number;
  repayment: LoanRepayment;
  firstDueDate: string;
};

export type LoanPlan = {
  schedule: LoanScheduleRow[];
  total: number;
  /** With the taxes on it. */
  interest: number;
  /** In percent a year; null where none can be worked out. */
  annualCost: number | null;
};

/** What a loan will cost; nothing until the amount, the term and the first due date are there. */
export function planOf(terms: LoanTerms): LoanPlan | null {
  const { termMonths, firstDueDate } = terms;
  const principal = Number(terms.principal);
  const fees = Number(terms.fees);
  const rates = {
    annualRate: Number(terms.annualRate),
    bsmvRate: Number(terms.bsmvRate),
    kkdfRate: Number(terms.kkdfRate),
  };
  const isReadable = [fees, ...Object.values(rates)].every(Number.isFinite);
  const hasTerm = termMonths >= 1 && termMonths <= 360;
  if (!(principal > 0) || !isReadable || !hasTerm || !isIsoDate(firstDueDate)) return null;
  const schedule = buildLoanSchedule({ ...terms, ...rates, principal });
  const payments = schedule.map(({ total }) => total);
  return {
    schedule,
    total: roundMoney(sum(payments)),
    interest: roundMoney(sum(schedule.map(({ interest, tax }) => interest + tax))),
    annualCost: loanEffectiveAnnualCost(principal - fees, payments),
  };
}
