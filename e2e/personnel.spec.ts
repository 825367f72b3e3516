/*
 * Hires an employee, then gives an advance, a phone and a contract from the tabs of the same page.
 * Each entry is confirmed there before the next begins. The list at the end must sum up the
 * advance and the phone in the employee's row.
 */
import { expect, openCompany, press, test, type } from './app';

test('an employee is hired, and gets an advance, a phone and a contract that opens as it came', async ({
  app,
}) => {
  await openCompany(app);
  await app.goto('/personnel');
  await press(app, 'Yeni çalışan');
  await type(app, 'Ad', 'Ada');
  await type(app, 'Soyad', 'Arslan');
  // Typed the Turkish way, with a dot for thousands and a comma before the kuruş.
  await type(app, 'Aylık brüt ücret', '45.250,50');
  await press(app, 'Kaydet');
  await expect(app.getByLabel('Brüt ücret: ₺45.250,50')).toBeVisible();

  await press(app, 'Ekle');
  await type(app, 'Tutar', '1.250,50');
  await press(app, 'Kaydet');
  await expect(app.getByText('Avans / prim · bakiye ₺1.250,50')).toBeVisible();

  await app.getByRole('tab', { name: 'Zimmetler' }).click();
  await press(app, 'Zimmet ver');
  await type(app, 'Zimmet', 'Telefon');
  await press(app, 'Kaydet');
  await expect(app.getByRole('button', { name: 'Telefon iade al' })).toBeVisible();

  await app.getByRole('tab', { name: 'Özlük dosyası' }).click();
  await press(app, 'Belge yükle');
  // Listens before the press, as the chooser opens right away.
  const chooser = app.waitForEvent('filechooser');
  await press(app, 'Dosya seç');
  const file = { name: 'tarama-0117.pdf', mimeType: 'application/pdf', buffer: Buffer.from('%PDF-1.7') };
  await (await chooser).setFiles(file);
  await type(app, 'Belge adı', 'Sözleşme');
  await press(app, 'Yükle');
  const download = app.waitForEvent('download');
  await press(app, 'Sözleşme aç / paylaş');
  // The name comes from the title given to the document, not from the uploaded "tarama-0117.pdf",
  // and the extension is kept.
  expect((await download).suggestedFilename()).toBe('Sözleşme.pdf');

  await app.goBack();
  await expect(app.getByRole('button', { name: /^Ada Arslan.*avans ₺1\.250,50 · 1 zimmet/ })).toBeVisible();
});
