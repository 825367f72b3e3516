/*
 * Checks how goods are received, moved, reserved and written off, mostly by driving the real
 * screens through the labels that a user sees. Each test starts with startSignedIn, which has to
 * come before the helpers that read products. Stock is compared with what was read at the start of
 * the test, so no starting quantity is written down. The merging of lines and the stock text are
 * tested without a screen, on the functions and the component themselves.
 */
import { act, render } from '@testing-library/react-native';
import { router } from 'expo-router';
import { renderRouter, screen } from 'expo-router/testing-library';
import type { ProductPick } from '@/business/use-barcode-lookup';
import { createQueries, inventory, type ProductRecord } from '@/data';
import { pauseResponses, startSignedIn } from '@/data/testing';
import { BAD_DATE, qty, todayIso } from '@/ui';
import { press, type } from '@/ui/testing';
import { addPick, type DraftLine, lineProblems } from './draft-line';
import { InStock } from './in-stock';
import { stockVouchers } from './stock-api';

const open = (path: string) => renderRouter('./src/app', { initialUrl: `/inventory/${path}` });

/**
 * Takes the first match, so the search text has to put the wanted product on top. The second read
 * gets the full record by its id.
 */
async function readProduct(search: string): Promise<ProductRecord> {
  const [found] = (await inventory.products.list({ search }).fetchPage(1)).items;
  return inventory.products.get(found?.id ?? '').fetch();
}

const stockOf = async (search: string) => Number((await readProduct(search)).stockOnHand);

/**
 * Opens a picker by the label of its field, then presses one of its options.
 */
async function choose(field: RegExp, option: RegExp | string) {
  await press(field);
  await press(option);
}

test('what is scanned again counts up, apart from variants, boxes, lots and serial numbers', async () => {
  await startSignedIn();
  const { variants, ...card } = await readProduct('Frenli Menteşe');
  // Each variant gets a twin that differs in id and SKU alone, so a separate line for it can come
  // only from the variant. More than one variant is also what makes lineFromPick fill in the SKU.
  const product = {
    ...card,
    variants: variants.flatMap((one) => [one, { ...one, id: 'siyah', sku: 'FM-S' }]),
  };
  const { id: variantId = '', barcodes } = product.variants[0] ?? {};
  // The box is the first barcode with a unit of its own. If there were none, the expected `true`
  // for the box line below would fail.
  const boxId = barcodes?.find(({ unitId }) => unitId)?.unitId;
  const scan = (lines: readonly DraftLine[], scanned: Partial<ProductPick>) =>
    addPick({ product, variantId, ...scanned })(lines);
  const scans = [
    {},
    {},
    {},
    { unitId: boxId },
    { lotCode: 'A' },
    { serialNumber: 'S1' },
    { serialNumber: 'S1' },
    { variantId: 'siyah' },
  ];
  // Eight scans leave six lines: the three plain ones add up to 3.000, the box and the lot get a
  // line each, the two scans of S1 stay apart, and the other variant comes last.
  const lines = scans.reduce(scan, []);
  expect(lines.map(({ quantity, unitId }) => [quantity, unitId === boxId])).toEqual([
    ['3.000', false],
    ['1', true],
    ['1', false],
    ['1', false],
    ['1', false],
    ['1', false],
  ]);
  expect(lines.at(-1)).toMatchObject({ sku: 'FM-S' });
  // The other way round counts too: a plain scan must not be added to a line that already has a
  // serial number.
  expect([{ serialNumber: 'S1' }, {}].reduce(scan, [])).toHaveLength(2);
  const [line] = lines;
  if (!line) throw new Error('Nothing was added.');
  // A quantity that isn't a number counts as nothing, so the scan gives 1 instead of carrying NaN
  // on.
  expect(scan([{ ...line, quantity: 'NaN' }], {})).toMatchObject([{ quantity: '1' }]);
  // The first line has no fault. The third lacks both unit and quantity but reports just the unit,
  // and 30 February has the right form without being a day. Keys count from 0, messages from 1.
  const faults = [{}, { quantity: '0' }, { unitId: '', quantity: '' }, { expiryDate: '2027-02-30' }];
  expect(lineProblems(faults.map((fault) => ({ ...line, ...fault })))).toEqual({
    'lines.1.quantity': '2. satırın miktarı sıfırdan büyük olmalı.',
    'lines.2.quantity': '3. satırda ürün veya birim eksik.',
    'lines.3.expiryDate': BAD_DATE,
  });
});

