/*
 * Holds the low-stock list, both dashboards, the product filter and the detailed stock page to the
 * same counts, then follows one cabinet from shortage to partial delivery. All requests go to a
 * single service, so each stage builds on what the earlier ones wrote: order, draft delivery,
 * posting. The shortage figures are read again after each stage.
 */
import type { InventoryDashboard, LowStockRow } from '@/data/api/inventory/stock-reports';
import type { DetailedStockPage } from '@/features/inventory/stock/stock-api';
import { createService } from '../service';
import { client } from '../testing';

test('what runs short is the same everywhere, and what is on order is named until it has come', async () => {
  const ask = await client(createService());
  const lowStock = async (query = '') =>
    (await ask<LowStockRow[]>('GET', `inventory/low-stock?pageSize=200${query}`)).data;
  // A product short in two warehouses has two rows here, so the set counts it once, as the product
  // list does.
  const count = new Set((await lowStock()).map(({ productId }) => productId)).size;
  const { data: figures } = await ask<InventoryDashboard>('GET', 'inventory/dashboard');
  const { data: home } = await ask<{ inventorySummary: object }>('GET', 'dashboard/summary');
  const { data: products } = await ask<object[]>('GET', 'products?lowStock=true&pageSize=200');
  const { data: soldOut } = await ask<DetailedStockPage>(
    'GET',
    'inventory-detailed-stock?stock=OUT_OF_STOCK',
  );
  expect([figures.lowStockCount, products.length]).toEqual([count, count]);
  expect(figures.outOfStockCount).toBe(soldOut.pagination.total);
  expect(home.inventorySummary).toMatchObject({
    lowStockCount: count,
    outOfStockCount: soldOut.pagination.total,
  });

  const cabinets = async (query?: string) =>
    (await lowStock(query)).filter(({ productName }) => productName === 'Ofis Dolabı Kilitli');
  const inMain = { warehouseName: 'Merkez Depo', shortageQuantity: '4' };
  const inShop = { warehouseName: 'Selçuklu Mağaza Deposu', shortageQuantity: '7' };
  const [cabinet] = await cabinets();
  const { data: suppliers } = await ask<{ id: string }[]>('GET', 'current-accounts?search=Usta');
  const { data: warehouses } = await ask<{ id: string; isMain: boolean }[]>('GET', 'warehouses');
  // No warehouse is named in the order; the checks below expect it to count for the main one.
  await ask('POST', 'purchase-suggestions/orders', {
    orders: [{ supplierId: suppliers[0]?.id, lines: [{ productId: cabinet?.productId, quantity: '3' }] }],
  });
  // Without a warehouse filter both rows carry the whole 3 on order. With one, only the main
  // warehouse shows 3 and another shows 0.
  const ordered = [
    { ...inMain, quantityOnOrder: '3' },
    { ...inShop, quantityOnOrder: '3' },
  ];
  expect(await cabinets()).toMatchObject(ordered);
  for (const { id, isMain } of warehouses) {
    const [there] = await cabinets(`&warehouseId=${id}`);
    // A warehouse where the cabinet isn't short returns no row and is passed over.
    if (there) expect(there.quantityOnOrder).toBe(isMain ? '3' : '0');
  }

  const { data: orders } = await ask<{ id: string }[]>(
    'GET',
    'trade-documents?kind=PURCHASE_ORDER&status=DRAFT',
  );
  const { data: order } = await ask<{ lines: { id: string }[] }>('GET', `trade-documents/${orders[0]?.id}`);
  const { data: delivery } = await ask<{ id: string }>('POST', `trade-documents/${orders[0]?.id}/convert`, {
    targetKind: 'PURCHASE_DELIVERY',
    lines: [{ sourceLineId: order.lines[0]?.id, quantity: '2' }],
  });
  // The delivery is still a draft, so neither the shortage nor the quantity on order may have
  // moved.
  expect(await cabinets()).toMatchObject(ordered);
  await ask('POST', `trade-documents/${delivery.id}/post`, {});
  // Posting 2 of the 3 leaves the main warehouse short by 4 - 2 = 2, with 3 - 2 = 1 still on
  // order.
  expect(await cabinets()).toMatchObject([
    { ...inMain, shortageQuantity: '2', quantityOnOrder: '1' },
    { ...inShop, quantityOnOrder: '1' },
  ]);
});
