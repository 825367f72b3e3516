/*
 * Names the service's endpoints for detailed stock, stock vouchers and quick stock entry, and
 * gives the shapes of their answers. Reads go through two query groups with prefixes of their own,
 * writes through one shared `post`. The answer types are stated here as type arguments, without a
 * check of the data at run time.
 */
import { createQueries, createWrites, type ListFilters } from '@/data';
import type {
  CreateStockVoucherRequest,
  DecimalString,
  DetailedStockQuery,
  QuickStockRequest,
  StockVoucherKind,
  StockVoucherListQuery,
} from '@/domain';

/** By warehouse id. */
type QuantityByWarehouse = Record<string, DecimalString>;
type WarehouseName = { id: string; name: string };

/** Costs and values are missing for users who may not see them. */
export type DetailedStockRow = {
  id: string;
  code: string;
  name: string;
  categoryName?: string;
  brandName?: string;
  barcode?: string;
  unitCode: string;
  /**
   * Quantities and amounts are decimal texts: convert them before adding or comparing, since as
   * texts '10' sorts before '9'.
   */
  onHand: DecimalString;
  reserved: DecimalString;
  available: DecimalString;
  minStock?: DecimalString;
  isLowStock: boolean;
  averageCost?: DecimalString;
  stockValue?: DecimalString;
  /** With tax. */
  salePriceGross?: DecimalString;
  marginRate?: DecimalString;
  variantCount: number;
  byWarehouse: QuantityByWarehouse;
};

export type DetailedStockPage = {
  rows: DetailedStockRow[];
  /** Over every match, not only those of the page. */
  totals: {
    productCount: number;
    onHand: DecimalString;
    stockValue?: DecimalString;
    saleValue?: DecimalString;
  };
  /**
   * Gives names to the ids that are the keys of `byWarehouse` in the rows.
   */
  warehouses: WarehouseName[];
  pagination: { total: number };
};

export type StockVoucher = {
  /** Also the id of the movement that the voucher booked. */
  id: string;
  documentNumber: string;
  documentDate: string;
  warehouseNames: string[];
  description?: string;
  lineCount: number;
  totalQuantity: DecimalString;
  totalCost?: DecimalString;
  kind: StockVoucherKind;
  direction: 'IN' | 'OUT';
  reversed: boolean;
};

export type QuickStockResult = {
  /** When false, no card was opened. */
  ok: boolean;
  created: number;
  openingMovementNumber?: string;
  /** By their place among the rows sent. */
  rows: { index: number; ok: boolean; error?: string }[];
};

const stockQueries = createQueries('inv:detailed-stock:');
/**
 * The first prefix covers both query groups here, `inv:detailed-stock:` and `inv:vouchers:`; the
 * second covers the finance reports, which count the same goods. A new query group for stock needs
 * a prefix under one of them to be covered too.
 */
const { post } = createWrites('inv:', 'finance:reports:');

export const detailedStock = (query: ListFilters<DetailedStockQuery>) =>
  stockQueries.rows<DetailedStockPage>('inventory-detailed-stock', { query });

const voucherQueries = createQueries('inv:vouchers:');

export const stockVouchers = {
  list: (query: ListFilters<StockVoucherListQuery>) =>
    voucherQueries.list<StockVoucher>('stock-vouchers', { query }),
  // Counts the vouchers by kind; without a query no filter is sent.
  summary: (query: StockVoucherListQuery = {}) =>
    voucherQueries.get<{ byKind: { kind: StockVoucherKind; count: number }[] }>('stock-vouchers/summary', {
      query,
    }),
  create: (body: CreateStockVoucherRequest) => post<{ id: string }>('stock-vouchers', body),
};

/**
 * The answer has an `ok` of its own, so a call that resolves doesn't yet mean that cards were
 * opened: look at `ok`, then at the errors by row.
 */
export const quickStock = (body: QuickStockRequest) => post<QuickStockResult>('product-quick-stock', body);
