/*
 * Recomputes payroll lines with the 2026 parameters and compares them to the cent, then checks the
 * bracket tax alone and the request schemas. Most cases start from one ordinary month and change
 * only what they are about.
 */
import {
  calculatePayroll,
  cumulativeIncomeTax,
  PAYROLL_DEFAULTS_2026,
  type PayrollInput,
  type PayrollParameters,
  type PayrollResult,
  payrollParametersSchema,
  payrollRunRequestSchema,
} from './payroll';

/**
 * By default a full month of 100,000 gross, the first of its tax year. Overrides are shallow:
 * brackets passed in `parameters` replace the whole list.
 */
const payroll = (changes: Partial<PayrollInput> = {}, parameters: Partial<PayrollParameters> = {}) =>
  calculatePayroll(
    {
      monthlyGross: 100_000,
      paidDays: 30,
      overtimeHours: 0,
      bonus: 0,
      previousCumulativeBase: 0,
      previousMinWageBase: 0,
      advances: 0,
      deductions: 0,
      ...changes,
    },
    { ...PAYROLL_DEFAULTS_2026, ...parameters },
  );

test('the minimum wage bears no tax', () => {
  // Premiums of 4624.20 and 330.30 leave 28,075.50. Its 15 percent is 4211.325, which rounds up to
  // 4211.33, and the exemption takes off the same amount.
  expect(payroll({ monthlyGross: 33_030 })).toEqual({
    baseEarning: 33_030,
    overtimeAmount: 0,
    gross: 33_030,
    sgkBase: 33_030,
    sgkEmployee: 4624.2,
    unemploymentEmployee: 330.3,
    incomeTaxBase: 28_075.5,
    cumulativeBase: 28_075.5,
    incomeTaxGross: 4211.33,
    minWageTaxExemption: 4211.33,
    incomeTax: 0,
    stampTaxGross: 250.7,
    minWageStampExemption: 250.7,
    stampTax: 0,
    net: 28_075.5,
    payable: 28_075.5,
    sgkEmployer: 5202.23,
    unemploymentEmployer: 660.6,
    employerCost: 38_892.83,
    minWageBase: 28_075.5,
  });
});

// In the second-bracket row the base rises from 153,000 to 204,000: 37,000 at 15 percent and
// 14,000 at 20 percent make 8350. For the minimum wage, 168,453 is six months of 28,075.50; the
// seventh crosses 190,000, so its exemption grows to 3232.05 + 1305.70 = 4537.75.
test.each<[string, Partial<PayrollInput>, Partial<PayrollResult>]>([
  [
    'a full month',
    {},
    { incomeTax: 8538.67, stampTax: 508.3, net: 75_953.03, sgkEmployer: 15_750, employerCost: 117_750 },
  ],
  [
    'half a month',
    { paidDays: 15 },
    {
      baseEarning: 50_000,
      minWageBase: 14_037.75,
      minWageTaxExemption: 2105.66,
      minWageStampExemption: 125.35,
      incomeTax: 4269.34,
      stampTax: 254.15,
      net: 37_976.51,
    },
  ],
  [
    'a wage above the premium ceiling',
    { monthlyGross: 400_000 },
    {
      sgkBase: 297_270,
      sgkEmployee: 41_617.8,
      incomeTaxGross: 61_581.9,
      net: 295_253.63,
      employerCost: 452_765.43,
    },
  ],
  [
    'a month that reaches the second bracket',
    { monthlyGross: 60_000, previousCumulativeBase: 153_000 },
    { cumulativeBase: 204_000, incomeTaxGross: 8350 },
  ],
  [
    'the month in which the minimum wage reaches it',
    { previousCumulativeBase: 510_000, previousMinWageBase: 168_453 },
    { incomeTaxGross: 22_950, minWageTaxExemption: 4537.75, incomeTax: 18_412.25, net: 66_079.45 },
  ],
  [
    'overtime, a bonus and an advance',
    { monthlyGross: 50_000, overtimeHours: 10, bonus: 2000, advances: 5000 },
    { overtimeAmount: 3333.33, gross: 55_333.33, net: 44_020.38, payable: 39_020.38 },
  ],
  ['an advance above the wage', { monthlyGross: 33_030, advances: 30_000 }, { payable: -1924.5 }],
  // What is left is a trace below 0 in floating point, and must not show as -0.
  ['a wage that is used up', { monthlyGross: 33_030, advances: 28_075.4, deductions: 0.1 }, { payable: 0 }],
  ['negative extras', { overtimeHours: -5, bonus: -5, advances: -5, deductions: -5 }, payroll()],
  ['more than a month', { paidDays: 45 }, payroll()],
])('%s', (_, input, expected) => {
  // Only the fields that a row names are compared. The rows that expect `payroll()` compare the
  // whole line: negative extras count as 0, and 45 days as 30.
  expect(payroll(input)).toMatchObject(expected);
});

test('an unpaid month is all zeros, and an incentive never makes the premium negative', () => {
  // The set checks every field at once, the running bases included, because both start from 0
  // here.
  expect(new Set(Object.values(payroll({ paidDays: 0 })))).toEqual(new Set([0]));
  // An incentive of 0.3 exceeds the employer's rate of 0.2075, and the difference is held at 0.
  expect(payroll({}, { sgkEmployerIncentiveRate: 0.3 }).sgkEmployer).toBe(0);
});

test('income tax grows bracket by bracket', () => {
  const { incomeTaxBrackets } = PAYROLL_DEFAULTS_2026;
  const tax = (base: number) => cumulativeIncomeTax(base, incomeTaxBrackets);
  // 400,000 bears 28,500 for the first bracket and 42,000 for the second. The last step is 10 lira
  // into the open bracket, at 40 percent.
  expect([-1, 0, 190_000, 400_000, 1_500_000, 5_300_000, 5_300_010].map(tax)).toEqual([
    0, 0, 28_500, 70_500, 367_500, 1_697_500, 1_697_504,
  ]);
  // Without an open bracket, the part above 400,000 adds nothing.
  expect(cumulativeIncomeTax(500_000, incomeTaxBrackets.slice(0, 2))).toBe(70_500);
});

test('parameters may be texts, but the last bracket must say that it has no end', () => {
  const withBracket = (bracket: object) => ({ ...PAYROLL_DEFAULTS_2026, incomeTaxBrackets: [bracket] });
  // The null must survive parsing: converted to a number, it would no longer mark the open end.
  expect(payrollParametersSchema.parse(withBracket({ upTo: null, rate: '0.4' })).incomeTaxBrackets).toEqual([
    { upTo: null, rate: 0.4 },
  ]);
  expect(payrollParametersSchema.safeParse(withBracket({ rate: 0.4 })).success).toBe(false);
});

test.each([
  ['2026-01', true],
  ['2026-13', false],
  ['2026-1', false],
  ['26-01', false],
])('period %s: %s', (period, valid) => {
  expect(payrollRunRequestSchema.safeParse({ period }).success).toBe(valid);
});
