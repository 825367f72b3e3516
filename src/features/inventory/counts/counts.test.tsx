/*
 * Drives the inventory screens through the router against a test service that can fail, lose
 * answers or hold them back. Most tests begin with openCount, which signs in, creates a count and
 * hands out helpers. Those helpers go straight to the data layer, so what they do looks to the
 * mounted screen like another phone's work. The order of steps carries the meaning: a change made
 * before open is there at the first read, one made after it has to be discovered. Unmounting and
 * clearing the query cache plays a restart, after which only the phone's own records and the
 * service are left.
 */
import { randomUUID } from 'node:crypto';
import { act, screen, waitFor } from '@testing-library/react-native';
import { renderRouter } from 'expo-router/testing-library';
import { clearQueryCache, countRecords, inventory, type StockCount } from '@/data';
import { pauseResponses, setConnected, startSignedIn } from '@/data/testing';
import { shareText } from '@/devices/share';
import type { AddStockCountExtraLineRequest } from '@/domain';
import { todayIso } from '@/ui';
import { press, type } from '@/ui/testing';
import { learnBarcodes, variantWithCode, withProducts } from './count-list';

// The mock keeps the text that would be shared, so that the low stock test can read it.
jest.mock('@/devices/share', () => ({ shareText: jest.fn() }));

/**
 * Creating gives only the id that is used here, so the count is fetched again for its number and
 * its lines.
 */
async function newCount(warehouseId: string) {
  const { id } = await inventory.counts.create({ warehouseId });
  return inventory.counts.get(id).fetch();
}

/** Opens a new count of a warehouse. What else happens to it comes from somebody else's phone. */
async function openCount(warehouse: string) {
  const { service } = await startSignedIn();
  const warehouses = await inventory.warehouses.list().fetch();
  const { id: warehouseId = '' } = warehouses.find(({ name }) => name === warehouse) ?? {};
  const { id, countNumber, lines } = await newCount(warehouseId);
  const stock = () => inventory.warehouses.stock(warehouseId).fetch();
  // Read once, before anything is counted, to find products by name. Stock after an approval comes
  // from onHand, which asks again.
  const rows = await stock();

  const productOf = (name: string) => {
    // The first product whose name starts this way is taken, and its variant leads to the line of
    // the count. A product without stock here or without a line stops the test at once with its
    // name.
    const row = rows.find(({ productName }) => productName.startsWith(name));
    const line = lines.find(({ productVariantId }) => productVariantId === row?.productVariantId);
    if (!row || !line) throw new Error(`"${name}" isn't counted.`);
    return { ...row, warehouseId, lineId: line.id, field: `${row.productCode} sayılan` };
  };
  const open = async () => {
    // The caller gets unmount back, as closing the screen is half of a restart.
    const { unmount } = renderRouter('./src/app', { initialUrl: `/inventory/counts/${id}` });
    await screen.findByText(countNumber);
    // The lines show before their products' names.
    await screen.findAllByLabelText(/^\w+\d sayılan$/);
    return unmount;
  };
  return {
    service,
    async sellOne(productId: string) {
      const { baseUnitId: unitId } = await inventory.products.get(productId).fetch();
      const lines = [{ productId, warehouseId, quantity: '1', unitId }];
      await inventory.movements.create({ type: 'MANUAL_OUT', documentDate: todayIso(), lines });
    },
    productOf,
    open,
    approveElsewhere: () => inventory.counts.approve(id),
    add: (line: AddStockCountExtraLineRequest) => inventory.counts.addExtraLine(id, line),
    /** Gives the same goods a second line, as for another lot. */
    split(lineId: string) {
      // Changes the service's stored record in place, with no request, so it has to happen before
      // the screen reads the count. The copy keeps what was counted and gets an id and a book
      // quantity of its own.
      const stored = service
        .records()
        .find((record): record is StockCount => 'id' in record && record.id === id);
      const line = stored?.lines.find((one) => one.id === lineId);
      if (line) stored?.lines.push({ ...line, id: randomUUID(), systemQuantity: '1' });
    },
    countElsewhere: (lineId: string, countedQuantity: string) =>
      inventory.counts.submitLines(id, { lines: [{ lineId, countedQuantity }] }),
    lines: async () => (await inventory.counts.get(id).fetch()).lines,
    stored: async (name: string) =>
      (await inventory.counts.get(id).fetch()).lines.find((line) => line.id === productOf(name).lineId),
    onHand: async (name: string) =>
      (await stock()).find(({ productName }) => productName.startsWith(name))?.quantityOnHand,
  };
}

