/*
 * Checks the specification schema with its defaults and limits, the date presets, the first
 * choices offered for a field, and the ready-made templates. The templates go through both the
 * schema and validateReportSpec, which ties them to the sources: a renamed field or a changed
 * default can fail here although the template itself wasn't touched.
 */
import { REPORT_SOURCE_DEFS } from './report-sources';
import {
  aggregationsFor,
  customReportUpsertSchema,
  filterOpsFor,
  type ReportRangePreset,
  reportRangeDates,
  reportSpecSchema,
} from './report-spec';
import { REPORT_TEMPLATES } from './report-templates';
import { validateReportSpec } from './report-validation';

const source = 'trade_lines';

test('a report starts empty', () => {
  expect(reportSpecSchema.parse({ source })).toEqual({
    source,
    dimensions: [],
    measures: [],
    columns: [],
    filters: [],
    sort: null,
    limit: 1000,
  });
  // The limit may arrive as text, as form inputs send it, and comes out as a number.
  expect(reportSpecSchema.parse({ source, limit: '20' }).limit).toBe(20);
});

const field = 'brand';
// Apart from `brand2`, which has a digit that field names don't allow, the rows go one past a
// limit: 4 dimensions where 3 fit, 26 columns where 25 fit, a limit of 0 or 5001 where 1 to 5000
// is accepted.
test.each([
  { dimensions: Array(4).fill({ field }) },
  { measures: Array(9).fill({ field, agg: 'count' }) },
  { columns: Array(26).fill(field) },
  { filters: Array(16).fill({ field, op: 'empty' }) },
  { columns: ['brand2'] },
  { columns: ['a'.repeat(41)] },
  { filters: [{ field, op: 'in', value: Array(51).fill('a') }] },
  { filters: [{ field, op: 'eq', value: 'a'.repeat(201) }] },
  { limit: 0 },
  { limit: 5001 },
])('%.60j is refused', (parts) => {
  expect(reportSpecSchema.safeParse({ source, ...parts }).success).toBe(false);
});

test('a range may not end before it starts', () => {
  const range = (dateFrom: string, dateTo: string) =>
    reportSpecSchema.safeParse({ source, dateFrom, dateTo }).error?.issues;
  // A range of a single day is valid, since both ends are included.
  expect(range('2024-05-01', '2024-05-01')).toBeUndefined();
  expect(range('2024-05-02', '2024-05-01')).toMatchObject([
    { path: ['dateTo'], message: 'Başlangıç tarihi bitişten sonra olamaz.' },
  ]);
});

test('a custom report needs a name and is a table at first', () => {
  expect(customReportUpsertSchema.parse({ name: ' Satış ', spec: { source } })).toMatchObject({
    name: 'Satış',
    isShared: false,
    view: { type: 'table' },
  });
  // The name is trimmed before it is measured, so "A " counts as one character.
  const refused = customReportUpsertSchema.safeParse({ name: 'A ', spec: { source } });
  expect(refused.error?.issues[0]?.message).toBe('Rapor adı en az 2 karakter olmalı.');
});

// The thirty days include the day itself, so from 15 March 2024 they reach back 29 days, over the
// leap day, to 15 February. The January rows check that the previous month and year cross into
// 2023.
test.each<[ReportRangePreset, string, string, string]>([
  ['thisMonth', '2024-03-15', '2024-03-01', '2024-03-15'],
  ['lastMonth', '2024-03-15', '2024-02-01', '2024-02-29'],
  ['lastMonth', '2024-01-10', '2023-12-01', '2023-12-31'],
  ['last30', '2024-03-15', '2024-02-15', '2024-03-15'],
  ['thisQuarter', '2024-03-15', '2024-01-01', '2024-03-15'],
  ['thisQuarter', '2024-12-31', '2024-10-01', '2024-12-31'],
  ['thisYear', '2024-03-15', '2024-01-01', '2024-03-15'],
  ['lastYear', '2024-01-10', '2023-01-01', '2023-12-31'],
])('%s on %s', (preset, day, dateFrom, dateTo) => {
  expect(reportRangeDates(preset, day)).toEqual({ dateFrom, dateTo });
});

test('fields offer what suits their type first', () => {
  const offers = ['netAmount', 'documentDate', 'side', 'brand'].map((key) => {
    const found = REPORT_SOURCE_DEFS.trade_lines.fields.find((candidate) => candidate.key === key);
    // A key that isn't found leaves undefined in the list, so the comparison below fails instead
    // of the lookup throwing.
    return found && [aggregationsFor(found)[0], filterOpsFor(found)[0]];
  });
  expect(offers).toEqual([
    ['sum', 'eq'],
    ['min', 'eq'],
    ['count', 'in'],
    ['count', 'contains'],
  ]);
});

test.each(REPORT_TEMPLATES)('the template $key can be run as it is', ({ spec }) => {
  // Getting the same value back shows that a template already holds the schema's defaults and
  // needs no conversion.
  expect(reportSpecSchema.parse(spec)).toEqual(spec);
  expect(validateReportSpec(spec, () => true)).toBeNull();
});
