/*
 * Checks which messages a claim gives when its tax, total or day is changed. The claim they start
 * from is valid by itself.
 */
import { createExpenseClaimRequestSchema } from './expense-claims';

const claim = { expenseDate: '2026-01-05', amount: '100', description: 'Taksi' };

// The tax has to stay below the total: 18 of 100 passes, 100 of 100 doesn't.
test.each([
  [{}, []],
  [{ taxAmount: '18' }, []],
  [{ taxAmount: '100' }, ['KDV tutarı toplamdan küçük olmalı.']],
  [{ amount: '0' }, ['Tutar sıfırdan büyük olmalı.']],
  // The tax is not blamed for a total that is no number.
  [{ amount: '12,5', taxAmount: '1' }, ['Geçerli bir tutar girin.', 'Tutar sıfırdan büyük olmalı.']],
  [{ expenseDate: '2026-1-5' }, ['Tarih seçin.']],
])('a claim with %j', (changes, messages) => {
  const result = createExpenseClaimRequestSchema.safeParse({ ...claim, ...changes });
  expect(result.error?.issues.map((issue) => issue.message) ?? []).toEqual(messages);
});
