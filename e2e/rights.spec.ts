/*
 * Signs in as two users of different rank and checks which buttons each of them sees, and that a
 * forbidden address shows a refusal.
 */
import { expect, openCompany, openTab, signIn, test } from './app';

test('a storekeeper finds and opens only what the role allows', async ({ app }) => {
  await openCompany(app, 'depo@ornek.test');
  await openTab(app, 'İşlemler');
  await expect(app.getByRole('button', { name: /^Depolar,/ })).toBeVisible();
  // A count of zero also holds on a list that is still loading, so the button above is awaited
  // first.
  await expect(app.getByRole('button', { name: /^Ödeme \/ Tahsilat Planı/ })).toHaveCount(0);

  await app.goto('/current-accounts/payment-plans');
  await expect(app.getByText('Bu ekrana erişim yetkiniz yok')).toBeVisible();
});

test("an operator finds the operators' entry", async ({ app }) => {
  await signIn(app, 'operator@ornek.test');
  await expect(app.getByRole('button', { name: 'Süper Yönetici Paneli' })).toBeVisible();
});
