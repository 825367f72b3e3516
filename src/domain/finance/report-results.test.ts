/*
 * Checks which columns a report spec leads to. A list gives one column for each field that it
 * names, and a grouping gives its dimensions first and then its measures.
 */
import { reportResultColumns } from './report-results';
import { type ReportSpec, reportSpecSchema } from './report-spec';

/**
 * Parsing fills in the parts that a case leaves out; the code under test reads the lengths of
 * `dimensions` and `measures`, so both must be there.
 */
const columnsOf = (parts: Partial<ReportSpec>) =>
  reportResultColumns(reportSpecSchema.parse({ source: 'trade_lines', ...parts }));

test('a list has its plain columns', () => {
  expect(columnsOf({ source: 'current_accounts', columns: ['accountCode', 'balance'] })).toEqual([
    { key: 'accountCode', label: 'Cari kodu', type: 'text', total: false, mobile: 'title' },
    { key: 'balance', label: 'Bakiye', type: 'money', total: true },
  ]);
});

test('a grouping has a column for each dimension and measure', () => {
  // `brand` leaves no trace in the result: a single dimension or measure is enough for the plain
  // columns to be ignored.
  const columns = columnsOf({
    dimensions: [{ field: 'documentDate', bucket: 'month' }, { field: 'side' }],
    measures: [
      { field: 'netAmount', agg: 'sum' },
      { field: 'documentNumber', agg: 'count' },
      { field: 'documentDate', agg: 'min' },
      { field: 'discountRate', agg: 'avg' },
    ],
    columns: ['brand'],
  });
  // Sums and counts can be added up in a totals row, a lowest date or an average can't. The month
  // of a date is a text column, as it no longer holds a day.
  expect(columns).toEqual([
    { key: 'documentDate__month', label: 'Belge tarihi (ay)', type: 'text', mobile: 'title' },
    { key: 'side', label: 'Taraf', type: 'text', mobile: 'subtitle' },
    { key: 'sum__netAmount', label: 'Net tutar · toplam', type: 'money', total: true },
    { key: 'count__documentNumber', label: 'Belge no · kayıt sayısı', type: 'number', total: true },
    { key: 'min__documentDate', label: 'Belge tarihi · en düşük', type: 'date', total: false },
    { key: 'avg__discountRate', label: 'İskonto % · ortalama', type: 'percent', total: false },
  ]);
});
