/*
 * Works out the inventory dashboard, the low-stock list and the stock value report from the
 * records on each request. `stockRows` spreads the products over their variants and warehouses,
 * and `valueRows` puts a worth on each row. The report and the dashboard both total these rows
 * with `totalOf`, so a change there moves both figures. The low-stock list takes its places from
 * `shortagesOf` instead.
 */
import type {
  InventoryDashboard,
  LowStockRow,
  StockValueReport,
  StockValueRow,
} from '@/data/api/inventory/stock-reports';
import { lowStockQuerySchema, stockValueQuerySchema } from '@/domain';
import { roundHalfUp, sum } from '@/lib';
import { groupedBy } from '../grouped-by';
import type { Sent } from '../http';
import type { CompanyRecords } from '../records';
import { get, type MemberContext, requireMember } from '../route';
import { Page } from '../store';
import { quantitiesOnOrder } from '../trade/on-order';
import { isActive } from './reservations';
import { shortageOf, shortagesOf, stockBalances, worthOf } from './stock-balances';

/** Average costs are in lira. */
const currency = 'TRY';

/** Each variant in each warehouse, or in the one asked for. */
export const stockRows = (records: CompanyRecords, warehouseId?: string) =>
  records.products
    .with('type', 'STOCKED')
    .filter(({ status }) => status !== 'ARCHIVED')
    .flatMap((product) =>
      stockBalances(records, product.id, { warehouseId }).map((balance) => ({
        product,
        balance,
        place: {
          productVariantId: balance.productVariantId,
          warehouseId: balance.warehouseId,
          productId: product.id,
          productCode: product.code,
          productName: product.name,
          unitCode: records.units.get(product.baseUnitId).code,
          warehouseName: records.warehouses.get(balance.warehouseId).name,
          quantityOnHand: String(balance.onHand),
        },
      })),
    );

/** What runs short, by variant and warehouse. */
export function lowStockRows(records: CompanyRecords, warehouseId?: string): Sent<LowStockRow>[] {
  // Gathered once for all products before the loop. It is looked up by product alone, so a product
  // short in two places shows the same quantity on order in both rows.
  const onOrder = quantitiesOnOrder(records, warehouseId);
  return records.products.all().flatMap((product) => {
    const { id, code, name, baseUnitId } = product;
    // A product without a preferred supplier still gets its rows, with null for the supplier's
    // name and lead time.
    const supplier = records.productSuppliers.with('productId', id).find(({ isPreferred }) => isPreferred);
    // The shortage is measured from what is available, not from what is on hand, so reserved goods
    // make it larger. With a level of 10 and 4 available it is 6. Rounding to 6 digits removes the
    // remainders of floating-point subtraction.
    return shortagesOf(records, product, warehouseId).map((place) => ({
      productVariantId: place.productVariantId,
      warehouseId: place.warehouseId,
      productId: id,
      productCode: code,
      productName: name,
      unitCode: records.units.get(baseUnitId).code,
      warehouseName: records.warehouses.get(place.warehouseId).name,
      quantityOnHand: String(place.onHand),
      quantityAvailable: String(place.available),
      quantityOnOrder: String(onOrder.get(id) ?? 0),
      reorderLevel: String(place.level),
      shortageQuantity: String(roundHalfUp(place.level - place.available, 6)),
      supplierName: supplier ? records.currentAccounts.get(supplier.currentAccountId).name : null,
      supplierLeadTimeDays: supplier?.leadTimeDays ?? null,
    }));
  });
}

function lowStock({ records, query }: MemberContext) {
  const { warehouseId, ...page } = query(lowStockQuerySchema);
  // The rows are worked out for all products first, and `Page` gets the full list with the paging
  // options.
  return new Page(lowStockRows(records, warehouseId), page);
}

/**
 * Places with nothing on hand are left out, and so are those below zero, which would otherwise
 * lower the totals.
 */
