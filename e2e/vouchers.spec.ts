/*
 * Runs three kinds of paperwork from form to result: a voucher with withheld tax, a consignment
 * that is sold and returned in part, and import costs that are spread over goods. Each test waits
 * for the visible result of a step before the next step builds on it.
 */
import { expect, openCompany, openTab, press, test, type } from './app';

test('a voucher is issued to somebody without invoices, and withholds the tax of the year', async ({
  app,
}) => {
  await openCompany(app);
  await app.goto('/finance/expense-vouchers');
  await press(app, 'Yeni gider pusulası');
  await type(app, 'Malı satan / işi yapan', 'Hatice Boz');
  await type(app, '1. satır açıklama', 'Dikiş işçiliği');
  await type(app, 'Birim fiyat', '1.000');
  await press(app, /^Ödenen kasa/);
  await press(app, /^Merkez Kasa/);
  await press(app, 'Pusulayı düzenle');
  // 20% of 1.000 is withheld, 200,00, and 800,00 is paid out from the chosen till.
  await expect(app.getByText(/₺800,00 ödenecek, ₺200,00 stopaj/)).toBeVisible();
  await press(app, 'Stopaj özeti');
  await expect(app.getByText('Yıl toplamı')).toBeVisible();
});

test('goods on consignment are partly sold and partly taken back', async ({ app }) => {
  await openCompany(app);
  await app.goto('/consignments');
  await press(app, /Palmiye Sahil Oteli/);
  await press(app, 'Satış bildirimi → fatura');
  // The end of the id varies, so only its start is matched. Filling needs a single match, so one
  // line must be open.
  await app.getByTestId(/^kn-qty-/).fill('1');
  await press(app, 'Faturayı oluştur');
  // The return below starts from what the sale leaves over, so the sale has to be done first.
  await expect(app.getByText(/faturası kesildi\.$/)).toBeVisible();
  await press(app, 'İade al');
  await app.getByTestId(/^kn-qty-/).fill('1');
  await press(app, 'İade irsaliyesini kes');
  // One piece sold and one taken back leave none of the two that were out.
  await expect(app.getByLabel(/^Kalan: 0 /)).toBeVisible();
});

test('the costs of an import raise those of its goods', async ({ app }) => {
  await openCompany(app);
  await app.goto('/trade-files');
  await press(app, /İtalya döşemelik/);
  await openTab(app, 'Masraflar');
  await type(app, 'Tutar (TL, KDV hariç)', '250');
  await press(app, 'Masraf ekle');
  // The cost must be listed before it is spread, or it could be missing from the share.
  await expect(app.getByText('₺250,00')).toBeVisible();
  await press(app, 'Maliyeti stoğa yansıt');
  // Confirms the step that the button above has only opened.
  await press(app, 'Yansıt');
  await expect(app.getByLabel('Durum: Maliyet dağıtıldı').last()).toBeVisible();
});
