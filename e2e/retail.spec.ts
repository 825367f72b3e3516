/*
 * Sells scanned goods at the till while codes keep coming in during the payment. The scans are
 * typed on the keyboard, so they share it with the amounts that the cashier enters. The service is
 * asked for the barcodes and the stock beforehand, and for the stock again at the end. The daily
 * report is opened before and after, to see that the sale counts at once.
 */
import type { Page } from '@playwright/test';
import type { ProductRecord } from '@/data/api/inventory/products';
import type { Service } from '../service/service';
import { client } from '../service/testing';
import { expect, openCompany, openTab, press, test, type } from './app';

test.use({ viewport: { width: 360, height: 740 } });

const products = async (service: Service, name: string) => {
  const ask = await client(service);
  // The search may find several products and the first is taken, so the name has to be specific.
  const { data } = await ask<[ProductRecord & { stockOnHand: string }]>(
    'GET',
    `products?search=${encodeURIComponent(name)}`,
  );
  return data[0];
};

/** Scans one code after the other, faster than any answer comes. */
async function scan(app: Page, codes: (string | undefined)[]) {
  // The line break presses Enter, which closes a code.
  for (const code of codes) await app.keyboard.type(`${code}\n`);
}

test('three scanned products with a campaign are paid by card and cash, and count at once', async ({
  app,
  service,
}) => {
  const [shelf, hinge, chair] = [
    await products(service, 'Kitaplık 5 Raflı'),
    await products(service, 'Frenli Menteşe'),
    await products(service, 'Berjer Göreme'),
  ];
  const codeOf = ({ variants }: ProductRecord) => variants[0]?.barcodes[0]?.barcode;
  await openCompany(app);
  await openTab(app, 'Tara');
  await press(app, /^Okuyucu cihazlar/);
  await press(app, 'Depo el terminalleri');
  await app.goto('/retail/daily');
  // Seen before the sale, the report has to show 3 receipts afterwards and not this earlier state.
  await expect(app.getByLabel(/^Fiş: 2/)).toBeVisible();

  await app.goto('/retail');
  await press(app, 'Barkod tara');
  await expect(app.getByText(/Depo el terminalleri hazır/)).toBeVisible();
  // Seven now, one more when the payment opens and another while the amount is typed: nine in the
  // sale.
  const hinges = Array.from({ length: 7 }, () => codeOf(hinge));
  await scan(app, [codeOf(shelf), ...hinges, codeOf(chair)]);
  // What was scanned still comes in while the customer already pays.
  const dialog = app.getByRole('dialog');
  await dialog.getByRole('button', { name: /^Ödeme al/ }).click();
  await scan(app, [codeOf(hinge)]);
  // ₺10.780,00 less a tenth, eight at ₺68,20 and one at ₺16.390,00.
  await expect(app.getByText('Ödeme · ₺26.637,60')).toBeVisible();
  // One more is taken along, while the cashier types.
  await type(app, 'Kart', '16.705,80');
  await app.waitForTimeout(300);
  await scan(app, [codeOf(hinge)]);
  // One hinge more: 26.637,60 + 68,20 = 26.705,80.
  await expect(app.getByText('Ödeme · ₺26.705,80')).toBeVisible();
  // The scanned code must reach the basket without leaving a trace in the amount.
  await expect(app.getByRole('textbox', { name: 'Kart' })).toHaveValue('16.705,80');
  await type(app, 'Alınan nakit', '10.200');
  // The card leaves 10.000 to pay in cash, so 10.200 gives 200 back.
  await expect(app.getByLabel('Para üstü: ₺200,00')).toBeVisible();
  await press(app, 'Satışı tamamla');
  await expect(dialog.getByText(/kaydedildi · ₺26\.705,80 · para üstü ₺200,00/)).toBeVisible();

  // The next customer's goods go on at once.
  await expect(app.getByText(/Depo el terminalleri hazır/)).toBeVisible();
  await scan(app, [codeOf(hinge)]);
  await expect(dialog.getByRole('button', { name: 'Ödeme al · ₺68,20' })).toBeVisible();
  await app.keyboard.press('Escape');
  // Takes the next customer's hinge out again, so that basket is empty before the report opens.
  await press(app, 'Frenli Menteşe azalt');
  await press(app, 'Gün sonu raporu');
  await expect(app.getByLabel(/^Fiş: 3/)).toBeVisible();
  // The nine that were sold are gone. The tenth was scanned but never paid, so it must not count.
  expect(Number((await products(service, 'Frenli Menteşe')).stockOnHand)).toBe(Number(hinge.stockOnHand) - 9);
});
