/*
 * Enters a customer offline and follows the entry through the queue until it is sent. The first
 * sending reaches the service but its answer is lost, so the app has to send again what has
 * already been carried out. The search at the end must find a single account.
 */
import { expect, loseAnswer, openCompany, openTab, press, test, type } from './app';

test('a customer entered without a connection is there once when it is back', async ({ app, context }) => {
  await openCompany(app);
  await openTab(app, 'Menü');
  await press(app, 'Çevrimdışı ve Bekleyen İşlemler');
  await expect(app.getByText('Bekleyen işlem yok')).toBeVisible();
  await press(app, 'Geri');

  await press(app, 'Cari Listesi');
  await press(app, '+ Yeni');
  await type(app, 'Ticari Unvan', 'Köşe Kafe');
  await context.setOffline(true);
  await press(app, 'Kaydet');
  await expect(app.getByText('Kaydedildi — gönderilmeyi bekliyor')).toBeVisible();
  await expect(app).toHaveURL(/\/current-accounts$/);

  await app.goBack();
  await press(app, 'Çevrimdışı ve Bekleyen İşlemler');
  await expect(app.getByText('Yeni cari · Köşe Kafe', { exact: true })).toBeVisible();

  // The service makes the account, but its answer gets lost on the way.
  await loseAnswer(app, 'current-accounts');
  // The queue starts sending by itself once the connection is back, so the loss of the answer is
  // arranged before this.
  await context.setOffline(false);
  await expect(app.getByText('Bağlantı yok; tekrar denenecek.')).toBeVisible();
  await press(app, 'Şimdi gönder');
  await expect(app.getByText('1 işlem gönderildi.')).toBeVisible();

  await app.goBack();
  await press(app, 'Cari Listesi');
  await type(app, 'Cari ara', 'Köşe Kafe');
  // Without exact, "11 kayıt" would match too.
  await expect(app.getByText('1 kayıt', { exact: true })).toBeVisible();
});