test('the last count of a line holds, also when it is the one whose answer was lost', async () => {
  const { service, countElsewhere: count, productOf, stored } = await openCount('Selçuklu Mağaza Deposu');
  const { lineId } = productOf('Berjer');
  // Only one POST loses its answer, as the two saves after it go through.
  service.fail({ outcome: 'drop-response', on: /^POST/ });
  await expect(count(lineId, '5')).rejects.toThrow();
  await count(lineId, '7');
  // This save has the same content as the first one, and must still win over the 7 that came
  // between them.
  await count(lineId, '5');
  expect(await stored('Berjer')).toMatchObject({ countedQuantity: '5' });
});

const saved = () => screen.findByText('Tümü kaydedildi');

test('a phone counts on without a connection and after a restart, and undoes nothing that another one has counted', async () => {
  const count = await openCount('Selçuklu Mağaza Deposu');
  const [sofa, chair, unit] = ['Üçlü Kanepe', 'Berjer', 'TV Ünitesi'].map(count.productOf);
  if (!sofa || !chair || !unit) return;
  const unmount = await count.open();
  // Cut off before typing, so that both numbers can only wait on the phone.
  act(() => setConnected(false));
  // Zero is a count, unlike an empty field, and has to survive the restart as one.
  type(sofa.field, '0');
  type(chair.field, '8');
  await screen.findByText('Kaydedilmedi · 2 satır');
  unmount();
  // Without this the restarted screens could live on cached answers instead of the phone's
  // records.
  clearQueryCache();
  // No screen is mounted now, so the connection comes back without the waiting lines going out,
  // and the other phone gets in first.
  setConnected(true);
  // The other phone was there first: at one of the same lines, and at another.
  await count.countElsewhere(chair.lineId, '7');
  await count.countElsewhere(unit.lineId, '6');

  // The list of counts fails, so the hint about unsent lines further down can't come from the
  // service's answer.
  count.service.fail({ outcome: 400, on: /^GET stock-counts/ });
  renderRouter('./src/app', { initialUrl: '/inventory/counts' });
  await screen.findByText('Hizmet şu anda yanıt veremiyor.');
  act(() => setConnected(false));
  await screen.findByText('Bu telefonda gönderilmemiş satırlar var');
  act(() => setConnected(true));
  await press(/gönderilmemiş satırlar var/);
  expect(screen.getByLabelText(sofa.field)).toHaveProp('value', '0');
  // The 8 typed here and the 7 from the other phone both started from an uncounted line, so
  // neither may replace the other unasked.
  await screen.findByText('Uyarı: Bu satırı başkası da saydı: 7.');
  // This phone never touched the line, so its field follows the other phone.
  expect(screen.getByLabelText(unit.field)).toHaveProp('value', '6');
  // The undecided line blocks the approval.
  await press('Onayla');
  await screen.findByText('Hata: 1 satır düzeltilmeden sayım onaylanamaz.');
  // They have counted in two rooms.
  await press('Toplamı: 15');
  await saved();
  // The first press shows the summary and the next one approves. Chair 15 and unit 6 are above the
  // books and sofa 0 is below, which gives two surpluses and one deficit.
  await press('Onayla');
  await screen.findByText(/^Fazla 2, eksik 1, eşit 0, sayılmamış \d\./);
  // Comes between the summary and the approval, so the user would approve figures that were never
  // shown. The press has to be refused.
  await count.countElsewhere(unit.lineId, '500');
  await press('Onayla');
  await screen.findByText(/Bu kayıt bu arada değişti/);
  // Back to 6, which is also the stock expected at the end.
  await count.countElsewhere(unit.lineId, '6');
  await press('Onayla');
  // Set only after the summary is open, so that it hits the approval itself. The approval takes
  // effect though its answer is lost, and the screen has to find that out.
  count.service.fail({ outcome: 'drop-response', on: /approve/ });
  await press('Onayla');
  await waitFor(async () => expect(await count.onHand('Üçlü Kanepe')).toBe('0'));
  expect(await Promise.all(['Berjer', 'TV Ünitesi'].map(count.onHand))).toEqual(['15', '6']);
  await screen.findByText('Tamamlandı');
  expect(screen.queryByLabelText(sofa.field)).toBeNull();
});

