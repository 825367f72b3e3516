/*
 * Tests the screens of the user's own account in the running app: profile, second factor, sessions
 * and notifications. Each test arms a failure of the service at a chosen request, then checks that
 * the screen offers another try instead of showing blank or empty data, and that the try succeeds.
 */
import { act, fireEvent, waitFor } from '@testing-library/react-native';
import { router } from 'expo-router';
import { renderRouter, screen } from 'expo-router/testing-library';
import { apiClient } from '@/data';
import { startSignedIn } from '@/data/testing';

/**
 * The account belongs to no company, so its requests go without the tenant headers.
 */
const options = { skipTenantHeaders: true };
const open = (initialUrl: string) => renderRouter('./src/app', { initialUrl });
const press = async (label: string) => {
  const control = await screen.findByLabelText(label);
  await act(async () => fireEvent.press(control));
};
const type = async (label: string, text: string) =>
  fireEvent.changeText(await screen.findByLabelText(label), text);

test('a profile that failed to load can’t be blanked, and one without a phone can be saved', async () => {
  const { service } = await startSignedIn({ email: 'depo@ornek.test' });
  // Starts on another screen, so that the failure is armed when the app is already up and meets
  // the profile's own request.
  open('/notifications');
  await screen.findByText('Bildirim yok');
  service.fail({ outcome: 400, on: /^GET users.me$/ });
  act(() => router.push('/profile'));
  const retry = await screen.findByText('Tekrar dene');
  // Without a loaded profile there is nothing to save; a button here could overwrite the names
  // with empty fields.
  expect(screen.queryByLabelText('Kaydet')).toBeNull();

  fireEvent.press(retry);
  await type('Ad', 'Mert');
  await press('Kaydet');
  await screen.findByText(/Profil güncellendi\./);
  // Changing the first name must leave the last name as it was.
  expect(await apiClient.get('users/me', options)).toMatchObject({ firstName: 'Mert', lastName: 'Aydın' });

  await type('Telefon', '12');
  await press('Kaydet');
  await screen.findByText(/Girilen bilgileri kontrol edin/);
});

test('a second factor is set up, and its recovery codes show even when the first answer was lost', async () => {
  const { service } = await startSignedIn();
  open('/security');
  await press('Kur');
  // Separators don't count: this holds five digits, too few for the button.
  await type('Doğrulama kodu', '24-68 1');
  expect(screen.getByLabelText('Etkinleştir')).toBeDisabled();
  await type('Doğrulama kodu', '24-68 109');
  // The factor gets enabled but the answer with the recovery codes is lost. Pressing again must
  // still show them, since the user has no others.
  service.fail({ outcome: 'drop-response', on: /^POST auth.2fa.enable/ });
  await press('Etkinleştir');
  await screen.findByText(/işlem yapılmış olabilir/);
  await press('Etkinleştir');
  const [recoveryCode] = await screen.findAllByText(/^\w{5}-\w{5}$/);
  // Spaces around the code, as pasting may bring them, must not matter when it is used below.
  const typed = ` ${recoveryCode?.props.children} `;
  await press('Kaydettim');
  // All ten are left: setting up took the authenticator's code, not one of these.
  await screen.findByText(/Kalan kurtarma kodu: 10\./);

  await press('Kapat');
  await type('Şifre', 'kelvora-demo');
  await type('Doğrulama ya da kurtarma kodu', typed);
  await press('İki adımlı girişi kapat');
  await screen.findByText('Kapalı');
});

test('the other sessions can be ended, and a failed list is no empty one', async () => {
  const { service } = await startSignedIn();
  service.fail({ outcome: 400, on: /^GET sessions/ });
  open('/security');
  const retry = await screen.findByText('Tekrar dene');
  expect(screen.queryByText('Aktif oturum yok')).toBeNull();
  fireEvent.press(retry);
  await screen.findByText('Mobil uygulama (bu cihaz)');
  // Two buttons for the other sessions; the one on this device has none.
  expect(screen.getAllByText('Sonlandır')).toHaveLength(2);
  fireEvent.press(screen.getAllByText('Sonlandır')[0]);
  await waitFor(() => expect(screen.queryByText('Web · Chrome')).toBeNull());
});

test('important notifications come first, and a pressed one is no longer new', async () => {
  const { service } = await startSignedIn();
  await apiClient.patch('settings/preferences', { importantNotificationTypes: ['contract.ending'] }, options);
  // The escaped question mark limits the failure to the list with its query; other notification
  // requests pass.
  service.fail({ outcome: 400, on: /^GET notifications\?/ });
  open('/notifications');
  const retry = await screen.findByText('Tekrar dene');
  expect(screen.queryByText('Bildirim yok')).toBeNull();
  fireEvent.press(retry);

  const [first] = await screen.findAllByText('Yeni');
  // The type made important above carries the star and leads the list.
  expect(screen.getAllByRole('button', { name: /Yeni/ })[0]).toHaveTextContent(/^⭐ Sözleşme bitiyor/);
  // Counted before the press, so the test doesn't depend on how many the service starts with.
  const unread = screen.getAllByText('Yeni').length;
  fireEvent.press(first);
  await waitFor(() => expect(screen.getAllByText('Yeni')).toHaveLength(unread - 1));
});
