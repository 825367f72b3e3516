import { fireEvent } from '@testing-library/react-native';
import { Slot } from 'expo-router';
import { renderRouter, screen } from 'expo-router/testing-library';
import { Text } from '@/design-system';
import { RequirePlatformAdmin } from './require-platform-admin';

let mockIsOperator: boolean | null;
jest.mock('./use-platform-admin', () => ({ usePlatformAdmin: () => mockIsOperator }));

const Area = () => (
  <RequirePlatformAdmin>
    <Slot />
  </RequirePlatformAdmin>
);
const routes = {
  'platform/_layout': Area,
  'platform/users': () => <Text>Kullanıcılar</Text>,
  'select-company': () => <Text>Şirket Seçin</Text>,
};

test.each([
  [null, 'Yükleniyor'],
  [true, 'Kullanıcılar'],
  [false, 'Bu alan yalnız süper yöneticilere açıktır'],
])('while the check says %s the area shows "%s"', async (isOperator, text) => {
  mockIsOperator = isOperator;
  renderRouter(routes, { initialUrl: '/platform/users' });
  expect(screen.getByText(text)).toBeOnTheScreen();
  if (isOperator !== false) return;

  fireEvent.press(screen.getByText('Uygulamaya dön'));
  await screen.findByText('Şirket Seçin');
});
