import { expect, openCompany, test } from './app';

test('an edited home is kept over a reload, for one company and not the other', async ({ app }) => {
  await openCompany(app);
  await app.getByRole('button', { name: 'Şimdilik geç' }).click();

  await app.getByRole('button', { name: 'Ana ekranı düzenle' }).click();
  await app.getByRole('button', { name: 'Açık' }).first().click();
  await app.getByRole('button', { name: /^Rapor ekle/ }).click();
  await app.getByText('Aylık satış').click();
  await app.getByRole('button', { name: 'Ana ekrana ekle' }).click();
  await app.getByRole('button', { name: 'Tamam' }).click();

  const balance = app.getByText('Net Nakit');
  const report = app.getByRole('button', { name: 'Aylık satış raporunu aç' });
  await expect(report).toBeVisible();
  await app.reload();
  await expect(report).toBeVisible();
  await expect(balance).toHaveCount(0);

  await app.getByRole('button', { name: /^Şirket: Çınar Mobilya/ }).click();
  await app.getByRole('button', { name: /Çınar Tasarım/ }).click();
  await expect(balance).toBeVisible();
  await expect(report).toHaveCount(0);
});
