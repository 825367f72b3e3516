import { expect, openCompany, openTab, press, test, type } from './app';

test('the browser’s back button asks before a changed form is lost', async ({ app }) => {
  await openCompany(app);
  await openTab(app, 'Menü');
  await press(app, /^Cari Listesi/);
  await press(app, '+ Yeni');
  await type(app, 'Ticari Unvan', 'Köşe Kafe');

  await app.goBack();
  await press(app, 'Düzenlemeye devam et');
  await expect(app.getByRole('textbox', { name: 'Ticari Unvan' })).toHaveValue('Köşe Kafe');

  await app.goBack();
  await press(app, 'Çık');
  await expect(app.getByText('60 kayıt')).toBeVisible();
});
