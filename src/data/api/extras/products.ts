/*
 * Asks for stock across warehouses, books stock vouchers, opens product cards in bulk and keeps
 * products that are grouped by variants. The three kinds of reads have key prefixes of their own
 * beneath `inv:`, while the writes share one set that names `inv:` as a whole, so a voucher or a
 * new variant covers each of them. Quantities are split by warehouse id, and the answers bring a
 * list of warehouses to put names to those ids.
 */
import type {
  AddGroupedVariantsRequest,
  CreateGroupedProductRequest,
  CreateStockVoucherRequest,
  DecimalString,
  DetailedStockQuery,
  GroupedProductListQuery,
  QuickStockRequest,
  StockVoucherKind,
  StockVoucherListQuery,
  UpdateProductVariantRequest,
  VariantAttributes,
  VariantOption,
} from '@/domain';
import { apiPath } from '../../http/api-path';
import { createQueries, type ListFilters } from '../../queries/queries';
import { createWrites } from '../../queries/writes';
import { inventory } from '../inventory';

/** By warehouse id. */
type QuantityByWarehouse = Record<string, DecimalString>;
type WarehouseName = { id: string; name: string };

/** Costs and values are null for users who may not see them. */
export type DetailedStockRow = {
  id: string;
  code: string;
  name: string;
  categoryName: string | null;
  brandName: string | null;
  barcode: string | null;
  unitCode: string;
  onHand: DecimalString;
  reserved: DecimalString;
  available: DecimalString;
  minStock: DecimalString | null;
  isLowStock: boolean;
  averageCost: DecimalString | null;
  stockValue: DecimalString | null;
  /** With tax. */
  salePriceGross: DecimalString | null;
  marginRate: DecimalString | null;
  variantCount: number;
  /**
   * The keys match the ids in the page's `warehouses`, so `byWarehouse[warehouse.id]` fills one
   * column. The type promises no particular key, so allow for a warehouse that is absent.
   */
  byWarehouse: QuantityByWarehouse;
};

export type DetailedStockPage = {
  rows: DetailedStockRow[];
  /** Over every match, not only those of the page. */
  totals: {
    productCount: number;
    onHand: DecimalString;
    stockValue: DecimalString | null;
    saleValue: DecimalString | null;
  };
  warehouses: WarehouseName[];
  pagination: { total: number };
};

export type StockVoucher = {
  /** Also the id of the movement that the voucher booked. */
  id: string;
  documentNumber: string;
  documentDate: string;
  warehouseNames: string[];
  description: string | null;
  lineCount: number;
  totalQuantity: DecimalString;
  totalCost: DecimalString | null;
  kind: StockVoucherKind;
  direction: 'IN' | 'OUT';
  reversed: boolean;
};

export type QuickStockResult = {
  /** When false, no card was opened. */
  ok: boolean;
  created: number;
  openingMovementNumber: string | null;
  /** By their place among the rows sent. */
  rows: { index: number; ok: boolean; error: string | null }[];
};

export type GroupedProductSummary = {
  id: string;
  code: string;
  name: string;
  unitCode: string;
  variantCount: number;
  totalStock: DecimalString;
  minSalePrice: DecimalString | null;
  maxSalePrice: DecimalString | null;
  options: VariantOption[];
};

export type GroupedVariant = {
  id: string;
  /** The general variant, which has no attributes. */
  isDefault: boolean;
  attributes: VariantAttributes;
  sku: string;
  barcode: string | null;
  /** Null, like the purchase price, where the product's own applies. */
  salePrice: DecimalString | null;
  purchasePrice: DecimalString | null;
  onHand: DecimalString;
  byWarehouse: QuantityByWarehouse;
  isActive: boolean;
};

export type GroupedProduct = {
  id: string;
  code: string;
  name: string;
  unitCode: string;
  defaultSalePrice: DecimalString | null;
  options: VariantOption[];
  variants: GroupedVariant[];
  warehouses: WarehouseName[];
};

const stockQueries = createQueries('inv:detailed-stock:');
/**
 * The finance reports are named beside the stock; other finance reads, such as
 * `finance:accounts:`, are not covered by these writes.
 */
const { post, patch } = createWrites('inv:', 'finance:reports:');

export const detailedStock = (query: ListFilters<DetailedStockQuery>) =>
  stockQueries.rows<DetailedStockPage>('inventory-detailed-stock', { query });

const voucherQueries = createQueries('inv:vouchers:');

export const vouchers = {
  list: (query: ListFilters<StockVoucherListQuery>) =>
    voucherQueries.list<StockVoucher>('stock-vouchers', { query }),
  // Without filters the request carries an empty query. The counts come as an array, so look one
  // up by its `kind` and allow for a kind that isn't there.
  summary: (query: StockVoucherListQuery = {}) =>
    voucherQueries.get<{ byKind: { kind: StockVoucherKind; count: number }[] }>('stock-vouchers/summary', {
      query,
    }),
  create: (body: CreateStockVoucherRequest) => post<{ id: string }>('stock-vouchers', body),
};

/**
 * `list` and `setStatus` are the very functions of `inventory`, so a change there changes these
 * too, and their keys are not set by the queries here.
 */
export const products = {
  list: inventory.products.list,
  // A batch that was turned down can arrive as a normal answer, so a resolved call is no proof of
  // success: check `ok`, then use `rows` to tell which entry failed and why.
  quick: (body: QuickStockRequest) => post<QuickStockResult>('product-quick-stock', body),
  setStatus: inventory.products.setStatus,
};

const groupedQueries = createQueries('inv:grouped-products:');

export const grouped = {
  list: (query: ListFilters<GroupedProductListQuery>) =>
    groupedQueries.list<GroupedProductSummary>('product-groups', { query }),
  get: (id: string) => groupedQueries.get<GroupedProduct>(apiPath`product-groups/${id}`),
  create: (body: CreateGroupedProductRequest) => post<{ id: string }>('product-groups', body),
  // Gives back the whole product with its variants, while `updateVariant` gives only the changed
  // variant, which a caller has to fit into the product it holds.
  addVariants: (id: string, body: AddGroupedVariantsRequest) =>
    post<GroupedProduct>(apiPath`product-groups/${id}/variants`, body, { about: null }),
  updateVariant: (id: string, variantId: string, body: UpdateProductVariantRequest) =>
    patch<GroupedVariant>(apiPath`product-groups/${id}/variants/${variantId}`, body),
};
