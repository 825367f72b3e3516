/*
 * Follows an operator who closes a lead and then makes a temporary password for a user. The
 * password is read off the page, and the flow ends by signing in with it as that user.
 */
import { expect, press, signIn, test, type } from './app';

test('an operator wins a lead, and lets somebody in who has lost the password', async ({ app }) => {
  await signIn(app, 'operator@ornek.test');
  await press(app, 'Süper Yönetici Paneli');
  await expect(app.getByLabel('Bekleyen demo talebi: 3')).toBeVisible();
  await press(app, /^Umut Şeker,/);
  await press(app, 'Demo giriş mesajını hazırla');
  await expect(app.getByText(/^Merhaba Umut Şeker,/)).toBeVisible();
  await press(app, 'Durumu değiştir: Yeni');
  await press(app, 'Kazanıldı');
  await expect(app.getByLabel('Durum: Kazanıldı')).toBeVisible();
  await app.goBack();
  // The lead that was won no longer counts as waiting, so 3 becomes 2.
  await expect(app.getByLabel('Bekleyen demo talebi: 2')).toBeVisible();

  await press(app, 'Kullanıcılar');
  await type(app, 'Ara', 'depo@');
  await press(app, 'Murat Aydın geçici şifre');
  await press(app, 'Geçici şifre oluştur');
  const password = await app.getByText(/^[\w-]{12}$/).innerText();
  await app.goBack();
  // Leaving has to be confirmed here, and afterwards the password may be nowhere on the page.
  await press(app, 'Çık');
  await expect(app.getByText(password)).toHaveCount(0);
  await app.goBack();
  await press(app, 'Çıkış Yap');
  // The button that opens the dialog has the same name, so the search stays within the dialog.
  await app.getByRole('dialog').getByRole('button', { name: 'Çıkış Yap' }).click();
  await signIn(app, 'depo@ornek.test', password);
  await expect(app.getByRole('button', { name: /^Çınar Mobilya/ })).toBeVisible();
});
