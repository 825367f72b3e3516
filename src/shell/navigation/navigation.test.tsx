/*
 * Renders the real routes from src/app and drives them as a user would, by test IDs and Turkish
 * texts. Each test sets the layout and signs in before it opens the tabs, because the first
 * drawing already depends on both. Two tests cover the bar at the bottom, two the panels that
 * stand in its place.
 */
import { act, fireEvent, waitFor } from '@testing-library/react-native';
import { router } from 'expo-router';
import { renderRouter, screen } from 'expo-router/testing-library';
import { apiClient } from '@/data';
import { startSignedIn } from '@/data/testing';
import { setMobileLayout } from '../mobile-layout';

const openTabs = () => renderRouter('./src/app');
const press = (testID: string) => fireEvent.press(screen.getByTestId(testID));

// The default for each test; those about the bar at the bottom switch to 'app' before they render.
beforeEach(() => setMobileLayout('panel'));

test('the bar at the bottom switches between the tabs', async () => {
  setMobileLayout('app');
  await startSignedIn();
  const { getPathname } = openTabs();
  expect((await screen.findAllByRole('tab')).map((tab) => tab.props.accessibilityLabel)).toEqual([
    'Ana Sayfa',
    'İşlemler',
    'Tara',
    'Raporlar',
    'Menü',
  ]);
  expect(screen.getByTestId('tab-index')).toBeSelected();
  press('tab-menu');
  await waitFor(() => expect(screen.getByTestId('tab-menu')).toBeSelected());
  expect(getPathname()).toBe('/menu');
});

test('a tab that fails to draw leaves the others alone', async () => {
  setMobileLayout('app');
  await startSignedIn();
  // Kept so that the replacement below can pass on every request but the one for the summary.
  const send = global.fetch;
  // The reply counts as a success but holds no data, so it is the drawing of the first tab that
  // breaks and not the request.
  global.fetch = async (input, init) =>
    `${input}`.endsWith('dashboard/summary') ? Response.json({ success: true, data: {} }) : send(input, init);
  // React logs errors thrown while drawing, which are expected here.
  jest.spyOn(console, 'error').mockImplementation();
  openTabs();
  await screen.findByText('Bu ekran açılamadı');
  press('tab-menu');
  expect(await screen.findByText('Çıkış Yap')).toBeVisible();
});

test('a panel style chosen on another screen stands as soon as the user is back', async () => {
  await startSignedIn();
  // Written before the tabs open, so that they start with this theme and not with a change to it.
  await apiClient.patch('settings/preferences', { workspaceTheme: 'simple' }, { skipTenantHeaders: true });
  openTabs();
  fireEvent.press(await screen.findByTestId('nav-all'));
  // The menu of this theme is short, its search isn't.
  fireEvent.changeText(screen.getByLabelText('Menüde ara'), 'mizan');
  await screen.findByText('Mizan');
  fireEvent.changeText(screen.getByLabelText('Menüde ara'), 'yok böyle bir ekran');
  await screen.findByText('Eşleşen ekran yok.');
  fireEvent.press(screen.getByText('Panel düzenini değiştir'));
  fireEvent.press(await screen.findByTestId('panel-style-topnav'));
  await screen.findByText(/“Üst Menü Paneli” uygulandı\./);
  act(() => router.back());
  expect(await screen.findByTestId('panel-topnav')).toBeVisible();

  // The menu opens a second time, and the search typed before must be gone from it.
  press('nav-all');
  expect(screen.getByLabelText('Menüde ara')).toHaveProp('value', '');
});

test('the rail holds the modules in which the user may open something, and opens their screens beside it', async () => {
  await startSignedIn({ email: 'depo@ornek.test' });
  await apiClient.patch('settings/preferences', { panelStyle: 'modules' }, { skipTenantHeaders: true });
  const { getPathname } = openTabs();
  fireEvent.press(await screen.findByTestId('rail-stock'));
  expect(screen.getByTestId('rail-stock')).toBeSelected();
  expect(screen.getByTestId('rail-index')).not.toBeSelected();
  // This user may open nothing in accounting, so the rail leaves the whole module out.
  expect(screen.queryByTestId('rail-accounting')).toBeNull();

  press('flyout-warehouses');
  await waitFor(() => expect(getPathname()).toBe('/inventory/warehouses'));
  // Opening a screen also closes the flyout it was chosen from.
  expect(screen.queryByTestId('flyout-warehouses')).toBeNull();
});
