import { waitFor } from '@testing-library/react-native';
import { renderRouter, screen } from 'expo-router/testing-library';
import { inventory } from '@/data';
import { startSignedIn } from '@/data/testing';
import { press, type } from '@/ui/testing';

const open = (path = '') => renderRouter('./src/app', { initialUrl: `/inventory/warehouses${path}` });

async function findWarehouse(name: string) {
  const found = (await inventory.warehouses.list().fetch()).find((warehouse) => warehouse.name === name);
  if (!found) throw new Error(`There is no "${name}".`);
  return inventory.warehouses.get(found.id).fetch({ fresh: true });
}

test('a warehouse is opened once, found, and keeps what a colleague changed meanwhile', async () => {
  const { service } = await startSignedIn();
  open();
  await screen.findByText(/^MERKEZ — /);
  type('Depo ara', 'izmir');
  await screen.findByText('Aramaya uyan depo bulunamadı.');
  await press('Yeni depo');
  type('Ad', 'İzmir Fuar Deposu');
  await press('Kaydet');
  await screen.findByText(/Kod ve ad zorunlu\./);
  type('Kod', 'IZM-1');
  type('Şehir', 'İzmir');
  service.fail({ outcome: 'drop-response', on: /^POST warehouses/ });
  await press('Kaydet');
  await screen.findByText(/işlem yapılmış olabilir/);
  await press('Kaydet');
  await press('Düzenle');
  const { id, version, ...stored } = await findWarehouse('İzmir Fuar Deposu');
  expect(stored).toMatchObject({ warehouseType: 'BRANCH', isSalesEnabled: true, isMain: false });

  await screen.findByLabelText('Şehir');
  type('Şehir', '');
  await inventory.warehouses.update(id, { version, name: 'İzmir Kalıcı Depo' });
  await press('Kaydet');
  await press('Değişikliklerimi güncel sürüme uygula');
  await press('Kaydet');
  await screen.findByText('İzmir Kalıcı Depo');
  expect(await findWarehouse('İzmir Kalıcı Depo')).toMatchObject({ city: null, code: 'IZM-1' });
});

test('locations are added below each other, moved to the top and never below themselves', async () => {
  await startSignedIn();
  const { id } = await findWarehouse('Merkez Depo');
  open(`/${id}`);
  await press('Lokasyonlar', 'tab');
  const shelf = 'HAM-1 Levha rafı';
  await screen.findByRole('button', { name: shelf });
  expect(screen.queryByRole('button', { name: 'HAM-1-ALT Alt göz' })).toBeNull();
  await press(shelf);
  screen.getByRole('button', { name: 'HAM-1-ALT Alt göz' });
  type('Lokasyon ara', 'mamul');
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
  expect(screen.queryByRole('button', { name: /^HAM-1-ALT — / })).toBeNull();
  await press('Seçimi temizle');
  await press('Pasifleştir');
  await press('Kaydet');
  await screen.findByText('HAM-1 — Levha rafı (pasif)', { exact: false });
  const { locations } = await findWarehouse('Merkez Depo');
  const find = (code: string) => locations.find((location) => location.code === code);
  expect(find('HAM-1')).toMatchObject({ parentLocationId: null, isActive: false });
  expect(find('HAM-1-ORTA')).toMatchObject({ parentLocationId: find('HAM-1')?.id });
  await waitFor(() => screen.getByText('Kök lokasyon'));
});