test('goods received are booked once after a lost answer, and taken back once', async () => {
  const { service } = await startSignedIn();
  const product = await readProduct('Frenli Menteşe');
  // Kept to tell one booking from two: a repeat that was booked again would end at 25 more instead
  // of 12.5.
  const before = Number(product.stockOnHand);
  // Reports count the goods as well: nothing that was read may stay outdated.
  await createQueries('finance:reports:').get('business-reports/stock-balances').fetch();
  // The product comes from the address, so the warehouse is what the first save lacks.
  open(`movements/new?productId=${product.id}`);
  await press('Hareketi kaydet');
  await press('Kaydet');
  await screen.findByText('Depo seçin.');
  await choose(/^Depo/, /Merkez Depo/);
  type('Miktar', '12,5');
  type('Birim maliyet', '40');

  // The service books the movement and its answer is lost, so the app can't know whether it went
  // through.
  service.fail({ outcome: 'drop-response', on: /^POST stock-movements/ });
  await press('Hareketi kaydet');
  await press('Kaydet');
  await screen.findByText(/işlem yapılmış olabilir/);
  // What was sent can't be changed meanwhile.
  type('Miktar', '99');
  // Long after the client has forgotten other writes.
  jest.spyOn(Date, 'now').mockReturnValue(Date.now() + 3_600_000);
  // Repeats the entry as first sent, with 12,5 and not the 99 typed since.
  await press('Hareketi kaydet');
  await screen.findByText(/Hareket kaydedildi/);
  jest.restoreAllMocks();
  await screen.findByText(/^Giriş · 12,5 .* × ₺40,00$/);
  expect(await stockOf('Frenli Menteşe')).toBe(before + 12.5);

  await press('Ters kayıt');
  // Blanks around the reason don't count towards its length: four letters are too few.
  type('Gerekçe', '  dört ');
  expect(screen.getByRole('button', { name: 'Ters çevir' })).toBeDisabled();
  type('Gerekçe', 'Yanlış ürün');
  await press('Ters çevir');
  await screen.findByRole('button', { name: 'Orijinal hareket' });
  // A reversal can't itself be reversed, and the original tells that it can't be reversed a second
  // time.
  expect(screen.queryByRole('button', { name: 'Ters kayıt' })).toBeNull();
  await press('Orijinal hareket');
  await screen.findByText(/İkinci ters kayıt oluşturulamaz\./);
  expect(await stockOf('Frenli Menteşe')).toBe(before);
});

test('goods go to another warehouse, and what the service refuses can be put right', async () => {
  await startSignedIn();
  open('transfers');
  await press('Yeni transfer');
  await choose(/^Kaynak depo/, /Merkez Depo/);
  // The same warehouse on purpose, to see the message before the target is changed.
  await choose(/^Hedef depo/, /Merkez Depo/);
  await press('Satır ekle');
  await press(/Motorlu Masa Ayağı/);
  await press('Transferi kaydet');
  await press('Kaydet');
  await screen.findByText('Kaynak ve hedef depo aynı olamaz.');
  await choose(/^Hedef depo/, /Mağaza/);
  await press('Transferi kaydet');
  await press('Kaydet');
  await screen.findByText(/seri numarası girildi/);
  // A note for a line belongs to receipts, so it must be missing from a transfer.
  expect(screen.queryByLabelText('Satır notu')).toBeNull();
  // The line break at the end must not count as a second serial number, as the line is for one
  // piece.
  type('Seri numaraları (virgülle)', 'MMA-26-0118\n');
  await press('Transferi kaydet');
  await press('Kaydet');
  await press('Hedef giriş hareketi');
  await screen.findByText('Transfer Giriş');
  await screen.findByText(/ · Selçuklu Mağaza Deposu$/);
  // Going back is called on the router directly, so it needs its own act() for the screen to
  // settle.
  act(() => router.back());
  await press('Transferi geri al');
  type('Gerekçe', 'Yanlış depo');
  await press('Geri al');
  await screen.findByText('İptal');
  expect(screen.queryByRole('button', { name: 'Transferi geri al' })).toBeNull();
});

