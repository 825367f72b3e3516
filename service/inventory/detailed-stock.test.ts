/*
 * Checks through requests that the totals of the detailed stock agree with the same totals split
 * by warehouse and by stock filter, and that a storekeeper gets no cost figures.
 */
import type { Warehouse } from '@/data/api/inventory/warehouses';
import type { DetailedStockPage } from '@/features/inventory/stock/stock-api';
import { sum } from '@/lib';
import { createService } from '../service';
import { client } from '../testing';

test('the totals cover every match, warehouse by warehouse, and costs are for those who may see them', async () => {
  const service = createService();
  const ask = await client(service);
  const read = async (query: string) =>
    (await ask<DetailedStockPage>('GET', `inventory-detailed-stock?${query}`)).data;
  const all = await read('pageSize=3');
  expect(all.rows).toHaveLength(3);
  expect(all.pagination.total).toBe(all.totals.productCount);

  const { data: warehouses } = await ask<Warehouse[]>('GET', 'warehouses');
  const parts = await Promise.all(warehouses.map(({ id }) => read(`warehouseId=${id}`)));
  for (const total of ['onHand', 'stockValue'] as const) {
    // Values are rounded to two decimals row by row, so the parts may miss the whole by a little;
    // one digit of closeness allows less than 0.05.
    expect(sum(parts.map(({ totals }) => Number(totals[total])))).toBeCloseTo(Number(all.totals[total]), 1);
  }
  // These two filters split at an available quantity of zero, so each product falls into exactly
  // one.
  const filtered = await Promise.all(['IN_STOCK', 'OUT_OF_STOCK'].map((stock) => read(`stock=${stock}`)));
  expect(sum(filtered.map(({ totals }) => totals.productCount))).toBe(all.totals.productCount);

  const storekeeper = await client(service, 'depo@ornek.test');
  const { data } = await storekeeper<DetailedStockPage>('GET', 'inventory-detailed-stock');
  expect(data.totals.stockValue).toBeNull();
  expect(data.rows.every((row) => row.averageCost === null && row.marginRate === null)).toBe(true);
});
