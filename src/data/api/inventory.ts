/*
 * Joins the inventory's groups of calls into one object, all over the client passed in. The app
 * uses the instance made at the end with the shared client; another client can be given its own.
 */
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

export function createInventoryApi(client: InventoryClient) {
  // Groups taken out by name here must also be listed in the result, or callers won't see them.
  // Those from the spread calls below appear by themselves.
  const { units, brands, categories, taxRates, tags } = catalogCalls(client);
  const { products, productFiles, productSuppliers, files, productQr } = productCalls(client);
  const { vehicles, vehicleStockChecks } = vehicleCalls(client);
  return {
    units,
    brands,
    categories,
    taxRates,
    products,
    productFiles,
    productSuppliers,
    tags,
    files,
    vehicles,
    ...warehouseCalls(client),
    ...stockCalls(client),
    ...priceListCalls(client),
    ...stockReportCalls(client),
    ...importExportCalls(client),
    vehicleStockChecks,
    productQr,
  };
}

/** Products, warehouses, stock and vehicles as the service keeps them. */
export const inventory = createInventoryApi(apiClient);
