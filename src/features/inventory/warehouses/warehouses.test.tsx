/*
 * Drives the inventory screens through the router by pressing and typing what a user sees. Each
 * test signs in with `startSignedIn` before it opens a path; some take the `service` from it to
 * lose answers, return errors or look at the requests made. Texts on screen tell when a step has
 * finished, so the waits between presses matter. Where the stored result counts, it is read back
 * through `inventory`.
 */
import { fireEvent, waitForElementToBeRemoved } from '@testing-library/react-native';
import { renderRouter, screen } from 'expo-router/testing-library';
import { inventory } from '@/data';
import { grant, startSignedIn, uploadAs } from '@/data/testing';
import { pickDocuments } from '@/devices/pick-files';
import { shareFile, shareText } from '@/devices/share';
import { readTypedNumber, sum } from '@/lib';
import { money } from '@/ui';
import { press, type } from '@/ui/testing';

// Pickers and share sheets belong to the device. The mocks let a test supply the chosen file and
// read what was handed over.
jest.mock('@/devices/pick-files', () => ({ pickDocuments: jest.fn() }));
jest.mock('@/devices/files', () => ({ deleteTemporaryFile: () => {} }));
jest.mock('@/devices/share', () => ({ shareFile: jest.fn(), shareText: jest.fn() }));

const open = (path: string) => renderRouter('./src/app', { initialUrl: `/inventory/${path}` });

/**
 * The list gives the id, the second request the full record. It is asked for fresh so that an
 * earlier answer cannot hide a change just made.
 */
async function findWarehouse(name: string) {
  const found = (await inventory.warehouses.list().fetch()).find((warehouse) => warehouse.name === name);
  if (!found) throw new Error(`There is no "${name}".`);
  return inventory.warehouses.get(found.id).fetch({ fresh: true });
}

test('a warehouse is opened once, found, and keeps what a colleague changed meanwhile', async () => {
  const { service } = await startSignedIn();
  open('warehouses');
  await screen.findByText(/^MERKEZ — /);
  type('Depo ara', 'izmir');
  await screen.findByText('Aramaya uyan depo bulunamadı.');
  await press('Yeni depo');
  type('Ad', 'İzmir Fuar Deposu');
  await press('Kaydet');
  await screen.findByText(/Kod ve ad zorunlu\./);
  type('Kod', 'IZM-1');
  type('Şehir', 'İzmir');
  // The answer to the creation gets lost, so the form cannot know whether the warehouse exists.
  // The second press must still lead to its page.
  service.fail({ outcome: 'drop-response', on: /^POST warehouses/ });
  await press('Kaydet');
  await screen.findByText(/işlem yapılmış olabilir/);
  await press('Kaydet');
  await press('Düzenle');
  const { id, version, ...stored } = await findWarehouse('İzmir Fuar Deposu');
  expect(stored).toMatchObject({ warehouseType: 'BRANCH', isSalesEnabled: true, isMain: false });

  await screen.findByLabelText('Şehir');
  type('Şehir', '');
  // Sent past the open form, which still holds the earlier version. Its save then conflicts, and
  // it takes one press to adopt the newer version and another to store.
  await inventory.warehouses.update(id, { version, name: 'İzmir Kalıcı Depo' });
  await press('Kaydet');
  await press('Değişikliklerimi güncel sürüme uygula');
  await press('Kaydet');
  await screen.findByText('İzmir Kalıcı Depo');
  const kept = await findWarehouse('İzmir Kalıcı Depo');
  // The colleague's name and the emptied city both survive; an emptied field is stored as no
  // value.
  expect([kept.code, kept.city]).toEqual(['IZM-1', undefined]);

  await press('Düzenle');
  await screen.findByLabelText('Şehir');
  type('Şehir', 'Manisa');
  // Makes the record look deleted: reading or updating it answers 404, while creating stays
  // possible. `restore` ends this before the new record is saved and shown.
  const restore = service.fail({ outcome: 404, on: /^(GET|PATCH) warehouses.+/, times: 9 });
  await press('Kaydet');
  await press('Yeni kayıt yap');
  restore();
  expect(screen.getByLabelText('Ad')).toHaveProp('value', 'İzmir Kalıcı Depo');
  type('Kod', 'IZM-2');
  await press('Kaydet');
  await screen.findByText('Manisa');
});

