/*
 * Pins down how bank statements are read: amounts and dates as text, the search for the header
 * row, the guess at the columns, and the turning of a row into a line, a skip or an error. The
 * tables hold the borderline inputs that the parsing rules have to tell apart.
 */
import {
  detectStatementHeaderRow,
  mapStatementRow,
  parseStatementAmount,
  parseStatementDate,
  type StatementColumnMapping,
  statementColumnMappingSchema,
  suggestStatementMapping,
} from './bank-statements';

// A lone comma is decimal, so "1,234" is 1.234 and rounds to 1.23, while "1.234" is a thousand and
// more. Two minus signs cancel out, as in "-1.234,56-". Signs left inside the number make it
// unreadable.
test.each([
  ['1.234,56', 1234.56],
  ['1,234.56', 1234.56],
  ['1.234.567,891', 1234567.89],
  ['1 234,56 TL', 1234.56],
  ['(1.234,56)', -1234.56],
  ['1.234,56-', -1234.56],
  ['-1.234,56-', 1234.56],
  ['\u22121.234,56', -1234.56],
  ['+5', 5],
  ['1,234,567', 1234567],
  ['1,234', 1.23],
  ['1.234', 1234],
  ['12.34', 12.34],
  [',5', 0.5],
  ['1.', 1],
  ['(0)', 0],
  ['1.234,5,6', null],
  ['--5', null],
  ['1-2', null],
  ['TL', null],
  [' ', null],
  [null, null],
])('the amount %s', (text, amount) => {
  expect(parseStatementAmount(text)).toBe(amount);
});

// Five digits are a spreadsheet's day number counted from 1899-12-30; the limits 30000 and 80000
// are themselves outside. Two-digit years belong to the 2000s, so "99" is 2099.
test.each([
  ['2024-3-5', '2024-03-05'],
  ['2024-03-05T10:00', '2024-03-05'],
  ['05.03.2024 10:15', '2024-03-05'],
  ['5/3-24', '2024-03-05'],
  ['1.1.99', '2099-01-01'],
  ['45658', '2025-01-01'],
  ['30000', null],
  ['80000', null],
  ['1.1.1999', null],
  ['29.02.2023', null],
  ['31.04.2024', null],
  ['2024-03-05x', null],
  ['05.03.20245', null],
  ['', null],
  [undefined, null],
])('the date %s', (text, date) => {
  expect(parseStatementDate(text)).toBe(date);
});

describe('the header row', () => {
  const header = ['İŞLEM  TARİHİ', 'Açıklama', 'Tutar', 'Bakiye'];

  // A result of 0 can also mean that no row matched, as in the second and the last case. The last
  // one puts the header at index 15, just past the rows that are searched.
  test.each<[string, string[][], number]>([
    ['stands below the letterhead', [['Örnek Bankası'], ['Hesap özeti'], [''], header], 3],
    ['needs more than a date', [['Tarih'], ['Tarih aralığı', 'Şube']], 0],
    ['is no sentence', [[`Tarih ve bakiye ${'.'.repeat(40)}`], header], 1],
    ['is among the first 15', [...Array(15).fill(['']), header], 0],
  ])('%s', (_, sheet, row) => {
    expect(detectStatementHeaderRow(sheet)).toBe(row);
  });
});

// A value date is taken only when no better date column exists, and "Borç Bakiye" counts as a
// balance, not as a debit. One column may serve twice, as description and reference.
describe('suggestStatementMapping', () => {
  test.each<[string, (number | null)[] | null]>([
    // date, description, amount, debit, credit, balance, reference
    ['Valör Tarihi/Tarih/Açıklama/Borç/Alacak/Bakiye', [1, 2, null, 3, 4, 5, null]],
    ['İşlem Tarihi/Valör Tarihi/İşlem/Tutar/Bakiye/Dekont No', [0, 2, 3, null, null, 4, 5]],
    ['TARİH/AÇIKLAMA/ÇIKIŞ/GİRİŞ/REF. NO', [0, 1, null, 2, 3, null, 4]],
    ['Tarih/Detay/Borç Bakiye/Tutar', [0, 1, 3, null, null, 2, null]],
    ['Tarih/Açıklama - Dekont No/Tutar', [0, 1, 2, null, null, null, 1]],
    ['Tarih/Açıklama/Tutar/Şref', [0, 1, 2, null, null, null, null]],
    ['Tarih/Tutar', null],
    ['Tarih/Açıklama/Bakiye', null],
  ])('%s', (headers, columns) => {
    // Comparing the values depends on the order in which the function writes its properties.
    const mapping = suggestStatementMapping(headers.split('/'));
    expect(mapping && Object.values(mapping)).toEqual(columns);
  });
});

describe('mapStatementRow', () => {
  const twoColumns: StatementColumnMapping = { date: 0, description: 1, debit: 2, credit: 3, balance: 4 };
  const oneColumn: StatementColumnMapping = { date: 0, description: 1, amount: 2, reference: 3 };

  test('takes the direction from the column or the sign', () => {
    const row = ['01.03.2024', ' Kira ', '150,00', '', '(12,50)'];
    // The empty credit cell counts as 0, so 0 - 150 gives -150, which is money out.
    expect(mapStatementRow(row, twoColumns)).toEqual({
      kind: 'line',
      line: {
        date: '2024-03-01',
        description: 'Kira',
        reference: null,
        direction: 'OUT',
        amount: 150,
        balance: -12.5,
      },
    });
    expect(mapStatementRow(row, twoColumns, true)).toMatchObject({ line: { direction: 'IN', amount: 150 } });
    // Both columns are filled: 0.3 - 0.1 is rounded to 0.2, and the unreadable balance becomes
    // null without failing the row.
    expect(mapStatementRow(['01.03.2024', '', '0,1', '0,3', '?'], twoColumns)).toMatchObject({
      line: { description: '—', direction: 'IN', amount: 0.2, balance: null },
    });
    expect(mapStatementRow(['01.03.2024', '', '-5', 'x'.repeat(200)], oneColumn)).toMatchObject({
      line: { reference: 'x'.repeat(120), direction: 'OUT', amount: 5 },
    });
  });

  test('skips what is no movement and reports a date that it can not read', () => {
    // A zero amount, a missing amount, a missing date and an empty row. Skipping is decided before
    // the date is parsed, so a bad date is reported only when the row has an amount.
    for (const row of [['01.03.2024', 'Devir', '0,00'], ['01.03.2024', 'Devir'], ['', 'Toplam', '5'], []]) {
      expect(mapStatementRow(row, oneColumn)).toEqual({ kind: 'skip' });
    }
    expect(mapStatementRow(['32.01.2024', 'Kira', '5'], oneColumn)).toEqual({
      kind: 'error',
      message: 'Tarih okunamadı: "32.01.2024"',
    });
  });
});

test('a mapping needs a column of amounts', () => {
  const columns = { date: 0, description: 1 };
  // Column 0 is a real choice, so the rule has to test for null and not for truthiness.
  expect(statementColumnMappingSchema.safeParse({ ...columns, credit: 0 }).success).toBe(true);
  expect(statementColumnMappingSchema.safeParse({ ...columns, debit: null }).error?.issues).toMatchObject([
    { path: ['amount'], message: 'Tutar sütunu ya da borç/alacak sütunları seçilmelidir.' },
  ]);
});
