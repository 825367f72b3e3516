/*
 * Drives the import and export screen through the real router against a test service, with the
 * device modules for picking, deleting and sharing files mocked. The first test takes one file
 * from preview to error report, with a change of type and a lost answer on the way. The second
 * signs in with the export permission alone and checks what is hidden and what is never requested.
 */
import { waitForElementToBeRemoved } from '@testing-library/react-native';
import { renderRouter, screen } from 'expo-router/testing-library';
import { inventory } from '@/data';
import { grant, startSignedIn, uploadAs } from '@/data/testing';
import { pickDocuments } from '@/devices/pick-files';
import { shareFile } from '@/devices/share';
import { press } from '@/ui/testing';

jest.mock('@/devices/pick-files', () => ({ pickDocuments: jest.fn() }));
jest.mock('@/devices/files', () => ({ deleteTemporaryFile: () => {} }));
jest.mock('@/devices/share', () => ({ shareFile: jest.fn() }));

const open = () => renderRouter('./src/app', { initialUrl: '/inventory/import-export' });
/**
 * Running jobs are read again every 3000 ms, so 8000 leaves room for two rounds.
 */
const slow = { timeout: 8000 };

test('a file with a bad row is imported once, also after a lost answer, and its report is shared', async () => {
  const { service } = await startSignedIn();
  // The unit KUTU makes the second row the bad one, which gives the 1 and 1 in the result below.
  uploadAs('raflar.csv', 'Kod;Ad;Ölçü\nRAF-1;Duvar Rafı;ADET\nRAF-2;Köşe Rafı;KUTU');
  open();
  jest.mocked(pickDocuments).mockResolvedValue([{ uri: 'file:///1', name: 'raflar.csv', mimeType: '' }]);
  await press('Belge seç ve önizle');
  await screen.findByText('code (şirket başına benzersiz ürün kodu)');
  // The export's type has the same name.
  await press('Tür: Ürünler');
  // Moves the export picker off Ürünler, so that the next press on “Tür: Ürünler” finds the import
  // picker alone.
  await press('Stok değeri');
  await press('Tür: Ürünler');
  await press('Lotlar');
  // Choosing another type drops the preview, and going back to Ürünler needs the file to be read
  // again.
  expect(screen.queryByText(/benzersiz ürün kodu/)).toBeNull();
  await press('Tür: Lotlar');
  await press('Ürünler');
  await press('Belge seç ve önizle');
  await press(/^baseUnitCode/);
  await press('Ölçü');
  // The service does the work but its answer is lost, so the screen can't know whether the import
  // began.
  service.fail({ outcome: 'drop-response', on: /^POST .*start$/ });
  await press('İçe aktarmayı başlat');
  await screen.findByText(/işlem yapılmış olabilir/);
  // The second press sends the same job once more; the counts below stay at one row each, so
  // nothing was written twice.
  await press('İçe aktarmayı başlat');
  await screen.findByText('İşleniyor');
  // A start that was answered clears the preview, and the start button goes with it.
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
  open();
  await press('Tür: Ürünler');
  expect(screen.queryByRole('button', { name: 'Stok değeri' })).toBeNull();
  await press('Düşük stok');
  await press('Biçim: CSV');
  await press('Excel');
  await press('Dışa aktarmayı başlat');
  await screen.findByRole('button', { name: 'Düşük stok indir ve paylaş' }, slow);
  await press('Düşük stok indir ve paylaş');
  expect(shareFile).toHaveBeenLastCalledWith('LOW_STOCK.xlsx', { url: expect.any(String) });
  // Hiding the section is not enough: its list of jobs must not be requested either.
  expect(service.requests.filter(({ path }) => path.includes('inventory-imports'))).toEqual([]);
});
