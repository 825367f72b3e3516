import { expect, test } from './app';

test('a new user signs up, verifies, founds a company and lands on its home', async ({ app, service }) => {
  const press = (name: string) => app.getByRole('button', { name }).click();
  const type = (label: string, text: string) => app.getByLabel(label, { exact: true }).last().fill(text);

  await app.getByText('Hesabınız yok mu? Hesap oluşturun').click();
  await type('Şirket / Organizasyon Adı', 'Kaya Ahşap');
  await type('Ad', 'Ayşe');
  await type('Soyad', 'Kaya');
  await type('E-posta', 'ayse@ornek.test');
  await type('Şifre', 'Kelvora2026');
  await app.getByRole('switch', { name: 'Yasal metinleri kabul ediyorum' }).click();
  await press('Hesap Oluştur');
  await expect(app.getByText('Hesabınız oluşturuldu')).toBeVisible();

  await app.goto(service.mails.at(-1)?.link ?? '');
  await expect(app.getByText('E-posta adresiniz doğrulandı')).toBeVisible();
  await press('Giriş sayfasına git');
  await type('E-posta veya kullanıcı adı', 'ayse@ornek.test');
  await type('Şifre', 'Kelvora2026');
  await press('Giriş Yap');

  await press('Şirket Oluştur');
  await type('Şirket adı', 'Kaya Ahşap Ürünleri');
  await press('Devam');
  await press('Devam');
  await press('Kurulumu tamamla');
  await expect(app.getByRole('tab', { name: 'Ana Sayfa' })).toBeVisible();
  await expect(app.getByText('Kaya Ahşap Ürünleri').filter({ visible: true }).first()).toBeVisible();
});
