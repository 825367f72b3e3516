/*
 * Offers warehouses as a resource, listed without pages, sorted by name and searched by code and
 * name. Creating one runs through `newWarehouse`, which also changes the former main warehouse.
 */
import type { z } from 'zod';
import { createWarehouseRequestSchema, paginationQuerySchema, updateWarehouseRequestSchema } from '@/domain';
import { asStored, resource } from './resource';
import type { MemberContext } from './route';
import type { Stored } from './store';

export type Warehouse = z.output<typeof createWarehouseRequestSchema>;

/** A company has one main warehouse: a new one takes the mark from the former. */
function newWarehouse({ body, records: { warehouses } }: MemberContext): Warehouse {
  const warehouse = body(createWarehouseRequestSchema);
  // Looked up before the new one is stored, so it can only be a former one. The first warehouse of
  // a company finds none, and nothing is updated.
  const main = warehouses.all().find(({ isMain }) => isMain);
  if (warehouse.isMain && main) warehouses.update(main.id, { isMain: false });
  return warehouse;
}

export const warehouseRoutes = resource('warehouses', {
  collection: ({ warehouses }) => warehouses,
  view: asStored<Stored<Warehouse>>,
  can: { read: 'warehouse.view', write: 'warehouse.manage' },
  query: paginationQuerySchema,
  paged: false,
  search: ({ code, name }) => [code, name],
  sortBy: 'name',
  create: newWarehouse,
  update: updateWarehouseRequestSchema,
  unique: 'code',
});
