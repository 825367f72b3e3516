/*
 * Three flows of buying: from a request over three quotes to an order, from low stock to an order,
 * and from an inspection to a quarantine transfer. In the first, the service creates the request
 * under another sign-in, and the app approves it, collects the prices and orders. The suppliers'
 * names are shared by the steps that invite them and those that enter their prices.
 */
import { client } from '../service/testing';
import { chooseAccount, expect, openCompany, press, test, type } from './app';

const suppliers = ['Marmara Sunta ve MDF', 'Usta Hırdavat', 'Çelik Ayak Profil'];

test('a request is approved, priced by three suppliers and ordered from the chosen one', async ({
  app,
  service,
}) => {
  const ask = await client(service, 'depo@ornek.test');
  const { data } = await ask<{ number: string }>('POST', 'purchase-requests', {
    lines: [{ description: 'Forklift aküsü', quantity: '2' }],
  });
  await openCompany(app);
  await app.goto('/purchase-requests');
  // The service gives out the number, so the button is found by what it answered.
  await press(app, new RegExp(`^${data.number}`));
  await press(app, 'Onayla');
  await expect(app.getByText('Talep onaylandı.')).toBeVisible();
  for (const supplier of suppliers) {
    await press(app, /^Tedarikçi ekle/);
    await chooseAccount(app, supplier);
  }
  await press(app, 'Teklif belgelerini aç');

  // A price belongs to the supplier at the same index: 18500 to the first, 17900 to the second,
  // 19250 to the third.
  for (const [index, price] of ['18500', '17900', '19250'].entries()) {
    await press(app, new RegExp(`Teklif.*${suppliers[index]}`));
    await press(app, 'Düzenle');
    await press(app, /^1\. Forklift aküsü/);
    await type(app, 'Birim fiyat', price);
    await press(app, 'Alış teklifi taslağını kaydet');
    // The button is back once the draft is saved; going back earlier could lose the price.
    await expect(app.getByRole('button', { name: 'Düzenle' })).toBeVisible();
    await press(app, 'Geri');
  }
  // The lowest price is chosen beforehand, and the next click overrules it.
  await expect(app.getByRole('radio', { name: 'Usta Hırdavat, ₺17.900,00 · en uygun' })).toBeChecked();
  await app.getByRole('radio', { name: /^Marmara/ }).click();
  await press(app, 'Seçilenlerle sipariş oluştur');
  // Two at 18.500 are 37.000, and a tenth of tax makes 40.700.
  await expect(app.getByRole('button', { name: /^Sipariş .*₺40\.700,00.*Marmara/ })).toBeVisible();
});

test('what runs short is ordered from its usual supplier', async ({ app }) => {
  await openCompany(app);
  await app.goto('/inventory/reports/low-stock');
  await press(app, 'Eksikler için sipariş oluştur');
  await press(app, /^Tedarikçi:/);
  await chooseAccount(app, 'Usta Hırdavat');
  await app.getByRole('checkbox', { name: /Çekmece Rayı/ }).check();
  await press(app, 'Sipariş oluştur (1 ürün)');
  await press(app, 'Alış siparişlerini aç');
  // The supplier may have several drafts, and a click needs a single match.
  await app
    .getByRole('button', { name: /Usta Hırdavat.*Taslak/ })
    .first()
    .click();
  await expect(app.getByText('100 adet × ₺96,00 · KDV %10')).toBeVisible();
});

test('an inspection sends a part of a delivery into quarantine', async ({ app }) => {
  await openCompany(app);
  await app.goto('/quality');
  await press(app, /Çekmece Rayı/);
  await type(app, 'Uzunluk değeri', '451,5');
  await press(app, 'Uygun');
  await type(app, 'Reddedilen', '12');
  // The page works this out from the rejected quantity: with 12 refused, 48 of 60 remain.
  await expect(app.getByLabel('Kabul edilen')).toHaveValue('48');
  await press(app, /^Red miktarını aktar/);
  await press(app, /MAGAZA/);
  await press(app, 'Kararı kaydet');
  // The warehouse picked by "MAGAZA" has to be the target of the transfer.
  await expect(app.getByLabel(/^Karantina transferi: .* → Selçuklu Mağaza Deposu$/)).toBeVisible();
  await press(app, 'Geri');
  await app.getByRole('tab', { name: 'Muayeneler' }).click();
  await app.getByRole('tab', { name: 'Tedarikçi kalitesi' }).click();
  await expect(app.getByText('Usta Hırdavat')).toBeVisible();
});
