/*
 * Pins down how report values are written for people: cells by column type, groups by their key,
 * date ranges by the Turkish calendar, and the routes behind rows. The functions are called
 * directly with plain values, so each table row is a complete case.
 */
import type { ReportColumnType } from '@/domain';
import { formatReportCell, reportChartLabel, reportPresets, reportRoute } from './report-results';

// What isn't a number stays as it came, and empty values become a dash. A percentage is already in
// percent: 12.345 gives %12,3. The date falls on the next day, as 22:30 UTC is 01:30 in Türkiye.
it.each<[ReportColumnType, unknown, string]>([
  ['text', '', '—'],
  ['quantity', null, '—'],
  ['money', '1234.5', '$1.234,50'],
  ['money', 'karışık', 'karışık'],
  ['quantity', 1234.5, '1.234,5'],
  ['number', '0.126', '0,13'],
  ['percent', 12.345, '%12,3'],
  ['percent', 'yok', 'yok'],
  ['date', '2026-03-31T22:30:00Z', '01.04.2026'],
  ['badge', 'Açık', 'Açık'],
])('writes %s cells: %p as %s', (type, value, text) => {
  expect(formatReportCell({ type }, { cell: value }, 'cell', 'USD')).toBe(text);
});

// The key's ending decides, not the value: "2026-10" stays as it is under `documentNumber`. Only
// months get a shorter form in charts.
it.each([
  ['documentDate__month', '2026-10', 'Ekim 2026', 'Eki 26'],
  ['documentDate__week', '2026-10-05', '05.10.2026', '05.10.2026'],
  ['documentDate__quarter', '2026 Ç4', '2026 Ç4', '2026 Ç4'],
  ['documentNumber', '2026-10', '2026-10', '2026-10'],
])('names a group by %s as people write it', (key, value, text, inChart) => {
  expect(formatReportCell({ type: 'text' }, { [key]: value }, key)).toBe(text);
  expect(reportChartLabel(value, { key, label: '', kind: 'text' })).toBe(inChart);
});

it("prefers the row's own currency", () => {
  const column = { type: 'money', currencyKey: 'in' } as const;
  // The row's currency wins over the one passed in; with neither, the amount is in lira.
  expect(formatReportCell(column, { total: 5, in: 'EUR' }, 'total', 'USD')).toBe('€5,00');
  expect(formatReportCell(column, { total: 5 }, 'total')).toBe('₺5,00');
});

it('offers ranges by the calendar of Türkiye', () => {
  // This moment is already 00:30 on 1 March in Türkiye. The 30 days include today: 29 in February
  // of a leap year, plus one.
  expect(reportPresets(new Date('2024-02-29T21:30:00Z'))).toEqual([
    { label: 'Bugün', from: '2024-03-01', to: '2024-03-01' },
    { label: 'Bu ay', from: '2024-03-01', to: '2024-03-01' },
    { label: 'Geçen ay', from: '2024-02-01', to: '2024-02-29' },
    { label: 'Son 30 gün', from: '2024-02-01', to: '2024-03-01' },
    { label: 'Bu yıl', from: '2024-01-01', to: '2024-03-01' },
    { label: 'Geçen yıl', from: '2023-01-01', to: '2023-12-31' },
  ]);
});

it('leads to the record behind a row, or to the branches', () => {
  expect(reportRoute('tradeDocument', 'a1')).toBe('/finance/trade/a1');
  // Branches share one page, so the id is not part of the route.
  expect(reportRoute('branch', 'a1')).toBe('/settings/branches');
});