test('goods are kept for somebody until they are released', async () => {
  await startSignedIn();
  open('reservations');
  await press('Rezervasyon oluştur');
  type('Ürün ara', 'Toplantı');
  await press(/Toplantı Masası/);
  // The product has been picked, so the message is about the warehouse.
  await press('Kaydet');
  await screen.findByText('Ürün ve depo seçin.');
  await choose(/^Depo/, /Merkez Depo/);
  type('Miktar', '1,5');
  // A time that doesn't exist, and no day for it: both fields have to report at once.
  type('Saat', '25:00');
  await press('Kaydet');
  await screen.findByText('Bitiş gününü de yazın.');
  await screen.findByText('Saati 18:00 gibi yazın.');
  // Today isn't over until 23:59, so midnight puts the fault on the time; the day in 2020 further
  // down puts it on the day.
  type('Bitiş günü', todayIso());
  type('Saat', '0:00');
  await press('Kaydet');
  await screen.findByText('Bu saat geçti.');
  type('Bitiş günü', '05.01.2020');
  await press('Kaydet');
  await screen.findByText('Bu tarih geçti.');
  type('Bitiş günü', '05.01.2035');
  type('Saat', '9:00');
  await press('Kaydet');
  await press(/^Toplantı Masası.* çöz$/);
  await press('Çöz');
  await screen.findByText(/Rezervasyon çözüldü\./);
  const { items } = await inventory.reservations.list({ status: 'RELEASED' }).fetchPage(1);
  // 9:00 in Türkiye is 06:00 in UTC, and the typed 1,5 arrives as 1.5.
  expect(items).toContainEqual(
    expect.objectContaining({ quantity: '1.5', expiresAt: '2035-01-05T06:00:00.000Z' }),
  );

  // Warehouse, quantity and last day aren't entered again: the new sheet has to bring them along
  // from the one just saved.
  await press('Rezervasyon oluştur');
  type('Ürün ara', 'Taburesi');
  await press(/Bar Taburesi/);
  await press(/BTI-65-SIYAH/);
  // Without a time it holds to the end of the day.
  type('Saat', '');
  await press('Kaydet');
  await screen.findByRole('button', { name: /^Bar Taburesi.* çöz$/ });
  // The second variant is the one picked by its SKU above; the request must name it and not the
  // product's first.
  const productVariantId = (await readProduct('Bar Taburesi')).variants[1]?.id;
  const kept = await inventory.reservations.list({ status: 'ACTIVE' }).fetchPage(1);
  // With the time cleared, the end is 23:59 in Türkiye, which is 20:59 in UTC.
  expect(kept.items).toContainEqual(
    expect.objectContaining({ productVariantId, quantity: '1.5', expiresAt: '2035-01-05T20:59:00.000Z' }),
  );
});

test('a line tells what may be taken of its goods, or all that lies there, in the warehouse or in all', async () => {
  await startSignedIn();
  const { id: productId, variants, baseUnitId } = await readProduct('Bar Taburesi');
  const goods = { productId, productVariantId: variants[1]?.id };
  const balances = await inventory.products.stock(productId).fetch();
  const there = balances.find(({ productVariantId }) => productVariantId === goods.productVariantId);
  const { warehouseId = '' } = there ?? {};
  // The balances were read before this, so the 1.5 has to be taken off the available quantity by
  // hand in the check below, while the quantity on hand stays as it was.
  await inventory.reservations.create({ ...goods, warehouseId, quantity: '1.5' });
  // A total of 99 that is made up shows which source is used: it may appear only where no
  // warehouse is given.
  const line = { line: goods, total: '99', unitId: baseUnitId };
  render(
    <>
      <InStock {...line} />
      <InStock {...line} warehouseId={warehouseId} />
      <InStock {...line} warehouseId={warehouseId} onHand />
    </>,
  );
  await screen.findByText('Kullanılabilir: 99 adet');
  await screen.findByText(`Kullanılabilir: ${qty(Number(there?.quantityAvailable) - 1.5)} adet`);
  screen.getByText(`Mevcut ${qty(there?.quantityOnHand)} adet`);
});

test('waste is written off without a cost of its own', async () => {
  await startSignedIn();
  const before = await stockOf('Kitaplık');
  open('vouchers');
  await press('Fire Fişi (1)');
  await press('Yeni fiş');
  await press('Ürün ekle');
  type('Ürün ara', 'Kitaplık');
  await press(/Kitaplık/);
  await choose(/^Fiş türü/, /^Giriş Fişi/);
  // Typed under a kind that takes a cost, then hidden by going back to waste: the value must not
  // travel with the voucher. The dot groups thousands, so a leak would show as a cost of 9999.
  type('Birim maliyet', '9.999');
  await choose(/^Fiş türü/, /^Fire Fişi/);
  expect(screen.queryByLabelText('Birim maliyet')).toBeNull();
  await press('Fişi kaydet');
  await screen.findByText(/^Çıkış · 1/);
  expect(await stockOf('Kitaplık')).toBe(before - 1);
  const [voucher] = (await stockVouchers.list({ kind: 'WASTE' }).fetchPage(1)).items;
  expect(Number(voucher?.totalCost)).toBeLessThan(9999);
});

