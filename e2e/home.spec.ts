/*
 * Hides a card of one company's home and adds a report to it, then reloads to see both changes
 * kept. Switching to a second company must bring the balance back without the report, so the
 * layout belongs to the company and not to the browser.
 */
import { expect, openCompany, press, test } from './app';

test('an edited home is kept over a reload, for one company and not the other', async ({ app }) => {
  await openCompany(app);
  await press(app, 'Şimdilik geç');

  await press(app, 'Ana ekranı düzenle');
  await press(app, 'Bakiye kartı: açık');
  await press(app, /^Rapor ekle/);
  await app.getByText('Aylık satış').click();
  // Set up before the presses, so that a quick request can't be missed. Without this wait the
  // reload could overtake the saving.
  const kept = app.waitForResponse((response) => /"reportId"/.test(response.request().postData() ?? ''));
  await press(app, 'Ana ekrana ekle');
  await press(app, 'Tamam');
  await kept;

  const balance = app.getByText('Net Nakit');
  const report = app.getByRole('button', { name: 'Aylık satış raporunu aç' });
  await expect(report).toBeVisible();
  await app.reload();
  await expect(report).toBeVisible();
  await expect(balance).toHaveCount(0);

  await press(app, /^Şirket: Çınar Mobilya/);
  await press(app, /^Çınar Tasarım/);
  await expect(balance).toBeVisible();
  await expect(report).toHaveCount(0);
});
