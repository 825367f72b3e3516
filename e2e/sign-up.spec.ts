/*
 * Takes a stranger from the sign-up form over the link in the mail to the home of a newly founded
 * company. The mail is read from the service, so the account must exist before the link is opened,
 * and the link must be opened before signing in.
 */
import { expect, press, signIn, test, type } from './app';

test('a new user signs up, verifies, founds a company and lands on its home', async ({ app, service }) => {
  await app.getByText('Hesabınız yok mu? Hesap oluşturun').click();
  await type(app, 'Şirket / Organizasyon Adı', 'Kaya Ahşap');
  await type(app, 'Ad', 'Ayşe');
  await type(app, 'Soyad', 'Kaya');
  await type(app, 'E-posta', 'ayse@ornek.test');
  await type(app, 'Şifre', 'Kelvora2026');
  await app.getByRole('switch', { name: 'Yasal metinleri kabul ediyorum' }).click();
  await press(app, 'Hesap Oluştur');
  await expect(app.getByText('Hesabınız oluşturuldu')).toBeVisible();

  // The newest mail is the one just sent, because the message above was awaited first.
  await app.goto(service.mails.at(-1)?.link ?? '');
  await expect(app.getByText('E-posta adresiniz doğrulandı')).toBeVisible();
  await press(app, 'Giriş sayfasına git');
  await signIn(app, 'ayse@ornek.test', 'Kelvora2026');

  await press(app, 'Şirket Oluştur');
  await type(app, 'Şirket adı', 'Kaya Ahşap Ürünleri');
  await press(app, 'Devam');
  await press(app, 'Devam');
  await press(app, 'Kurulumu tamamla');
  await expect(app.getByRole('tab', { name: 'Ana Sayfa' })).toBeVisible();
  // The name may also stand in hidden parts of the page, so only visible matches count.
  await expect(app.getByText('Kaya Ahşap Ürünleri').filter({ visible: true }).first()).toBeVisible();
});
