/*
 * Answers the detailed stock table with a row for each stocked product and totals below. Products
 * are narrowed by status, turned into rows for all warehouses or one, then searched and filtered;
 * the page is cut last, so the totals cover every match. Cost figures are null in rows and totals
 * alike for members who may not see them.
 */
import { type DetailedStockFilter, detailedStockQuerySchema } from '@/domain';
import type { DetailedStockPage, DetailedStockRow } from '@/features/inventory/stock/stock-api';
import { roundHalfUp, sum } from '@/lib';
import { convert } from '../finance/rates';
import { groupedBy } from '../grouped-by';
import type { Sent } from '../http';
import { get, type MemberContext, requireMember } from '../route';
import { derived, matching, Page, type Stored } from '../store';
import { salesTaxOf, withTax } from './price-lists';
import type { Product } from './products';
import {
  averageOf,
  type StockMovement,
  shortagesOf,
  stockBalances,
  stockOf,
  worthOf,
} from './stock-balances';

/** Goods that are kept for somebody don't count as in stock, as in the figures that lead here. */
const filters: Record<DetailedStockFilter, (row: Sent<DetailedStockRow>) => boolean> = {
  ALL: () => true,
  IN_STOCK: ({ available }) => Number(available) > 0,
  OUT_OF_STOCK: ({ available }) => Number(available) <= 0,
  // Looks at what is on hand, not at what is available: with 5 on hand and 0 available, a product
  // is OUT_OF_STOCK but not NEGATIVE.
  NEGATIVE: ({ onHand }) => Number(onHand) < 0,
  BELOW_MIN: ({ isLowStock }) => isLowStock,
};

/**
 * A later entry of a Map replaces an earlier one with the same key, so sorting by date first
 * leaves each product its newest date. The copy keeps the sort, which works in place, off the
 * given movements. Warehouses aren't told apart here.
 */
const lastMovements = derived<StockMovement, Map<string, string>>(
  (movements) =>
    new Map(
      [...movements]
        .sort((a, b) => a.documentDate.localeCompare(b.documentDate))
        .flatMap(({ documentDate, lines }) => lines.map(({ productId }) => [productId, documentDate])),
    ),
);

/** What there is of a product, all of it or that of one warehouse, and what that is worth in lira. */
function rowOf({ records, can }: MemberContext, product: Stored<Product>, warehouseId?: string) {
  const { id, code, name, status, variants, categoryId, brandId } = product;
  const balances = stockBalances(records, id, { warehouseId });
  const { onHand, reserved, available } = stockOf(records, id, { warehouseId });
  const averageCost = averageOf(balances, product);
  // A missing price and one that can't be converted both become 0, which below means no price: the
  // gross price and the margin are then null.
  const price = convert(records, Number(product.defaultSalePrice ?? 0), { from: product.currency }) ?? 0;
  const maySeeCost = can(['stock.viewCost', 'product.viewCost']);
  // The reorder level stands in only where no minimum is set; a minimum of zero still counts as
  // set.
  const minStock = product.minStock ?? product.reorderLevel ?? null;
  // Adds up the variants that lie in the same warehouse: 2.5 and 1 give "3.5". Rounding to six
  // decimals drops the residue of floating point sums.
  const byWarehouse = groupedBy(balances, (balance) => balance.warehouseId).map(([place, there]) => [
    place,
    String(roundHalfUp(sum(there.map((balance) => balance.onHand)), 6)),
  ]);
  // The margin is a share of the sale price before withTax is applied: a price of 200 and a cost
  // of 150 give 100 * 50 / 200, so "25". An average cost of zero counts as unknown and gives null,
  // while a stock value of zero stays "0.00".
  return {
    id,
    code,
    name,
    status,
    categoryId,
    brandId,
    categoryName: records.productCategories.find(categoryId ?? '')?.name ?? null,
    brandName: records.brands.find(brandId ?? '')?.name ?? null,
    barcode: variants.flatMap(({ barcodes }) => barcodes)[0]?.barcode ?? null,
    unitCode: records.units.get(product.baseUnitId).code,
    onHand: String(onHand),
    reserved: String(reserved),
    available: String(available),
    minStock,
    isLowStock: shortagesOf(records, product, warehouseId).length > 0,
    averageCost: maySeeCost && averageCost > 0 ? averageCost.toFixed(2) : null,
    stockValue: maySeeCost ? sum(balances.map(worthOf)).toFixed(2) : null,
    salePriceGross: price > 0 ? withTax(price.toFixed(2), salesTaxOf(records, product)) : null,
    marginRate:
      maySeeCost && price > 0 && averageCost > 0
        ? String(roundHalfUp((100 * (price - averageCost)) / price, 1))
        : null,
    variantCount: product.hasVariants ? variants.length : 0,
    byWarehouse: Object.fromEntries(byWarehouse),
    lastMovement: lastMovements(records.stockMovements).get(id),
  };
}

function detailedStock(context: MemberContext): Sent<DetailedStockPage> {
  const { records, can } = context;
  // The status is taken out because it is handled here; matching gets the rest of the query.
  const { status, ...query } = context.query(detailedStockQuerySchema);
  const stocked = records.products
    .with('type', 'STOCKED')
    .filter((product) => status === 'ALL' || product.status === status);
  const rows = matching(
    stocked.map((product) => rowOf(context, product, query.warehouseId)),
    query,
    {
      // The warehouse has already shaped the figures in rowOf, so its filter lets every row pass.
      // A product with nothing in that warehouse stays in the table with zeros.
      search: ({ code, name, barcode }) => [code, name, barcode],
      filters: { stock: (row, stock) => filters[stock](row), warehouseId: () => true },
    },
  );
  // Runs over the rows of all pages. A null figure counts as 0, so goods without a price add
  // nothing to saleValue; stockValue needs its own check of the permission, or it would read
  // "0.00" instead of null.
  const total = (figure: (row: Sent<DetailedStockRow>) => number) => sum(rows.map(figure));
  const warehouses = records.warehouses
    .all()
    .filter(({ id }) => !query.warehouseId || id === query.warehouseId);
  return {
    rows: new Page(rows, query).rows,
    totals: {
      productCount: rows.length,
      onHand: String(
        roundHalfUp(
          total(({ onHand }) => Number(onHand)),
          6,
        ),
      ),
      stockValue: can(['stock.viewCost', 'product.viewCost'])
        ? total(({ stockValue }) => Number(stockValue)).toFixed(2)
        : null,
      saleValue: total(({ onHand, salePriceGross }) => Number(onHand) * Number(salePriceGross)).toFixed(2),
    },
    warehouses: warehouses.map(({ id, name }) => ({ id, name })),
    pagination: { total: rows.length },
  };
}

export const detailedStockRoutes = [
  get('inventory-detailed-stock', requireMember('product.view'), detailedStock),
];
