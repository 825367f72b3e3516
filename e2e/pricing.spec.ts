/*
 * Raises the prices of a category, takes that back, and then opens a campaign for the same
 * category. The chair serves as the sample throughout: in the preview of the new prices, and at
 * the till, where the campaign must lower the amount to pay.
 */
import { expect, openCompany, press, test, type } from './app';

test.use({ viewport: { width: 360, height: 740 } });

test('the prices of a category rise and go back, and a campaign counts at the till', async ({ app }) => {
  await openCompany(app);
  await app.goto('/inventory/bulk-prices');
  await press(app, 'Kategori (alt kategoriler dahil): Tümü');
  await press(app, 'Oturma grubu');
  await type(app, 'Yüzde (+/-)', '10');
  await press(app, 'Önizle');
  // A tenth on top of 14.900 is 16.390, shown before anything is saved.
  await expect(app.getByLabel(/Berjer Göreme: ₺14\.900,00 → ₺16\.390,00$/)).toBeVisible();
  await press(app, /fiyatı güncelle$/);
  await press(app, 'Güncelle');
  await expect(app.getByText(/fiyat güncellendi\.$/)).toBeVisible();
  await press(app, 'Satış fiyatı 1 · Yüzde artır / azalt 10 geri al');
  await expect(app.getByText(/fiyat eski değerine döndü\.$/)).toBeVisible();

  await app.goto('/inventory/campaigns');
  await press(app, 'Yeni kampanya');
  await type(app, 'Kampanya adı', 'Oturma grubunda beşte bir');
  await type(app, 'İndirim oranı (%)', '20');
  await press(app, 'Hangi ürünlerde: Tüm ürünler');
  await press(app, 'Seçili kategoriler');
  await app.getByRole('checkbox', { name: 'Oturma grubu' }).click();
  await press(app, 'Kaydet');
  await expect(app.getByText('Oturma grubunda beşte bir', { exact: true })).toBeVisible();

  await app.goto('/retail');
  await type(app, 'Ürün ara', 'Berjer');
  // This is not the raised price left over: the flow in retail.spec.ts meets the same ₺16.390,00
  // at the till without any rise.
  await press(app, /^Berjer Göreme.* · ₺16\.390,00/);
  // A fifth off ₺16.390,00.
  await expect(app.getByRole('button', { name: 'Ödeme al · ₺13.112,00' })).toBeVisible();
});
