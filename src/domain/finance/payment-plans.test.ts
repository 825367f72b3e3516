/*
 * Pins the arithmetic of instalment schedules, their due dates and the messages of a faulty plan
 * request. The schedule cases share one base input and change only what each is about; they
 * compare sums and amounts, while due dates have a table of their own. The last test parses a plan
 * with the full 120 instalments and then breaks four of its fields at once.
 */
import {
  buildInstallmentSchedule,
  createPaymentPlanRequestSchema,
  type InstallmentScheduleInput,
  installmentDueDate,
  type PaymentPlanFrequency,
} from './payment-plans';

/**
 * The overrides are spread last, so they win over the base: 1000 in three monthly parts without a
 * surcharge.
 */
const schedule = (input: Partial<InstallmentScheduleInput>) =>
  buildInstallmentSchedule({
    principal: 1000,
    downPayment: 0,
    count: 3,
    monthlyRate: 0,
    frequency: 'MONTHLY',
    firstDueDate: '2024-01-31',
    ...input,
  });

describe('buildInstallmentSchedule', () => {
  // After the name and the changed input come [financed, interest, total] and then the row
  // amounts. In the weekly case six weeks count as 1.5 months, so 10000 at 2 percent bears 300;
  // 1030000 cents over 6 rows give 171666 each, and the last row takes 171670. A down payment of
  // 1200 on 1000 leaves nothing to finance, yet the total stays 1200.
  test.each<[string, Partial<InstallmentScheduleInput>, number[], number[]]>([
    ['the last row takes the rest', {}, [1000, 0, 1000], [333.33, 333.33, 333.34]],
    [
      'weeks count as quarters of a month',
      { principal: 10000, count: 6, monthlyRate: 2, frequency: 'WEEKLY' },
      [10000, 300, 10300],
      [1716.66, 1716.66, 1716.66, 1716.66, 1716.66, 1716.7],
    ],
    [
      'a quarter counts as three months',
      { principal: 5000, monthlyRate: 2.5, frequency: 'QUARTERLY' },
      [5000, 1125, 6125],
      [2041.66, 2041.66, 2041.68],
    ],
    [
      'the down payment bears no surcharge and is no row',
      { principal: 12000, downPayment: 2000, count: 4, monthlyRate: 1.5 },
      [10000, 600, 12600],
      [2650, 2650, 2650, 2650],
    ],
    ['an even division stays even', { principal: 102, count: 5 }, [102, 0, 102], Array(5).fill(20.4)],
    ['a few cents', { principal: 0.29, count: 2 }, [0.29, 0, 0.29], [0.14, 0.15]],
    ['no count is one instalment', { count: 0 }, [1000, 0, 1000], [1000]],
    ['the down payment covers all', { downPayment: 1200, count: 2 }, [0, 0, 1200], [0, 0]],
  ])('%s', (_, input, sums, amounts) => {
    const { financed, interest, total, installments } = schedule(input);
    expect([financed, interest, total]).toEqual(sums);
    expect(installments.map((row) => row.amount)).toEqual(amounts);
  });

  test('a half-typed date gives the sums without rows', () => {
    // The last text has the full form of a date, but February 2024 has no 30th, so checking the
    // form alone wouldn't pass this test.
    for (const firstDueDate of ['', '2024-0', '2024-02-3', '2024-02-30']) {
      // Weekly dates are stepped in days and monthly ones in months, so both ways have to be kept
      // from a bad date.
      for (const frequency of ['WEEKLY', 'MONTHLY'] as const) {
        expect(schedule({ firstDueDate, frequency })).toMatchObject({ total: 1000, installments: [] });
      }
    }
  });
});

// A month step that started from the previous row would turn 31 January, 29 February into 29
// March; counting from the first date gives 31 March. CUSTOM steps by one month, like MONTHLY.
test.each<[PaymentPlanFrequency, string, string[]]>([
  ['WEEKLY', '2024-12-28', ['2024-12-28', '2025-01-04', '2025-01-11']],
  ['BIWEEKLY', '2024-02-20', ['2024-02-20', '2024-03-05', '2024-03-19']],
  ['MONTHLY', '2024-01-31', ['2024-01-31', '2024-02-29', '2024-03-31']],
  ['BIMONTHLY', '2024-12-31', ['2024-12-31', '2025-02-28', '2025-04-30']],
  ['QUARTERLY', '2023-11-30', ['2023-11-30', '2024-02-29', '2024-05-30']],
  ['CUSTOM', '2024-03-15', ['2024-03-15', '2024-04-15', '2024-05-15']],
])('%s due dates are counted from the first one', (frequency, first, dates) => {
  expect([0, 1, 2].map((index) => installmentDueDate(first, frequency, index))).toEqual(dates);
});

test('a plan names its own faults', () => {
  const installment = { dueDate: '2024-01-31', amount: '10' };
  const plan = {
    currentAccountId: '00000000-0000-0000-0000-000000000001',
    direction: 'RECEIVABLE',
    title: 'Bahar planı',
    principalAmount: '1000',
    frequency: 'MONTHLY',
    installments: Array(120).fill(installment),
  };
  expect(createPaymentPlanRequestSchema.parse(plan)).toMatchObject({ downPayment: '0', interestRate: '0' });

  // " A " is long enough until it is trimmed to one character, "2,5" has a comma where the pattern
  // wants a point, and 121 rows are one too many.
  const broken = createPaymentPlanRequestSchema.safeParse({
    ...plan,
    title: ' A ',
    principalAmount: '0',
    interestRate: '2,5',
    installments: Array(121).fill(installment),
  });
  // The messages come in the order of the schema's fields, not of the object above, where
  // `installments` stands before `interestRate`. Moving a field in the schema changes this list.
  expect(broken.error?.issues.map((issue) => issue.message)).toEqual([
    'Plan adı en az 2 karakter olmalıdır.',
    'Tutar sıfırdan büyük olmalıdır.',
    'Vade farkı oranı geçersiz.',
    'En fazla 120 taksit.',
  ]);
});
