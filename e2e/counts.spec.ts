/*
 * Has two phones fill in the same stock count, one online and one cut off, and checks that neither
 * loses the other's lines. Each phone counts different products, so all three figures must come
 * together before the approval. A second count of the same warehouse then shows what the approval
 * did to the stock.
 */
import type { Page } from '@playwright/test';
import { expect, openCompany, press, test, type } from './app';

const sofa = 'URN000004 sayılan';
const chair = 'URN000005 sayılan';
const shelf = 'URN000007 sayılan';

const field = (phone: Page, name: string) => phone.getByRole('textbox', { name });
const isSaved = (phone: Page) => expect(phone.getByText('Tümü kaydedildi')).toBeVisible();

async function startCount(phone: Page) {
  await press(phone, 'Yeni sayım');
  await press(phone, /^Depo/);
  await phone.getByText('MAGAZA — Selçuklu Mağaza Deposu').click();
  await press(phone, 'Taslak oluştur');
}

test('two phones count a warehouse, one of them offline and restarted in between, and the stock is right', async ({
  app,
  colleague: other,
}) => {
  await openCompany(app, 'depo@ornek.test');
  await app.goto('/inventory/counts');
  await startCount(app);
  await expect(field(app, sofa)).toBeVisible();
  // The draft must have an address of its own by now, as the other phone opens the count by it.
  await expect(app).not.toHaveURL(/new$/);
  const page = app.url();

  await openCompany(other);
  await other.goto(page);
  await expect(field(other, chair)).toBeVisible();
  await other.context().setOffline(true);
  await type(other, chair, '2');
  await field(other, chair).press('Enter');
  // Enter leads from product 5 to product 6, which is left empty, and so isn't among the 2 unsaved
  // lines.
  await expect(field(other, 'URN000006 sayılan')).toBeFocused();
  await type(other, shelf, '7');
  await expect(other.getByText('Kaydedilmedi · 2 satır')).toBeVisible();

  await press(app, 'Barkodla bul');
  // Each search for the code adds one piece, so three of them count 3.
  for (const count of [1, 2, 3]) {
    await type(app, 'Barkodu veya ürün kodunu elle girin', 'URN000004');
    await press(app, 'Kodu ara');
    await expect(app.getByText(`Üçlü Kanepe Bergama: ${count}`)).toBeVisible();
  }
  await app.getByRole('button', { name: 'Kapat' }).first().click();
  await isSaved(app);

  // The app starts anew before anything could be sent.
  await other.route('**/stock-counts/*/lines', (route) => route.abort());
  await other.context().setOffline(false);
  await other.reload();
  // With the sending blocked, the 7 can come only from what the phone itself kept over the
  // restart.
  await expect(field(other, shelf)).toHaveValue('7');
  await other.unroute('**/stock-counts/*/lines');
  // The approval below has to wait for this, or it would miss the lines of the second phone.
  await isSaved(other);
  await expect(field(other, sofa)).toHaveValue('3');

  await press(app, 'Onayla');
  // Of the three products counted, two are over and one is under: 2 + 1 + 0 = 3. The other 7 were
  // left empty and are told apart from a count of zero.
  await expect(app.getByText(/^Fazla 2, eksik 1, eşit 0, sayılmamış 7\./)).toBeVisible();
  await app.getByRole('dialog').getByRole('button', { name: 'Onayla' }).click();
  await expect(app.getByText(/SAY\d+ onaylandı\.$/)).toBeVisible();

  await startCount(app);
  // The new draft takes its stock from the system, which must now equal what the phones counted.
  for (const [code, stock] of Object.entries({ URN000004: 3, URN000005: 2, URN000007: 7 })) {
    await expect(app.getByTestId(`count-line-${code}`).getByText(`Sistem ${stock} Adet`)).toBeVisible();
  }
});
