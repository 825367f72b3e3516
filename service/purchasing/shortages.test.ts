import type { InventoryDashboard, LowStockRow } from '@/data/api/inventory/stock-reports';
import type { DetailedStockPage } from '@/features/inventory/stock/stock-api';
import { createService } from '../service';
import { client } from '../testing';

test('what runs short is the same everywhere, and what is on order is named until it has come', async () => {
  const ask = await client(createService());
  const lowStock = async (query = '') =>
    (await ask<LowStockRow[]>('GET', `inventory/low-stock?pageSize=200${query}`)).data;
  const rows = await lowStock();
  expect(new Set(rows.map(({ productId }) => productId)).size).toBe(rows.length);
  const { data: figures } = await ask<InventoryDashboard>('GET', 'inventory/dashboard');
  const { data: home } = await ask<{ inventorySummary: object }>('GET', 'dashboard/summary');
  const { data: products } = await ask<object[]>('GET', 'products?lowStock=true&pageSize=200');
  const { data: soldOut } = await ask<DetailedStockPage>(
    'GET',
    'inventory-detailed-stock?stock=OUT_OF_STOCK',
  );
  expect([figures.lowStockCount, products.length]).toEqual([rows.length, rows.length]);
  expect(figures.outOfStockCount).toBe(soldOut.pagination.total);
  expect(home.inventorySummary).toMatchObject({
    lowStockCount: rows.length,
    outOfStockCount: soldOut.pagination.total,
  });

  const hinges = async (query?: string) =>
    (await lowStock(query)).find(({ productName }) => productName === 'Frenli Menteşe');
  const { productId, shortageQuantity } = (await hinges()) ?? {};
  expect(shortageQuantity).toBe('40');
  const { data: suppliers } = await ask<{ id: string }[]>('GET', 'current-accounts?search=Usta');
  const { data: warehouses } = await ask<{ id: string; isMain: boolean }[]>('GET', 'warehouses');
  await ask('POST', 'purchase-suggestions/orders', {
    orders: [{ supplierId: suppliers[0]?.id, lines: [{ productId, quantity: '30' }] }],
  });
  expect(await hinges()).toMatchObject({ shortageQuantity: '40', quantityOnOrder: '30' });
  for (const { id, isMain } of warehouses) {
    const there = await hinges(`&warehouseId=${id}`);
    if (there) expect(there.quantityOnOrder).toBe(isMain ? '30' : null);
  }

  const { data: orders } = await ask<{ id: string }[]>(
    'GET',
    'trade-documents?kind=PURCHASE_ORDER&status=DRAFT',
  );
  const { data: order } = await ask<{ lines: { id: string }[] }>('GET', `trade-documents/${orders[0]?.id}`);
  const { data: delivery } = await ask<{ id: string }>('POST', `trade-documents/${orders[0]?.id}/convert`, {
    targetKind: 'PURCHASE_DELIVERY',
    lines: [{ sourceLineId: order.lines[0]?.id, quantity: '12' }],
  });
  expect(await hinges()).toMatchObject({ shortageQuantity: '40', quantityOnOrder: '30' });
  await ask('POST', `trade-documents/${delivery.id}/post`, {});
  expect(await hinges()).toMatchObject({ shortageQuantity: '28', quantityOnOrder: '18' });
});
