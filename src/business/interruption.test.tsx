import { act, screen } from '@testing-library/react-native';
import { launchCameraAsync } from 'expo-image-picker';
import { router } from 'expo-router';
import { renderRouter } from 'expo-router/testing-library';
import { AppState } from 'react-native';
import { deviceStore, finance } from '@/data';
import { startSignedIn, uploadAs } from '@/data/testing';
import { press, type } from '@/ui/testing';

jest.mock('expo-image-picker', () => ({
  getCameraPermissionsAsync: async () => ({ granted: true }),
  launchCameraAsync: jest.fn(),
  getPendingResultAsync: async () => null,
}));
jest.mock('@/devices/files', () => ({
  photosSince: () => ['file:///1.jpeg'],
  deleteTemporaryFile: () => {},
}));

/** Tells the app that another one has come to the front, or has gone. */
const changeAppState = (state: 'background' | 'active') =>
  act(async () => {
    for (const [event, listener] of jest.mocked(AppState.addEventListener).mock.calls)
      if (event === 'change') listener(state);
  });

test('an invoice is begun before its customer exists, and outlives an app that ends during a call', async () => {
  jest.spyOn(AppState, 'addEventListener').mockReturnValue({ remove: () => {} });
  await startSignedIn();
  const first = renderRouter('./src/app', { initialUrl: '/(tabs)' });
  await screen.findByText('Ana ekranı düzenle');
  act(() => router.push('/finance/trade/new?kind=PURCHASE_INVOICE'));
  await press('Serbest satır');
  type('Açıklama', 'Nakliye');
  await press(/^Tedarikçi/);
  type('Cari ara', 'Hızır Nakliyat');
  await press('Yeni cari ekle');
  await press('Cariyi oluştur');
  await screen.findByLabelText(/^Tedarikçi.*Hızır Nakliyat/);
  expect((await finance.accounts('Hızır').fetch()).items).toMatchObject([{ type: 'SUPPLIER' }]);

  await changeAppState('background');
  await changeAppState('active');
  expect(await deviceStore.get('kl-interruption')).toBeNull();
  await changeAppState('background');
  first.unmount();

  const { getPathname } = renderRouter('./src/app', { initialUrl: '/' });
  await screen.findByLabelText(/^Tedarikçi.*Hızır Nakliyat/);
  expect(getPathname()).toBe('/finance/trade/new');
  screen.getByText(/Nakliye/);
});

test('a form and its photo outlive an app that Android ends while the camera is open', async () => {
  await startSignedIn();
  uploadAs('fis.jpg', '');
  const cost = renderRouter('./src/app', { initialUrl: '/finance/cash/new?type=EXPENSE' });
  await screen.findByLabelText('Açıklama');
  type('Açıklama', 'Kargo');
  jest.mocked(launchCameraAsync).mockReturnValue(new Promise(() => {}));
  await press(/Fotoğraf|Kamera/);
  cost.unmount();

  const { getPathname } = renderRouter('./src/app', { initialUrl: '/' });
  expect(await screen.findByLabelText('Açıklama')).toHaveProp('value', 'Kargo');
  await screen.findByText('Eklendi: fis.jpg');
  expect(getPathname()).toBe('/finance/cash/new');
});