test('two phones that save a line at the same moment lose neither count', async () => {
  const count = await openCount('Selçuklu Mağaza Deposu');
  const { field, lineId } = count.productOf('Üçlü Kanepe');
  await count.open();
  type(field, '5');
  // The 5 has to be at the service first. Otherwise the 7 would meet an unsent entry, which is a
  // different case from saving over a finished one.
  await waitFor(async () =>
    expect(await count.stored('Üçlü Kanepe')).toMatchObject({ countedQuantity: '5' }),
  );
  // The other one had read the line before.
  await count.countElsewhere(lineId, '7');
  // The phone learns of the 7 only when it reads the count again, which takes longer than the
  // default wait of one second.
  await screen.findByText('Uyarı: Bu satırı başkası da saydı: 7.', {}, { timeout: 10_000 });
  // The entry goes back to what its save replaced, an empty quantity, so the sum is 7 + (5 - 0) =
  // 12. Measured against the saved 5, nothing would be left to add.
  await press('Toplamı: 12');
  await waitFor(async () =>
    expect(await count.stored('Üçlü Kanepe')).toMatchObject({ countedQuantity: '12' }),
  );
});

test('a number that can’t be saved stays at its line, and a count that isn’t saved is not approved', async () => {
  const count = await openCount('Selçuklu Mağaza Deposu');
  const [sofa, chair] = ['Üçlü Kanepe', 'Berjer'].map(count.productOf);
  if (!sofa || !chair) return;
  await count.open();
  // Not a number, so it stays in the field and is left out of the save, while the chair's 5 goes
  // through.
  type(sofa.field, '12a');
  type(chair.field, '5');
  await screen.findByText('Kaydedilmedi · 1 satır');
  expect(await count.stored('Berjer')).toMatchObject({ countedQuantity: '5' });
  expect(await count.stored('Üçlü Kanepe')).not.toHaveProperty('countedQuantity');

  await press('Onayla');
  await screen.findByText('Hata: 1 satır düzeltilmeden sayım onaylanamaz.');
  // The refused approval narrows the list to the line that needs correcting, so the chair is out
  // of sight until all lines are shown again.
  expect(screen.queryByLabelText(chair.field)).toBeNull();
  // A decimal comma is accepted as typed.
  type(sofa.field, '1,5');
  await press('Tümü');
  // The quantity stays as a note comes, and goes alone.
  type(`${chair.productCode} satır notu`, 'Vitrinde');
  await saved();
  // A save sends the whole line, as the service empties what is missing. The 5 has to travel along
  // with the note.
  expect(await count.stored('Berjer')).toMatchObject({ countedQuantity: '5', note: 'Vitrinde' });
  // Clearing the field takes the count back. The line is then uncounted, not counted as zero.
  type(chair.field, '');
  await saved();
  expect(await count.stored('Berjer')).not.toHaveProperty('countedQuantity');
  type(chair.field, '4');
  await saved();
  // What is sold from then on stays sold.
  await count.sellOne(chair.productId);
  await press('Onayla');
  // The sale moved the stock after the 4 was counted, so the user is told before the second press
  // approves.
  await screen.findByText(/1 satırın stoğu sayıldıktan sonra değişti/);
  await press('Onayla');
  // 4 counted less 1 sold since gives 3. Setting the stock to 4 would bring the sold piece back.
  await waitFor(async () => expect(await count.onHand('Berjer')).toBe('3'));
});

test('what a phone had not sent when somebody approved the count is named there', async () => {
  const count = await openCount('Selçuklu Mağaza Deposu');
  const sofa = count.productOf('Üçlü Kanepe');
  await count.open();
  type(sofa.field, '9');
  // Approved before the 9 has gone out, so the phone is left with a number that the count no
  // longer takes.
  await count.approveElsewhere();
  // By then the list was read some time ago.
  jest.spyOn(Date, 'now').mockReturnValue(Date.now() + 10_000);
  await screen.findByText(/bu telefondaki 1 satır gönderilmemişti/);
  // Until here the clock stood still at one moment ten seconds ahead. It runs again before the
  // presses below.
  jest.restoreAllMocks();
  await press('Kontrol edilecek');
  screen.getByLabelText('Bu telefonda kalan: 9');
  // Only the lines with something left over are listed, so another product's line must be absent.
  expect(screen.queryByTestId('count-line-URN000005')).toBeNull();
  await press('Gördüm, listeyi kaldır');
  expect(screen.queryByText(/gönderilmemişti/)).toBeNull();
});

