/*
 * Checks how a typed sales target is read, and which messages a wrong one brings.
 */
import { upsertSalesGoalRequestSchema } from './sales-goals';

const goal = { title: 'Mart', metric: 'QUOTES', periodStart: '2026-03-01', periodEnd: '2026-03-31' };
const notAnAmount = 'Geçerli bir tutar girin.';
const notPositive = 'Hedef sıfırdan büyük olmalıdır.';

// '1.250,50' earns both messages because Number makes NaN of it, and NaN > 0 is false; '12,345'
// has a decimal too many but is still above zero.
test.each([
  ['12,5', '12.5'],
  [1500, '1500'],
  [' 1250.50 ', '1250.50'],
  ['1.250,50', [notAnAmount, notPositive]],
  ['12,345', [notAnAmount]],
  ['-5', [notPositive]],
  ['0.00', [notPositive]],
])('a target of %p', (targetValue, expected) => {
  const { data, error } = upsertSalesGoalRequestSchema.safeParse({ ...goal, targetValue });
  expect(data?.targetValue ?? error?.issues.map(({ message }) => message)).toEqual(expected);
});
