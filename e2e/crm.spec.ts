/*
 * Leads a sales opportunity from its first note to the won stage, and compares the month's total
 * before and after.
 */
import { expect, openCompany, press, test, type } from './app';

test('a prospect is called, visited and won, and the figures of the month follow', async ({ app }) => {
  await openCompany(app);
  await app.goto('/crm');
  await expect(app.getByLabel(/^Bu ay kazanılan: ₺118\.300,00/)).toBeVisible();
  await press(app, 'Yeni fırsat');
  await type(app, 'Fırsat başlığı', 'Kütüphane rafları');
  await type(app, 'Aday firma / kişi', 'Meram Halk Kütüphanesi');
  await type(app, 'Tutar', '41.700');
  await press(app, 'Fırsat oluştur');

  await press(app, 'Görüşme ekle');
  await type(app, 'Konu', 'İlk görüşme yapıldı');
  await press(app, 'Kaydet');
  await expect(app.getByText('Görüşmeler (1)')).toBeVisible();

  await press(app, 'Pazarlık');
  // The chance follows the stage: 75% while bargaining, 100% once won, with the amount unchanged.
  await expect(app.getByText('₺41.700,00 · %75')).toBeVisible();
  await press(app, 'Kazanıldı');
  await expect(app.getByText('₺41.700,00 · %100')).toBeVisible();
  await press(app, 'Geri');
  // ₺118.300,00 from before and the ₺41.700,00 won here make ₺160.000,00.
  await expect(app.getByLabel(/^Bu ay kazanılan: ₺160\.000,00/)).toBeVisible();
  // On the list, the button of this name brings up the opportunities that were won.
  await press(app, 'Kazanıldı');
  await expect(app.getByRole('button', { name: /^Kütüphane rafları/ })).toBeVisible();
});