test('the phone knows the barcodes on its list, also of variants and of what the books have none of', async () => {
  await startSignedIn();
  const { id: warehouseId = '' } =
    (await inventory.warehouses.list().fetch()).find((one) => one.isMain) ?? {};
  const list = await withProducts(await newCount(warehouseId));
  // The result isn't used: the barcodes are added to the list that is passed in.
  await learnBarcodes(list);
  for (const name of ['Berjer Göreme', 'Bar Taburesi Ihlara']) {
    const [found] = (await inventory.products.list({ search: name }).fetchPage(1)).items;
    const { variants } = await inventory.products.get(found?.id ?? '').fetch();
    const barcodes = variants.map((variant) => variant.barcodes[0]?.barcode ?? '');
    // Both arrays keep the order of the variants, so each barcode has to lead to its own variant
    // and not merely to the right product.
    expect(barcodes.map((barcode) => variantWithCode(list, barcode))).toEqual(variants.map(({ id }) => id));
  }
});

test('the next count shows at once what the last one has taught the phone', async () => {
  const { open, productOf, service } = await openCount('Selçuklu Mağaza Deposu');
  const { field, warehouseId } = productOf('Berjer');
  const unmount = await open();
  // Closing the screen earlier could leave the next count with nothing learned to start from.
  await waitFor(async () => expect(await countRecords('').known.load()).toHaveProperty('learned'));
  unmount();
  clearQueryCache();
  const next = await newCount(warehouseId);
  // Marks where the second opening begins, so that the requests of the first one aren't counted.
  const before = service.requests.length;
  // Holds the stock answer back. The field has to appear before answerStock lets it through, so it
  // can't depend on that answer.
  const answerStock = pauseResponses(/\/stock$/);
  renderRouter('./src/app', { initialUrl: `/inventory/counts/${next.id}` });
  await screen.findByLabelText(field);
  answerStock();
  await screen.findByText(next.countNumber);
  expect(service.requests.slice(before).filter(({ path }) => /detailed|^products/.test(path))).toEqual([]);
});

test('what the list lacks gets one line, also after a lost answer, and each serial number counts once', async () => {
  const count = await openCount('Selçuklu Mağaza Deposu');
  await count.open();
  await press('Barkodla bul');
  const scan = async (code: string) => {
    type('Barkodu veya ürün kodunu elle girin', code);
    await press('Kodu ara');
  };
  // Two products have this code.
  await scan('KB-MESE');
  // The code alone doesn't decide, so nothing is counted until the user picks a product.
  await press('KB-MESE Kenar Bandı Meşe');
  await screen.findByText(/Kenar Bandı Meşe: 1$/);
  // A box of hinges.
  await scan('18691425301806');
  await screen.findByText(/Frenli Menteşe: 1\. Barkod başka bir birimin/);
  // The line is created although its answer is lost. Sending it again must not add a second one.
  count.service.fail({ outcome: 'drop-response', on: /extra-lines/ });
  await scan('MMA-26-0117');
  await screen.findByText(/Motorlu Masa Ayağı: 1$/);
  await scan('MMA-26-0118');
  await screen.findByText(/Motorlu Masa Ayağı: 2$/);
  // The same serial number again leaves the quantity at 2.
  await scan('MMA-26-0118');
  await screen.findByText(/bu seri zaten sayıldı/);
  await scan('MMA-26-0124');
  await screen.findByText(/Motorlu Masa Ayağı: 3$/);
  // Takes back the last scan, both the third piece and its serial number, as the final check
  // shows.
  await press('Son işlemi geri al');
  await scan('YOK-1');
  await screen.findByText(/“?YOK-1.* için ürün bulunamadı/);
  await press('Kapat');
  screen.getByText(/YOK-1 \(1 kez\)/);
  await saved();
  // The unknown code doesn't block the approval, but the summary has to mention it.
  await press('Onayla');
  await screen.findByText(/1 okuma sayıma girmedi\./);
  expect((await count.lines()).at(-1)).toMatchObject({
    countedQuantity: '2',
    note: 'Seri MMA-26-0117, MMA-26-0118',
  });
});

