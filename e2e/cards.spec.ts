/*
 * Takes a loan and buys an asset, both with dates reckoned from today, so that what is late or
 * past stays so whenever the tests run. Each test reads the figures that the app works out from
 * the form, and then what the saved card shows.
 */
import { addMonths, turkishDay } from '@/lib';
import { expect, openCompany, press, test, type } from './app';

test('a loan with falling instalments is taken, and its first instalment paid late', async ({ app }) => {
  const today = turkishDay(new Date());
  await openCompany(app);
  await app.goto('/cards/loans');
  await press(app, 'Yeni kredi');
  await type(app, 'Kredi adı', 'Forklift kredisi');
  await press(app, /^Kullanım \/ ödeme hesabı/);
  await press(app, /^Ticari Hesap/);
  await type(app, 'Kredi tutarı (TRY)', '120.000');
  await type(app, 'Yıllık faiz (%)', '36');
  await press(app, /^Ödeme tipi/);
  await press(app, /^Eşit anaparalı/);
  await type(app, 'Kullanım tarihi', addMonths(today, -2));
  // An instalment due a month ago is late from the moment the loan is saved, so the payment below
  // can carry a charge for delay.
  await type(app, 'İlk taksit tarihi', addMonths(today, -1));
  await press(app, 'Krediyi kaydet');
  await expect(app.getByText('Kredi kaydedildi · ₺120.000,00')).toBeVisible();
  await expect(app.getByText(/^1\. .* · Gecikti$/)).toBeVisible();

  await press(app, '1. taksiti öde');
  await type(app, 'Gecikme bedeli', '250,50');
  // The total is 13.780,00 for the instalment and 250,50 for the delay.
  await expect(app.getByLabel('Ödenecek toplam: ₺14.030,50')).toBeVisible();
  await press(app, 'Ödemeyi kaydet');
  await expect(app.getByText(/^1\. .* · Ödendi$/)).toBeVisible();
  // With the first instalment paid, the second one is offered.
  await expect(app.getByRole('button', { name: '2. taksiti öde' })).toBeVisible();
});

test('an asset is depreciated part of the year', async ({ app }) => {
  const year = new Date().getFullYear();
  await openCompany(app);
  await app.goto('/cards/fixed-assets');
  await press(app, 'Yeni demirbaş');
  await type(app, 'Adı', 'Kompresör');
  await type(app, 'Edinim tarihi', `${year - 1}-10-05`);
  await type(app, 'Maliyet (KDV hariç, ₺)', '60.000');
  await app.getByRole('switch', { name: 'Kıst amortisman' }).click();
  // October to December are 3 months. At ₺3.000,00 for them a full year would take ₺12.000,00, a
  // fifth of the cost. This is read before saving, and the card must name the same 3 months
  // afterwards.
  await expect(app.getByText(`${year - 1} (3 ay): ₺3.000,00`)).toBeVisible();
  await press(app, 'Kaydet');
  await press(app, /· Kompresör/);
  await expect(app.getByText(`${year - 1} (3 ay)`)).toBeVisible();
  await expect(app.getByLabel(/^Yöntem: .* · kıst$/)).toBeVisible();
});
