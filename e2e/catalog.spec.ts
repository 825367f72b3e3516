/*
 * Makes one product with many variants from a single form, then checks that a price set on one
 * variant leaves the others with the main one.
 */
import { expect, openCompany, press, test, type } from './app';

test('a product is made in sizes and colours, and one of them gets a price of its own', async ({ app }) => {
  await openCompany(app);
  await app.goto('/inventory/grouped');
  await press(app, 'Gruplu stok formu');
  await type(app, 'Stok adı', 'Minder Assos');
  await type(app, 'Ana stok kodu', 'MND01');
  await type(app, 'Satış fiyatı', '450');
  await app.getByRole('group', { name: '1. özellik için hazır değerler' }).getByText('Renk').click();
  await type(app, '2. özellik değerleri', '40 cm, 50 cm');
  await app.getByRole('switch', { name: /^Mavi \/ 50 cm/ }).click();
  await type(app, 'Siyah / 40 cm açılış miktarı', '25');
  // Two sizes for each colour make an even number of combinations, and the one switch clicked
  // above makes it odd.
  await press(app, '7 varyantla kaydet');

  await expect(app.getByLabel(/Toplam stok: 25\sadet/)).toBeVisible();
  await press(app, 'Siyah / 40 cm fiyat');
  await type(app, 'Satış fiyatı (boş = ana fiyat)', '1.250');
  await press(app, 'Kaydet');
  await expect(app.getByText('Satış ₺1.250,00 · alış ana fiyat')).toBeVisible();
  await app.goBack();
  // The range runs from the main price to the variant's own, and the 25 pieces of one variant are
  // the whole stock.
  await expect(app.getByText(/^8 varyant · stok 25\sadet · ₺450,00 – ₺1.250,00$/)).toBeVisible();
});
