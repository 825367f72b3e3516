/*
 * Checks that what is typed into a form is neither lost nor booked twice, whether the user goes
 * back, presses Enter, or loses the app or the answer in the middle of a save. The last two tests
 * hold up a request through a route that works once, so that the next try gets through. They then
 * count the records in the service itself, as the screen could hide a double one.
 */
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
  // The count of records shows that the list is back and the form is gone.
  await expect(app.getByText(/^6\d kayıt$/)).toBeVisible();
});

test('Enter leads to the next field, also beside the last one, and sends nothing', async ({ app }) => {
  const field = (name: string) => app.getByRole('textbox', { name, exact: true });
  await field('E-posta veya kullanıcı adı').fill('sahip@ornek.test');
  await app.keyboard.press('Enter');
  await expect(field('Şifre')).toBeFocused();
  await app.keyboard.type('kelvora-demo');
  await app.keyboard.press('Enter');
  // The button is still there to press, so Enter in the last field did not sign in.
  await press(app, 'Giriş Yap');
  await press(app, /^Çınar Mobilya/);

  await openTab(app, 'Menü');
  await press(app, /^Cari Listesi/);
  await press(app, '+ Yeni');
  await field('Ticari Unvan').fill('Köşe Kafe');
  for (const next of ['Yasal Unvan', 'Vergi No', 'Vergi Dairesi', 'Risk Limiti']) {
    await app.keyboard.press('Enter');
    await expect(field(next)).toBeFocused();
  }
});

test('a save in a sheet is finished by the next start when the app ends over it', async ({
  app,
  service,
}) => {
  await openCompany(app);
  await app.goto('/cards/departments');
  await press(app, /Yeni departman/);
  await type(app, 'Kod', 'SEV');
  await type(app, 'Departman adı', 'Sevkiyat');
  // The handler neither passes the request on nor ends it, so the save hangs and the service hears
  // nothing. The promise only tells that the request has left the app.
  const sent = new Promise<void>((resolve) => {
    // It never gets an answer.
    app.route('**/departments', () => resolve(), { times: 1 });
  });
  await press(app, 'Kaydet');
  await sent;

  // Loading the page ends the app in the middle of its save. The browser's storage stays, and the
  // next start finds the unfinished save there.
  await app.goto('/');
  await expect(app.getByText(/yarım kalan kaydınız gönderildi/)).toBeVisible();
  expect(service.records().filter((record) => 'code' in record && record.code === 'SEV')).toHaveLength(1);
});

test('an entry that is made again while its first save hangs is booked once', async ({ app, service }) => {
  await openCompany(app);
  await app.goto('/personnel');
  await press(app, /^Cemal Taş/);
  const sheet = app.getByRole('dialog', { name: 'Avans / prim / kesinti' });
  const enter = async () => {
    await press(app, 'Ekle');
    await type(app, 'Tutar', '6.543,21');
    await press(app, 'Kaydet');
  };
  // Does nothing until the promise below puts its own `resolve` here, which happens at once,
  // before the route is set.
  let loseAnswer = () => {};
  const hanging = new Promise<void>((resolve) => {
    loseAnswer = resolve;
  });
  await app.route(
    '**/transactions',
    async (route) => {
      // The service books the entry here, before the answer is held back. So the first save
      // counts, though the app is later told that it failed.
      await route.fetch();
      await hanging;
      await route.abort();
    },
    { times: 1 },
  );

  await enter();
  await sheet.getByRole('button', { name: 'Kapat' }).first().click();
  await press(app, 'Çık');
  // The same entry is made once more while the first save still has no answer, and must be known
  // as the same one.
  await enter();
  loseAnswer();
  await expect(sheet.getByText(/^Hata: Yanıt alınamadı/)).toBeVisible();
  await press(app, 'Kaydet');
  await expect(sheet).toBeHidden();
  // The service keeps the amount as text with a decimal point: 6.543,21 as typed becomes 6543.21.
  const isEntry = (record: object) => 'amount' in record && record.amount === '6543.21';
  expect(service.records().filter(isEntry)).toHaveLength(1);
});
