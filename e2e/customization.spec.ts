/*
 * Changes how the company looks and which modules it has, and checks that the open app follows
 * without a reload. Each tab of the settings is saved by itself, and the menu and the home page
 * are looked at last.
 */
import { expect, openCompany, openTab, press, test, type } from './app';

test('a new logo, name, colour and set of modules show in the whole app at once', async ({ app }) => {
  await openCompany(app);
  await press(app, 'Şimdilik geç');
  await openTab(app, 'Menü');
  await expect(app.getByRole('button', { name: /^Web Servis/ })).toBeVisible();
  await press(app, /^Kişiselleştirme \(şirket\)/);

  // The wait and the press start together, as the chooser may open before a later wait would
  // begin.
  const [chooser] = await Promise.all([app.waitForEvent('filechooser'), press(app, /^Logo seç/)]);
  await chooser.setFiles('service/inventory/pictures/kanepe.jpg');
  await expect(app.getByRole('img', { name: 'Şirket logosu' })).toBeVisible();
  await type(app, 'Panelde görünen ad', 'Çınar');
  await app.getByRole('radio', { name: 'Renk #0E6E5C' }).click();
  await press(app, 'Görünümü kaydet');
  await expect(app.getByText(/Görünüm kaydedildi\./)).toBeVisible();
  // The browser gives colours in decimals: 0E, 6E and 5C of the chosen colour are 14, 110 and 92.
  const green = 'rgb(14, 110, 92)';
  await expect(app.getByRole('button', { name: 'Görünümü kaydet' })).toHaveCSS('background-color', green);

  await openTab(app, 'Modüller');
  await app.getByRole('switch', { name: 'Web Servis (API)' }).click();
  await press(app, 'Modülleri kaydet');
  await expect(app.getByText(/Modüller güncellendi\./)).toBeVisible();
  await openTab(app, 'Belge numaraları');
  // The whole tab must be in view, not just an edge of it.
  await expect(app.getByRole('tab', { name: 'Belge numaraları' })).toBeInViewport({ ratio: 1 });

  await press(app, 'Geri');
  // Waits for the menu to be drawn. On a page still empty, the count of zero below would pass
  // without proving anything.
  await expect(app.getByRole('button', { name: /^Kişiselleştirme \(şirket\)/ })).toBeVisible();
  await expect(app.getByRole('button', { name: /^Web Servis/ })).toHaveCount(0);
  await openTab(app, 'Ana Sayfa');
  await expect(app.getByRole('img', { name: 'Çınar logosu' })).toBeVisible();
});
