/*
 * Books a receipt, a transfer and a write-off of one product and compares its stock before and
 * after. Each time the first answer is lost, the app says that the booking may have been made, and
 * the same form is sent again. The final sum from the service is what shows that no repeat was
 * booked twice.
 */
import type { Page } from '@playwright/test';
import type { ProductSummary } from '@/data/api/inventory/products';
import { client } from '../service/testing';
import { expect, loseAnswer, openCompany, press, test, type } from './app';

async function choose(app: Page, field: string, option: RegExp) {
  // The button's name starts with the field's and goes on with the current choice, so only the
  // start is matched. The sheet it opens has the field's name.
  await press(app, new RegExp(`^${field}`));
  await app.getByRole('dialog', { name: field }).getByRole('button', { name: option }).click();
}

async function addProduct(app: Page, button: string, name: string) {
  await press(app, button);
  await type(app, 'Ürün ara', name);
  await press(app, new RegExp(name));
  // Until it has gone, the sheet takes the focus back from the form.
  await expect(app.getByRole('dialog')).toHaveCount(0);
}

test('goods are received, moved and written off, each once after a lost answer', async ({ app, service }) => {
  const ask = await client(service);
  const stock = async () => {
    // The name holds no special letters, but encoding keeps the query valid for one that does.
    const { data } = await ask<ProductSummary[]>('GET', `products?search=${encodeURIComponent('Vernik')}`);
    return Number(data[0]?.stockOnHand);
  };
  // Read before the first booking, so the test does not depend on what earlier ones left in stock.
  const before = await stock();
  await openCompany(app);

  await app.goto('/inventory/movements/new');
  await choose(app, 'Depo', /Merkez Depo/);
  await addProduct(app, 'Satır ekle', 'Parlak Vernik');
  await type(app, 'Miktar', '20');
  await type(app, 'Birim maliyet', '315,50');
  await loseAnswer(app, 'stock-movements');
  await press(app, 'Hareketi kaydet');
  await press(app, 'Kaydet');
  await expect(app.getByText(/işlem yapılmış olabilir/)).toBeVisible();
  // Sent from the untouched form, so that the service can recognise the receipt it has already
  // booked.
  await press(app, 'Hareketi kaydet');
  await expect(app.getByText(/^Giriş · 20(\slt)? × ₺315,50$/)).toBeVisible();
  // 20 × 315,50 = 6.310,00.
  await expect(app.getByText('₺6.310,00')).toBeVisible();

  await app.goto('/inventory/transfers/new');
  await choose(app, 'Kaynak depo', /Merkez Depo/);
  await choose(app, 'Hedef depo', /Mağaza/);
  await addProduct(app, 'Satır ekle', 'Parlak Vernik');
  await loseAnswer(app, 'stock-transfers');
  await press(app, 'Transferi kaydet');
  await press(app, 'Kaydet');
  await expect(app.getByText(/işlem yapılmış olabilir/)).toBeVisible();
  await press(app, 'Transferi kaydet');
  // The transfer's own page names the movement into the target, so both halves were booked.
  await expect(app.getByText('Hedef giriş hareketi')).toBeVisible();

  await app.goto('/inventory/vouchers/new?kind=WASTE');
  await addProduct(app, 'Ürün ekle', 'Parlak Vernik');
  await type(app, 'Miktar', '3');
  await loseAnswer(app, 'stock-vouchers');
  await press(app, 'Fişi kaydet');
  await expect(app.getByText(/işlem yapılmış olabilir/)).toBeVisible();
  await press(app, 'Fişi kaydet');
  await expect(app.getByText('Çıkış · 3')).toBeVisible();
  // The transfer moves goods between two depots and adds nothing to the total. A receipt booked
  // twice would give 20 more, a write-off booked twice 3 less.
  expect(await stock()).toBe(before + 20 - 3);
});