test('goods in two places have two lines, and what a colleague has found has its name', async () => {
  const count = await openCount('Selçuklu Mağaza Deposu');
  const { lineId, productCode, field } = count.productOf('Berjer');
  await count.countElsewhere(lineId, '3');
  const [leg] = (await inventory.products.list({ search: 'Motorlu Masa Ayağı' }).fetchPage(1)).items;
  const { variants } = await inventory.products.get(leg?.id ?? '').fetch();
  await count.add({ productVariantId: variants[0]?.id ?? '', countedQuantity: '1' });
  // The copy also has the count of 3, against a book quantity of 1. It must be in place before the
  // screen opens.
  count.split(lineId);
  await count.open();
  // What lies in one of them is less than the stock of the warehouse.
  expect(screen.queryByText('Kontrol edilecek')).toBeNull();
  await press('Fazla');
  await screen.findByText(/— Motorlu Masa Ayağı/);
  await press('Tümü');
  await press('Barkodla bul');
  type('Barkodu veya ürün kodunu elle girin', productCode);
  await press('Kodu ara');
  await press('Kapat');
  const [, firstLine] = screen.getAllByLabelText(field);
  // The scan adds one to the 3 of a single line. This is the second of the two on the screen.
  expect(firstLine).toHaveProp('value', '4');
});

test('a code that can’t be looked up holds up no other, and outlives the app', async () => {
  const count = await openCount('Selçuklu Mağaza Deposu');
  const { productCode, field } = count.productOf('Berjer');
  const unmount = await count.open();
  await press('Barkodla bul');
  const scan = async (code: string) => {
    type('Barkodu veya ürün kodunu elle girin', code);
    await press('Kodu ara');
  };
  await scan('YOK-1');
  await screen.findByText(/için ürün bulunamadı/);
  act(() => setConnected(false));
  await scan('MMA-26-0117');
  // The product code is on the list that the phone has, so it counts without a connection, while
  // the serial number before it has to wait for a lookup.
  await scan(productCode);
  await screen.findByText(/Berjer.*: 1$/);
  await press('Kapat');
  await screen.findByText('Kaydedilmedi · 1 satır · 1 okuma aranıyor');
  unmount();
  clearQueryCache();
  act(() => setConnected(true));
  await count.open();
  await screen.findByText(/YOK-1 \(1 kez\)/);
  // Comes from the phone's records, as the count could not be sent before the restart.
  expect(screen.getByLabelText(field)).toHaveProp('value', '1');
  await saved();
  // The waiting code was looked up after the restart and became a line of its own.
  expect((await count.lines()).at(-1)).toMatchObject({ countedQuantity: '1', note: 'Seri MMA-26-0117' });
});

test('what runs short is found by its supplier and shared, and a failure is no empty list', async () => {
  const { service } = await startSignedIn();
  service.fail({ outcome: 400, on: /low-stock/ });
  renderRouter('./src/app', { initialUrl: '/inventory/reports/low-stock' });
  await screen.findByText('Hizmet şu anda yanıt veremiyor.');
  // An error must not look as if nothing ran short.
  expect(screen.queryByText('Kayıt yok')).toBeNull();
  await press('Tekrar dene');
  await screen.findByText(/^URN000002/);
  // Part of the supplier's name is enough, in either case and across the space.
  type('Düşük stok ara', 'USTA hır');
  await waitFor(() => expect(screen.queryByText(/^URN000002/)).toBeNull());
  await press('Paylaş');
  // The pattern spans the whole text and its product name can't cross a line break, so exactly one
  // product is shared. The whitespace class also accepts a no-break space before the unit.
  expect(shareText).toHaveBeenCalledWith(
    expect.stringMatching(
      /^URN\d+ [^\n]+: mevcut \d+\sadet, kullanılabilir \d+\sadet, seviye \d+\sadet, eksik \d+\sadet · tedarikçi Usta Hırdavat$/,
    ),
  );
});

test('the stock panel leads to the lists behind its figures, and shows costs to those who may see them', async () => {
  await startSignedIn({ email: 'depo@ornek.test' });
  renderRouter('./src/app', { initialUrl: '/inventory' });
  await screen.findByText('Kritik düşük stok');
  // Checked only once the panel has its figures, as the value would be missing from a screen that
  // is still loading too.
  expect(screen.queryByText('Toplam stok değeri')).toBeNull();
  await press(/^Açık sayım: 1/);
  await screen.findByText('Yeni sayım');
});
