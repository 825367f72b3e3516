/*
 * Follows the set-up button through its looks as the window widens, the user dismisses it and the
 * steps get done, and checks that a user without the right doesn't even cause the status to be
 * asked for.
 */
import { act, waitFor } from '@testing-library/react-native';
import { renderRouter, screen } from 'expo-router/testing-library';
import { AuthProvider, PermissionsProvider, TenantProvider } from '@/data';
import { startSignedIn } from '@/data/testing';
import { Dimensions } from '@/design-system';
import { SetupFab } from './setup-fab';
import { acknowledgeSetupStep, setSetupDismissed } from './setup-status';

const Home = () => (
  <AuthProvider>
    <TenantProvider>
      <PermissionsProvider>
        <SetupFab />
      </PermissionsProvider>
    </TenantProvider>
  </AuthProvider>
);

test('the button follows the set-up from step to step', async () => {
  await startSignedIn();
  renderRouter({ index: Home });
  await screen.findByLabelText('Kurulum sihirbazı, 5 adım kaldı');
  expect(screen.queryByText('Kurulum sihirbazı')).toBeNull();

  const phone = Dimensions.get('window');
  // The words need a wide window; 4 of 9 steps done leaves 5.
  act(() => Dimensions.set({ window: { ...phone, width: 820 } }));
  screen.getByText('5 adım kaldı · 4/9');
  // Dismissing brings back the small form although the window is still wide, so just the badge's
  // number remains.
  await act(() => setSetupDismissed(true));
  await screen.findByText('5');
  expect(screen.queryByText('Kurulum sihirbazı')).toBeNull();

  for (const step of ['company', 'logo', 'brand', 'typography', 'modules'] as const)
    await act(() => acknowledgeSetupStep(step));
  await screen.findByLabelText('Kurulum sihirbazı, tamamlandı');
  // The dimensions are shared, so the phone's are put back for the next test.
  act(() => Dimensions.set({ window: phone }));
});

test('it is not for those who may not change the settings', async () => {
  const { service } = await startSignedIn({ email: 'depo@ornek.test' });
  renderRouter({ index: Home });
  const asked = () => service.requests.map(({ path }) => path);
  // That nothing was asked means something only once the rights have been requested; the empty
  // `act` then lets pending updates run.
  await waitFor(() => expect(asked()).toContain('users/me/permissions'));
  await act(async () => {});
  expect(asked()).not.toContain('customization/setup');
});
