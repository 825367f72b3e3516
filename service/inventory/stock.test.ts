import { randomUUID } from 'node:crypto';
import { createProductRequestSchema, createWarehouseRequestSchema } from '@/domain';
import { emptyRecords } from '../records';
import { createVariant } from './products';
import { moveStock, reserveStock, reverseMovement, stockBalances, stockOf } from './stock';

test('stock and its cost follow each movement, and nobody takes more than there is', () => {
  const records = emptyRecords();
  const depot = createWarehouseRequestSchema.parse({ code: 'D', name: 'Depo', negativeStockPolicy: 'DENY' });
  const { id: warehouseId } = records.warehouses.create(depot);
  const small = createVariant('T-45', { isDefault: true });
  const tall = createVariant('T-75');
  const { id: productId } = records.products.create({
    ...createProductRequestSchema.parse({ name: 'Tabure', baseUnitId: randomUUID() }),
    code: 'T',
    status: 'ACTIVE',
    variants: [small, tall],
  });
  const move = (direction: 'IN' | 'OUT', quantity: string, unitCost?: string, productVariantId?: string) =>
    moveStock(records, {
      type: direction === 'IN' ? 'MANUAL_IN' : 'MANUAL_OUT',
      documentDate: '2026-05-04',
      lines: [{ productId, productVariantId, warehouseId, direction, quantity, unitCost }],
    });
  const balance = () =>
    stockBalances(records, productId).map(({ onHand, averageCost }) => [
      onHand,
      Number(averageCost.toFixed(2)),
    ]);

  move('IN', '10', '100');
  const dear = move('IN', '10', '160');
  move('IN', '3', '200', tall.id);
  expect(balance()).toEqual([
    [20, 130],
    [3, 200],
  ]);
  const sold = move('OUT', '4');
  expect(sold.lines[0]).toMatchObject({ productVariantId: small.id, unitCost: '130.0000' });
  expect(balance()[0]).toEqual([16, 130]);
  expect(() => move('OUT', '16.5')).toThrow('depoda 16 var');

  reverseMovement(records, dear);
  expect(balance()[0]).toEqual([6, 80]);
  expect(() => reverseMovement(records, dear)).toThrow('zaten');

  const order = { productId, warehouseId, quantity: '2', productVariantId: tall.id };
  reserveStock(records, order);
  expect(stockOf(records, productId)).toEqual({ onHand: 9, reserved: 2, available: 7 });
  expect(() => reserveStock(records, order)).toThrow('ayrılabilecek stok 1');
});
