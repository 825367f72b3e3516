/*
 * Opens a product, finds it by its barcode, and then lets two people change it at the same time.
 * The page edits the price while a second client writes a description through the service. Neither
 * change may be lost.
 */
import type { ProductRecord } from '@/data/api/inventory/products';
import { client } from '../service/testing';
import { expect, openCompany, openTab, press, test, type } from './app';

test('a product is opened, found by its barcode, and priced while a colleague describes it', async ({
  app,
  service,
}) => {
  await openCompany(app);
  await app.goto('/inventory/products');
  await press(app, '+ Yeni');
  await type(app, 'Ad', 'Zigon Sehpa');
  await press(app, 'Ana birim: Seçin');
  await press(app, 'Adet (ADET)');
  await type(app, 'Ana barkod', '8690000000012');
  await press(app, 'Kaydet');
  await expect(app.getByRole('heading', { name: 'Zigon Sehpa' })).toBeVisible();
  await openTab(app, 'Varyant / Barkod');
  await expect(app.getByText('8690000000012 · birincil')).toBeVisible();

  await app.goto('/inventory/products');
  await type(app, 'Ürün ara', '8690000000012');
  await press(app, /^Zigon Sehpa/);
  await press(app, 'Düzenle');
  await type(app, 'Satış fiyatı · Perakende', '4.250,50');
  const ask = await client(service);
  const { data } = await ask<ProductRecord[]>('GET', 'products?search=Zigon');
  const [{ id, version } = { id: '', version: 0 }] = data;
  // Sent while the price is typed but not saved. The form now rests on an older version than the
  // service has.
  await ask('PATCH', `products/${id}`, { version, shortDescription: 'Üçlü takım' });
  // This first attempt meets the newer version. The page then offers to put the typed changes on
  // top of it, and the second attempt saves them.
  await press(app, 'Değişiklikleri kaydet');
  await press(app, 'Değişikliklerimi güncel sürüme uygula');
  await press(app, 'Değişiklikleri kaydet');
  await expect(app.getByText('Üçlü takım')).toBeVisible();
  await expect(app.getByLabel('Satış fiyatı: ₺4.250,50')).toBeVisible();
});
