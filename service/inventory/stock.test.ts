/*
 * Checks how quantities and average costs follow movements, and how they are corrected when a
 * receipt is taken back. The first test calls the stock functions directly on empty records. The
 * second goes through the service, because invoices, a transfer and production take part. In both,
 * a dear receipt raises the average, later movements use that average, and undoing the receipt
 * must bring their costs down too.
 */
import { randomUUID } from 'node:crypto';
import { createProductRequestSchema, createWarehouseRequestSchema } from '@/domain';
import { turkishDay } from '@/lib';
import { COST_DIGITS } from '../money';
import { emptyRecords } from '../records';
import { createService } from '../service';
import { client } from '../testing';
import { createVariant } from './products';
import { moveStock, reserveStock, reverseMovement } from './stock';
import { stockBalances, stockOf } from './stock-balances';

test('stock and its cost follow each movement, and nobody takes more than there is', () => {
  const records = emptyRecords();
  // `DENY` is what makes the withdrawal of 16.5 below fail. The warehouse is asked only where the
  // product has no setting of its own.
  const depot = createWarehouseRequestSchema.parse({ code: 'D', name: 'Depo', negativeStockPolicy: 'DENY' });
  const { id: warehouseId } = records.warehouses.create(depot);
  // The default variant takes each movement that names none, so most of the test runs on this one.
  const small = createVariant('T-45', { isDefault: true });
  const tall = createVariant('T-75');
  const { id: productId } = records.products.create({
    ...createProductRequestSchema.parse({ name: 'Tabure', baseUnitId: randomUUID() }),
    code: 'T',
    status: 'ACTIVE',
    variants: [small, tall],
  });
  // Without a cost, `moveStock` uses the average so far and marks the line, so that it can be
  // valued anew later.
  const move = (direction: 'IN' | 'OUT', quantity: string, unitCost?: string, productVariantId?: string) =>
    moveStock(records, {
      type: direction === 'IN' ? 'MANUAL_IN' : 'MANUAL_OUT',
      documentDate: '2026-05-04',
      lines: [{ productId, productVariantId, warehouseId, direction, quantity, unitCost }],
    });
  // Gives a pair of quantity and average for each variant, with the average rounded to 2 digits
  // for comparison.
  const balance = () =>
    stockBalances(records, productId).map(({ onHand, averageCost }) => [
      onHand,
      Number(averageCost.toFixed(2)),
    ]);

  // The average is (10 × 100 + 10 × 160) / 20 = 130. The tall variant has its own balance and
  // stays at 200.
  move('IN', '10', '100');
  const dear = move('IN', '10', '160');
  move('IN', '3', '200', tall.id);
  expect(balance()).toEqual([
    [20, 130],
    [3, 200],
  ]);
  const sold = move('OUT', '4');
  expect(sold.lines[0]).toMatchObject({ productVariantId: small.id, unitCost: (130).toFixed(COST_DIGITS) });
  expect(balance()[0]).toEqual([16, 130]);
  // This would leave 16 − 16.5 = −0.5. The error comes before the movement is created, so the 16
  // remain.
  expect(() => move('OUT', '16.5')).toThrow('depoda 16 var');

  // What was sold at its price costs what the others did.
  reverseMovement(records, dear);
  // Taking back 10 leaves 6. Only the receipt at 100 still stands, so the 4 that went out are
  // revalued from 130 to 100 as well.
  expect(balance()[0]).toEqual([6, 100]);
  expect(records.stockMovements.get(sold.id).lines[0]).toMatchObject({
    unitCost: (100).toFixed(COST_DIGITS),
  });
  // A movement can be reversed only once. A second reversal would take another 10 out.
  expect(() => reverseMovement(records, dear)).toThrow('zaten');

  const order = { productId, warehouseId, quantity: '2', productVariantId: tall.id };
  reserveStock(records, order);
  // Both variants count here: 6 + 3 = 9 on hand, less 2 reserved, leaves 7.
  expect(stockOf(records, productId)).toEqual({ onHand: 9, reserved: 2, available: 7 });
  // The limit is that of the tall variant, 3 − 2 = 1, even though the product as a whole has 7
  // available.
  expect(() => reserveStock(records, order)).toThrow('ayrılabilecek stok 1');
});

test('what was moved on or made of goods is valued anew with them', async () => {
  const ask = await client(createService());
  type Id = { id: string };
  const product = async (name: string) => {
    const { data: units } = await ask<Id[]>('GET', 'units');
    const { data } = await ask<Id>('POST', 'products', { name, baseUnitId: units[0]?.id, type: 'STOCKED' });
    return { productId: data.id, unitId: units[0]?.id };
  };
  const [hinge, door] = [await product('Pirinç menteşe'), await product('Menteşeli kapak')];
  const { data: warehouses } = await ask<Id[]>('GET', 'warehouses');
  const [main, shop] = warehouses.map(({ id }) => id);
  const today = turkishDay(new Date());
  const { data: party } = await ask<Id>('POST', 'current-accounts', { name: 'Kuzey', type: 'BOTH' });
  // Creates a document and posts it, and returns the id that is needed to cancel it later.
  const trade = async (kind: string, quantity: string, unitPrice: string, more = {}) => {
    const { data } = await ask<Id>('POST', 'trade-documents', {
      kind,
      currentAccountId: party.id,
      warehouseId: main,
      documentDate: today,
      lines: [{ ...hinge, description: 'Menteşe', quantity, unitPrice, taxRate: '20' }],
      ...more,
    });
    expect((await ask('POST', `trade-documents/${data.id}/post`, {})).status).toBe(200);
    return data.id;
  };
  // Gives one value for each place where the product lies, so the hinge has two after the
  // transfer. The large page keeps its rows from falling on a later page.
  const worth = async ({ productId }: { productId: string }) => {
    type Stock = { lines: { productId: string; totalValue: string }[] };
    const { data } = await ask<Stock>('GET', 'inventory/stock-value?pageSize=200');
    return data.lines.filter((line) => line.productId === productId).map((line) => Number(line.totalValue));
  };

  await trade('PURCHASE_INVOICE', '20', '40');
  // With this invoice the average is (20 × 40 + 20 × 4000) / 40 = 2020, which the transfer and the
  // production below then use.
  const mistyped = await trade('PURCHASE_INVOICE', '20', '4000');
  await ask('POST', 'stock-transfers', {
    sourceWarehouseId: main,
    destinationWarehouseId: shop,
    transferDate: today,
    lines: [{ ...hinge, quantity: '5' }],
  });
  await ask('POST', 'production/vouchers/general', {
    documentDate: today,
    sourceWarehouseId: main,
    targetWarehouseId: main,
    costMethod: 'QUANTITY',
    extraCost: '10',
    inputs: [{ productId: hinge.productId, quantity: '2' }],
    outputs: [{ productId: door.productId, quantity: '1' }],
  });
  // Two hinges at 2020 and the extra cost of 10 make 4050.
  expect(await worth(door)).toEqual([4050]);
  await ask('POST', `trade-documents/${mistyped}/cancel`, { reason: 'Fiyat yanlış' });
  // Without the mistyped invoice a hinge costs 40, so the door is worth 2 × 40 + 10 = 90.
  expect(await worth(door)).toEqual([90]);
  // The shop has 5 × 40 = 200. The main warehouse has 20 − 5 − 2 = 13 left, worth 520. Sorting
  // makes the check independent of the order of the rows.
  expect((await worth(hinge)).sort((a, b) => a - b)).toEqual([200, 520]);
});
