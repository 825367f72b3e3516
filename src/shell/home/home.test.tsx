import { act, fireEvent, waitFor, within } from '@testing-library/react-native';
import { router } from 'expo-router';
import { renderRouter, screen } from 'expo-router/testing-library';
import { ScrollView } from 'react-native';
import { apiClient, deviceStore, invalidateQueries } from '@/data';
import { connect, enterApp, holdAnswers } from '@/data/testing';
import { LATEST_RELEASE } from '@/domain';
import { setMobileLayout } from '../mobile-layout';
import { greetingAt } from './home-header';
import { WHATS_NEW_SEEN_KEY } from './whats-new-sheet';

const preferences = () =>
  apiClient.get<Record<string, unknown>>('settings/preferences', { skipTenantHeaders: true });
const prefer = (fields: object) =>
  apiClient.patch('settings/preferences', fields, { skipTenantHeaders: true });

/** Opens the app on the home of a user who has seen it before. */
async function openHome(entry: Parameters<typeof enterApp>[0] = {}, fields: object = {}) {
  const app = await enterApp(entry);
  await prefer({ workspaceProfile: 'skipped', trainingPrompt: 'dismissed', ...fields });
  renderRouter('./src/app', { initialUrl: '/' });
  await screen.findByText('Ana ekranı düzenle');
  await screen.findByText('Kısayollarım');
  return app;
}

const press = async (name: string, place = 0) => {
  const controls = await screen.findAllByRole('button', { name });
  await act(async () => fireEvent.press(controls.at(place)));
};

/** What stands over the sections and reports, from top to bottom. */
const headings = () =>
  screen.getAllByRole('heading').map(({ props }) => props['aria-label'] ?? props.children);

test('the figures come with the first answers, and follow what the user writes', async () => {
  const { service } = await enterApp();
  const answer = holdAnswers(/users.me$/);
  const before = service.requests.length;
  const asked = () => service.requests.slice(before).map(({ path }) => path);
  renderRouter('./src/app', { initialUrl: '/' });
  await waitFor(() => expect(asked().sort()).toEqual(['dashboard/summary', 'users/me']));
  answer();
  await screen.findByLabelText(/^Net Nakit ₺[\d.]+,\d\d\. Kasa ve bankayı açar$/);
  expect(asked().filter((path) => path === 'dashboard/summary')).toHaveLength(1);

  screen.getByLabelText('Toplam Müşteri: 17');
  act(() => router.push('/notifications'));
  await act(async () => {
    await apiClient.post('current-accounts', { name: 'Yeni Müşteri' });
    invalidateQueries('current-accounts');
  });
  act(() => router.back());
  await screen.findByLabelText('Toplam Müşteri: 18');
});

test('a failed load shows itself, with a way to try again', async () => {
  const { service } = await openHome();
  process.stderr.write('opened\n');
  service.fail({ outcome: 503, times: 3, on: /dashboard/ });
  const [page] = screen.UNSAFE_getAllByType(ScrollView);
  await act(async () => page?.props.refreshControl.props.onRefresh());
  process.stderr.write('refreshed\n');
  await screen.findByText('Hizmet şu anda yanıt veremiyor.', {}, { timeout: 5000 });
  process.stderr.write('failed\n');

  await press('Tekrar dene');
  await screen.findByText('Net Nakit');
});

test('an edited home is kept for one company and not the other', async () => {
  const { selectCompany } = await openHome();
  await press('Ana ekranı düzenle');
  await press('Açık', 2);
  // Quick presses build upon each other.
  const [, , , , up] = screen.getAllByRole('button', { name: '↑' });
  fireEvent.press(up);
  fireEvent.press(screen.getAllByRole('button', { name: '↑' })[3]);
  await press(/^Rapor ekle/);
  fireEvent.press(await screen.findByText('Borçlu cariler'));
  await press('Liste');
  await press('Ana ekrana ekle');
  await press('Tamam');
  await screen.findByText('Akasya Otelcilik A.Ş.');
  const edited = headings();
  console.log(edited);
});
