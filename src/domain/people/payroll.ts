import { roundHalfUp } from '@/lib';
import { labelled } from '../core/common/open-table';
import { coercedNumber, coercedWholeNumber, id, schema } from '../core/common/schema';
import { dayText } from '../core/common/texts';
import { z } from '../core/common/zod';

export const PAYROLL_STATUSES = ['DRAFT', 'APPROVED', 'PAID'] as const;
export type PayrollStatus = (typeof PAYROLL_STATUSES)[number];

export const PAYROLL_STATUS_LABELS = labelled<PayrollStatus>({
  DRAFT: 'Taslak',
  APPROVED: 'Onaylandı',
  PAID: 'Ödendi',
});

/** Computes the run of a month. */
export const payrollRunRequestSchema = schema(() =>
  z.object({
    period: z.string().regex(/^\d{4}-(0[1-9]|1[0-2])$/, 'Dönem YYYY-AA biçiminde olmalı.'),
  }),
);
export type PayrollRunRequest = z.input<typeof payrollRunRequestSchema>;

export const payrollPayRequestSchema = schema(() =>
  z.object({
    /** The account that pays. */
    cashAccountId: id(),
    categoryId: id().optional(),
    transactionDate: dayText().optional(),
  }),
);
export type PayrollPayRequest = z.input<typeof payrollPayRequestSchema>;

const numberBetween = (min: number, max: number) => coercedNumber().min(min).max(max);

/** A share of the whole: 0.14 is 14 percent. */
const fraction = () => numberBetween(0, 1);

/** The legal parameters of a year, in lira and fractions. */
export const payrollParametersSchema = schema(() =>
  z.object({
    year: coercedWholeNumber().min(2020).max(2100),
    minWageGross: numberBetween(0, 100_000_000),
    /** The most of a month's gross that bears social-security premiums. */
    sgkCeiling: numberBetween(0, 100_000_000),
    sgkEmployeeRate: fraction(),
    unemploymentEmployeeRate: fraction(),
    sgkEmployerRate: fraction(),
    /** What the state takes off the employer's rate. */
    sgkEmployerIncentiveRate: fraction(),
    unemploymentEmployerRate: fraction(),
    stampTaxRate: fraction(),
    /** In ascending order. Each ends at the cumulative base `upTo`, the last one nowhere. */
    incomeTaxBrackets: z
      .array(z.object({ upTo: coercedNumber().positive().nullable(), rate: fraction() }))
      .min(1)
      .max(10),
    overtimeMultiplier: numberBetween(1, 5),
    /** Working hours of a full month. */
    monthlyHours: numberBetween(1, 400),
  }),
);
export type PayrollParameters = z.output<typeof payrollParametersSchema>;
export type IncomeTaxBracket = PayrollParameters['incomeTaxBrackets'][number];

export const PAYROLL_DEFAULTS_2026: PayrollParameters = {
  year: 2026,
  minWageGross: 33_030,
  sgkCeiling: 297_270,
  sgkEmployeeRate: 0.14,
  unemploymentEmployeeRate: 0.01,
  sgkEmployerRate: 0.2075,
  sgkEmployerIncentiveRate: 0.05,
  unemploymentEmployerRate: 0.02,
  stampTaxRate: 0.00759,
  incomeTaxBrackets: [
    { upTo: 190_000, rate: 0.15 },
    { upTo: 400_000, rate: 0.2 },
    { upTo: 1_500_000, rate: 0.27 },
    { upTo: 5_300_000, rate: 0.35 },
    { upTo: null, rate: 0.4 },
  ],
  overtimeMultiplier: 1.5,
  monthlyHours: 225,
};

/** One employee's month. */
export type PayrollInput = {
  /** The wage of a full month. */
  monthlyGross: number;
  /** Out of 30, whatever the month. */
  paidDays: number;
  overtimeHours: number;
  bonus: number;
  /** The `cumulativeBase` of the month before; 0 in the first month of a tax year. */
  previousCumulativeBase: number;
  /** The sum of `minWageBase` over the earlier months. */
  previousMinWageBase: number;
  advances: number;
  deductions: number;
};

