/*
 * Drives the stock endpoints through a client of the service and checks what the books say
 * afterwards. Each test starts with `storekeeper`, which calls `createService` anew and finds the
 * warehouses and a way to look up products. The tests then book something, often repeat or undo
 * it, and read the stock or the list again. Expected stock is mostly stated as a difference from
 * what was read before, so it doesn't depend on the opening quantities.
 */
import type { ProductRecord, ProductSummary } from '@/data/api/inventory/products';
import type {
  StockCount,
  StockMovementRecord,
  StockReservation,
  StockTransferRecord,
} from '@/data/api/inventory/stock';
import type { Warehouse } from '@/data/api/inventory/warehouses';
import type { StockVoucher } from '@/features/inventory/stock/stock-api';
import { turkishDay } from '@/lib';
import { COST_DIGITS } from '../money';
import { createService } from '../service';
import { client } from '../testing';

const today = turkishDay(new Date());

async function storekeeper() {
  const ask = await client(createService());
  const { data: warehouses } = await ask<Warehouse[]>('GET', 'warehouses');
  // `true` counts as 1, so the main warehouse sorts to the front and the next one serves as the
  // shop.
  const [main = '', shop = ''] = warehouses
    .sort((a, b) => Number(b.isMain) - Number(a.isMain))
    .map(({ id }) => id);
  // The search gives summaries, so the first hit is fetched again for its variants, barcodes and
  // base unit. Each call reads anew, which is how the tests see stock change after a booking.
  const product = async (search: string) => {
    const { data } = await ask<ProductSummary[]>('GET', `products?search=${encodeURIComponent(search)}`);
    return (await ask<ProductRecord>('GET', `products/${data[0]?.id}`)).data;
  };
  return { ask, main, shop, product };
}

test('boxes are booked as pieces, pieces with their serial numbers, and each only once', async () => {
  const { ask, main, shop, product } = await storekeeper();
  const hinge = await product('Frenli Menteşe');
  // Takes the unit of the first barcode that names one and passes over barcodes without a unit.
  const box = hinge.variants[0]?.barcodes.find(({ unitId }) => unitId)?.unitId;
  // Each call sends the same idempotency key, so calling it twice stands for a request that was
  // sent again.
  const receive = (line: object) =>
    ask<StockMovementRecord>('POST', 'stock-movements', {
      type: 'MANUAL_IN',
      documentDate: today,
      idempotencyKey: 'mov-1',
      lines: [
        { productId: hinge.id, warehouseId: main, quantity: '2', unitId: box, unitCost: '1900', ...line },
      ],
    });
  const { data: received } = await receive({});
  // Two boxes became 100 pieces, so a box holds 50, and 1900 a box is 1900 / 50 = 38 a piece.
  expect(received.lines).toMatchObject([{ quantity: '100', unitCost: (38).toFixed(COST_DIGITS) }]);
  // The repeated request answers with the first movement. The stock below must therefore have
  // grown by 100 and not by 200.
  expect((await receive({})).data.id).toBe(received.id);
  const { stockOnHand } = await product('Frenli Menteşe');
  expect(Number(stockOnHand)).toBe(Number(hinge.stockOnHand) + 100);

  const leg = await product('Motorlu Masa Ayağı');
  const move = (serialNumbers: string[]) =>
    ask<StockTransferRecord>('POST', 'stock-transfers', {
      sourceWarehouseId: main,
      destinationWarehouseId: shop,
      transferDate: today,
      lines: [{ productId: leg.id, quantity: '1', unitId: leg.baseUnitId, serialNumbers }],
    });
  // One piece without a serial number is refused, while the same transfer with one number goes
  // through.
  expect((await move([])).status).toBe(422);
  const { data: moved } = await move(['MMA-26-0117']);
  const { data: arrival } = await ask<StockMovementRecord>(
    'GET',
    `stock-movements/${moved.destinationMovementId}`,
  );
  expect(arrival).toMatchObject({ type: 'TRANSFER_IN', lines: [{ direction: 'IN', quantity: '1' }] });
});

test('a reservation ends with its time, and a reversed voucher says so', async () => {
  const { ask, main, product } = await storekeeper();
  const { id: productId } = await product('Otel Baza');
  // The expiry lies in the past, so the reservation is over as soon as it is made and the test
  // needn't wait.
  const { data: reservation } = await ask<StockReservation>('POST', 'inventory-reservations', {
    productId,
    warehouseId: main,
    quantity: '1',
    expiresAt: '2020-01-01',
  });
  const { data: expired } = await ask<StockReservation[]>('GET', 'inventory-reservations?status=EXPIRED');
  expect(expired.map(({ id }) => id)).toContain(reservation.id);
  // What has expired can no longer be released, which answers as a conflict.
  expect((await ask('POST', `inventory-reservations/${reservation.id}/release`)).status).toBe(409);

  const { data: waste } = await ask<{ id: string }>('POST', 'stock-vouchers', {
    kind: 'WASTE',
    warehouseId: main,
    documentDate: today,
    lines: [{ productId, quantity: '1' }],
  });
  // A voucher is a stock movement and shares its id, so it is reversed through the movements.
  await ask('POST', `stock-movements/${waste.id}/reverse`, { reason: 'Sağlam çıktı' });
  const { data: vouchers } = await ask<StockVoucher[]>('GET', 'stock-vouchers?kind=WASTE');
  // The reversal gets no row of its own. The voucher keeps its direction and quantity and is only
  // marked as reversed.
  expect(vouchers[0]).toMatchObject({ id: waste.id, direction: 'OUT', totalQuantity: '1', reversed: true });
});

test('what several have found missing is taken off the books once', async () => {
  const { ask, main, product } = await storekeeper();
  const { id: productId, baseUnitId: unitId, variants, stockOnHand } = await product('Otel Baza');
  const before = Number(stockOnHand);
  const goods = { productId, productVariantId: variants[0]?.id, warehouseId: main, quantity: '1', unitId };
  const takeOut = (description: string) =>
    ask('POST', 'stock-movements', {
      type: 'MANUAL_OUT',
      documentDate: today,
      description,
      lines: [goods],
    });
  // Opens a count and enters the system quantity less what is missing, such as 4 where the system
  // has 6 and 2 are missing. It returns the approval as a function, so the caller decides when it
  // is booked.
  const count = async (missing: number) => {
    const { data } = await ask<StockCount>('POST', 'stock-counts', {
      warehouseId: main,
      productVariantIds: [goods.productVariantId],
    });
    const [line] = data.lines;
    const countedQuantity = String(Number(line?.systemQuantity) - missing);
    await ask('POST', `stock-counts/${data.id}/lines`, { lines: [{ lineId: line?.id, countedQuantity }] });
    return () => ask('POST', `stock-counts/${data.id}/approve`);
  };
  // Both counts are opened and filled in before anything is taken out, so they start from the same
  // stock. Approving one before opening the other would no longer test the overlap.
  const approvals = [await count(2), await count(2)];
  await takeOut('Hızlı stok düzeltme (sistem 6, sayılan 5)');
  await takeOut('Numune verildi');
  for (const approve of approvals) await approve();
  // Booked one by one, these would take off 2 + 2 + 1 + 1 = 6. The quick correction and both
  // counts found the same 2 missing, and only the sample comes on top, so 3 are gone.
  expect(Number((await product('Otel Baza')).stockOnHand)).toBe(before - 3);
});
