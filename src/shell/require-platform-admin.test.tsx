/*
 * Mounts the operator gate over a small route table and checks both outcomes: the area opens once
 * a failed check has been retried, and a signed-in user who is no operator gets a refusal that
 * leads to the choice of company.
 */
import { Slot } from 'expo-router';
import { renderRouter, screen } from 'expo-router/testing-library';
import { AuthProvider } from '@/data';
import { signIn, startService, startSignedIn } from '@/data/testing';
import { Text } from '@/design-system';
import { press } from '@/ui/testing';
import { RequirePlatformAdmin } from './require-platform-admin';

const Area = () => (
  <AuthProvider>
    <RequirePlatformAdmin>
      <Slot />
    </RequirePlatformAdmin>
  </AuthProvider>
);
const routes = {
  'platform/_layout': Area,
  'platform/users': () => <Text>Kullanıcılar</Text>,
  'select-company': () => <Text>Şirket Seçin</Text>,
};
const open = () => renderRouter(routes, { initialUrl: '/platform/users' });

test('the area opens to operators, also when the first check has failed', async () => {
  const service = startService();
  await signIn('operator@ornek.test');
  // Set before the area opens, so that the gate's own check is the request that meets the failure.
  service.fail({ outcome: 'drop', on: /platform/ });
  open();
  expect(screen.getByText('Yükleniyor')).toBeOnTheScreen();
  await press('Tekrar dene');
  await screen.findByText('Kullanıcılar');
});

test('others are led out', async () => {
  await startSignedIn();
  open();
  await screen.findByText('Bu alan yalnız süper yöneticilere açıktır');
  // The router started inside the area, so there is nothing to go back to and the button has to
  // replace the route.
  await press('Uygulamaya dön');
  await screen.findByText('Şirket Seçin');
});
