/*
 * Plans a customer into a day's route and visits others, one of them wholly offline. Arrival and
 * completion are recorded while disconnected and wait in a queue, which must empty by itself once
 * the connection is back before the next visit begins.
 */
import { expect, openCompany, press, test, type } from './app';

test("a day's route is visited with the connection coming and going", async ({ app, context }) => {
  await context.grantPermissions(['geolocation']);
  // Set before the visits start, so that a position is there when the app asks for one.
  await context.setGeolocation({ latitude: 37.87, longitude: 32.49 });
  await openCompany(app);
  await app.goto('/crm/visits');
  await type(app, 'Rotaya müşteri ekle — ara', 'Nar İç');
  await press(app, 'Müşteri: Seçin');
  await press(app, 'Nar İç Mimarlık');
  await press(app, 'Rotaya ekle');
  // The place in the route depends on the visits already planned, so any single digit will do.
  await expect(app.getByText(/^\d\. Nar İç Mimarlık$/)).toBeVisible();

  await context.setOffline(true);
  await press(app, 'Ada Mimarlık Ltd. Şti. müşterideyim');
  await expect(app.getByText('Gönderilmeyi bekliyor', { exact: true })).toBeVisible();
  // The visit can be completed although its arrival has not been sent yet.
  await press(app, 'Ada Mimarlık Ltd. Şti. tamamla');
  await type(app, 'Ziyaret notu', '12 sandalye, haftaya teslim');
  await press(app, 'Tamamla');

  // No result was chosen, so the one before the dash is what the form offers by itself.
  await expect(app.getByText('Sipariş alındı — 12 sandalye, haftaya teslim')).toBeVisible();

  await context.setOffline(false);
  await expect(app.getByText('Gönderilmeyi bekliyor', { exact: true })).toBeHidden();
  await press(app, 'Güneş Koleji müşterideyim');
  await expect(app.getByRole('button', { name: 'Güneş Koleji tamamla' })).toBeVisible();
});
