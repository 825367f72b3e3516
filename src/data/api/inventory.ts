import { catalogCalls } from './inventory/catalog';
import { importExportCalls } from './inventory/import-export';
import { priceListCalls } from './inventory/price-lists';
import { productCalls } from './inventory/products';
import { stockCalls } from './inventory/stock';
import { stockReportCalls } from './inventory/stock-reports';
import { vehicleCalls } from './inventory/vehicles';
import { warehouseCalls } from './inventory/warehouses';

/** Products, warehouses, stock and vehicles as the service keeps them. */
export const inventory = {
  ...catalogCalls,
  ...productCalls,
  ...vehicleCalls,
  ...warehouseCalls,
  ...stockCalls,
  ...priceListCalls,
  ...stockReportCalls,
  ...importExportCalls,
};