test('locations are added below each other, moved to the top and never below themselves', async () => {
  await startSignedIn();
  const { id } = await findWarehouse('Merkez Depo');
  open(`warehouses/${id}`);
  await press('Lokasyonlar', 'tab');
  const shelf = 'HAM-1 Levha rafı';
  await screen.findByRole('button', { name: shelf });
  expect(screen.queryByRole('button', { name: 'HAM-1-ALT Alt göz' })).toBeNull();
  await press(shelf);
  screen.getByRole('button', { name: 'HAM-1-ALT Alt göz' });
  type('Lokasyon ara', 'mamul');
  // The search looks at roots only, and the one above this shelf does not match "mamul".
  expect(screen.queryByRole('button', { name: shelf })).toBeNull();
  type('Lokasyon ara', '');

  await press(`${shelf} düzenle`);
  type('Kod', 'HAM-1-ORTA');
  type('Ad', 'Orta göz');
  await press('Alt lokasyon ekle');
  await screen.findByRole('button', { name: 'HAM-1-ORTA Orta göz' });
  await press('Üst lokasyon: HAM — Hammadde koridoru');
  screen.getByRole('button', {
    name: 'SUNDURMA — Eski sundurma (yağmur aldığı için boşaltıldı, yalnızca ambalaj konur)',
  });
  // Options read "code — name" while the tree's cards are named without the dash, so the open tree
  // cannot match here.
  expect(screen.queryByRole('button', { name: /^HAM-1-ALT — / })).toBeNull();
  await press('Seçimi temizle');
  await press('Pasifleştir');
  // Both open forms have a field "Ad", so this one is found by its present value.
  fireEvent.changeText(screen.getByDisplayValue('Levha rafı'), 'Boş raf');
  await press('Kaydet');
  await screen.findByText('HAM-1 — Boş raf (pasif)', { exact: false });
  const { locations } = await findWarehouse('Merkez Depo');
  const find = (code: string) => locations.find((location) => location.code === code);
  expect(find('HAM-1')).toMatchObject({ isActive: false });
  // Without the property it is a root, and the location added below it still points to it.
  expect(find('HAM-1')).not.toHaveProperty('parentLocationId');
  expect(find('HAM-1-ORTA')).toMatchObject({ parentLocationId: find('HAM-1')?.id });
  await screen.findByText('Kök lokasyon');
});

const slow = { timeout: 8000 };

test('a file with a bad row is imported once, also after a lost answer, and its report is shared', async () => {
  const { service } = await startSignedIn();
  // Two rows, of which one is to be refused. The third header, Ölçü, is assigned to `baseUnitCode`
  // by hand further down.
  uploadAs('raflar.csv', 'Kod;Ad;Ölçü\nRAF-1;Duvar Rafı;ADET\nRAF-2;Köşe Rafı;KUTU');
  open('import-export');
  jest.mocked(pickDocuments).mockResolvedValue([{ uri: 'file:///1', name: 'raflar.csv', mimeType: '' }]);
  await press('Belge seç ve önizle');
  await screen.findByText('code (şirket başına benzersiz ürün kodu)');
  // The export's type has the same name.
  await press('Tür: Ürünler');
  await press('Stok değeri');
  await press('Tür: Ürünler');
  await press('Lotlar');
  expect(screen.queryByText(/benzersiz ürün kodu/)).toBeNull();
  await press('Tür: Lotlar');
  await press('Açılış stoku');
  // Nothing tells such a row from one that is there.
  expect(screen.queryByRole('button', { name: /^Yinelenen satır/ })).toBeNull();
  await press('Tür: Açılış stoku');
  await press('Ürünler');
  await press('Belge seç ve önizle');
  await press(/^baseUnitCode/);
  await press('Ölçü');
  // The import may have begun although its answer is lost, so pressing start again has to end in
  // one running import. The counts in the result add up to the file's two rows.
  service.fail({ outcome: 'drop-response', on: /^POST .*start$/ });
  await press('İçe aktarmayı başlat');
  await screen.findByText(/işlem yapılmış olabilir/);
  await press('İçe aktarmayı başlat');
  await screen.findByText('İşleniyor');
  expect(screen.queryByText('İçe aktarmayı başlat')).toBeNull();
  await waitForElementToBeRemoved(() => screen.queryByText('İşleniyor'), slow);
  screen.getByText('Sonuç: 1 başarılı · 1 hatalı · 0 atlanan');
  const [job] = await inventory.imports.list().fetch();
  await press('Ürünler hata raporunu paylaş');
  expect(shareFile).toHaveBeenCalledWith(`hata-raporu-${job?.id}.csv`, { url: expect.any(String) });
});