test('the list of vouchers goes on as far as the service gives them', async () => {
  await startSignedIn();
  const { id: productId, baseUnitId: unitId, variants } = await readProduct('Kitaplık');
  const [warehouse] = await inventory.warehouses.list().fetch();
  const line = { productId, productVariantId: variants[0]?.id ?? '', unitId, quantity: '1' };
  // One after another, so that at least 200 vouchers exist before the list opens.
  for (let count = 0; count < 200; count += 1) {
    const goods = { warehouseId: warehouse?.id ?? '', documentDate: todayIso(), lines: [line] };
    await stockVouchers.create({ kind: 'IN', ...goods });
  }
  open('vouchers');
  // The first 25 are there without a press; seven presses, from 25 to 175, bring the list to 200,
  // where the button has to go.
  for (let shown = 25; shown < 200; shown += 25) await press('Daha fazla');
  await screen.findByText(/^Son 200 fiş gösteriliyor/);
  expect(screen.queryByRole('button', { name: 'Daha fazla' })).toBeNull();
});

test('goods that are picked again get a line of their own, and a scanned piece counts on one line', async () => {
  await startSignedIn();
  open('vouchers/new');
  // Picking the same goods twice must give two lines, unlike a scan.
  for (const count of [1, 2]) {
    await press('Ürün ekle');
    type('Ürün ara', 'Kitaplık');
    await press(/Kitaplık.*kullanılabilir/);
    await screen.findByText(`Kalemler (${count})`);
  }
  await press('Barkodla ekle');
  type('Barkodu veya ürün kodunu elle girin', (await readProduct('Kitaplık')).code);
  // Holds back the lookup so that the scanner can be closed while its answer is still on the way.
  const answer = pauseResponses(/barcode-lookup/);
  await press('Kodu ara');
  await press('Kapat');
  // A save must not leave without what was scanned.
  screen.getByLabelText('Fişi kaydet, yükleniyor');
  answer();
  await screen.findByLabelText(/Kitaplık.* 2$/);
  // The scanned piece went to one of the two lines, whose summary now ends in 2; the quantity
  // field in view still holds 1.
  expect(screen.getByLabelText('Miktar')).toHaveProp('value', '1');
  screen.getByRole('button', { name: 'Fişi kaydet' });

  await press('Barkodla ekle');
  // Two variants and two lots make four new lines beside the two that were there, six in all; the
  // repeated last code raises its line to 2.
  for (const code of ['BTI-65-MESE', 'BTI-65-SIYAH', 'TTK-2609', 'TTK-2611', 'TTK-2611']) {
    type('Barkodu veya ürün kodunu elle girin', code);
    await press('Kodu ara');
  }
  await screen.findByDisplayValue('2');
  screen.getByText('Kalemler (6)');
});

test('a voucher asks how much is in a scanned box, and leaves numbered pieces to a movement', async () => {
  await startSignedIn();
  open('vouchers/new');
  await choose(/^Depo/, 'Montaj Aracı');
  await press('Ürün ekle');
  type('Ürün ara', 'Motorlu');
  // There are some in the company, but none in the van.
  await press(/Motorlu Masa Ayağı, kullanılabilir 0/);
  // Goods with serial numbers are refused here, and the message points to a stock movement
  // instead.
  await press('Fişi kaydet');
  await screen.findByText(/fiş yerine stok hareketi açın/);
  await press(/Motorlu Masa Ayağı kaldır$/);
  await press('Ürün ekle');
  await press('Barkod tara');
  // The code of a box: the voucher can't tell how many pieces are inside, so it asks, and a save
  // without an answer fails on the quantity.
  type('Barkodu veya ürün kodunu elle girin', '18691425301806');
  await press('Kodu ara');
  await screen.findByText(/içindeki miktarı yazın/);
  await press('Fişi kaydet');
  await screen.findByText(/^Miktar sıfırdan büyük/);
});
