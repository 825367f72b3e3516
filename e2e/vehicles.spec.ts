/*
 * Counts a van's goods by scanning, first online, then offline, and sends the queued scans after a
 * restart in which one answer is lost. The counts are read from the service as the same
 * storekeeper. They show that queued scans survive the reload and that the repeated one is counted
 * once.
 */
import type { VehicleStockCheck } from '@/data/api/inventory/vehicles';
import { client } from '../service/testing';
import { expect, loseAnswer, openCompany, press, test, type } from './app';

test('a van is checked by scanning while the connection comes and goes', async ({
  app,
  context,
  service,
}) => {
  await openCompany(app, 'depo@ornek.test');
  await app.goto('/inventory/vehicle-stock-control');
  await press(app, 'Kontrol başlat');
  await expect(app.getByLabel('Okunmadı: 4')).toBeVisible();
  // The check's id is taken from the address, so the address has to have changed first.
  await expect(app).toHaveURL(/vehicle-stock-control\/.+/);
  const id = app.url().split('/').at(-1);

  const ask = await client(service, 'depo@ornek.test');
  const read = async () => (await ask<VehicleStockCheck>('GET', `vehicle-stock-checks/${id}`)).data;
  // Uses the check's own first two lines, so the counts at the end appear in the same order.
  const [first, second] = (await read()).lines.map(({ productCode }) => productCode);
  const scan = async (code = '') => {
    await type(app, 'Barkodu veya ürün kodunu elle girin', code);
    await press(app, 'Kodu ara');
  };
  await press(app, 'Kamera ile tara');
  const scanner = app.getByRole('dialog');
  await scan(first);
  // This scan must have reached the service before the connection goes, or it would be queued with
  // the others.
  await expect(scanner.getByText(`${first} okundu.`)).toBeVisible();
  await context.setOffline(true);
  // The same product again, on purpose: a true second scan must count, unlike a scan that is sent
  // twice.
  await scan(first);
  await scan(second);
  await expect(scanner.getByText(`${second} çevrimdışı kuyruğa alındı.`)).toBeVisible();

  // The app ends and starts again, and the answer to the first scan that it sends is lost.
  await context.setOffline(false);
  await loseAnswer(app, 'scan');
  await app.reload();
  await press(app, 'Gönder');
  await expect(app.getByLabel('Durum: Gönderildi')).toBeVisible();
  // The first product has one scan from online and one from the queue, the second has one. Had the
  // scan with the lost answer been counted twice, this would start with 3.
  expect((await read()).lines.map(({ countedQuantity }) => countedQuantity)).toEqual(['2', '1', '0', '0']);
});
