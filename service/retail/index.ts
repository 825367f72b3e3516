/*
 * Joins the routes, records and history of the shop's counter into one area for the service.
 */
import type { Area } from '../area';
import { Collection } from '../store';
import { retailDayRoutes } from './daily';
import { retailProductRoutes } from './products';
import { openShop, shopSales } from './retail.seed';
import { type RetailSale, retailSaleRoutes } from './sales';
import { type RetailSettings, retailSettingsRoutes } from './settings';

class RetailRecords {
  readonly retailSales = new Collection<RetailSale>();
  /**
   * Starts empty, and `sell` refuses until a warehouse and a cash account are set.
   */
  retailSettings: RetailSettings = {};
}

/** The shop's counter. */
export const retail: Area<RetailRecords> = {
  module: 'retail',
  records: RetailRecords,
  routes: [...retailSettingsRoutes, ...retailProductRoutes, ...retailSaleRoutes, ...retailDayRoutes],
  history: { furniture: [openShop, ...shopSales] },
};
