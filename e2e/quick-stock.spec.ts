/*
 * Opens two stock cards in one go and then completes the first on its own page. There it gets a
 * counted quantity, a supplier with a last price, and a picture. The tabs work on the same card,
 * which is found again by its name.
 */
import { expect, openCompany, openTab, press, test, type } from './app';

test('a card opened with others gets its photo, its supplier and what was counted', async ({ app }) => {
  await openCompany(app);
  await app.goto('/inventory/quick-stock');
  // The rows share their labels, so they are told apart by position. Without exact, longer labels
  // that contain "Ad" would match too.
  const names = app.getByRole('textbox', { name: 'Ad', exact: true });
  await names.nth(0).fill('Puf Nemrut');
  await app.getByRole('textbox', { name: 'Açılış' }).nth(0).fill('12');
  await names.nth(1).fill('Puf Ağrı');
  await press(app, 'Kartları oluştur (2)');
  await press(app, /^Detaylı stok listesine git, 2 kart açıldı/);

  await type(app, 'Ara', 'nemrut');
  await app.getByRole('button', { name: /· Puf Nemrut/ }).click();
  await openTab(app, 'Depo Stokları');
  await press(app, 'Hızlı stok düzelt');
  // This is the quantity itself and not a difference: the opening stock of 12 becomes 10,5.
  await type(app, 'Sayılan miktar', '10,5');
  await press(app, 'Düzelt');
  await expect(app.getByText(/Puf Nemrut: stok 10,5\sadet olarak düzeltildi\./)).toBeVisible();

  await openTab(app, 'Tedarikçiler');
  await press(app, '+ Tedarikçi ekle');
  await type(app, 'Tedarikçi cari hesap ara', 'Sünger');
  await press(app, /Anadolu Sünger/);
  await type(app, 'Son alış fiyatı', '640');
  await press(app, 'Kaydet');
  await expect(app.getByText('₺640,00')).toBeVisible();

  await openTab(app, 'Dosyalar');
  const [chooser] = await Promise.all([app.waitForEvent('filechooser'), press(app, 'Galeriden görsel seç')]);
  // The path is relative to the folder in which the run is started.
  await chooser.setFiles('service/inventory/pictures/kanepe.jpg');
  // The first picture becomes the main one without a further step.
  await expect(app.getByLabel('Durum: Ana görsel')).toBeVisible();
  await expect(app.getByRole('img', { name: 'Puf Nemrut ana görseli' })).toBeVisible();
});
