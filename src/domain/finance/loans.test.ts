/*
 * Checks the month arithmetic, the repayment schedule and the effective yearly cost against worked
 * figures. Most schedules start from one base loan and change only the fields that matter to the
 * case.
 */
import { addMonthsIso, buildLoanSchedule, type LoanScheduleInput, loanEffectiveAnnualCost } from './loans';

/**
 * At 36 percent a year the base loan bears 3 percent a month; with the 5 percent levy, the first
 * month costs 3000 + 150.
 */
const schedule = (changes: Partial<LoanScheduleInput> = {}) =>
  buildLoanSchedule({
    principal: 100_000,
    annualRate: 36,
    bsmvRate: 5,
    kkdfRate: 0,
    termMonths: 12,
    repayment: 'EQUAL_INSTALLMENT',
    firstDueDate: '2024-01-31',
    ...changes,
  });

const totals = (changes?: Partial<LoanScheduleInput>) => schedule(changes).map((row) => row.total);

// A day missing from the target month falls back to its last day, and a time of day does not shift
// the date.
test.each([
  ['2023-01-31', 1, '2023-02-28'],
  ['2024-12-15', 1, '2025-01-15'],
  ['2024-03-31', -1, '2024-02-29'],
  ['2024-01-31T21:00:00Z', 1, '2024-02-29'],
])('%s and %d months is %s', (date, months, expected) => {
  expect(addMonthsIso(date, months)).toBe(expected);
});

test('equal instalments stay level and the last one takes what rounding left', () => {
  const rows = schedule();
  expect(rows[0]).toEqual({
    sequence: 1,
    dueDate: '2024-01-31',
    principal: 6986.37,
    interest: 3000,
    tax: 150,
    total: 10136.37,
    remaining: 93013.63,
  });
  // The last instalment is 8 cents higher: 9826.90 + 294.81 + 14.74 = 10136.45.
  expect(rows.map((row) => row.total)).toEqual([...Array(11).fill(10136.37), 10136.45]);
  expect(rows[11]).toMatchObject({ principal: 9826.9, interest: 294.81, tax: 14.74, remaining: 0 });
});

// Each date is counted from the first one, not from the previous one, so February does not pull
// March down to the 29th.
test('due dates return to the day of the first one after a short month', () => {
  expect(schedule({ termMonths: 3 }).map((row) => row.dueDate)).toEqual([
    '2024-01-31',
    '2024-02-29',
    '2024-03-31',
  ]);
});

test('equal principal and repayment at the end', () => {
  const equal = schedule({ repayment: 'EQUAL_PRINCIPAL' });
  // Eleven shares of 8333.33 make 91666.63, which leaves 8333.37.
  expect(equal.map((row) => row.principal)).toEqual([...Array(11).fill(8333.33), 8333.37]);
  expect(equal[0]?.total).toBe(11483.33);
  expect(totals({ repayment: 'BULLET' })).toEqual([...Array(11).fill(3150), 103_150]);
});

test('a loan without interest, and one of a single month', () => {
  expect(totals({ principal: 1000, annualRate: 0, termMonths: 3 })).toEqual([333.33, 333.33, 333.34]);
  expect(totals({ termMonths: 1 })).toEqual([103_150]);
});

// Ten percent a month compounds to 1.1 ** 12 - 1, or 213.84 percent. Payments of zero have no
// slope to follow, so the starting guess of 2 percent a month stands and gives 26.82. The last
// case stops at the floor of -0.99, which rounds to -100.
test.each([
  ['fees count', 99_000, totals(), 47.97],
  ['ten percent a month', 100, [110], 213.84],
  ['a loan that costs nothing', 100, [50, 50], 0],
  ['nothing received', 0, [110], null],
  ['no payments', 100, [], null],
  ['payments of nothing', 100, [0, 0], 26.82],
  ['next to nothing paid back', 1000, [1], -100],
])('effective annual cost: %s', (_, received, payments, cost) => {
  expect(loanEffectiveAnnualCost(received, payments)).toBe(cost);
});
