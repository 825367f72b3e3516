/*
 * Runs the real routes under src/app with a signed-in test user and checks what the menu screens
 * show and where their rows lead. Each test signs in before it opens an address, because the
 * screens depend on that user's rights.
 */
import { act, fireEvent } from '@testing-library/react-native';
import { router } from 'expo-router';
import { renderRouter, screen } from 'expo-router/testing-library';
import { Alert } from 'react-native';
import { apiClient } from '@/data';
import { startSignedIn } from '@/data/testing';

const open = (initialUrl: string) => renderRouter('./src/app', { initialUrl });

test('a storekeeper finds what the role allows, and signs out', async () => {
  await startSignedIn({ email: 'depo@ornek.test' });
  open('/reports');
  await screen.findByText('Düşük Stok');
  // Checked after the wait above, since a missing text proves nothing while the rights are still
  // loading.
  expect(screen.queryByText('Stok Değeri')).toBeNull();
  expect(screen.queryByText('FİNANS RAPORLARI')).toBeNull();

  fireEvent.press(screen.getByTestId('tab-menu'));
  await screen.findByLabelText('Murat Aydın, profili aç');
  expect(screen.getByText('Webhook ve Takvim')).toBeOnTheScreen();
  for (const hidden of ['Cari Listesi', 'Kurulum sihirbazı', 'Kullanıcılar', 'Süper Yönetici Paneli'])
    expect(screen.queryByText(hidden)).toBeNull();

  const alert = jest.spyOn(Alert, 'alert');
  fireEvent.press(screen.getByText('Çıkış Yap'));
  // The third argument of Alert.alert is the list of buttons, and index 1 is the second of them,
  // which confirms. If no alert was shown the chain yields undefined, and the wait for the welcome
  // text fails instead.
  await act(async () => alert.mock.lastCall?.[2]?.[1]?.onPress?.());
  await screen.findByText('Hoş geldiniz');
});

test('rights that failed to load are no missing rights', async () => {
  const { service } = await startSignedIn({ email: 'depo@ornek.test' });
  // Makes requests that match the pattern fail up to nine times, until mend is called.
  const mend = service.fail({ outcome: 400, on: /permissions/, times: 9 });
  open('/reports');
  await screen.findAllByText('Yetkileriniz yüklenemedi');
  screen.getAllByText('Bazı ekranlar burada görünmüyor. Hizmet şu anda yanıt veremiyor.');
  // A failed load must not read as an empty menu.
  expect(screen.queryByText('Görüntülenecek modül yok')).toBeNull();
  mend();
  fireEvent.press(screen.getAllByText('Tekrar dene')[0]);
  await screen.findByText('Düşük Stok');
  expect(screen.queryByText('Yetkileriniz yüklenemedi')).toBeNull();
});

test('the simple menu leads to all screens, where a search finds the others', async () => {
  await startSignedIn();
  await apiClient.patch('settings/preferences', { workspaceTheme: 'simple' }, { skipTenantHeaders: true });
  open('/transactions');
  await screen.findByText('GÜNLÜK İŞLER');
  expect(screen.queryByText('Mizan')).toBeNull();

  fireEvent.press(screen.getByText('Tüm Ekranlar'));
  const search = await screen.findByLabelText('Uygulama ara');
  // The dotted capital İ has to become a plain i to match; the default toLowerCase would leave a
  // combining dot behind it.
  fireEvent.changeText(search, 'MİZAN');
  await screen.findByText('Mizan');
  expect(screen.getByText('MUHASEBE')).toBeOnTheScreen();
  // One letter more than the label, so it is no longer part of any item's text.
  fireEvent.changeText(search, 'mizanı');
  await screen.findByText('Eşleşen uygulama yok');
});

test.each([
  ['/menu', 'Profil', '/profile'],
  ['/transactions', 'Görevlerim', '/tasks'],
])('two quick taps in %s open one screen', async (menu, entry, opened) => {
  await startSignedIn();
  const { getPathname } = open(menu);
  const row = await screen.findByText(entry);
  // The row is looked up once and pressed twice, so the second tap hits the same element even if
  // the first has already navigated.
  for (let tap = 0; tap < 2; tap++) await act(async () => fireEvent.press(row));
  expect(getPathname()).toBe(opened);
  // One step back must reach the menu; a second copy of the screen would still be in the way.
  act(() => router.back());
  expect(getPathname()).toBe(menu);
});
