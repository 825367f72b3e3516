/*
 * Walks through the life of a new warehouse in one browser session: it is created with a shelf,
 * filled from a CSV file and then checked for the goods. The steps depend on each other, as the
 * file names the warehouse by the code typed in the form, and the stock is read at the address
 * kept from the first part.
 */
import { expect, openCompany, openTab, press, test, type } from './app';

test('a new warehouse gets a shelf, and goods from a file with one bad row', async ({ app }) => {
  await openCompany(app);
  await app.goto('/inventory/warehouses');
  await press(app, 'Yeni depo');
  await type(app, 'Kod', 'FUAR');
  await type(app, 'Ad', 'Fuar Deposu');
  await press(app, 'Kaydet');
  await openTab(app, 'Lokasyonlar');
  await type(app, 'Kod', 'A-1');
  await type(app, 'Ad', 'Giriş rafı');
  await press(app, 'Ekle');
  await expect(app.getByRole('button', { name: 'A-1 Giriş rafı', exact: true })).toBeVisible();
  const warehouse = app.url();

  await app.goto('/inventory/import-export');
  await app.getByRole('button', { name: 'Tür: Ürünler' }).first().click();
  await press(app, 'Açılış stoku');
  // Waiting has to begin before the press: the chooser opens during it, and a wait that began
  // later would miss the event.
  const choosing = app.waitForEvent('filechooser');
  await press(app, 'Belge seç ve önizle');
  // The first row brings 12,5 with a decimal comma, the amount the stock tab must show at the end.
  // The second is the bad one, so the result counts one success and one error, and the good row is
  // kept.
  const rows = 'Kod;Depo;Miktar\nURN000003;FUAR;12,5\nURN999999;FUAR;1';
  await (await choosing).setFiles({ name: 'fuar.csv', mimeType: 'text/csv', buffer: Buffer.from(rows) });
  await press(app, 'İçe aktarmayı başlat');
  await expect(app.getByText('Sonuç: 1 başarılı · 1 hatalı · 0 atlanan')).toBeVisible();
  await expect(app.getByRole('button', { name: 'Açılış stoku hata raporunu paylaş' })).toBeVisible();

  await app.goto(warehouse);
  await openTab(app, 'Stoklar');
  await expect(app.getByRole('button', { name: /Meşe Sandalye.*Mevcut 12,5/ })).toBeVisible();
});
