import { type Unit, useBrands, useCategories, useTaxRates, useUnits, useWarehouses } from '@/data';

/**
 * What the forms of stock records choose from: the warehouses, units, categories, brands and tax rates
 * in use, each absent until it has been read. What the stored record has chosen counts as in use. A
 * `PickerField` that has the whole as its `source` tells when they couldn't be read, and reads them again.
 */
export function useStockLookups(stored: object = {}) {
  const warehouses = useWarehouses();
  const units = useUnits();
  const categories = useCategories();
  const brands = useBrands();
  const taxRates = useTaxRates();
  const chosen = Object.values(stored);
  const inUse = <Item extends { id: string; isActive: boolean }>(items: readonly Item[] | undefined) =>
    items
      ?.map((item) => (chosen.includes(item.id) ? { ...item, isActive: true } : item))
      .filter(({ isActive }) => isActive);
  const missing = [warehouses, units, categories, brands, taxRates].filter(({ data }) => !data);
  return {
    warehouses: inUse(warehouses.data),
    units: inUse(units.data),
    categories: inUse(categories.data),
    brands: inUse(brands.data),
    taxRates: inUse(taxRates.data),
    /** Whether there are no warehouses or units to choose from yet. */
    loading: warehouses.loading || units.loading,
    error: missing.find(({ error }) => error)?.error ?? null,
    refresh: () => {
      for (const { refresh } of missing) refresh();
    },
  };
}

export type StockLookups = ReturnType<typeof useStockLookups>;

/** What goods are counted in unless somebody says otherwise: pieces, if there is such a unit. */
export const usualUnitOf = (units: readonly Unit[] = []) =>
  units.find(({ code }) => /^ad(et)?$/i.test(code)) ?? units[0];
