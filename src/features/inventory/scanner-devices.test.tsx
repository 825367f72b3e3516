/*
 * Exercises the scanner profile screen from list to sheet and back, for users who may change the
 * settings and for one who may not. Scans are imitated by changing the text of the scan field,
 * with a line feed as the terminating key. What was saved is read straight from the service
 * through `onService`, apart from what the screen shows.
 */
import { fireEvent, waitFor, within } from '@testing-library/react-native';
import { renderRouter, screen } from 'expo-router/testing-library';
import { apiClient } from '@/data';
import { startSignedIn } from '@/data/testing';
import type { ScannerSettings } from '@/domain';

const onService = () => apiClient.get<ScannerSettings>('scanner-devices');
const openScreen = () => renderRouter('./src/app', { initialUrl: '/inventory/scanner-devices' });
const press = (label: string) => fireEvent.press(screen.getByRole('button', { name: label }));

test('a new profile is tried out, kept for the company and used on this phone', async () => {
  await startSignedIn();
  openScreen();
  fireEvent.press(await screen.findByText('Okuyucu tanımı ekle'));
  fireEvent.changeText(screen.getByLabelText('Cihaz adı'), 'Depo 2');
  press('Okuma testini başlat');
  // The line feed ends the scan. The raw text shows it as "⏎LF", but it is no part of the code.
  fireEvent.changeText(screen.getByLabelText('Barkod okuma alanı'), '86\n');
  expect(screen.getByLabelText('Gelen ham veri: 86⏎LF')).toBeTruthy();
  // "86" has two characters, fewer than a new profile demands, so it arrives but is not accepted.
  expect(screen.getByLabelText(/^Uygulamanın okuduğu kod: Okunamadı/)).toBeTruthy();

  const shortest = screen.getByLabelText('En az kod uzunluğu');
  fireEvent.changeText(shortest, '');
  fireEvent.changeText(shortest, '2');
  // The same scan now passes, though nothing has been saved: the test follows the form's current
  // values.
  fireEvent.changeText(screen.getByLabelText('Barkod okuma alanı'), '86\n');
  expect(screen.getByLabelText('Uygulamanın okuduğu kod: 86')).toBeTruthy();

  press('Kaydet');
  await screen.findByText(/Tanım kaydedildi; tüm cihazlara dağıtılır\./);
  const { devices } = await onService();
  // The service starts with two profiles, so the new one is at index 2.
  expect(devices).toHaveLength(3);
  expect(devices[2]).toMatchObject({ name: 'Depo 2', minLength: 2 });
  const card = within(screen.getByTestId(`scanner-${devices[2]?.id}`));
  // The toggle for using a new profile on this device is on from the start and was not touched.
  expect(card.getByText('Bu cihazda etkin')).toBeTruthy();
});

test('a number out of its limits does not keep a profile from being saved', async () => {
  await startSignedIn();
  openScreen();
  const [edit] = await screen.findAllByText('Düzenle / test et');
  fireEvent.press(edit);
  const terminator = (from: string, to: string) => {
    press(`Sonlandırıcı (okuyucunun kod sonuna eklediği tuş): ${from}`);
    press(to);
  };
  // Only without a terminator is the field for the silence shown; it is emptied next.
  terminator('Enter (CR/LF)', 'Yok (sessizlik süresiyle)');
  fireEvent.changeText(screen.getByLabelText('Kod bitti sayılacak sessizlik (ms)'), '');
  // Hides the field again with its empty value still in the form. The save must not fail over
  // something out of sight, and sends 40 instead.
  terminator('Yok (sessizlik süresiyle)', 'Enter (CR/LF)');
  press('Kaydet');
  await screen.findByText(/Tanım kaydedildi/);
  expect((await onService()).devices[0]).toMatchObject({ terminator: 'enter', idleMs: 40 });
});

test('another make renames only a profile that was named after its make', async () => {
  await startSignedIn();
  openScreen();
  fireEvent.press(await screen.findByText('Okuyucu tanımı ekle'));
  const choose = (label: string) => {
    fireEvent.press(screen.getByLabelText(/^Cihaz \/ marka profili/));
    press(label);
  };
  const name = screen.getByLabelText('Cihaz adı');
  choose('Sunmi (L2, V2s, M2)');
  // The name was still that of the former make, so it follows the new one.
  expect(name).toHaveProp('value', 'Sunmi');
  fireEvent.changeText(name, 'Kasa');
  choose('Yalnız telefon kamerası');
  expect(name).toHaveProp('value', 'Kasa');
  // A profile for the camera alone has no scan test.
  expect(screen.queryByText('Test')).toBeNull();
});

test('who may not change the settings chooses for this phone and tries profiles out', async () => {
  await startSignedIn({ email: 'depo@ornek.test' });
  openScreen();
  fireEvent.press(await screen.findByRole('button', { name: 'Depo el terminalleri' }));
  // Choosing a profile for this phone needs no right to change the settings.
  await screen.findByText('Bu cihazda etkin');
  expect(screen.queryByText('Okuyucu tanımı ekle')).toBeNull();
  expect(screen.queryByText('Sil')).toBeNull();

  fireEvent.press(screen.getAllByText('Ayarları gör / test et')[0]);
  // The sheet is open but offers no save, while the scan test can still be started.
  expect(screen.queryByText('Kaydet')).toBeNull();
  press('Okuma testini başlat');
});

test('a list that did not load is no empty list', async () => {
  const { service } = await startSignedIn();
  service.fail({ outcome: 400, on: /^GET scanner-devices/ });
  openScreen();
  // The button appears because the first request failed, and pressing it reads the list again.
  fireEvent.press(await screen.findByText('Tekrar dene'));
  await waitFor(() => expect(screen.getAllByText('Düzenle / test et')).toHaveLength(2));
  // The text for an empty list must not stand beside the two profiles that have now loaded.
  expect(screen.queryByText(/^Henüz tanım yok/)).toBeNull();
});