export const valueRows = (records: CompanyRecords, warehouseId?: string) =>
  stockRows(records, warehouseId)
    .filter(({ balance }) => balance.onHand > 0)
    .map(({ product, balance, place }) => {
      // Each row is rounded before the totals add it up, so they match the rows as shown. Three
      // rows worth 1.004 each show 1.00 and come to 3.00, not 3.01.
      const totalValue = worthOf(balance).toFixed(2);
      const row: StockValueRow = {
        ...place,
        averageCost: balance.averageCost.toFixed(4),
        totalValue,
        currency,
      };
      // The category is needed for filtering and grouping, and `stockValue` takes it off again
      // before it sends the lines. Null stands for products without one, which then form a group
      // of their own.
      return { ...row, categoryId: product.categoryId ?? null };
    });

const totalOf = (rows: readonly { totalValue: string }[]) =>
  sum(rows.map(({ totalValue }) => Number(totalValue))).toFixed(2);

function stockValue({ records, query }: MemberContext): Sent<StockValueReport> {
  const { warehouseId, categoryId, ...page } = query(stockValueQuerySchema);
  // The filter comes before the summary, so the totals cover all matching rows, while `lines`
  // holds only the page asked for.
  const rows = valueRows(records, warehouseId).filter((row) => !categoryId || row.categoryId === categoryId);
  return {
    summary: {
      grandTotal: totalOf(rows),
      currency,
      byWarehouse: groupedBy(rows, (row) => row.warehouseId).map(([id, group]) => ({
        warehouseId: id,
        warehouseName: records.warehouses.get(id).name,
        totalValue: totalOf(group),
      })),
      byCategory: groupedBy(rows, (row) => row.categoryId).map(([id, group]) => ({
        categoryId: id,
        categoryName: id && records.productCategories.get(id).name,
        totalValue: totalOf(group),
      })),
    },
    lines: new Page(rows, page).rows.map(({ categoryId: _, ...line }) => line),
  };
}

/**
 * The total value is null for members who may not see costs, so the rest of the dashboard stays
 * open to them.
 */
function dashboard({ records, can }: MemberContext): Sent<InventoryDashboard> {
  // Shortages are counted among active products only. The stocked and service counts below don't
  // look at the status, so they needn't add up to this number.
  const active = records.products.with('status', 'ACTIVE');
  const shortages = active.map((product) => shortageOf(records, product));
  // Gives the last five, latest first: of 12 entries, 12, 11, 10, 9 and 8. `slice` makes a copy,
  // so `reverse` doesn't turn the list it was given.
  const latest = <T>(all: readonly T[]) => all.slice(-5).reverse();
  return {
    totalActiveProducts: active.length,
    stockedProductCount: records.products.with('type', 'STOCKED').length,
    serviceProductCount: records.products.with('type', 'SERVICE').length,
    lowStockCount: shortages.filter(({ isLow }) => isLow).length,
    outOfStockCount: shortages.filter(({ isOut }) => isOut).length,
    totalWarehouses: records.warehouses.with('isActive', true).length,
    activeReservationCount: records.reservations.all().filter(isActive).length,
    draftCountCount: records.stockCounts.with('status', 'DRAFT').length,
    totalStockValue: can('stock.viewCost') ? totalOf(valueRows(records)) : null,
    stockValueCurrency: currency,
    recentMovements: latest(records.stockMovements.all()).map(
      ({ id, documentNumber, type, documentDate, lines }) => ({
        id,
        documentNumber,
        type,
        documentDate,
        lineCount: lines.length,
      }),
    ),
    recentTransfers: latest(records.stockTransfers.all()).map(
      ({ id, transferNumber, transferDate, status }) => ({ id, transferNumber, transferDate, status }),
    ),
  };
}

/**
 * The value report consists of costs throughout, so it needs the cost permission itself. The other
 * two need only the right to view stock.
 */
export const stockPanelRoutes = [
  get('inventory/dashboard', requireMember('warehouse.viewStock'), dashboard),
  get('inventory/low-stock', requireMember('warehouse.viewStock'), lowStock),
  get('inventory/stock-value', requireMember('stock.viewCost'), stockValue),
];
