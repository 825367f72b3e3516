/*
 * Tests the customer accounts from four sides: a balance and a payment, two people editing one
 * card, a payment plan paid off, and an import with a bad row. Three of them come to the list
 * through `openAccounts`, and the plan has a menu entry of its own. Each has a fresh service, so
 * none sees the records of another.
 */
import type { Page } from '@playwright/test';
import { expect, openCompany, openTab, press, test, type } from './app';

async function openAccounts(app: Page) {
  await openCompany(app);
  await openTab(app, 'Menü');
  await press(app, 'Cari Listesi');
}

test('a new customer pays a part, and the card shows what is left', async ({ app }) => {
  await openAccounts(app);
  await press(app, '+ Yeni');
  await type(app, 'Ticari Unvan', 'Köşe Kafe');
  await press(app, 'Kaydet');

  await openTab(app, 'Cari Hareketler');
  await press(app, 'Açılış Bakiyesi Belirle');
  await type(app, 'Tutar', '1.250,50');
  await press(app, 'Kaydet');
  await expect(app.getByLabel(/^Bakiye: ₺1.250,50/)).toBeVisible();

  await press(app, 'Tahsilat al');
  await press(app, /^Paranın girdiği hesap/);
  await press(app, /^Merkez Kasa/);
  await type(app, 'Tutar', '250,50');
  await press(app, 'Tahsilat kaydet');
  await expect(app.getByText('Tahsilat kaydedildi · ₺250,50')).toBeVisible();
  // ₺1.250,50 at the opening less ₺250,50 received leaves ₺1.000,00.
  await expect(app.getByLabel(/^Bakiye: ₺1.000,00/)).toBeVisible();
});

test("a change is applied to a colleague's newer version", async ({ app, colleague }) => {
  const edit = async (page: Page) => {
    await openAccounts(page);
    await press(page, /^Ada Mimarlık/);
    await press(page, 'Düzenle');
  };
  // This form must be open before the colleague saves, so that it holds the older version.
  await edit(app);
  await type(app, 'Telefon', '0555 000 00 00');

  await edit(colleague);
  await type(colleague, 'Ticari Unvan', 'Ada Mimarlık ve Tasarım');
  await press(colleague, 'Kaydet');
  // Waits until the colleague's save is through. Otherwise the save below could come first and
  // meet no conflict.
  await expect(colleague.getByRole('heading', { name: 'Ada Mimarlık ve Tasarım' })).toBeVisible();

  await press(app, 'Kaydet');
  await press(app, 'Değişikliklerimi güncel sürüme uygula');
  // Applying the changes to the newer version only fills the form, so it takes a second save to
  // store them.
  await press(app, 'Kaydet');
  await expect(app.getByRole('heading', { name: 'Ada Mimarlık ve Tasarım' })).toBeVisible();
  // The colleague's name and this phone's number both survive, as each changed a different field.
  await expect(app.getByLabel('Telefon: 0555 000 00 00')).toBeVisible();
});

test('a payment over the last instalments pays the plan off', async ({ app }) => {
  await openCompany(app);
  await openTab(app, 'İşlemler');
  await press(app, /^Ödeme \/ Tahsilat Planı/);
  await press(app, /Güneş Koleji/);
  await press(app, 'Tahsilat al');
  // The sum has to cover all that is left of the plan, over more than one instalment.
  await type(app, 'Tutar', '60000');
  await press(app, 'Kaydet');
  await expect(app.getByText('Tamamlandı')).toBeVisible();
  await expect(app.getByLabel('Kalan: ₺0,00')).toBeVisible();
});

test('an import takes the good rows and reports the bad one', async ({ app }) => {
  await openAccounts(app);
  await press(app, 'İçe Aktar');
  const choosing = app.waitForEvent('filechooser');
  await press(app, 'Dosya Seç…');
  // The first row has no tax number and is taken, while the second has one of three digits and is
  // refused. The quotes around 12.500,50 belong to the file's format and not to the amount.
  const rows = ['Firma;Vergi No;Açılış Borç', 'Kayın Ağacı Mobilya;;"12.500,50"', 'Bozuk Satır;123;'];
  const file = { name: 'cariler.csv', mimeType: 'text/csv', buffer: Buffer.from(rows.join('\n')) };
  await (await choosing).setFiles(file);
  await press(app, 'İçe Aktarmayı Başlat');
  await expect(app.getByLabel('Oluşturulan: 1')).toBeVisible();
  await expect(app.getByLabel('Hatalı: 1')).toBeVisible();

  await press(app, 'Listeye Dön');
  await type(app, 'Cari ara', 'Kayın');
  await expect(app.getByText('₺12.500,50')).toBeVisible();
});