test('who may only export sees no import, and no costs', async () => {
  const { service } = await startSignedIn();
  grant(['product.export']);
  open('import-export');
  await press('Tür: Ürünler');
  expect(screen.queryByRole('button', { name: 'Stok değeri' })).toBeNull();
  await press('Düşük stok');
  await press('Biçim: CSV');
  await press('Excel');
  await press('Dışa aktarmayı başlat');
  await screen.findByRole('button', { name: 'Düşük stok indir ve paylaş' }, slow);
  await press('Düşük stok indir ve paylaş');
  expect(shareFile).toHaveBeenLastCalledWith('LOW_STOCK.xlsx', { url: expect.any(String) });
  // Hiding the import is not enough: the screen must not even ask for it.
  expect(service.requests.filter(({ path }) => path.includes('inventory-imports'))).toEqual([]);
});

test('the value of a large stock is shared with every line, and the screen says that it shows the first', async () => {
  await startSignedIn({ products: 320 });
  open('reports/stock-value');
  await screen.findByText('Genel toplam');
  const warehouse = (await inventory.warehouses.list().fetch()).find(({ isMain }) => isMain);
  for (const warehouseId of [undefined, warehouse?.id]) {
    if (warehouseId) {
      await press(/^Depo: /);
      await press(new RegExp(warehouse?.name ?? ''));
    }
    const { summary } = await inventory.reports.stockValue({ warehouseId }).fetch();
    // Waits for the total of this round; sharing earlier could send the lines of the round before.
    await screen.findByLabelText(`Genel toplam: ${money(summary.grandTotal)}`);
    await press('Paylaş');
    const [shared = ''] = jest.mocked(shareText).mock.lastCall ?? [];
    // The amount is what follows the last ₺ of a line. Together the amounts must give the grand
    // total to two decimals, so a text cut to the 50 lines on screen would fail.
    const values = shared.split('\n').map((line) => readTypedNumber(line.split('₺').at(-1) ?? ''));
    expect(values.length).toBeGreaterThan(200);
    expect(sum(values.map(Number)).toFixed(2)).toBe(summary.grandTotal);
  }
  screen.getByText(/ilk 50 satırı listelenir/);
});

test('the stock of all products goes on until there are too many, and begins anew for another search', async () => {
  await startSignedIn({ products: 320 });
  open('detailed');
  // Each label names the number shown so far, so a press waits until the previous 30 have arrived.
  // After the one at 180 comes the note about the limit of 200.
  for (const shown of [30, 60, 90, 120, 150, 180]) await press(new RegExp(`^Daha fazla \\(${shown}/`));
  await screen.findByText(/^İlk 200 kayıt gösteriliyor/);
  type('Ara', 'Berjer Göreme');
  await screen.findByText(/· Berjer Göreme$/);
  expect(screen.queryByText(/^İlk 200|^Daha fazla/)).toBeNull();
});
