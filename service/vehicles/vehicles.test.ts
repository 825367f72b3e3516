/*
 * Walks a stock check through the HTTP routes, from opening and scanning to submission. It relies
 * on the load that the seeded history gives the van, so changing those quantities changes the
 * expected summaries.
 */
import type { Vehicle, VehicleStockCheck } from '@/data/api/inventory/vehicles';
import { createService } from '../service';
import { client } from '../testing';

/**
 * Starts a new service each time, so counts don't carry over between callers.
 */
async function openVan() {
  const ask = await client(createService());
  const { data: vehicles } = await ask<Vehicle[]>('GET', 'vehicles?search=42 CNR 101');
  const { data: check } = await ask<VehicleStockCheck>('POST', 'vehicle-stock-checks', {
    vehicleId: vehicles[0]?.id,
  });
  const path = `vehicle-stock-checks/${check.id}`;
  // A random operation id makes each scan count on its own; passing the same id twice stands for a
  // repeated request.
  const scan = (code: string, quantityDelta = '1', clientOperationId = `scan-${Math.random()}`) =>
    ask<VehicleStockCheck>('POST', `${path}/scan`, { code, quantityDelta, clientOperationId });
  return { ask, path, scan, codeOf: (name: string) => codeIn(check, name) };
}

const lineOf = ({ lines }: VehicleStockCheck, name: string) =>
  lines.find(({ productName }) => productName === name);
/**
 * Gives an empty string if the check has no line for that name.
 */
const codeIn = (check: VehicleStockCheck, name: string) => lineOf(check, name)?.productCode ?? '';

// The van carries four products. One chair of 2 makes a missing line, 24 hinges a present one, and
// two lines stay unscanned.
test('a scan counts once, and what is on board is told from what is missing or too much', async () => {
  const { ask, path, scan, codeOf } = await openVan();
  const chair = codeOf('Meşe Sandalye');
  await scan(chair, '1', 'the-same-scan');
  await scan(chair, '1', 'the-same-scan');
  // The awaits run one after another, so each summary includes the scans before it. Taking back 5
  // of 1 removes the unexpected line, and `excess` returns to 0.
  const statuses = [
    await scan(codeOf('Frenli Menteşe'), '24'),
    await scan('KB-CEVIZ'),
    await scan('KB-CEVIZ', '-5'),
  ];
  expect(statuses.map(({ data }) => data.summary)).toEqual([
    { present: 1, missing: 1, excess: 0, unscanned: 2 },
    { present: 1, missing: 1, excess: 1, unscanned: 2 },
    { present: 1, missing: 1, excess: 0, unscanned: 2 },
  ]);
  expect((await scan('yok')).status).toBe(404);

  // The two unscanned lines join the chair, which gives 3 missing.
  const { data } = await ask<VehicleStockCheck>('POST', `${path}/mark-unscanned-missing`, { confirm: true });
  expect(data.summary).toEqual({ present: 1, missing: 3, excess: 0, unscanned: 0 });
  // Approval needs a submitted check, and after submission scanning is refused in turn.
  expect((await ask('POST', `${path}/approve`)).status).toBe(409);
  await ask('POST', `${path}/submit`);
  expect((await scan(chair)).status).toBe(409);
});
