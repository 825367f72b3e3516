/*
 * Compares the voucher totals with exact amounts and the create schema's complaints with exact
 * lists of messages. The totals are flattened into one array, so each expected row holds one
 * number per line, followed by gross, withholding and net.
 */
import {
  createExpenseVoucherSchema,
  type ExpenseVoucherBasis,
  expenseVoucherTotals,
} from './expense-vouchers';

const priced = (unitPrice: number | string, quantity: number | string = 1) => ({ quantity, unitPrice });

// For the net row at 15%, each 10 becomes 10 / 0.85 = 11.76 and the total becomes 30 / 0.85 =
// 35.29. Three lines of 11.76 make 35.28, so the last one is 11.77. A rate of 55 counts as 40,
// hence 100 / 0.6 = 166.67. The comma in "1,5" makes it no number, so that line is worth 0.
test.each<[string, ExpenseVoucherBasis, number | string, ReturnType<typeof priced>[], number[]]>([
  ['gross prices', 'GROSS', 20, [priced('12.50', '2'), priced(75)], [25, 75, 100, 20, 80]],
  [
    'net prices, the last line taking the rest',
    'NET',
    '15',
    Array(3).fill(priced(10)),
    [11.76, 11.76, 11.77, 35.29, 5.29, 30],
  ],
  ['a rate above the limit', 'GROSS', 55, [priced(100)], [100, 100, 40, 60]],
  ['a rate above the limit on net prices', 'NET', 55, [priced(100)], [166.67, 166.67, 66.67, 100]],
  ['a rate that is no number', 'NET', 'abc', [priced(10.1)], [10.1, 10.1, 0, 10.1]],
  ['a quantity that is no number', 'GROSS', 20, [priced(10, '1,5')], [0, 0, 0, 0]],
  ['a product stored just below the half cent', 'GROSS', 0, [priced(1.0675, 2)], [2.13, 2.13, 0, 2.13]],
  ['no lines', 'NET', 20, [], [0, 0, 0]],
])('totals: %s', (_, basis, rate, lines, expected) => {
  const { lineAmounts, gross, withholding, net } = expenseVoucherTotals(lines, rate, basis);
  expect([...lineAmounts, gross, withholding, net]).toEqual(expected);
});

const someId = '0b5f5a52-7c1e-4c39-9a55-2f1a6f1c9d10';
/**
 * Valid without a unit because it names no product; adding a productId makes the unit compulsory.
 */
const line = { description: 'Hurda', quantity: '1', unitPrice: '100' };
const cashMissing = 'Ödemenin yapıldığı kasa/banka hesabını seçin.';
const accountMissing = 'Cariye yazmak için cari hesap seçin.';
const nameMissing = 'Malı satan / işi yapan kişinin adını girin.';

test.each([
  [{ settlement: 'CASH', cashAccountId: someId, personName: 'Ali', personTaxId: '' }, []],
  [{ settlement: 'ACCOUNT', currentAccountId: someId }, []],
  [{ settlement: 'CASH', personName: 'A' }, [cashMissing, nameMissing]],
  [{ settlement: 'ACCOUNT' }, [accountMissing, nameMissing]],
  [
    { settlement: 'ACCOUNT', currentAccountId: someId, personTaxId: '123456789' },
    ['T.C. kimlik / vergi no 10 ya da 11 haneli olmalı.'],
  ],
  [
    { settlement: 'ACCOUNT', currentAccountId: someId, withholdingRate: 40.5 },
    ['Stopaj oranı 0 ile 40 arasında olmalı.'],
  ],
  [
    { settlement: 'ACCOUNT', currentAccountId: someId, lines: [{ ...line, productId: someId }] },
    ['Ürün satırında birim seçilmelidir.'],
  ],
])('a voucher with %j', (fields, messages) => {
  // The row's fields are spread last, so they can replace the valid rate and lines set before
  // them.
  const voucher = { documentDate: '2025-03-01', withholdingRate: '20', lines: [line], ...fields };
  // The order of the messages counts too: a row with two expects them in the order of the schema's
  // refinements.
  const issues = createExpenseVoucherSchema.safeParse(voucher).error?.issues ?? [];
  expect(issues.map((issue) => issue.message)).toEqual(messages);
});
