/*
 * Opens a tree of storage locations in two warehouses and then writes a location onto the lines of
 * the stock movements already recorded. The first pass remembers where each product stands in each
 * warehouse, and the second looks that up for every line. Warehouses, products and movements are
 * found, not made, here, so they have to exist before this event is applied.
 */
import { createWarehouseLocationRequestSchema } from '@/domain';
import { findByName, type HistoryEvent } from '../history';

type Place = {
  code: string;
  name: string;
  parent?: string;
  isActive?: boolean;
  /** What stands there. */
  goods?: readonly string[];
};

/**
 * Keyed by the name of the warehouse. A parent has to stand above its children in the list,
 * because its id is known only once it has been created; HAM-1 can name HAM, but not the other way
 * round.
 */
const places: Record<string, readonly Place[]> = {
  'Merkez Depo': [
    { code: 'HAM', name: 'Hammadde koridoru' },
    { code: 'HAM-1', name: 'Levha rafı', parent: 'HAM' },
    { code: 'HAM-1-ALT', name: 'Alt göz', parent: 'HAM-1', goods: ['MDF Levha 18 mm'] },
    { code: 'HAM-1-UST', name: 'Üst göz', parent: 'HAM-1', goods: ['Suntalam Levha 18 mm'] },
    { code: 'HAM-2', name: 'Hırdavat dolabı', parent: 'HAM', goods: ['Frenli Menteşe'] },
    { code: 'MAMUL', name: 'Mamul alanı', goods: ['Gardırop 3 Kapılı', 'Ofis Dolabı Kilitli'] },
    { code: 'MAMUL-A', name: 'Sandalye istifi', parent: 'MAMUL', goods: ['Meşe Sandalye'] },
    {
      code: 'SUNDURMA',
      name: 'Eski sundurma (yağmur aldığı için boşaltıldı, yalnızca ambalaj konur)',
      isActive: false,
    },
  ],
  'Selçuklu Mağaza Deposu': [
    { code: 'VITRIN', name: 'Vitrin', goods: ['Üçlü Kanepe Bergama', 'Berjer Göreme'] },
    { code: 'ARKA', name: 'Arka oda', goods: ['Kitaplık 5 Raflı'] },
  ],
};

/** Opens the locations, and notes for all that came and went of some goods that it was there. */
export const fillShelves: HistoryEvent = {
  daysAgo: 0,
  apply({ warehouses, warehouseLocations, products, stockMovements }) {
    // The key joins warehouse and product, so the same product can have a different place in
    // another warehouse.
    const placeOf = new Map<string, string>();
    for (const [name, locations] of Object.entries(places)) {
      const { id: warehouseId } = findByName(warehouses, name);
      // Codes are resolved within one warehouse only, hence a fresh map for each.
      const ids = new Map<string, string>();
      for (const { parent = '', goods = [], ...place } of locations) {
        // Undefined for a place that names no parent, which then opens at the top level.
        const parentLocationId = ids.get(parent);
        const location = createWarehouseLocationRequestSchema.parse({ ...place, parentLocationId });
        const { id } = warehouseLocations.create({ ...location, warehouseId });
        ids.set(place.code, id);
        for (const product of goods) placeOf.set(`${warehouseId} ${findByName(products, product).id}`, id);
      }
    }
    for (const { id, lines } of stockMovements.all()) {
      // A line whose product has no place in its warehouse ends up without a location.
      const placed = lines.map((line) => ({
        ...line,
        locationId: placeOf.get(`${line.warehouseId} ${line.productId}`),
      }));
      stockMovements.update(id, { lines: placed });
    }
  },
};
