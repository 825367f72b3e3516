/*
 * Offers ready-made reports, each pairing a full specification with the view it opens in. The
 * `spec` helper fills in what a template leaves out, and the result has to pass the same schema as
 * a user's own report. None of them sets dates, so a range has to come from elsewhere.
 */
import type { DataViewType } from './chart-data';
import type { ReportFilter, ReportSpec } from './report-spec';

/** A ready-made report that a user can start from. */
export type ReportTemplate = { key: string; label: string; view: DataViewType; spec: ReportSpec };

/**
 * `parts` is spread last so that a template's own values replace the defaults, as the limit of 20
 * does for the top products. The defaults must stay equal to those of reportSpecSchema.
 */
const spec = (parts: Pick<ReportSpec, 'source'> & Partial<ReportSpec>): ReportSpec => ({
  dimensions: [],
  measures: [],
  columns: [],
  filters: [],
  sort: null,
  limit: 1000,
  ...parts,
});

/**
 * Three templates share this one array, so changing it in place would change them all. The values
 * are lists because enum fields are offered `in` and not `eq`.
 */
const salesInvoices: ReportFilter[] = [
  { field: 'side', op: 'in', value: ['SALES'] },
  { field: 'category', op: 'in', value: ['INVOICE'] },
  { field: 'status', op: 'in', value: ['POSTED'] },
];

/**
 * A sort key must name a column of the result: `documentDate__month` for a bucketed dimension,
 * `sum__netAmount` for a measure, or the bare field where plain columns are listed, as with
 * `balance`.
 */
export const REPORT_TEMPLATES: readonly ReportTemplate[] = [
  {
    key: 'monthly-sales',
    label: 'Aylık satış',
    view: 'bar',
    spec: spec({
      source: 'trade_lines',
      dimensions: [{ field: 'documentDate', bucket: 'month' }],
      measures: [{ field: 'netAmount', agg: 'sum' }],
      filters: salesInvoices,
      sort: { key: 'documentDate__month', dir: 'asc' },
    }),
  },
  {
    key: 'top-products',
    label: 'En çok satan ürünler',
    view: 'barH',
    spec: spec({
      source: 'trade_lines',
      dimensions: [{ field: 'productName' }],
      measures: [
        { field: 'quantity', agg: 'sum' },
        { field: 'netAmount', agg: 'sum' },
      ],
      filters: salesInvoices,
      sort: { key: 'sum__netAmount', dir: 'desc' },
      limit: 20,
    }),
  },
  {
    key: 'rep-by-customer',
    label: 'Plasiyer × cari satış',
    view: 'table',
    spec: spec({
      source: 'trade_lines',
      dimensions: [{ field: 'salesRep' }, { field: 'accountName' }],
      measures: [
        { field: 'netAmount', agg: 'sum' },
        { field: 'documentNumber', agg: 'countDistinct' },
      ],
      filters: salesInvoices,
      sort: { key: 'sum__netAmount', dir: 'desc' },
    }),
  },
  {
    key: 'expense-by-category',
    label: 'Kategoriye göre giderler',
    view: 'donut',
    spec: spec({
      source: 'cash_transactions',
      dimensions: [{ field: 'incomeExpenseCategory' }],
      measures: [{ field: 'amountOut', agg: 'sum' }],
      filters: [{ field: 'type', op: 'in', value: ['EXPENSE'] }],
      sort: { key: 'sum__amountOut', dir: 'desc' },
    }),
  },
  {
    key: 'debtors',
    label: 'Borçlu cariler',
    view: 'table',
    spec: spec({
      source: 'current_accounts',
      columns: ['accountCode', 'accountName', 'accountGroup', 'balance', 'riskLimit'],
      filters: [{ field: 'balance', op: 'gt', value: '0' }],
      sort: { key: 'balance', dir: 'desc' },
    }),
  },
  {
    key: 'stock-by-warehouse',
    label: 'Depoya göre stok hareketi',
    view: 'stacked',
    spec: spec({
      source: 'stock_movements',
      dimensions: [{ field: 'warehouse' }, { field: 'direction' }],
      measures: [{ field: 'quantity', agg: 'sum' }],
    }),
  },
];
