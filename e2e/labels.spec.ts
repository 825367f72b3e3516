/*
 * Prints price labels and reads them back from a picture, as a scanner would from paper. The first
 * flow goes through the app, from the printer settings over the price check to the print frame.
 * The second gives the label's HTML straight to an empty page and measures whether a long price
 * fits.
 */
import { readFileSync } from 'node:fs';
import { prepareZXingModule, readBarcodes } from 'zxing-wasm/reader';
import { DEFAULT_THERMAL_LABEL_SETTINGS, priceLabelsHtml } from '@/domain';
import { expect, openCompany, openTab, press, test, type } from './app';

const products = ['8691425300305', '8691425300206'];

/**
 * Handed over from the installed package, so the reader need not fetch its binary over the
 * network.
 */
const wasm = readFileSync(require.resolve('zxing-wasm/reader/zxing_reader.wasm'));
prepareZXingModule({ overrides: { wasmBinary: wasm.buffer } });

test('a hundred labels are printed with barcodes that a reader reads back', async ({ app, context }) => {
  await openCompany(app);
  await openTab(app, 'Tara');
  await press(app, /^Termal yazıcı/);
  // Fifty copies of two products make the hundred labels.
  await type(app, 'Kopya sayısı', '50');
  await press(app, 'Kaydet');
  await expect(app.getByText('Termal etiket ayarları kaydedildi.')).toBeVisible();
  await app.goBack();

  await press(app, /^Fiyat Sor/);
  for (const product of products) {
    await type(app, 'Barkod veya ürün kodu', product);
    await press(app, 'Fiyatı göster');
    // Waits for the answer to this code before the next is typed, and before the printing starts.
    await expect(app.getByTestId('price-check-result').getByText(product)).toBeVisible();
  }
  await press(app, 'Tümünü yazdır');

  const paper = await context.newPage();
  // The print frame's document moves to a page of its own, which can be resized and photographed
  // as a whole.
  await paper.setContent((await app.locator('iframe').getAttribute('srcdoc')) ?? '');
  // Side by side they fit into one picture.
  await paper.setViewportSize({ width: 2000, height: 1000 });
  await paper.addStyleTag({ content: 'body { display: flex; flex-wrap: wrap }' });
  const barcodes = await readBarcodes(await paper.screenshot({ fullPage: true }), {
    maxNumberOfSymbols: 255,
  });
  const printed = products.flatMap((product) => Array(50).fill(product));
  // The reader's order need not be that of the labels, so both sides are sorted. One unread or
  // doubled label is enough to fail.
  expect(barcodes.map(({ text }) => text).sort()).toEqual(printed.sort());
});

test('a long price keeps its digits on a small label', async ({ page }) => {
  const product = { name: 'Yemek masası', price: '152250', unitCode: 'TAKIM' };
  const small = { ...DEFAULT_THERMAL_LABEL_SETTINGS, labelWidthMm: 40, labelHeightMm: 30 };
  await page.setContent(priceLabelsHtml([product], small));
  const price = page.getByText('₺152.250,00');
  // Text that is too wide makes scrollWidth exceed clientWidth, so zero means that nothing is cut
  // off.
  expect(await price.evaluate((line) => line.scrollWidth - line.clientWidth)).toBe(0);
});
