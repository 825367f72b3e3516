/*
 * Gathers calls defined elsewhere into one object without adding requests of its own; the lookups
 * pass straight on to the inventory lists.
 */
import { groups, plans, summary } from './extras/accounts';
import { campaigns } from './extras/campaigns';
import { production } from './extras/production';
import { detailedStock, grouped, products, vouchers } from './extras/products';
import { inventory } from './inventory';

/** What the stock and account screens ask beside `inventory` and `finance`. */
export const extras = {
  lookups: {
    warehouses: inventory.warehouses.list,
    // The wrapper takes no argument, so whatever a caller passes never reaches the inventory call.
    units: () => inventory.units.list(),
    categories: inventory.categories.list,
    brands: () => inventory.brands.list(),
    taxRates: inventory.taxRates.list,
  },
  detailedStock,
  vouchers,
  products,
  grouped,
  production,
  campaigns,
  groups,
  summary,
  plans,
};
