import { apiClient } from '../http/api-client';
import { catalogCalls } from './inventory/catalog';
import type { InventoryClient } from './inventory/client';
import { importExportCalls } from './inventory/import-export';
import { priceListCalls } from './inventory/price-lists';
import { productCalls } from './inventory/products';
import { stockCalls } from './inventory/stock';
import { stockReportCalls } from './inventory/stock-reports';
import { vehicleCalls } from './inventory/vehicles';
import { warehouseCalls } from './inventory/warehouses';

export const createInventoryApi = (client: InventoryClient) => ({
  ...catalogCalls(client),
  ...productCalls(client),
  ...vehicleCalls(client),
  ...warehouseCalls(client),
  ...stockCalls(client),
  ...priceListCalls(client),
  ...stockReportCalls(client),
  ...importExportCalls(client),
});

/** Products, warehouses, stock and vehicles as the service keeps them. */
export const inventory = createInventoryApi(apiClient);