export type PayrollResult = {
  baseEarning: number;
  overtimeAmount: number;
  gross: number;
  sgkBase: number;
  sgkEmployee: number;
  unemploymentEmployee: number;
  incomeTaxBase: number;
  /** The income-tax base of the year up to and with this month. */
  cumulativeBase: number;
  incomeTaxGross: number;
  minWageTaxExemption: number;
  /** What is withheld: the tax less its exemption, as with the stamp tax. */
  incomeTax: number;
  stampTaxGross: number;
  minWageStampExemption: number;
  stampTax: number;
  net: number;
  /** The net wage less advances and deductions, negative where they exceed it. */
  payable: number;
  sgkEmployer: number;
  unemploymentEmployer: number;
  employerCost: number;
  /** The income-tax base that the minimum wage has in this month alone. */
  minWageBase: number;
};

/** Halves go up, also those that floating point holds just below: 1.005 becomes 1.01. */
const toCents = (value: number) => roundHalfUp(Number((value * 100).toFixed(6)), 0) / 100;

const atLeastZero = (value: number) => Math.max(0, value);

/** The income tax of a year's base so far, not rounded. */
export function cumulativeIncomeTax(base: number, brackets: readonly IncomeTaxBracket[]): number {
  let tax = 0;
  let lower = 0;
  for (const { upTo, rate } of brackets) {
    if (base <= lower) break;
    const upper = upTo ?? Number.POSITIVE_INFINITY;
    tax += (Math.min(base, upper) - lower) * rate;
    lower = upper;
  }
  return tax;
}

/**
 * The payroll line of one employee and month. Income tax is progressive over the year, so a
 * month bears the difference that it makes; the tax on the minimum wage is waived for everybody.
 */
export function calculatePayroll(input: PayrollInput, parameters: PayrollParameters): PayrollResult {
  const { monthlyGross, previousCumulativeBase, previousMinWageBase } = input;
  const { sgkEmployeeRate, unemploymentEmployeeRate, stampTaxRate, incomeTaxBrackets } = parameters;
  const paidDays = Math.min(atLeastZero(input.paidDays), 30);
  const taxBetween = (from: number, to: number) =>
    cumulativeIncomeTax(to, incomeTaxBrackets) - cumulativeIncomeTax(from, incomeTaxBrackets);

  const baseEarning = toCents((monthlyGross * paidDays) / 30);
  const overtimeAmount = toCents(
    (monthlyGross / parameters.monthlyHours) *
      parameters.overtimeMultiplier *
      atLeastZero(input.overtimeHours),
  );
  const gross = toCents(baseEarning + overtimeAmount + atLeastZero(input.bonus));

  const sgkBase = toCents(Math.min(gross, parameters.sgkCeiling));
  const sgkEmployee = toCents(sgkBase * sgkEmployeeRate);
  const unemploymentEmployee = toCents(sgkBase * unemploymentEmployeeRate);

  const taxable = gross - sgkEmployee - unemploymentEmployee;
  const incomeTaxBase = toCents(taxable);
  const cumulativeBase = toCents(previousCumulativeBase + incomeTaxBase);
  const incomeTaxGross = toCents(taxBetween(previousCumulativeBase, cumulativeBase));

  const minWage = (parameters.minWageGross * paidDays) / 30;
  const minWageBase = toCents(minWage * (1 - sgkEmployeeRate - unemploymentEmployeeRate));
  const minWageTax = taxBetween(previousMinWageBase, previousMinWageBase + minWageBase);
  const minWageTaxExemption = toCents(Math.min(incomeTaxGross, minWageTax));
  const incomeTax = toCents(atLeastZero(incomeTaxGross - minWageTaxExemption));

  const stampTaxGross = toCents(gross * stampTaxRate);
  const minWageStampExemption = toCents(Math.min(stampTaxGross, minWage * stampTaxRate));
  const stampTax = toCents(atLeastZero(stampTaxGross - minWageStampExemption));

  const net = toCents(taxable - incomeTax - stampTax);
  const payable = toCents(net - atLeastZero(input.advances) - atLeastZero(input.deductions));

  const sgkEmployerRate = atLeastZero(parameters.sgkEmployerRate - parameters.sgkEmployerIncentiveRate);
  const sgkEmployer = toCents(sgkBase * sgkEmployerRate);
  const unemploymentEmployer = toCents(sgkBase * parameters.unemploymentEmployerRate);

  return {
    baseEarning,
    overtimeAmount,
    gross,
    sgkBase,
    sgkEmployee,
    unemploymentEmployee,
    incomeTaxBase,
    cumulativeBase,
    incomeTaxGross,
    minWageTaxExemption,
    incomeTax,
    stampTaxGross,
    minWageStampExemption,
    stampTax,
    net,
    payable,
    sgkEmployer,
    unemploymentEmployer,
    employerCost: toCents(gross + sgkEmployer + unemploymentEmployer),
    minWageBase,
  };
}
