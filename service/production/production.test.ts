/*
 * Checks what production orders do to stock and average cost, with figures small enough to work
 * out by hand. Each test builds its own workshop, so neither depends on what the other leaves
 * behind.
 */
import { randomUUID } from 'node:crypto';
import { createBomRequestSchema, createProductRequestSchema, createWarehouseRequestSchema } from '@/domain';
import { createVariant } from '../inventory/products';
import { moveStock } from '../inventory/stock';
import { averageCostOf, stockOf } from '../inventory/stock-balances';
import { emptyRecords } from '../records';
import { cancelOrder, completeOrder, openOrder } from './orders';

/**
 * Sets up one warehouse that refuses negative stock, two components, a product and its recipe, and
 * returns helpers bound to these records.
 */
function openWorkshop() {
  const records = emptyRecords();
  const depot = createWarehouseRequestSchema.parse({ code: 'D', name: 'Depo', negativeStockPolicy: 'DENY' });
  const { id: warehouseId } = records.warehouses.create(depot);
  // Creates an active product and brings in its opening stock at the given cost, which is the
  // starting point for the averages.
  const addProduct = (code: string, quantity: string, unitCost: string) => {
    const { id: productId } = records.products.create({
      ...createProductRequestSchema.parse({ name: code, baseUnitId: randomUUID() }),
      code,
      status: 'ACTIVE',
      variants: [createVariant(code, { isDefault: true })],
    });
    const line = { productId, warehouseId, direction: 'IN' as const, quantity, unitCost };
    moveStock(records, { type: 'OPENING', documentDate: '2026-05-04', lines: [line] });
    return productId;
  };
  const [board, screw, shelf] = [
    addProduct('Levha', '10', '100'),
    addProduct('Vida', '10', '8'),
    addProduct('Raf', '1', '205'),
  ];
  // The recipe makes 2 pieces at a time. An order for 4 therefore needs 4 / 2 × 3 = 6 boards, and
  // 6.6 with the 10 percent of wastage.
  const bom = records.boms.create({
    ...createBomRequestSchema.parse({
      productId: shelf,
      name: 'Raf',
      outputQuantity: '2',
      lines: [
        { componentProductId: board, quantity: '3', wastageRate: '10' },
        { componentProductId: screw, quantity: '1' },
      ],
    }),
    isActive: true,
    steps: [],
  });
  const open = (kind: 'ASSEMBLY' | 'DISASSEMBLY', quantity: string) =>
    openOrder(records, {
      kind,
      bomId: bom.id,
      quantity,
      sourceWarehouseId: warehouseId,
      targetWarehouseId: warehouseId,
      plannedDate: '2026-05-08',
      notes: null,
    });
  // Reads the order again for each call, so that a step sees the status left by the one before.
  const order = (id: string) => records.productionOrders.get(id);
  const stock = () => [board, screw, shelf].map((id) => stockOf(records, id).onHand);
  return { records, board, shelf, open, order, stock };
}

test('an order takes its components with their wastage, gives the product their cost, and can be undone', () => {
  const { records, board, shelf, open, order, stock } = openWorkshop();
  const { id } = open('ASSEMBLY', '4');
  expect(stockOf(records, board)).toEqual({ onHand: 10, reserved: 6.6, available: 3.4 });

  // Seven pieces would take 3.5 × 3 × 1.1 = 11.55 boards, and there are 10. The order can still be
  // completed after the refusal.
  expect(() => completeOrder(records, order(id), '7')).toThrow('depoda 10 var');
  // Two pieces take 3.3 boards and 1 screw: 330 + 8 = 338, or 169 for each.
  completeOrder(records, order(id), '2');
  expect(order(id)).toMatchObject({ status: 'COMPLETED', result: { quantity: '2', unitCost: '169.00' } });
  expect(stock()).toEqual([6.7, 9, 3]);
  // The whole reservation ends, though 2 of the 4 ordered pieces were made.
  expect(stockOf(records, board).reserved).toBe(0);
  // The old shelf at 205 and the two new ones at 338 together average 543 / 3 = 181.
  expect(averageCostOf(records, shelf)).toBe(181);

  cancelOrder(records, order(id), 'Yanlış sayıldı');
  expect(order(id).status).toBe('CANCELLED');
  expect(stock()).toEqual([10, 10, 1]);
  expect(averageCostOf(records, shelf)).toBe(205);
  expect(() => cancelOrder(records, order(id), 'Yanlış sayıldı')).toThrow('zaten');
});

test('taking a product apart brings back what is in it, at what the product has cost', () => {
  const { records, board, open, order, stock } = openWorkshop();
  const { id } = open('DISASSEMBLY', '1');
  completeOrder(records, order(id), '1');
  // One piece is half a recipe and gives back 1.5 boards and half a screw. Wastage isn't added
  // here.
  expect(stock()).toEqual([11.5, 10.5, 0]);
  const value = 11.5 * averageCostOf(records, board);
  // The 205 of the shelf is divided by the value of the parts, 1.5 × 100 = 150 for boards and 0.5
  // × 8 = 4 for screws. Boards get 150 / 154 of it, on top of their opening 1000.
  expect(value).toBeCloseTo(1000 + (205 * 150) / 154, 2);
});
