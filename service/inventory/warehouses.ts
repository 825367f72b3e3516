import type { z } from 'zod';
import { createWarehouseRequestSchema, paginationQuerySchema, updateWarehouseRequestSchema } from '@/domain';
import type { CompanyRecords } from '../records';
import { resource } from '../resource';
import type { Stored } from '../store';
import { locationsOf } from './warehouse-locations';

export type Warehouse = z.output<typeof createWarehouseRequestSchema>;

const view = ({ city, ...warehouse }: Stored<Warehouse>) => ({ ...warehouse, city: city || null });

/** A company has one main warehouse: the next one takes the mark from the former. */
function withMark<Values extends { isMain?: boolean }>({ warehouses }: CompanyRecords, values: Values) {
  const main = values.isMain && warehouses.with('isMain', true)[0];
  if (main) warehouses.update(main.id, { isMain: false });
  return values;
}

export const warehouseRoutes = resource('warehouses', {
  collection: ({ warehouses }) => warehouses,
  view,
  card: (warehouse, { records }) => ({ ...view(warehouse), locations: locationsOf(records, warehouse.id) }),
  can: { read: 'warehouse.view', write: 'warehouse.manage' },
  query: paginationQuerySchema,
  paged: false,
  search: ({ code, name }) => [code, name],
  sortBy: ({ name }) => name,
  create: ({ records, body }) => withMark(records, body(createWarehouseRequestSchema)),
  // The mark that a warehouse has already isn't taken from it: that would make its version stale.
  update: ({ records, body }, { isMain }) => {
    const changes = body(updateWarehouseRequestSchema);
    return isMain ? changes : withMark(records, changes);
  },
  unique: 'code',
});
