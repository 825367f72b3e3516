/*
 * Takes one repair through its states to an invoice and then asks the service what the customer
 * owes. The answer to the invoice request is lost on purpose, so the screen and the balance
 * together show that the invoice exists and was made a single time.
 */
import { client } from '../service/testing';
import { chooseAccount, expect, loseAnswer, openCompany, press, test, type } from './app';

test('a repair goes from the complaint to the invoice, which is made once', async ({ app, service }) => {
  await openCompany(app);
  await app.goto('/service');
  await press(app, 'Yeni servis kaydı');
  await press(app, /^Cari \(varsa\)/);
  await chooseAccount(app, 'Ayşe Demir');
  await type(app, 'Cihaz / ürün', 'Gardırop 3 Kapılı');
  await type(app, 'Arıza / müşteri şikâyeti', 'Kapağı kapanmıyor');
  await press(app, 'Kaydı aç');

  await press(app, 'Arıza tespiti');
  await press(app, 'Onarımda');
  await press(app, 'Parça ekle');
  await type(app, 'Parça', 'Frenli menteşe');
  await type(app, 'Miktar', '3');
  await type(app, 'Birim fiyat (KDV hariç)', '62,50');
  await press(app, 'Ekle');
  // 3 parts at 62,50 make 187,50 before VAT.
  await expect(app.getByText('₺187,50').first()).toBeVisible();
  await press(app, 'Teslime hazır');
  await press(app, 'Teslim edildi');
  // The sheet's button has the same name as the one that opened it, so the search is limited to
  // the dialog.
  await app.getByRole('dialog').getByRole('button', { name: 'Teslim edildi' }).click();

  // Has to be in place before the press that sends the request.
  await loseAnswer(app, 'invoice');
  await press(app, 'Faturaya dönüştür');
  await press(app, /^Fatura /);
  // 187,50 and 20% VAT of 37,50 make 225,00.
  await expect(app.getByText('₺225,00').first()).toBeVisible();
  await app.goBack();
  await expect(app.getByRole('button', { name: /^Fatura / })).toBeVisible();
  // With the link to the invoice already shown, a missing convert button means that the repair
  // cannot be invoiced again.
  await expect(app.getByRole('button', { name: 'Faturaya dönüştür' })).toHaveCount(0);

  const ask = await client(service);
  const { data } = await ask<{ balance: string }[]>('GET', 'current-accounts?search=Demir');
  // A second invoice would make this 450. The list also has to hold exactly one account.
  expect(data.map(({ balance }) => Number(balance))).toEqual([225]);
});
