/*
 * Drives product lookup by camera, photo, keyboard and hardware scanner, each ending at a product,
 * a voucher line or a price. The barcode of one chair is drawn as a one-frame film before the
 * browser starts, and the browser shows it as its camera. The outer setup opens the scan tab for
 * each test; the inner one then also chooses the scanner, so its tests start from the same tab.
 */
import { mkdtempSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { barcodeSvg, ean13Modules } from '@/domain';
import { expect, openCompany, openTab, press, test, type } from './app';

const chair = '8691425300305';
const productPage = /\/inventory\/products\/.+/;

/** A film of a barcode, for the browser to take as its camera's picture. */
function filmOf(barcode: string): string {
  const modules = ean13Modules(barcode);
  const [width, height, scale] = [640, 480, 4];
  // Centres the bars: 95 modules of 4 pixels take 380 of the 640, which leaves 130 on either side.
  const left = (width - scale * modules.length) / 2;
  // Left and right of the bars the index falls outside the modules and gives undefined, which
  // counts as light. That makes the quiet margins a reader needs; 20 is dark and 235 is light.
  const row = Array.from({ length: width }, (_, x) => (modules[Math.floor((x - left) / scale)] ? 20 : 235));
  const picture = Buffer.from(Array.from({ length: height }, () => row).flat());
  // The two colour planes have a quarter of the pixels each, together half a byte per pixel:
  // 153,600 bytes for 307,200 pixels. The value 128 is neutral, so the picture stays grey.
  const colours = Buffer.alloc((width * height) / 2, 128);
  const file = join(mkdtempSync(join(tmpdir(), 'camera-')), 'barcode.y4m');
  // The sizes here must match the bytes that follow, as the format has no other mark for where a
  // frame ends.
  const header = `YUV4MPEG2 W${width} H${height} F10:1 C420jpeg\nFRAME\n`;
  writeFileSync(file, Buffer.concat([Buffer.from(header), picture, colours]));
  return file;
}

test.use({
  launchOptions: async ({ launchOptions }, use) => {
    const film = `--use-file-for-fake-video-capture=${filmOf(chair)}`;
    // The browser takes the film as a start argument, so the file has to exist before launch. This
    // list replaces any arguments inherited from the options.
    await use({ ...launchOptions, args: ['--use-fake-device-for-media-stream', film] });
  },
});

test.beforeEach(async ({ app }) => {
  await openCompany(app);
  await openTab(app, 'Tara');
});

test('the camera reads a barcode', async ({ app, context }) => {
  await context.grantPermissions(['camera']);
  await press(app, 'Barkod tara');
  await expect(app).toHaveURL(productPage);
});

test('without the camera, a photo of the barcode does', async ({ app, context }) => {
  // The barcode is drawn in a second tab of the same context, and its screenshot serves as the
  // photo.
  const photo = await context.newPage();
  await photo.setContent(barcodeSvg(chair));
  const buffer = await photo.screenshot();

  await app.bringToFront();
  await press(app, 'Barkod tara');
  // The wait starts before the press, or the chooser could open unnoticed.
  const choosing = app.waitForEvent('filechooser');
  await press(app, 'Galeriden görsel seç');
  await (await choosing).setFiles({ name: 'barkod.png', mimeType: 'image/png', buffer });
  await expect(app).toHaveURL(productPage);
});

test('codes that are typed in a row all count, also while one is looked up', async ({ app }) => {
  await app.goto('/inventory/vouchers/new');
  await press(app, 'Barkodla ekle');
  await app.getByLabel('Barkodu veya ürün kodunu elle girin').focus();
  // Thirty codes arrive without a pause, ten of each kind, and each line break submits one. A code
  // dropped during a lookup would make one of the counts below too low.
  await app.keyboard.type('URN000004\nURN000005\nYOK-1\n'.repeat(10));
  // Nine repeats and a last one without a comma make ten, so each unknown code is reported, not
  // just the first.
  await expect(app.getByText(/^Hata: Eklenmeyenler: (YOK-1, ){9}YOK-1$/)).toBeVisible();
  await app.getByRole('button', { name: 'Kapat' }).first().click();
  await expect(app.getByRole('textbox', { name: 'Miktar' })).toHaveValue('10');
  await expect(app.getByRole('button', { name: /Üçlü Kanepe Bergama.* 10$/ })).toBeVisible();
});

test.describe('a hardware scanner', () => {
  test.beforeEach(async ({ app }) => {
    await press(app, /^Okuyucu cihazlar/);
    await press(app, 'Depo el terminalleri');
    // Returns to the scan tab, where the tests below begin.
    await app.goBack();
  });

  test('types the barcode in one burst, and never answers what the user is asked', async ({ app }) => {
    await press(app, 'Barkod tara');
    await expect(app.getByText(/Depo el terminalleri hazır/)).toBeVisible();
    await app.keyboard.type('KB-MESE\n');
    // This code fits several products, so the app asks which one is meant. The scan field inside
    // the question must hold the focus, or the next burst and its Enter could press one of the
    // answers.
    const question = app.getByRole('dialog', { name: 'Eşleşen ürünler' });
    await expect(question.getByLabel('Barkod okuma alanı')).toBeFocused();
    await app.keyboard.type(`${chair}\n`);
    await question.getByRole('button', { name: 'Kapat' }).first().click();
    // The barcode that was typed over the open question is not lost: it leads to its product once
    // the question is closed.
    await expect(app).toHaveURL(productPage);
    await expect(app.getByText('Meşe Sandalye').first()).toBeVisible();
  });

  test('asks for price after price', async ({ app }) => {
    await press(app, /^Fiyat Sor/);
    await type(app, 'Barkod veya ürün kodu', 'URN000001');
    await app.keyboard.press('Enter');
    await expect(app.getByTestId('price-check-gross')).toContainText('₺31.350,00');
    // Typed without touching the field again, so the focus must have stayed where a second scan is
    // read.
    await app.keyboard.type(`${chair}\n`);
    await expect(app.getByTestId('price-check-gross')).toContainText('₺4.675,00');
  });
});
