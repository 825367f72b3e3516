/*
 * Checks the path from table rows to a drawn chart: guessing what a column holds, choosing or
 * repairing settings, then grouping, sorting and folding rows into labels and series. The fields
 * declared first are shared by the settings and chart data tests, and their labels matter as much
 * as their keys, because the label field is chosen by both. Pie shares, series colours and short
 * axis numbers are tested on their own, since they take plain values or an index rather than rows.
 */
import {
  buildChartData,
  type ChartField,
  type ChartSettings,
  compactNumber,
  defaultChartSettings,
  inferFieldKind,
  parseDataViewType,
  pieShares,
  sanitizeChartSettings,
  seriesColorHex,
  seriesColorVar,
  toNumber,
} from './chart-data';

const code: ChartField = { key: 'accountCode', label: 'Cari kodu', kind: 'text' };
const name: ChartField = { key: 'productName', label: 'Ürün', kind: 'text' };
const day: ChartField = { key: 'day', label: 'Gün', kind: 'date' };
const count: ChartField = { key: 'count', label: 'Adet', kind: 'number' };
const amount: ChartField = { key: 'amount', label: 'Tutar', kind: 'money' };
const rate: ChartField = { key: 'rate', label: 'Oran', kind: 'percent' };

// The match is exact, so 'PIE' falls back to the default 'table', while the number 3 falls back to
// the 'bar' passed with it.
test('only the nine views are taken from storage', () => {
  expect([parseDataViewType('pie'), parseDataViewType('PIE'), parseDataViewType(3, 'bar')]).toEqual([
    'pie',
    'table',
    'bar',
  ]);
});

// Text counts only as an optional minus, digits and an optional dot with digits after it, once
// trimmed. Without that strictness `Number` would read ' ' as 0 and '1e3' as 1000.
test.each([
  [' 12.50 ', 12.5],
  ['-3', -3],
  ['+3', null],
  ['1.234,5', null],
  ['1e3', null],
  ['5.', null],
  [' ', null],
  [true, null],
  [Number.POSITIVE_INFINITY, null],
])('%p reads as the number %p', (value, number) => {
  expect(toNumber(value)).toBe(number);
});

// The key is tested first, so documentNo stays text although its values are numbers. Only the
// first 200 rows are sampled, which is why 'adet' in row 201 goes unnoticed. Null and '' are
// dropped before judging, but ' ' is kept and, not being a number, makes the column text.
test.each<[string, unknown[], string]>([
  ['documentNo', [1, 2], 'text'],
  ['createdAt', [null, '2024-01-01'], 'date'],
  ['grandTotal', [5, '7.5', ''], 'money'],
  ['quantity', [5], 'number'],
  ['quantity', [...Array(200).fill(1), 'adet'], 'number'],
  ['quantity', [' '], 'text'],
  ['quantity', [null, ''], 'text'],
])('a column %s holding %p', (key, values, kind) => {
  const rows = values.map((value) => ({ [key]: value }));
  expect(inferFieldKind(key, rows)).toBe(kind);
});

describe('settings', () => {
  const defaults: ChartSettings = {
    labelKey: 'productName',
    valueKeys: ['amount'],
    limit: 12,
    sort: 'desc',
  };
  // The code is relabelled because 'Cari kodu' begins with "cari", which counts as a name label.
  // With its own label, the code would be picked ahead of productName.
  const fields = [{ ...code, label: 'Kod' }, name, count, amount];

  test('a chart starts with the names and the money', () => {
    expect(defaultChartSettings(fields)).toEqual(defaults);
    // Preferred keys that no numeric field has are dropped; those left replace the money field
    // instead of joining it.
    expect(defaultChartSettings(fields, ['missing', 'count'])?.valueKeys).toEqual(['count']);
    // Here the code keeps the label 'Cari kodu', so it is the first text that passes for a name.
    expect(defaultChartSettings([code, name, amount])?.labelKey).toBe('accountCode');
    expect(defaultChartSettings([day, amount])?.labelKey).toBe('day');
    // A chart needs both a numeric field and a non-numeric one to name the categories; this line
    // and the next each leave one out.
    expect(defaultChartSettings([code, name])).toBeNull();
    expect(defaultChartSettings([count, amount])).toBeNull();
  });

  test('stored settings keep what still fits', () => {
    // Seven numeric fields, v0 to v6, go one past `MAX_CHART_SERIES`, so v6 is cut off.
    const many = [code, ...Array.from({ length: 7 }, (_, index) => ({ ...count, key: `v${index}` }))];
    const keys = many.slice(1).map(({ key }) => key);
    expect(sanitizeChartSettings({ valueKeys: keys }, many)?.valueKeys).toEqual(keys.slice(0, 6));

    const kept = { labelKey: 'accountCode', valueKeys: ['count'], limit: 20, sort: 'none' };
    expect(sanitizeChartSettings({ ...kept, valueKeys: ['gone', 'count'] }, fields)).toEqual(kept);
    // Each property fails for its own reason: amount is numeric and can't name categories, 'count'
    // is not an array, '20' is a string where the number 20 is allowed, and 'up' is no known sort.
    const unfit = { labelKey: 'amount', valueKeys: 'count', limit: '20', sort: 'up' };
    expect(sanitizeChartSettings(unfit, fields)).toEqual(defaults);
    expect(sanitizeChartSettings(null, fields)).toEqual(defaults);
    // Fields that allow no chart give null even when the stored settings are well formed.
    expect(sanitizeChartSettings(kept, [code])).toBeNull();
  });
});

