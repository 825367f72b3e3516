/*
 * Builds a recipe with one component, opens an order from it, completes a part and takes the
 * production back. The quantity of the component is followed all along, first as planned and then
 * as used. The order of the steps is fixed, since the recipe, the order and the completion build
 * on one another.
 */
import type { Page } from '@playwright/test';
import { expect, openCompany, press, test, type } from './app';

/** Searches in the sheet of this title: the one before may still be on its way out. */
async function pick(app: Page, title: string, product: string) {
  const sheet = app.getByRole('dialog', { name: title });
  await sheet.getByRole('textbox', { name: 'Ürün ara' }).fill(product);
  await sheet.getByRole('button', { name: product }).click();
}

test('a recipe becomes an order, which is partly completed and taken back', async ({ app }) => {
  await openCompany(app);
  await app.goto('/production/boms');
  await press(app, 'Yeni reçete');
  await press(app, 'Mamul seç (üretilecek ürün)');
  await pick(app, 'Mamul seç', 'TV Ünitesi');
  await press(app, 'Bileşen ekle');
  await pick(app, 'Bileşen seç', 'Suntalam Levha');
  await type(app, 'Miktar', '2,5');
  await type(app, 'Fire %', '10');
  await press(app, 'Reçete oluştur');
  await press(app, /^TV Ünitesi 160 cm reçetesi/);
  await press(app, 'İş emri aç');
  await type(app, 'Üretilecek miktar', '4');
  await press(app, 'İş emri aç');
  // Four units at 2,5 sheets are 10, and a tenth of waste makes 11. The \s also matches a no-break
  // space before the unit.
  await expect(app.getByLabel(/^Suntalam Levha 18 mm: 11\sadet · depoda/)).toBeVisible();

  await press(app, 'Tamamla ve stoğa al');
  await type(app, 'Üretilen miktar (ADET)', '3');
  await press(app, 'Tamamla');
  // A unit takes 2,75 sheets with the waste, so this comes to ₺980,00 a sheet.
  await expect(app.getByLabel('Birim maliyet: ₺2.695,00')).toBeVisible();
  // Counted for the three that were made, not the four ordered: 3 × 2,5 × 1,1 = 8,25.
  await expect(app.getByLabel(/^Suntalam Levha 18 mm: 8,25\sadet/)).toBeVisible();

  await press(app, 'Üretimi geri al');
  await type(app, 'Neden', 'Yanlış sayıldı');
  await press(app, 'Geri al');
  await expect(app.getByLabel('İptal nedeni: Yanlış sayıldı')).toBeVisible();

  await app.goto('/production');
  await press(app, 'Tümü');
  await expect(app.getByRole('button', { name: /TV Ünitesi 160 cm.*İptal/ })).toBeVisible();
});
