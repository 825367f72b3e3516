/*
 * Builds the calls for warehouses, their locations and the stock in them. The list of warehouses
 * has a key prefix apart from that of single records and stock, and each write names both. The
 * stock read can be narrowed to some products: their ids are joined with commas, so ['a', 'b'] is
 * sent as 'a,b', and without ids the filter stays undefined.
 */
import type {
  CreateWarehouseLocationRequest,
  CreateWarehouseRequest,
  DecimalString,
  UpdateWarehouseLocationRequest,
  UpdateWarehouseRequest,
} from '@/domain';
import { apiPath } from '../../http/api-path';
import { createQueries } from '../../queries/queries';
import { writesOver } from '../../queries/writes';
import type { InventoryClient } from './client';

export type Warehouse = {
  id: string;
  code: string;
  name: string;
  city?: string;
  isMain: boolean;
  isActive: boolean;
};

export type WarehouseLocation = {
  id: string;
  code: string;
  name: string;
  /**
   * Points to another entry of the same flat list; a tree has to be built by matching it with id.
   */
  parentLocationId?: string;
  isActive: boolean;
  netQuantity: DecimalString;
};

export type WarehouseRecord = Warehouse & {
  isSalesEnabled: boolean;
  version: number;
  /** A flat list, parents and children alike. */
  locations: WarehouseLocation[];
};

export type WarehouseStockRow = {
  productVariantId: string;
  productId: string;
  productCode: string;
  productName: string;
  variantSku: string;
  unitName: string;
  quantityOnHand: DecimalString;
  quantityReserved: DecimalString;
  quantityAvailable: DecimalString;
  /**
   * May be missing, so a stock value can't be worked out for every row.
   */
  averageCost?: DecimalString;
};

export function warehouseCalls(client: InventoryClient) {
  const warehouseQueries = createQueries('inv:warehouses:', client);
  // 'ref:warehouses:' must be named apart, as 'inv:' doesn't cover the list below.
  const { post, patch, remove } = writesOver(client)(
    'inv:',
    'finance:',
    'ref:warehouses:',
    'branches:',
    'retail:',
    'setup:status:',
  );

  return {
    warehouses: {
      // Stays fresh for 300,000 ms, five minutes. That is why the writes here and those on
      // vehicles name its prefix: otherwise a new name could go unseen that long.
      list: () =>
        createQueries('ref:warehouses:', client).get<Warehouse[]>('warehouses', { staleMs: 300_000 }),
      get: (id: string) => warehouseQueries.get<WarehouseRecord>(apiPath`warehouses/${id}`),
      create: (body: CreateWarehouseRequest) => post<WarehouseRecord>('warehouses', body),
      update: (id: string, body: UpdateWarehouseRequest) => patch(apiPath`warehouses/${id}`, body),
      remove: (id: string) => remove(apiPath`warehouses/${id}`),
      createLocation: (id: string, body: CreateWarehouseLocationRequest) =>
        post(apiPath`warehouses/${id}/locations`, body, { about: null }),
      updateLocation: (id: string, locationId: string, body: UpdateWarehouseLocationRequest) =>
        patch(apiPath`warehouses/${id}/locations/${locationId}`, body),
      removeLocation: (id: string, locationId: string) =>
        remove(apiPath`warehouses/${id}/locations/${locationId}`),
      /** Of all that lies there, or of these products alone. */
      stock: (id: string, productIds?: readonly string[]) =>
        warehouseQueries.get<WarehouseStockRow[]>(apiPath`warehouses/${id}/stock`, {
          query: { productIds: productIds?.join() },
        }),
    },
  };
}
