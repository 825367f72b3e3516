import { expect, signIn, test } from './app';

test('a second factor, a company, a tunnel and the way out', async ({ app, context }) => {
  await signIn(app, 'guvenli@ornek.test');
  await app.getByPlaceholder('000000').pressSequentially('246810');

  await app.getByRole('button', { name: /Çınar Mobilya/ }).click();
  await expect(app.getByText(/Çınar Mobilya/).first()).toBeVisible();

  await context.setOffline(true);
  await expect(app.getByText('Çevrimdışısınız')).toBeVisible();
  await context.setOffline(false);
  await expect(app.getByText('Bağlantı geri geldi')).toBeVisible();

  await app.getByRole('tab', { name: 'Menü' }).click();
  await app.getByRole('button', { name: 'Çıkış Yap' }).click();
  await app.getByRole('button', { name: 'Çıkış Yap' }).last().click();
  await expect(app.getByPlaceholder('Şifre')).toBeVisible();
});
