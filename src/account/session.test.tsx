/*
 * Follows a session through the whole app: signing in with a second factor, choosing a company,
 * being cut off, expiring and coming back. The service is started and its faults are set before
 * the app is opened, because the first requests leave as soon as it renders. Besides the visible
 * page, the tests check the navigation history, the requests sent and whether temporary files were
 * deleted.
 */
import { act } from '@testing-library/react-native';
import { router } from 'expo-router';
import { renderRouter, screen } from 'expo-router/testing-library';
import { Alert } from 'react-native';
import { endSession, expireSession } from '@/data/session/session';
import { saveStoredTenant } from '@/data/session/tenant-selection';
import { setConnected, startService, startSignedIn } from '@/data/testing';
import { deleteAllTemporaryFiles } from '@/devices/files';
import { press, type } from '@/ui/testing';

// Jest lifts this call above the imports, so the session code gets the mock too and its calls can
// be counted.
jest.mock('@/devices/files', () => ({ deleteAllTemporaryFiles: jest.fn() }));

const open = (initialUrl: string) => renderRouter('./src/app', { initialUrl });

test('a wrong code makes room for the right one, and companies that failed to load for another try', async () => {
  await endSession();
  const service = startService();
  open('/');
  await screen.findByText('Hoş geldiniz');
  type('E-posta veya kullanıcı adı', 'guvenli');
  await press('Giriş Yap');
  expect(screen.getByText(/e-posta adresinizi yazın/)).toBeVisible();
  // A name without an address is refused in the form itself; nothing may have reached the service.
  expect(service.requests).toEqual([]);

  type('E-posta veya kullanıcı adı', ' guvenli@ornek.test ');
  type('Şifre', 'kelvora-demo');
  await press('Giriş Yap');
  await screen.findByText('İki adımlı doğrulama');
  // No button is pressed after this: six digits are enough to send the code, and the spaces
  // between them don't count.
  type('Doğrulama kodu', '12 34 56');
  expect(await screen.findByText(/Doğrulama kodu hatalı/)).toBeVisible();
  expect(screen.getByLabelText('Doğrulama kodu')).toHaveProp('value', '');

  // Set before the right code is typed, so that the sign-in succeeds and the list of companies
  // right after it fails.
  service.fail({ outcome: 400, on: /tenant.options/ });
  type('Doğrulama kodu', '246810');
  await press('Tekrar dene');
  await press(/Çınar Mobilya/);
  await screen.findByLabelText('Menü');
});

test("a company that isn't the user's gives way to the choice of one, which also leads out", async () => {
  const { service } = await startSignedIn({ email: 'depo@ornek.test' });
  await saveStoredTenant({ organizationId: 'another', companyId: 'of-another-user' });
  open('/finance/cash');
  await screen.findByText(/Çınar Mobilya/);
  expect(router.canGoBack()).toBe(false);

  const alert = jest.spyOn(Alert, 'alert');
  await press('Çıkış Yap');
  // The buttons are the third argument of Alert.alert, and the second of them confirms. The test
  // calls its handler itself, as there is no native dialog to tap.
  await act(async () => alert.mock.lastCall?.[2]?.[1]?.onPress?.());
  await screen.findByText('Hoş geldiniz');
  expect(service.requests.at(-1)?.headers).not.toHaveProperty('x-company-id');
});

const signInByHand = async () => {
  type('E-posta veya kullanıcı adı', 'sahip@ornek.test');
  type('Şifre', 'kelvora-demo');
  await press('Giriş Yap');
  await press(/^Çınar Mobilya/);
};
/**
 * Losing the connection and regaining it is what makes the app try again.
 */
const comeBack = () =>
  act(async () => {
    setConnected(false);
    setConnected(true);
  });

test.each([
  ['has returned', comeBack],
  ['has signed in', signInByHand],
])('what a link opens waits with all that lies on the phone until the user %s', async (_, enter) => {
  const { service } = await startSignedIn();
  // Drops the request for the user, so the app can't tell who is there and shows the sign-in page,
  // though the session hasn't ended.
  service.fail({ outcome: 'drop', on: /users.me$/ });
  // Forgets calls made during the setup; otherwise the check below could fail because of them.
  jest.mocked(deleteAllTemporaryFiles).mockClear();
  const { getPathnameWithParams } = open('/finance/cash/new?type=EXPENSE');
  await screen.findByText('Hoş geldiniz');
  expect(deleteAllTemporaryFiles).not.toHaveBeenCalled();
  await enter();
  await screen.findByLabelText('Açıklama');
  expect(getPathnameWithParams()).toBe('/finance/cash/new?type=EXPENSE');
});

test('a session that ends in a changed form leaves nothing behind the sign-in page, and the form to its user', async () => {
  await startSignedIn();
  jest.mocked(deleteAllTemporaryFiles).mockClear();
  open('/');
  await screen.findByLabelText('Menü');
  // Each push has its own act, so the pages are stacked one by one and there is a history for the
  // expiry to clear.
  for (const page of ['/finance/cash', '/finance/cash/new'] as const)
    await act(async () => router.push(page));
  type('Açıklama', 'Kira');
  await act(expireSession);
  await screen.findByText('Hoş geldiniz');
  expect(router.canGoBack()).toBe(false);
  expect(deleteAllTemporaryFiles).toHaveBeenCalled();

  await signInByHand();
  // The same user finds the typed text again, although the pages and temporary files were cleared.
  await screen.findByDisplayValue('Kira');
});
