/*
 * Tests how preferences are read, cleaned and changed through the two hooks, against the service
 * that `startSignedIn` sets up. Fields stored with the plain client stand for what another client
 * has left behind. The hooks then run inside the session providers, and a test waits for the
 * answer or its failure before it goes on. Reading the record back shows what the service has
 * kept, apart from what the screen shows.
 */
import { act, renderHook, waitFor } from '@testing-library/react-native';
import type { ReactNode } from 'react';
import { apiClient } from '../http/api-client';
import { AuthProvider } from '../session/auth';
import { TenantProvider } from '../session/tenant';
import { setConnected, startSignedIn } from '../testing';
import { useUserPreferences } from './user-preferences';
import { useWorkPrefs } from './work-preferences';

const path = 'settings/preferences';
const options = { skipTenantHeaders: true };
const stored = () => apiClient.get(path, options);
const store = (fields: object) => apiClient.patch(path, fields, options);

const App = ({ children }: { children: ReactNode }) => (
  <AuthProvider>
    <TenantProvider>{children}</TenantProvider>
  </AuthProvider>
);
const renderPreferences = () => renderHook(useUserPreferences, { wrapper: App }).result;
const renderWorkPrefs = () => renderHook(useWorkPrefs, { wrapper: App }).result;

/**
 * The suffix runs from 10 to 69, which gives each id the same length and the shape of a UUID.
 * Sixty are more than either limit allows: 50 favourites and 10 recent accounts.
 */
const ids = Array.from({ length: 60 }, (_, index) => `5b2f8a52-0f2e-4a0c-9d0a-3a2c1c3f6b${index + 10}`);
const [a = '', b = '', c = ''] = ids;

test('what other clients have stored wrongly reaches no screen', async () => {
  const { companies } = await startSignedIn();
  const companyId = companies[0]?.companyId ?? '';
  await store({
    favoriteAccounts: { [companyId]: ['no id', ...ids], 'no id': [a] },
    recentAccounts: { [companyId]: ids },
    workDefaults: { [companyId]: { paymentDays: 366, priceLevel: '2', warehouseId: a } },
    homeShortcuts: ['collection', 'collection', 'unknown', 'sales-invoice'],
    workspaceProfile: 'skipped',
    importantNotificationTypes: ['task.assigned', 7],
    panelStyle: 'floating',
    notificationSound: 'off',
    smartAlerts: 'yes',
    trainingPrompt: 'later',
  });
  const app = renderPreferences();
  await waitFor(() => expect(app.current.loaded).toBe(true));
  // 61 favourites were stored, and "no id" goes before the limit of 50 applies, or only 49 ids
  // would be left. `toEqual` passes over undefined members, so the rejected `panelStyle`,
  // `smartAlerts` and `trainingPrompt` aren't listed.
  expect(app.current.preferences).toEqual({
    printSettings: expect.objectContaining({ paperSize: 'A4' }),
    favoriteAccounts: { [companyId]: ids.slice(0, 50) },
    recentAccounts: { [companyId]: ids.slice(0, 10) },
    workDefaults: { [companyId]: { warehouseId: a } },
    homeShortcuts: ['collection', 'sales-invoice'],
    workspaceProfile: 'skipped',
    importantNotificationTypes: ['task.assigned'],
    notificationSound: 'off',
  });
});

test('quick stars all hold, and so do the favourites of another company', async () => {
  const { companies } = await startSignedIn();
  const [here = '', there = ''] = companies.map(({ companyId }) => companyId);
  await store({ favoriteAccounts: { [there]: [c] } });
  const app = renderWorkPrefs();
  await waitFor(() => expect(app.current.loaded).toBe(true));
  const { toggleFavorite, recordRecent } = app.current;
  // All four come from one render, so each has to start from the list that the one before left:
  // [a], [b, a], [c, b, a], then [c, a]. Starting from the rendered `favorites`, they would undo
  // each other.
  await act(() => Promise.all([toggleFavorite(a), toggleFavorite(b), toggleFavorite(c), toggleFavorite(b)]));
  expect(app.current.favorites).toEqual([c, a]);
  expect(await stored()).toEqual({ favoriteAccounts: { [here]: [c, a], [there]: [c] } });

  await act(async () => recordRecent(a));
  await waitFor(() => expect(app.current.recents).toEqual([a]));
});

test('nothing is kept over preferences that the service has not given', async () => {
  const { service, companies } = await startSignedIn();
  const favoriteAccounts = { [companies[0]?.companyId ?? '']: [a] };
  await store({ favoriteAccounts });
  // Only reads fail, so the rejection below comes from the missing record and not from the PATCH.
  const mend = service.fail({ outcome: 400, on: /^GET settings/, times: 9 });
  const app = renderWorkPrefs();
  const preferences = renderPreferences();
  await waitFor(() => expect(preferences.current.error).toBeTruthy());
  await act(() => expect(app.current.toggleFavorite(b)).rejects.toThrow());
  expect(app.current.loaded).toBe(false);
  // `stored` is itself a GET of the settings, so the failure has to end first.
  mend();
  expect(await stored()).toEqual({ favoriteAccounts });
});

test('a change reaches every reader at once', async () => {
  await startSignedIn();
  // Each call renders a tree with providers of its own, so the change has to travel by something
  // that both trees share.
  const [screen, panel] = [renderPreferences(), renderPreferences()];
  await waitFor(() => expect(screen.current.loaded && panel.current.loaded).toBe(true));
  await act(() => screen.current.update({ panelStyle: 'modules' }));
  expect(panel.current.preferences.panelStyle).toBe('modules');
  setConnected(false);
  await act(() => expect(screen.current.update({ panelStyle: 'topnav' })).rejects.toThrow());
  expect(panel.current.preferences.panelStyle).toBe('modules');
});
