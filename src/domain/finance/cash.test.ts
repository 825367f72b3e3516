/*
 * Checks the request rules for tills, bank accounts and their movements, and the date range of the
 * income and expense reports. One table holds bodies that must pass, the other bodies that must
 * fail, with the field that gets the blame. Most rows spread one of the constants below and change
 * a field or two.
 */
import {
  cashHandoverRequestSchema,
  createCashAccountRequestSchema,
  createCashCounterpartyBulkRequestSchema,
  createCashIncomeExpenseRequestSchema,
  createCashTransferRequestSchema,
} from './cash';
import { dateRangeQuerySchema } from './income-expense';

const id = 'a3bb189e-8bf9-4888-9912-ace4e6543002';
const iban = 'TR330006100519786457841326';
const bank = { kind: 'BANK', name: 'Ziraat' };
const till = { kind: 'CASH', name: 'Merkez kasa' };
/**
 * Valid although nothing was counted and nothing moves on: zero is an allowed count.
 */
const handover = { countedAmount: '0', transactionDate: '2024-05-01' };
const expense = {
  type: 'EXPENSE',
  cashAccountId: id,
  amount: '120',
  transactionDate: '2024-05-01',
  description: 'Kira',
};
/**
 * Both ids are the same on purpose; this constant is used only as a refused transfer.
 */
const transfer = { fromCashAccountId: id, toCashAccountId: id, amount: '1', transactionDate: '2024-05-01' };

test('an account keeps its IBAN compact, and an emptied one clears it', () => {
  // Lower case, inner spaces and outer spaces are all accepted on input and gone from the result.
  const typed = ' tr33 0006 1005 1978 6457 8413 26 ';
  expect(createCashAccountRequestSchema.parse({ ...bank, iban: typed })).toEqual({
    ...bank,
    currency: 'TRY',
    iban,
  });
  // Null and not undefined, so that clearing an IBAN differs from not sending one.
  expect(createCashAccountRequestSchema.parse({ ...bank, iban: '' }).iban).toBeNull();
});

// The last day that the five-year limit allows: 1 January 2020 and 4 January 2025 are 1830 days
// apart. The table below refuses 1831.
test.each([
  ['a till with a blank bank name', createCashAccountRequestSchema, { ...till, bankName: ' ', iban: '' }],
  ['a hand-over that carries nothing over', cashHandoverRequestSchema, handover],
  [
    'an expense without VAT or project',
    createCashIncomeExpenseRequestSchema,
    { ...expense, taxAmount: '0', projectId: '' },
  ],
  ['a report over five years', dateRangeQuerySchema, { dateFrom: '2020-01-01', dateTo: '2025-01-04' }],
  ['a report of one day', dateRangeQuerySchema, { dateFrom: '2024-01-01', dateTo: '2024-01-01' }],
])('%s passes', (_, rule, value) => {
  expect(rule.safeParse(value).error).toBeUndefined();
});

test.each([
  ['a blank IBAN', createCashAccountRequestSchema, { ...bank, iban: '  ' }, 'iban'],
  ['a till with a bank name', createCashAccountRequestSchema, { ...till, bankName: 'Ziraat' }, 'iban'],
  ['a till with an IBAN', createCashAccountRequestSchema, { ...till, iban }, 'iban'],
  [
    'an amount without its target',
    cashHandoverRequestSchema,
    { ...handover, transferAmount: '0' },
    'transferToAccountId',
  ],
  ['nothing but VAT', createCashIncomeExpenseRequestSchema, { ...expense, taxAmount: '120.00' }, 'taxAmount'],
  ['an amount of zero', createCashIncomeExpenseRequestSchema, { ...expense, amount: '0.0000' }, 'amount'],
  ['a blank project', createCashIncomeExpenseRequestSchema, { ...expense, projectId: '  ' }, 'projectId'],
  ['a transfer to the same account', createCashTransferRequestSchema, transfer, 'toCashAccountId'],
  ['an empty list', createCashCounterpartyBulkRequestSchema, { rows: [] }, 'rows'],
  [
    'a range that ends first',
    dateRangeQuerySchema,
    { dateFrom: '2024-02-01', dateTo: '2024-01-31' },
    'dateFrom',
  ],
  ['a missing start', dateRangeQuerySchema, { dateFrom: '', dateTo: '2025-01-05' }, 'dateFrom'],
  ['more than five years', dateRangeQuerySchema, { dateFrom: '2020-01-01', dateTo: '2025-01-05' }, 'dateTo'],
])('%s is refused', (_, rule, value, field) => {
  // Looks at the paths and not the messages, and expects exactly one. A till with only a bank name
  // is therefore blamed on `iban`, where the shared rule reports.
  expect(rule.safeParse(value).error?.issues.map((issue) => issue.path.join('.'))).toEqual([field]);
});
