/*
 * Covers how a session begins and ends: with a second factor and a company choice, through a lost
 * connection, by signing out, and by expiry in the middle of a form.
 */
import { expect, openCompany, openTab, press, signIn, test, type } from './app';

test('a second factor, a company, a tunnel and the way out', async ({ app, context }) => {
  await signIn(app, 'guvenli@ornek.test');
  await app.getByPlaceholder('000000').pressSequentially('246810');
  await press(app, /^Çınar Mobilya/);
  await expect(app.getByRole('button', { name: /^Şirket: Çınar Mobilya/ })).toBeVisible();

  await context.setOffline(true);
  // The notice is awaited before the connection returns, so that the app has noticed the loss and
  // has something to recover from.
  await expect(app.getByText('Çevrimdışısınız')).toBeVisible();
  await context.setOffline(false);
  await expect(app.getByText('Bağlantı geri geldi')).toBeVisible();

  await openTab(app, 'Menü');
  await press(app, 'Çıkış Yap');
  await app.getByRole('dialog').getByRole('button', { name: 'Çıkış Yap' }).click();
  await expect(app.getByPlaceholder('Şifre')).toBeVisible();
});

test('a session that ends over a filled form leads to sign-in and back into the app', async ({
  app,
  service,
}) => {
  await openCompany(app);
  await press(app, 'Yeni Cari');
  await type(app, 'Ticari Unvan', 'Köşe Kafe');
  service.expireAccessTokens();
  // With the access tokens expired, the save would normally be rescued by a refresh. Refusing that
  // too leaves the app no session, and both must be set before the save is pressed.
  service.fail({ outcome: 401, on: /^POST auth.refresh/ });
  await press(app, 'Kaydet');

  // The same steps as at the start must work again from wherever the failed save has led.
  await openCompany(app);
  await expect(app.getByRole('tab', { name: 'Ana Sayfa' })).toBeVisible();
});
