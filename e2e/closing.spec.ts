/*
 * Takes the accountant through the work at the end of a period: entries made from last month's
 * records, the closing of last year, and the files to hand in. The steps share one service, and
 * one of them calls it directly instead of through the app.
 */
import { client } from '../service/testing';
import { expect, openCompany, press, test, type } from './app';

test('the accountant turns a month into entries once, hands in its forms, and closes the year', async ({
  app,
  service,
}) => {
  const year = String(new Date().getFullYear() - 1);
  await openCompany(app, 'muhasebe@ornek.test');
  await app.goto('/accounting/integration');
  await press(app, 'Geçen ay');
  await press(app, 'Muhasebeleştir');
  await expect(app.getByText(/[1-9]\d* fiş oluşturuldu, 0 kayıt atlandı/)).toBeInViewport();
  await press(app, 'Muhasebeleştir');
  // On the second run the two counts change places: nothing is made, and what was booked before is
  // skipped.
  await expect(app.getByText(/ 0 fiş oluşturuldu, [1-9]\d* kayıt atlandı/)).toBeInViewport();

  // The books may have begun in the year before, which then ends first.
  const call = await client(service);
  // This goes to the same service that the app talks to, so the page below finds that year closed.
  await call('POST', 'accounting/close-year', { year: Number(year) - 1 });
  await type(app, 'Yıl', year);
  await press(app, 'Yılı kapat');
  await app.getByRole('dialog').getByRole('button', { name: 'Yılı kapat' }).click();
  await expect(app.getByText(/Dönem net (kârı|zararı): ₺/)).toBeVisible();
  await press(app, /bilanço hesaplarının kapanışı$/);
  await expect(app.getByText(/^Madde no \d+$/)).toBeVisible();

  await app.goto('/accounting/ba-bs');
  // The wait begins before the press, as a download that starts sooner would be missed.
  const forms = app.waitForEvent('download');
  await press(app, 'CSV paylaş');
  expect((await forms).suggestedFilename()).toMatch(/^ba-bs-\d{4}-\d\d\.csv$/);

  await app.goto('/accounting/e-defter');
  const book = app.waitForEvent('download');
  await press(app, 'Büyük defter (XML)');
  expect((await book).suggestedFilename()).toMatch(/-K-000000\.xml$/);
  await expect(app.getByLabel(/^Yevmiye maddesi: [1-9]/)).toBeVisible();
});
