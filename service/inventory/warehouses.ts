import type { z } from 'zod';
import { createWarehouseRequestSchema, paginationQuerySchema, updateWarehouseRequestSchema } from '@/domain';
import { resource } from '../resource';
import type { MemberContext } from '../route';

export type Warehouse = z.output<typeof createWarehouseRequestSchema>;

/** A company has one main warehouse: a new one takes the mark from the former. */
function newWarehouse({ body, records: { warehouses } }: MemberContext): Warehouse {
  const warehouse = body(createWarehouseRequestSchema);
  const main = warehouses.all().find(({ isMain }) => isMain);
  if (warehouse.isMain && main) warehouses.update(main.id, { isMain: false });
  return warehouse;
}

export const warehouseRoutes = resource('warehouses', {
  collection: ({ warehouses }) => warehouses,
  view: (warehouse) => warehouse,
  can: { read: 'warehouse.view', write: 'warehouse.manage' },
  query: paginationQuerySchema,
  paged: false,
  search: ({ code, name }) => [code, name],
  sortBy: ({ name }) => name,
  create: newWarehouse,
  update: updateWarehouseRequestSchema,
  unique: 'code',
});
