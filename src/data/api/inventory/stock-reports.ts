import type { DecimalString, LowStockQuery, StockMovementType, StockValueQuery } from '@/domain';
import { createQueries, type ListFilters } from '../../queries/queries';
import type { InventoryClient } from './client';
import type { StockTransfer } from './stock';

export type InventoryDashboard = {
  totalActiveProducts: number;
  stockedProductCount: number;
  serviceProductCount: number;
  lowStockCount: number;
  outOfStockCount: number;
  totalWarehouses: number;
  activeReservationCount: number;
  draftCountCount: number;
  totalStockValue?: DecimalString;
  stockValueCurrency?: string;
  recentMovements: {
    id: string;
    documentNumber: string;
    type: StockMovementType;
    documentDate: string;
    lineCount: number;
  }[];
  recentTransfers: Pick<StockTransfer, 'id' | 'transferNumber' | 'transferDate' | 'status'>[];
};

/** One variant in one warehouse, as both reports list it. */
type StockReportRow = {
  productVariantId: string;
  warehouseId: string;
  productId: string;
  productCode: string;
  productName: string;
  unitCode?: string;
  warehouseName: string;
  quantityOnHand: DecimalString;
};

export type LowStockRow = StockReportRow & {
  quantityAvailable: DecimalString;
  /** What suppliers are still to bring of the product, by orders in draft too; null when there is no order. */
  quantityOnOrder?: DecimalString;
  reorderLevel: DecimalString;
  /** What is available less than the level, be it on order or not. */
  shortageQuantity: DecimalString;
  supplierName?: string;
  supplierLeadTimeDays?: number;
};

export type StockValueRow = StockReportRow & {
  averageCost: DecimalString;
  totalValue: DecimalString;
  currency: string;
};

export type StockValueReport = {
  /** Covers every line, not only those of the page. */
  summary: {
    grandTotal: DecimalString;
    currency: string;
    byWarehouse: { warehouseId: string; warehouseName: string; totalValue: DecimalString }[];
    byCategory: { categoryId?: string; categoryName?: string; totalValue: DecimalString }[];
  };
  lines: StockValueRow[];
};

export function stockReportCalls(client: InventoryClient) {
  const queries = createQueries('inv:reports:', client);

  return {
    reports: {
      lowStock: (query: ListFilters<LowStockQuery>) =>
        queries.list<LowStockRow>('inventory/low-stock', { query }),
      stockValue: (query: StockValueQuery) =>
        queries.get<StockValueReport>('inventory/stock-value', { query }),
      dashboard: () => queries.get<InventoryDashboard>('inventory/dashboard', { staleMs: 15_000 }),
    },
  };
}