describe('chart data', () => {
  const chart = (
    rows: Record<string, unknown>[],
    settings: Partial<ChartSettings>,
    formatLabel?: (value: unknown) => string,
  ) => {
    const all: ChartSettings = { labelKey: 'productName', valueKeys: ['amount'], limit: 12, sort: 'none' };
    // An omitted `formatLabel` arrives as undefined, which makes `buildChartData` use its own
    // default.
    return buildChartData(rows, [name, day, amount, rate], { ...all, ...settings }, formatLabel);
  };

  test('rows are summed by label, in their order', () => {
    // '2025' and '__proto__' would be reordered or lost as keys of a plain object; a Map keeps
    // both in place. Null, '' and a missing name share the label '—', giving 1 + 2 + 3 = 6. The
    // unreadable '1.234,5' adds nothing, yet its category stays with 0.
    const rows = [
      { productName: 'Vida', amount: '10' },
      { productName: '2025', amount: 1.23456 },
      { productName: '__proto__', amount: '1.234,5' },
      { productName: null, amount: 1 },
      { productName: '', amount: 2 },
      { amount: 3 },
      { productName: 'Vida', amount: '2.5' },
    ];
    expect(chart(rows, {})).toEqual({
      labels: ['Vida', '2025', '__proto__', '—'],
      series: [{ ...amount, values: [12.5, 1.235, 0, 6] }],
      grouped: 0,
    });
    expect(chart(rows, { sort: 'desc' }).labels).toEqual(['Vida', '—', '2025', '__proto__']);
    // Without rows the series still exist, only empty; without a known value field, as in the next
    // check, there are no series at all.
    expect(chart([], {})).toEqual({ labels: [], series: [{ ...amount, values: [] }], grouped: 0 });
    expect(chart(rows, { valueKeys: ['gone'] }).series).toEqual([]);
  });

  test('what exceeds the limit is folded, percentages by their average', () => {
    const rows = [
      { productName: 'A', amount: 5, rate: 10 },
      { productName: 'B', amount: 4, rate: 20 },
      { productName: 'B', amount: 0, rate: 40 },
      { productName: 'C', amount: 3, rate: 'yok' },
    ];
    const valueKeys = ['amount', 'rate'];
    // The limit counts the folded category too, so a limit of 2 leaves A and folds B and C. Their
    // amounts add up to 4 + 3 = 7. B's rate is (20 + 40) / 2 = 30 and C's is 0, as 'yok' is no
    // number; the fold averages categories, not rows: (30 + 0) / 2 = 15.
    const folded = chart(rows, { valueKeys, limit: 2, sort: 'desc' });
    expect(folded.labels).toEqual(['A', 'Diğer (2)']);
    expect(folded.series.map(({ values }) => values)).toEqual([
      [5, 7],
      [10, 15],
    ]);
    expect(folded.grouped).toBe(2);
    expect(chart(rows, { valueKeys, limit: 3 }).labels).toEqual(['A', 'B', 'C']);
  });

  test('days stand in their order, however they are written', () => {
    const rows = ['2024-10-01', '2024-02-15', '2023-11-30'].map((date) => ({ day: date, amount: 1 }));
    const written = (value: unknown) => String(value).split('-').reverse().join('.');
    expect(chart(rows, { labelKey: 'day' }).labels).toEqual(['2023-11-30', '2024-02-15', '2024-10-01']);
    // Sorting uses the label from before formatting. Sorted as written, '01.10.2024' would come
    // first although it is the latest day.
    expect(chart(rows, { labelKey: 'day' }, written).labels).toEqual([
      '30.11.2023',
      '15.02.2024',
      '01.10.2024',
    ]);
  });
});

test('negative values have no share of a pie', () => {
  // The -1 is raised to 0 before summing, so the whole is 4 and 3 takes 0.75 of it. A whole of 0
  // gives shares of 0 rather than a division by zero.
  expect(pieShares([3, -1, 1])).toEqual([0.75, 0, 0.25]);
  expect(pieShares([0, 0])).toEqual([0, 0]);
});

test('colours return lighter, then darker', () => {
  // Six roles take turns, so 0, 6 and 12 share one base colour. For the red channel 0x25 = 37,
  // lighter gives 37 + 218 × 0.4 ≈ 124 = 7c, and darker gives 37 × 0.7 ≈ 26 = 1a.
  expect([0, 6, 12].map((index) => seriesColorHex(index))).toEqual(['#2563EB', '#7ca1f3', '#1a45a5']);
  expect(seriesColorVar(7)).toMatch(/^color-mix\(in srgb, var\(--kl-chart-sales, .+\) 60%, white\)$/);
});

// The unit is chosen after rounding, so 999.96 becomes '1 B' and not '1000'. Rounding works on the
// absolute value, which takes -1250 to -1,3, and a value that rounds to 0 loses its sign. Past the
// last unit the number simply grows, as in '1000 Tn'.
test.each([
  [0, '0'],
  [-0.01, '0'],
  [950.3, '950,3'],
  [999.96, '1 B'],
  [1150, '1,2 B'],
  [-1250, '-1,3 B'],
  [999_949, '999,9 B'],
  [999_999, '1 Mn'],
  [1_500_000, '1,5 Mn'],
  [2_300_000_000, '2,3 Mr'],
  [1e12, '1 Tn'],
  [1e15, '1000 Tn'],
])('%d is short for "%s"', (value, text) => {
  // The table is written with ordinary spaces, but the result holds a non-breaking one.
  expect(compactNumber(value)).toBe(text.replace(' ', '\u00a0'));
});
