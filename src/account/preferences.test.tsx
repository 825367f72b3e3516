/*
 * Drives the preferences screen through the whole app and then reads back what the test service
 * has kept. Each test signs in first, since the service and the session come from that call, seeds
 * stored preferences where it needs them, and opens the screen last, so that its first load finds
 * the seed. The closing checks compare the complete stored object, so a save that loses or adds a
 * field fails as well as one with a wrong value.
 */
import { fireEvent, waitFor } from '@testing-library/react-native';
import { renderRouter, screen } from 'expo-router/testing-library';
import { apiClient } from '@/data';
import { startSignedIn } from '@/data/testing';

const path = 'settings/preferences';
const options = { skipTenantHeaders: true };
const stored = () => apiClient.get(path, options);
/**
 * Goes past the screen and patches the service directly, with the same path and options as the
 * read above. It must run before openScreen, or the screen may load without these fields.
 */
const store = (fields: object) => apiClient.patch(path, fields, options);

const openScreen = () => renderRouter('./src/app', { initialUrl: '/preferences' });

test('a choice is marked once it is kept, and fields of other clients stay', async () => {
  await startSignedIn();
  await store({ sidebarWidth: 240 });
  openScreen();
  fireEvent.press(await screen.findByTestId('theme-simple'));
  await screen.findByText(/“Sade” teması uygulandı\./);
  // The confirmation text is awaited first, so the mark is looked at after the save has been
  // reported.
  expect(screen.getByTestId('theme-simple')).toBeChecked();
  expect(await stored()).toEqual({ sidebarWidth: 240, workspaceTheme: 'simple' });
});

test('two switches in quick succession both hold', async () => {
  await startSignedIn();
  await store({ importantNotificationTypes: ['task.assigned'] });
  openScreen();
  fireEvent.press(await screen.findByTestId('important-payment_link.paid'));
  // Nothing is awaited between the two presses, so the second can come while the first save is
  // still under way. Were its list built from the one loaded at the start, 'payment_link.paid'
  // would be lost; the stored list must hold both after 'task.assigned'.
  fireEvent.press(screen.getByTestId('important-leave.decided'));
  await waitFor(() => expect(screen.getByTestId('important-leave.decided')).toBeChecked());
  expect(await stored()).toEqual({
    importantNotificationTypes: ['task.assigned', 'payment_link.paid', 'leave.decided'],
  });
});

test('preferences that failed to load can’t be changed until they have arrived', async () => {
  const { service } = await startSignedIn({ email: 'depo@ornek.test' });
  // Fails the load of the settings before the screen opens. The app layout is still shown as
  // chosen, but the theme choice stays away: a choice made over unknown preferences could
  // overwrite them.
  service.fail({ outcome: 400, on: /^GET settings/ });
  openScreen();
  const retry = await screen.findByText('Tekrar dene');
  expect(screen.getByTestId('layout-app')).toBeChecked();
  expect(screen.queryByTestId('workspace-theme')).toBeNull();

  fireEvent.press(retry);
  await screen.findByTestId('workspace-theme');
  // Checked after the load has succeeded, so the text is missing for this user and not because of
  // the failure.
  expect(screen.queryByText('Yönetici özeti ve akıllı uyarılar')).toBeNull();
});

test('the panel styles show in the panel layout alone', async () => {
  await startSignedIn();
  openScreen();
  fireEvent.press(await screen.findByTestId('layout-panel'));
  expect(screen.getByTestId('panel-style-classic')).toBeChecked();
  fireEvent.press(screen.getByTestId('panel-style-modules'));
  await screen.findByText(/“Modül Paneli” uygulandı\./);
  fireEvent.press(screen.getByTestId('layout-app'));
  expect(screen.queryByTestId('panel-style-modules')).toBeNull();
});

test('the defaults of a company leave those of the others alone and drop a warehouse that is gone', async () => {
  const { companies } = await startSignedIn();
  const [here = '', there = ''] = companies.map(({ companyId }) => companyId);
  const others = { [there]: { paymentDays: 30 } };
  const gone = '5b2f8a52-0f2e-4a0c-9d0a-3a2c1c3f6b11';
  // Seeds two companies: one with defaults that must survive untouched, and the current one with a
  // warehouse id that matches none of its warehouses.
  await store({ workDefaults: { ...others, [here]: { warehouseId: gone, priceLevel: 2 } } });
  openScreen();
  fireEvent.press(await screen.findByLabelText('Varsayılan depo: Ana depo'));
  await screen.findByText('Merkez Depo');
  fireEvent.press(screen.getAllByLabelText('Kapat')[0]);
  fireEvent.press(screen.getByTestId('defaults-save'));
  await screen.findByText(/Varsayılanlar kaydedildi\./);
  // No warehouse was picked, only the list opened and closed. Saving still drops the unknown id
  // and keeps priceLevel 2, while the other company's 30 days stay.
  expect(await stored()).toEqual({ workDefaults: { ...others, [here]: { priceLevel: 2 } } });
});

test('payment days are kept as whole days within a year', async () => {
  const { companies } = await startSignedIn();
  const companyId = companies[0]?.companyId ?? '';
  openScreen();
  const days = await screen.findByLabelText('Fatura vadesi (gün)');
  // The rounds build on each other. '400' is cut to 365, '-5' raised to 0 and '7,5', with its
  // decimal comma, rounded to 8. 'otuz' is no number, so the 8 of the round before stays; the
  // order of these two matters. An empty field clears the value, and toEqual treats an undefined
  // field like a missing one.
  for (const [typed, paymentDays] of [
    ['400', 365],
    ['-5', 0],
    ['7,5', 8],
    ['otuz', 8],
    ['', undefined],
  ] as const) {
    fireEvent.changeText(days, typed);
    fireEvent.press(screen.getByTestId('defaults-save'));
    await waitFor(() => expect(screen.queryByText('Yükleniyor')).toBeNull());
    expect(await stored()).toEqual({ workDefaults: { [companyId]: { paymentDays } } });
  }
  // The field itself must show what was kept. '500' right after '400' is the hard case: the stored
  // value is 365 before and after, so the text has to be put right although the value didn't
  // change.
  for (const [typed, kept] of [
    ['400', '365'],
    ['500', '365'],
    ['-5', '0'],
  ]) {
    fireEvent.changeText(days, typed);
    fireEvent.press(screen.getByTestId('defaults-save'));
    await waitFor(() => expect(days).toHaveProp('value', kept));
  }
});
