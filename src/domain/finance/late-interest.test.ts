/*
 * Checks the interest and the day count for payments before, on and after the due date, and the
 * cases that bear none.
 */
import { lateInterest } from './late-interest';

const due = '2024-01-10';
/**
 * Thirty days after the due date, so 1000 at 3 percent a month earns exactly 30 when nothing is
 * paid.
 */
const asOf = '2024-02-09';

// The part payment gives 15 days on 1000, then 15 on 600: 15 + 9 = 24.
test.each([
  ['nothing paid', [], 30, 30],
  ['a part paid halfway', [['2024-01-25', 400]], 24, 30],
  ['all paid halfway', [['2024-01-25', 1000]], 15, 15],
  [
    'payments out of order',
    [
      ['2024-01-30', 600],
      ['2024-01-25', 400],
    ],
    18,
    20,
  ],
  ['all paid on the due day', [[due, 1000]], 0, 0],
  ['paid on the last day', [[asOf, 1000]], 30, 30],
  ['a rest of half a cent', [['2024-01-25', 999.995]], 15, 15],
  ['paid too much', [['2024-01-25', 1200]], 15, 15],
  ['a payment without a readable date', [['', 1000]], 30, 30],
] as [string, [string, number][], number, number][])('%s', (_, payments, interest, days) => {
  const made = payments.map(([date, amount]) => ({ date, amount }));
  expect(lateInterest(1000, made, due, asOf, 3)).toEqual({ interest, days });
});

test.each([
  ['on the due day', due, due, 3],
  ['without a rate', due, asOf, 0],
  ['without a due date', '', asOf, 3],
])('no interest %s', (_, dueDate, until, rate) => {
  expect(lateInterest(1000, [], dueDate, until, rate)).toEqual({ interest: 0, days: 0 });
});
