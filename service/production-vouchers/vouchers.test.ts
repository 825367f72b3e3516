/*
 * Takes one sheet voucher through its whole life by way of the routes: it is posted, its costs and
 * stock are checked, one that is too large is refused, and the first is cancelled. The goods are
 * those of the sample metal workshop, found by name. Stock is compared with what it was at the
 * start, so other sample vouchers don't disturb the result, but the costs rest on steel at 34.50 a
 * kilogram.
 */
import type { ProductSummary } from '@/data/api/inventory/products';
import type { ProductionVoucher } from '@/features/production/vouchers/vouchers-api';
import { turkishDay } from '@/lib';
import { createService } from '../service';
import { client } from '../testing';

type Named = { id: string; name: string };

test('sheets leave the stock by their weight, and parts and scrap share what they cost', async () => {
  const ask = await client(createService());
  const find = async (name: string) => {
    // The search may also bring products that only resemble the name, so the exact one is picked
    // from the answer.
    const { data } = await ask<ProductSummary[]>('GET', `products?search=${encodeURIComponent(name)}`);
    const product = data.find((one) => one.name === name);
    if (!product) throw new Error(`There is no "${name}".`);
    return product;
  };
  const goods = ['DKP Sac 2 mm', 'Masa Ayağı Flanşı', 'Raf Konsolu 300 mm', 'Hurda Sac'];
  // Promise.all keeps the order of goods, which the expected movements below rely on.
  const stock = async () =>
    (await Promise.all(goods.map(find))).map(({ stockOnHand }) => Number(stockOnHand));
  const [sheet, flange, bracket, scrap] = await Promise.all(goods.map(find));
  const { data: warehouses } = await ask<Named[]>('GET', 'warehouses');
  const warehouseId = warehouses.find(({ name }) => name === 'Merkez Depo')?.id;
  const before = await stock();

  // Two sheets have 4 m² and weigh 62.8 kg. The parts take 9 × 0.2 + 0.4 = 2.2 m², so 1.8 m² is
  // left over: 45 percent, or 28.26 kg.
  const request = {
    documentDate: turkishDay(new Date()),
    sourceWarehouseId: warehouseId,
    targetWarehouseId: warehouseId,
    extraCost: '100',
    sheetProductId: sheet?.id,
    material: 'DKP',
    density: '7.85',
    thicknessMm: '2',
    widthMm: '1000',
    lengthMm: '2000',
    sheetCount: '2',
    consumeUnit: 'KG',
    parts: [
      { productId: flange?.id, widthMm: '500', lengthMm: '400', quantity: '9' },
      { productId: bracket?.id, widthMm: '1000', lengthMm: '400', quantity: '1' },
    ],
    scrapProductId: scrap?.id,
    scrapUnitValue: '10',
  };
  // The total is 2166.60 + 100 - 282.60 = 1984.00. Divided by weight, nine parts of 0.2 m² bear
  // 9/11 of it, 1623.27, and the one of 0.4 m² bears 2/11, 360.73.
  const { data: voucher } = await ask<ProductionVoucher & { id: string }>(
    'POST',
    'production/vouchers/sheet',
    request,
  );
  // 62.8 kg at 34.50, and 28.26 kg of scrap at 10.
  expect(voucher).toMatchObject({
    inputCost: '2166.60',
    scrapValue: '282.60',
    totalCost: '1984.00',
    sheet: { scrapKg: 28.26, scrapRate: 45 },
    lines: [
      { role: 'INPUT', quantity: '62.8', totalCost: '2166.60' },
      { role: 'OUTPUT', quantity: '9', totalCost: '1623.27' },
      { role: 'OUTPUT', quantity: '1', totalCost: '360.73' },
      { role: 'SCRAP', quantity: '28.26', totalCost: '282.60' },
    ],
  });
  // In the order of goods: the sheet goes down, and both parts and the scrap go up. closeTo allows
  // for the small errors of adding decimals as binary numbers.
  const moved = [-62.8, 9, 1, 28.26];
  expect(await stock()).toEqual(
    before.map((quantity, index) => expect.closeTo(quantity + (moved[index] ?? 0))),
  );

  // A thousand sheets would take 31,400 kg. The last check of this test also shows that the
  // refused voucher has left no trace in the stock.
  const tooMany = await ask('POST', 'production/vouchers/sheet', { ...request, sheetCount: '1000' });
  expect(tooMany.status).toBe(422);

  const cancel = () => ask('POST', `production/vouchers/${voucher.id}/cancel`, { reason: 'Yanlış sac' });
  // The first await ends before the second request is sent, so the second meets a voucher that is
  // cancelled already and gets a conflict.
  expect([(await cancel()).status, (await cancel()).status]).toEqual([200, 409]);
  expect(await stock()).toEqual(before);
});
