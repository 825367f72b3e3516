/*
 * Joins the stock and price modules into one area: the collections that their handlers work on,
 * their routes, and the events that fill the records for two kinds of company. Handlers reach the
 * collections through the records in their context, where they also find those of other areas,
 * such as tradeDocuments and currentAccounts. A new kind of record needs a collection in
 * InventoryRecords, and a new module needs its routes spread into the area below.
 */
import { DEFAULT_PRICE_LEVEL_NAMES, EMPTY_SCANNER_SETTINGS } from '@/domain';
import type { Area } from '../area';
import { Collection } from '../store';
import { type BulkPriceChange, bulkPriceRoutes } from './bulk-prices';
import { changePrices } from './bulk-prices.seed';
import { type Campaign, campaignRoutes } from './campaigns';
import { openCampaigns } from './campaigns.seed';
import { type Brand, catalogRoutes, type ProductCategory, type ProductTag } from './catalog';
import { sortProducts } from './catalog.seed';
import { countRoutes } from './count-routes';
import type { StockCount } from './counts';
import { countStock } from './counts.seed';
import { detailedStockRoutes } from './detailed-stock';
import { type ExportJob, exportRoutes } from './exports';
import { exchangeFiles } from './import-export.seed';
import { type ImportJob, importRoutes } from './imports';
import { priceHistoryRoutes } from './price-history';
import { type PriceList, type PriceListItem, priceListRoutes, type TaxRate } from './price-lists';
import { openPriceLists, openTaxRates } from './price-lists.seed';
import { findSuppliers, photographProducts } from './product-details.seed';
import { type ProductFile, productFileRoutes } from './product-files';
import { type ProductGroup, productGroupRoutes } from './product-groups';
import { expenseItems, groupedCovers } from './product-groups.seed';
import { type ProductSupplier, productSupplierRoutes } from './product-suppliers';
import { type Lot, type Product, productRoutes, type Serial, type Unit } from './products';
import { designProducts, furnitureProducts, openProducts } from './products.seed';
import { qrLabelRoutes } from './qr-labels';
import { quickStockRoutes } from './quick-stock';
import { reservationRoutes } from './reservations';
import { reserveTables } from './reservations.seed';
import { type Scanners, scannerRoutes } from './scanners';
import { chooseScanners } from './scanners.seed';
import { serialAndLotRoutes } from './serials-and-lots';
import type { Reservation, StockMovement } from './stock-balances';
import type { UnitConversion } from './stock-entries';
import { moveGoods } from './stock-entries.seed';
import { stockListRoutes } from './stock-lists';
import { stockMovementRoutes } from './stock-movements';
import { stockPanelRoutes } from './stock-panel';
import { stockVoucherRoutes } from './stock-vouchers';
import { type StockTransfer, transferRoutes } from './transfers';
import { type WarehouseLocation, warehouseLocationRoutes } from './warehouse-locations';
import { fillShelves } from './warehouse-locations.seed';
import { type Warehouse, warehouseRoutes } from './warehouses';
import { designWarehouses, furnitureWarehouses, openWarehouses } from './warehouses.seed';

/**
 * The collections are made in field initialisers, so each instance starts with empty ones of its
 * own. Records refer to one another by id, and a handler looks the other record up when it needs
 * it.
 */
class InventoryRecords {
  /**
   * The order matters to openManyProducts, which puts all its opening stock into the first one.
   */
  readonly warehouses = new Collection<Warehouse>();
  readonly warehouseLocations = new Collection<WarehouseLocation>();
  /**
   * A product names its base unit by id, so the units must be there before products are opened;
   * openManyProducts looks for one called "Adet".
   */
  readonly units = new Collection<Unit>();
  /**
   * Variants, with their SKUs and barcodes, lie inside the product and have no collection of their
   * own.
   */
  readonly products = new Collection<Product>();
  readonly productGroups = new Collection<ProductGroup>();
  readonly productFiles = new Collection<ProductFile>();
  readonly productSuppliers = new Collection<ProductSupplier>();
  readonly lots = new Collection<Lot>();
  readonly serials = new Collection<Serial>();
  readonly brands = new Collection<Brand>();
  readonly productCategories = new Collection<ProductCategory>();
  readonly productTags = new Collection<ProductTag>();
  readonly stockCounts = new Collection<StockCount>();
  readonly stockMovements = new Collection<StockMovement>();
  readonly stockTransfers = new Collection<StockTransfer>();
  readonly unitConversions = new Collection<UnitConversion>();
  readonly reservations = new Collection<Reservation>();
  /**
   * taxOf falls back on the one marked isDefault for a product whose own rate is not found.
   */
  readonly taxRates = new Collection<TaxRate>();
  readonly priceLists = new Collection<PriceList>();
  /**
   * Kept apart from the lists and tied to them by priceListId, so that the prices of one product
   * can be gathered across all lists without opening each list first.
   */
  readonly priceListItems = new Collection<PriceListItem>();
  readonly campaigns = new Collection<Campaign>();
  readonly bulkPriceChanges = new Collection<BulkPriceChange>();
  /**
   * Holds previews that were never started as well as finished runs; the outcome tells them apart.
   */
  readonly inventoryImports = new Collection<ImportJob>();
  readonly inventoryExports = new Collection<ExportJob>();
  /**
   * Level 1 stands at index 0, and readers subtract 1 from the level. The array is replaced as a
   * whole, as openPriceLists does, and not changed in place, since it begins as the shared
   * default.
   */
  priceLevelNames: readonly string[] = DEFAULT_PRICE_LEVEL_NAMES;
  /**
   * One value for the whole company, so unlike the collections it has no id and no list.
   */
  scanners: Scanners = EMPTY_SCANNER_SETTINGS;
}

/**
 * The histories depend on what earlier events left behind: openPriceLists goes through the
 * products and looks up account groups by name, so both must exist when it is applied, or its
 * lists come out empty or without a group. The design company gets tax rates, warehouses and
 * products but no price lists from here, so these events leave its price level names at the
 * default.
 */
export const inventory: Area<InventoryRecords> = {
  records: InventoryRecords,
  routes: [
    ...warehouseRoutes,
    ...warehouseLocationRoutes,
    ...productRoutes,
    ...productGroupRoutes,
    ...productFileRoutes,
    ...productSupplierRoutes,
    ...priceHistoryRoutes,
    ...quickStockRoutes,
    ...stockListRoutes,
    ...stockMovementRoutes,
    ...transferRoutes,
    ...reservationRoutes,
    ...stockVoucherRoutes,
    ...serialAndLotRoutes,
    ...detailedStockRoutes,
    ...priceListRoutes,
    ...qrLabelRoutes,
    ...scannerRoutes,
    ...campaignRoutes,
    ...bulkPriceRoutes,
    ...countRoutes,
    ...stockPanelRoutes,
    ...catalogRoutes,
    ...importRoutes,
    ...exportRoutes,
  ],
  history: {
    furniture: [
      openTaxRates,
      openWarehouses(furnitureWarehouses),
      openProducts(furnitureProducts),
      openPriceLists,
      chooseScanners,
      fillShelves,
      ...exchangeFiles,
      reserveTables,
      ...openCampaigns,
      ...moveGoods,
      sortProducts,
      ...countStock,
      photographProducts,
      findSuppliers,
      ...changePrices,
      expenseItems,
      groupedCovers,
    ],
    design: [openTaxRates, openWarehouses(designWarehouses), openProducts(designProducts)],
  },
};
