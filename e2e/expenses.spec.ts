/*
 * Sends an expense from a phone without a connection, then has it approved and paid once it has
 * reached the service.
 */
import { expect, openCompany, press, test, type } from './app';

test('an expense claimed without a connection is approved and paid', async ({ app, context }) => {
  await openCompany(app);
  await app.goto('/expenses');
  // The page has to be loaded before the connection goes.
  await expect(app.getByText('Palmiye Sahil Oteli ile öğle yemeği')).toBeVisible();
  await context.setOffline(true);
  await type(app, 'Tutar (KDV dahil)', '1.250,50');
  await type(app, 'Açıklama', 'Fuar standı için çiçek');
  await press(app, 'Onaya gönder');
  await expect(app.getByText('Kaydedildi — gönderilmeyi bekliyor')).toBeVisible();
  await context.setOffline(false);

  // Nothing is pressed in between: the waiting expense goes out by itself when the connection
  // returns.
  await expect(app.getByText('Fuar standı için çiçek', { exact: true })).toBeVisible();
  await expect(app.getByText('₺1.250,50', { exact: true })).toBeVisible();
  await press(app, 'Fuar standı için çiçek onayla');
  await app.getByRole('button', { name: 'Öde ve gidere işle' }).first().click();
  await expect(app.getByText('Ödendi', { exact: true })).toBeVisible();

  // The receipt opens in a window of its own, so the wait for it begins before the press.
  const receipt = app.waitForEvent('popup');
  await press(app, 'Palmiye Sahil Oteli ile öğle yemeği fişi aç');
  await receipt;
});
