/*
 * Brings an order in from a file and takes it through shipping, invoicing and delivery, going back
 * and forth between the order and its invoice.
 */
import { expect, openCompany, openTab, press, test, type } from './app';

/**
 * Semicolons part the columns, so the comma in 1.250,50 can stand for the decimals without quotes.
 */
const orderList = `Sipariş Numarası;Alıcı;Ürün Adı;Adet;Satış Tutarı
408-77;Ece Arıkan;Duvar Rafı;2;1.250,50`;

test('orders from a seller panel’s file are shipped and invoiced', async ({ app }) => {
  await openCompany(app);
  await openTab(app, 'İşlemler');
  await press(app, /^E-Ticaret · Siparişler/);
  await press(app, 'Dosyadan aktar');
  const choosing = app.waitForEvent('filechooser');
  await press(app, 'Sipariş dosyası seç ve aktar');
  const file = { name: 'siparisler.csv', mimeType: 'text/csv', buffer: Buffer.from(orderList) };
  await (await choosing).setFiles(file);
  await expect(app.getByText(/1 yeni sipariş eklendi, 0 kayıtlı sipariş atlandı\./)).toBeVisible();

  await app.goBack();
  await press(app, /^Amazon · 408-77/);
  await press(app, 'Kargoya ver');
  await type(app, 'Takip numarası', '7788');
  await press(app, 'Kargoya verildi');
  await expect(app.getByText('Yurtiçi Kargo · 7788')).toBeVisible();
  await press(app, 'Faturaya dönüştür');
  // The invoice opens by itself, and is made out to a shared account for marketplace customers,
  // not to the buyer in the file.
  await expect(app.getByText('Pazaryeri Müşterileri').first()).toBeVisible();
  await app.goBack();
  await press(app, 'Teslim edildi');
  await expect(app.getByLabel('Durum: Teslim edildi')).toBeVisible();
  // The order now leads to its invoice, which it did not have when it was shipped.
  await expect(app.getByRole('button', { name: /^Fatura / })).toBeVisible();
});
