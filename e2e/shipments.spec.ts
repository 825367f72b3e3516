/*
 * Follows trade documents across their borders: a sales invoice out to a parcel, and a supplier's
 * XML file in to a purchase invoice. The first test finds its invoice through the service and then
 * works on the screen. The second imports the same file twice and expects the second attempt to be
 * stopped.
 */
import type { TradeDocument } from '@/data/api/finance/trade';
import { client } from '../service/testing';
import { expect, openCompany, press, test, type } from './app';

test('the goods of an invoice are followed to the door', async ({ app, service }) => {
  const ask = await client(service);
  const { data } = await ask<TradeDocument[]>('GET', 'trade-documents?kind=SALES_INVOICE&search=Beyaz');
  await openCompany(app);
  await app.goto(`/finance/trade/${data[0]?.id}`);
  await press(app, 'Diğer işlemler');
  await press(app, 'Kargoya ver');
  // The recipient has to be filled in from the invoice's customer, without typing.
  await expect(app.getByRole('textbox', { name: 'Ad / unvan' }).first()).toHaveValue('Beyaz Ev Mobilya');
  await press(app, 'Gönderiyi kaydet');

  await type(app, 'Ara', 'Beyaz');
  // With one parcel left in the list, the patterns below can match just one button.
  await expect(app.getByText(/^KRG/)).toHaveCount(1);
  await type(app, 'Takip numarası', '7300481990999');
  for (const status of ['Kargoya verildi', 'Yolda', 'Teslim edildi']) {
    // The parcel's number is not known beforehand, so the name is matched as KRG, digits and the
    // next status, such as "KRG12: Yolda". Each status must show before the next is pressed.
    await press(app, new RegExp(`^KRG\\d+: ${status}$`));
    await expect(app.getByLabel(`Durum: ${status}`)).toBeVisible();
  }
  await expect(app.getByRole('button', { name: /takip: 7300481990999$/ })).toBeVisible();
});

test("a supplier's e-invoice becomes a purchase invoice once", async ({ app }) => {
  await openCompany(app);
  const pick = async (button: string) => {
    // Waiting and pressing start together, so the chooser cannot open before somebody listens.
    const [chooser] = await Promise.all([app.waitForEvent('filechooser'), press(app, button)]);
    // The path is relative to the directory the tests are run from.
    await chooser.setFiles('service/trade/received-invoice.xml');
  };
  await app.goto('/finance/trade/import-ubl');
  await pick('XML dosyası seç');
  await press(app, 'Taslak alış faturası oluştur');
  await expect(app.getByText('Belge Detayı')).toBeVisible();
  await press(app, 'Kesinleştir');
  await app.getByRole('dialog').getByRole('button', { name: 'Kesinleştir', exact: true }).click();
  await expect(app.getByLabel('Kalan: ₺5.100,00')).toBeVisible();

  await app.goto('/finance/trade/import-ubl');
  await pick('XML dosyası seç');
  await expect(app.getByText('Bu fatura daha önce aktarılmış.')).toBeVisible();
  // The message alone would not prevent a second draft; the button has to be disabled too.
  await expect(app.getByRole('button', { name: 'Taslak alış faturası oluştur' })).toBeDisabled();
});
