/*
 * Runs validateReportSpec on small specs and compares the exact Turkish message, or null for a
 * sound report. Each spec first goes through reportSpecSchema, so the validator sees parsed input
 * as its type demands. The first table holds one fault per row, the second holds specs that must
 * pass, and the last test varies the permissions.
 */
import { type ReportSpec, reportSpecSchema } from './report-spec';
import { validateReportSpec } from './report-validation';

type Parts = Partial<ReportSpec>;

/**
 * Parts override the `trade_lines` source, and permissions are all granted unless a test passes
 * its own check.
 */
const faultOf = (parts: Parts, hasPermission: (permission: string) => boolean = () => true) =>
  validateReportSpec(reportSpecSchema.parse({ source: 'trade_lines', ...parts }), hasPermission);

test.each<[Parts, string]>([
  [{ dimensions: [{ field: 'productName', bucket: 'month' }] }, 'Ürün tarih alanı değil.'],
  [{ dimensions: [{ field: 'quantity' }] }, 'Miktar alanına göre gruplanamaz.'],
  [{ measures: [{ field: 'gone', agg: 'sum' }] }, 'Toplam alanı kullanılamaz: gone'],
  [{ measures: [{ field: 'documentNumber', agg: 'avg' }] }, 'Belge no için ortalama alınamaz.'],
  [
    { measures: [{ field: 'netAmount', agg: 'countDistinct' }] },
    'Net tutar için farklı değer sayısı alınamaz.',
  ],
  [{ columns: ['brand', 'gone'] }, 'Sütun kullanılamaz: gone'],
  [{ filters: [{ field: 'gone', op: 'eq', value: '1' }] }, 'Filtre alanı kullanılamaz: gone'],
  [
    { filters: [{ field: 'documentDate', op: 'contains', value: '1' }] },
    'Belge tarihi için "içerir" kullanılamaz.',
  ],
  [{ filters: [{ field: 'status', op: 'in', value: [] }] }, 'Durum filtresine değer girin.'],
  [{ filters: [{ field: 'netAmount', op: 'gt', value: '1,5' }] }, 'Net tutar filtresi sayı olmalı.'],
  [
    { filters: [{ field: 'documentDate', op: 'eq', value: '01.02.2024' }] },
    'Belge tarihi filtresi YYYY-AA-GG olmalı.',
  ],
  [
    { filters: [{ field: 'netAmount', op: 'empty', value: '' }] },
    'En az bir sütun, gruplama ya da toplam seçin.',
  ],
  [
    { columns: ['brand'], dateFrom: '2019-01-01', dateTo: '2024-01-06' },
    'Tarih aralığı en fazla 5 yıl olabilir.',
  ],
])('%j: %s', (parts, message) => {
  expect(faultOf(parts)).toBe(message);
});

// The date limit is pinned from both sides: 2019-01-01 to 2024-01-05 is 1830 days and passes,
// while one day more fails above. A range with an open end, or with a day that doesn't exist such
// as 02-31, isn't measured. Ten years pass for `current_accounts`, because only sources with a
// date field are limited.
test.each<Parts>([
  { dimensions: [{ field: 'documentDate' }] },
  { columns: ['brand'], dateFrom: '2019-01-01', dateTo: '2024-01-05' },
  { columns: ['brand'], dateFrom: '2019-01-01' },
  { columns: ['brand'], dateFrom: '2019-02-31', dateTo: '2029-02-31' },
  { source: 'current_accounts', columns: ['balance'], dateFrom: '2014-01-01', dateTo: '2024-01-01' },
])('%j is sound', (parts) => {
  expect(faultOf(parts)).toBeNull();
});

test('a field may need a permission beyond that of its source', () => {
  const parts: Parts = { source: 'stock_movements', dimensions: [{ field: 'unitCost' }] };
  expect(faultOf(parts, () => false)).toBe('Bu veri kaynağını görme yetkiniz yok.');
  // The source is now visible but the field isn't, so the message gives the raw key and not the
  // label.
  expect(faultOf(parts, (permission) => permission === 'stock.movementView')).toBe(
    'Gruplama alanı kullanılamaz: unitCost',
  );
  // With every permission the field is found, and the next check refuses it as a grouping.
  expect(faultOf(parts)).toBe('Birim maliyet alanına göre gruplanamaz.');
});
