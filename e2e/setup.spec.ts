/*
 * Walks a new company through the whole setup guide and, separately, downloads a backup. In the
 * guide each step is saved before the next one is touched, since the closing message depends on
 * all of them. Files enter through a chooser and leave through a new tab, and both events are
 * listened for before the press that causes them.
 */
import type { Download } from '@playwright/test';
import { expect, openCompany, press, signIn, test, type } from './app';

test('the guide leads a new company to the end', async ({ app }) => {
  await signIn(app);
  // Sign-in has to be finished before the address changes, or the page would be left while it is
  // still under way.
  await app.getByText('Çınar Tasarım A.Ş.').first().waitFor();
  await app.goto('/onboarding');
  await type(app, 'Şirket adı', 'Kaya Ahşap Ürünleri');
  await press(app, 'Devam');
  await press(app, 'Devam');
  await press(app, 'Kurulumu tamamla');

  await press(app, /^Kurulum sihirbazı/);
  await type(app, 'Vergi / TC kimlik no', '1234567890');
  await press(app, 'Kaydet');
  const chooser = app.waitForEvent('filechooser');
  await press(app, 'Yatay logo seç');
  // The picture is declared at the end of the file. That works because the test body runs after
  // the whole module has loaded.
  await (await chooser).setFiles({ name: 'logo.png', mimeType: 'image/png', buffer: logo });
  await expect(app.getByRole('button', { name: 'Yatay logo kaldır' })).toBeVisible();
  await press(app, 'Logoları kaydet');
  await type(app, 'Slogan', 'Ahşabın ustası');
  await press(app, 'Kaydet');
  await press(app, 'Büyük');
  await press(app, 'Yazı ayarlarını kaydet');
  await press(app, 'Tüm modüller açık kalsın');
  await press(app, 'Kasa veya banka hesabı');
  await press(app, 'Hesabı oluştur');
  await type(app, 'Cari adı / unvanı', 'Ada Mimarlık');
  await press(app, 'Cariyi oluştur');
  await press(app, 'Ürün ekle');
  await type(app, 'Ad', 'Meşe masa');
  // The button's name carries the current choice, here none yet; the next press picks the unit
  // from the list.
  await press(app, 'Ana birim: Seçin');
  await press(app, 'Adet (ADET)');
  await press(app, 'Kaydet');
  // The product's own page shows that it was saved; going back earlier could leave the form before
  // that.
  await app.getByRole('heading', { name: 'Meşe masa' }).waitFor();
  await press(app, 'Geri');
  await expect(app.getByText('Kurulum tamamlandı')).toBeVisible();
});

test('a finished backup downloads', async ({ app }) => {
  await openCompany(app);
  await app.goto('/settings/backup');
  const download = new Promise<Download>((resolve) => {
    // The download belongs to the tab that the press opens, not to the app's page. Its listener is
    // attached as soon as the tab is reported.
    app.context().once('page', (tab) => tab.once('download', resolve));
  });
  await app
    .getByRole('button', { name: /indir \(\.xlsx\)$/ })
    .first()
    .click();
  // Waits until the download has begun, which settles the promise made before the click.
  expect((await download).suggestedFilename()).toMatch(/^yedek-.*\.xlsx$/);
});

/** A picture of a single pixel. */
const logo = Buffer.from(
  'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNkYPhfDwAChwGA60e6kgAAAABJRU5ErkJggg==',
  'base64',
);
