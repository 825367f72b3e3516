/*
 * Holds the create and the update schema to the same rule: a schedule may end on the day of its
 * next run or never, but not a day earlier.
 */
import {
  createRecurringInvoiceRequestSchema,
  updateRecurringInvoiceRequestSchema,
} from './recurring-invoices';

test.each([
  ['2025-03-01', true],
  ['2025-02-28', false],
  [null, true],
])('a schedule from 2025-03-01 to %s', (endDate, valid) => {
  const schedule = {
    name: 'Aylık bakım',
    frequency: 'MONTHLY',
    nextRunDate: '2025-03-01',
    endDate,
    templateDocumentId: '0b5f5a52-7c1e-4c39-9a55-2f1a6f1c9d10',
    isActive: true,
  };
  const messages = valid ? [] : ['Bitiş tarihi ilk fatura tarihinden önce olamaz.'];
  // One object serves both schemas, since a Zod object drops the keys that it doesn't know.
  for (const rule of [createRecurringInvoiceRequestSchema, updateRecurringInvoiceRequestSchema]) {
    expect(rule.safeParse(schedule).error?.issues.map((issue) => issue.message) ?? []).toEqual(messages);
  }
});
