import { screen } from '@testing-library/react-native';
import { launchCameraAsync } from 'expo-image-picker';
import { renderRouter } from 'expo-router/testing-library';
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

test('a form and its photo outlive an app that Android ends while the camera is open', async () => {
  await startSignedIn();
  uploadAs('fis.jpg', '');
  const cost = renderRouter('./src/app', { initialUrl: '/finance/cash/new?type=EXPENSE' });
  await screen.findByLabelText('Açıklama');
  type('Açıklama', 'Kargo');
  // The camera never answers, so the photo can reach the form only through the recovery at the
  // second start.
  jest.mocked(launchCameraAsync).mockReturnValue(new Promise(() => {}));
  await press(/Fotoğraf|Kamera/);
  cost.unmount();

  const { getPathname } = renderRouter('./src/app', { initialUrl: '/' });
  expect(await screen.findByLabelText('Açıklama')).toHaveProp('value', 'Kargo');
  await screen.findByText('Eklendi: fis.jpg');
  expect(getPathname()).toBe('/finance/cash/new');
});
