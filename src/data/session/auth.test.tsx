/*
 * Runs the session, the chosen company and the rights, nested as providers, against the simulated
 * service and the device's stores. Each test starts the service, renders the providers around a
 * hook that exposes their contexts, and then signs in or out, switches company, or makes requests
 * fail. It checks what the contexts show, what stays on the device and which requests or records
 * reached the service.
 */
import { act, renderHook, waitFor } from '@testing-library/react-native';
import type { ReactNode } from 'react';
import { createCurrentAccountRequestSchema } from '@/domain';
import { apiClient, offlineCacheKey } from '../http/api-client';
import { NetworkOfflineError } from '../http/errors';
import { countRecords } from '../offline/count-records';
import { deviceStore } from '../offline/device-store';
import { getOfflineCacheScope, readPersisted } from '../offline/offline-cache';
import { OfflineSync } from '../offline/offline-sync';
import { flushOutbox, sendOrQueue } from '../offline/outbox';
import { enqueueDraftEvent, loadDraft, markDraftEventSynced } from '../offline/vehicle-drafts';
import { createQueries, queryFor } from '../queries/queries';
import { useQuery } from '../queries/use-query';
import {
  grant,
  pauseResponses,
  runTimers,
  setConnected,
  startService,
  startSignedIn,
  useFakeTime,
} from '../testing';
import { AuthProvider, hasStoredSession, useAuth } from './auth';
import { PermissionsProvider, usePermissions } from './permissions';
import { expireSession, refreshSession, secureTokens } from './session';
import { TenantProvider, useTenant } from './tenant';
import { loadStoredTenant } from './tenant-selection';

// Undoes the spies on the clock, the token store and the device store. Fake timers aren't covered
// by this, so the tests that use them switch back themselves.
afterEach(() => jest.restoreAllMocks());

const App = ({ children }: { children: ReactNode }) => (
  <AuthProvider>
    <TenantProvider>
      <PermissionsProvider>
        {children}
        <OfflineSync />
      </PermissionsProvider>
    </TenantProvider>
  </AuthProvider>
);

/**
 * Returns once the session is settled; companies and rights may still be loading, so tests that
 * need them wait on their own. Read app.current anew after each step: a value taken out of it
 * earlier stays as it was.
 */
async function renderApp() {
  const { result } = renderHook(
    () => {
      const auth = useAuth();
      useQuery(queryFor(auth.user?.id, createQueries('me:').get('users/me')));
      return { auth, tenant: useTenant(), permissions: usePermissions() };
    },
    { wrapper: App },
  );
  await waitFor(() => expect(result.current.auth.status).not.toBe('loading'), { timeout: 10_000 });
  return result;
}

const credentials = (name: string) => ({ email: `${name}@ornek.test`, password: 'kelvora-demo' });

test('the app finds the session, the companies and the rights that it was left with', async () => {
  const { user, companies, scope } = await startSignedIn({ email: 'depo@ornek.test' });
  const app = await renderApp();
  const { id, email, firstName, lastName, status } = user;
  expect(app.current.auth.user).toEqual({ id, email, firstName, lastName, status });
  await waitFor(() => expect(app.current.permissions.loading).toBe(false));
  expect(app.current.permissions.can('product.view')).toBe(true);
  // A list of keys asks for all of them: product.view is granted, cash.view isn't, so the pair is
  // refused.
  expect(app.current.permissions.can(['product.view', 'cash.view'])).toBe(false);
  expect(app.current.tenant).toMatchObject({ selection: companies[0], loading: false });
  expect(getOfflineCacheScope()).toBe(scope);
  await waitFor(async () => expect(await readPersisted(offlineCacheKey('users/me'))).not.toBeNull());
});

test('nobody counts as refused while the session, the company or the rights are still read', async () => {
  await startSignedIn();
  const answers = new Set<boolean>();
  const { result } = renderHook(
    () => {
      const permissions = usePermissions();
      // Collects the answer of each render that claims to be loaded, because a brief refusal would
      // be gone by the final check. Exactly [true] also rules out that nothing was collected.
      if (!permissions.loading) answers.add(permissions.can('cash.view'));
      return permissions;
    },
    { wrapper: App },
  );
  await waitFor(() => expect(result.current.loading).toBe(false));
  expect([...answers]).toEqual([true]);
});

test('a second factor completes the sign-in', async () => {
  startService();
  await secureTokens.clear();
  const app = await renderApp();
  const result = await act(() => app.current.auth.login(credentials('guvenli')));
  if (result.status !== 'two-factor') throw new Error('No code was asked for.');
  expect(app.current.auth.status).toBe('unauthenticated');
  await act(() => app.current.auth.completeTwoFactor(result.challengeToken, '246810'));
  expect(app.current.auth).toMatchObject({ status: 'authenticated', user: { firstName: 'Zeynep' } });
});

test('signing out leaves only unsent work behind, even without a connection and with a device that fails', async () => {
  await startSignedIn();
  const app = await renderApp();
  await waitFor(() => expect(app.current.permissions.loading).toBe(false));
  // A queued scan and the entries of count 1 are unsent and must outlive the sign-out. Count 2 has
  // a list without unsent entries, so nothing of it may stay.
  await enqueueDraftEvent('c', 'u', 's', { clientOperationId: '1', code: 'A', quantityDelta: '1' });
  await countRecords('1').unsent.save('entries');
  await countRecords('2').list.save('lines');
  setConnected(false);
  jest.spyOn(secureTokens, 'clear').mockRejectedValueOnce(new Error('locked'));
  // Two things fail: the service can't be reached, and the token store refuses once. The caller
  // hears of the connection, and neither failure may stop the clean-up checked below.
  await act(() => expect(app.current.auth.logout()).rejects.toThrow(NetworkOfflineError));
  expect(app.current.auth).toMatchObject({ status: 'unauthenticated', user: null });
  expect(app.current.permissions.permissions).toEqual([]);
  expect(getOfflineCacheScope()).toBeNull();
  const left = (await deviceStore.keys()).filter((key) => /^kl-(qc|vehicle|stock-count)/.test(key));
  expect(left).toEqual([expect.stringMatching(/^kl-vehicle/), expect.stringMatching(/:1:unsent$/)]);
});

// Waiting writes belong to the user who made them. Both rows choose the same company again, so the
// user is all that differs: the owner's return sends both writes in order, another user's sign-in
// sends none.
test.each([
  ['sahip', ['Yeni 1', 'Yeni 2']],
  ['muhasebe', []],
])('of the owner’s two waiting writes, these leave once %s signs in: %j', async (next, sent) => {
  const { service, companies } = await startSignedIn();
  const [{ organizationId, companyId } = { organizationId: '', companyId: '' }] = companies;
  const app = await renderApp();
  await act(async () => setConnected(false));
  for (const name of ['Yeni 1', 'Yeni 2'])
    await sendOrQueue({
      label: name,
      path: 'current-accounts',
      body: { name },
      changes: [],
      schema: createCurrentAccountRequestSchema,
    });
  // Offline, logout rejects even though it signs the user out, so the error is swallowed here.
  await act(() => app.current.auth.logout().catch(() => {}));

  await act(async () => setConnected(true));
  await act(() => app.current.auth.login(credentials(next)));
  await act(() => app.current.tenant.selectCompany(organizationId, companyId));
  // Lets an attempt to send finish; otherwise the empty result of the second row would prove
  // nothing.
  await act(async () => void (await flushOutbox()));
  const names = service.records().map((record) => ('name' in record ? record.name : null));
  // A record without a name gives null, which the template turns into the text 'null', and the
  // pattern drops it.
  expect(names.filter((name) => /^Yeni \d/.test(`${name}`))).toEqual(sent);
});

test('signing out on a dead line takes a few seconds, and counts at once', async () => {
  useFakeTime();
  const { service } = await startSignedIn();
  const app = await renderApp();
  service.fail({ outcome: 'hang', times: 9 });
  const start = Date.now();
  // Not awaited yet: 100 ms later the app must count as signed out while the service still hangs.
  // The clock then runs on until logout settles.
  const left = app.current.auth.logout();
  await act(() => jest.advanceTimersByTimeAsync(100));
  expect(app.current.auth.status).toBe('unauthenticated');
  expect(await hasStoredSession()).toBe(false);
  await act(() => runTimers(left));
  expect(Date.now() - start).toBeLessThan(4000);
  jest.useRealTimers();
});

test('the service ends the session that the user leaves, also by an outdated token', async () => {
  const { service } = await startSignedIn();
  const app = await renderApp();
  // Taken before logout clears it. Put back afterwards, it lets refreshSession ask the service,
  // whose refusal shows that the session has ended there and not just on the device.
  const refreshToken = await secureTokens.getRefreshToken();
  service.expireAccessTokens();
  await act(() => app.current.auth.logout());
  await secureTokens.setTokens('outdated', refreshToken ?? '');
  expect(await refreshSession()).toBe('rejected');
});

test('an expired session keeps the scans that the service doesn’t have yet', async () => {
  await startSignedIn();
  const app = await renderApp();
  for (const session of ['sent', 'waiting'])
    await enqueueDraftEvent('c', 'u', session, { clientOperationId: '1', code: 'A', quantityDelta: '1' });
  // Both sessions hold an event with the id '1'; the session's name is part of the call, so the
  // one in 'waiting' stays unsent.
  await markDraftEventSynced('c', 'u', 'sent', '1');
  const [sentCount, openCount] = ['1', '2'].map((id) => countRecords(id));
  await sentCount?.list.save('list');
  await openCount?.list.save('list');
  await openCount?.unsent.save('entries');
  await act(expireSession);
  expect(app.current.auth.status).toBe('unauthenticated');
  await waitFor(async () => expect((await loadDraft('c', 'u', 'sent')).queue).toEqual([]));
  expect((await loadDraft('c', 'u', 'waiting')).queue).toHaveLength(1);
  await waitFor(async () => expect(await sentCount?.list.load()).toBeNull());
  // Count 2 keeps its list because unsent entries go with it. Checked after the list of count 1
  // has gone, since before that the clean-up might not have run.
  expect(await openCount?.list.load()).toBe('list');
  expect(await openCount?.unsent.load()).toBe('entries');
});

test('the next user sees nothing of the former one’s companies, however late they arrive', async () => {
  await startSignedIn();
  // Saved before the pause and put back once the app has started: the first user's request for
  // companies stays held, while the next user's goes through. Its late release must change
  // nothing.
  const { fetch } = global;
  const release = pauseResponses(/tenant\/options/);
  const app = await renderApp();
  global.fetch = fetch;
  await act(() => app.current.auth.logout());
  await act(async () => {
    await app.current.auth.login(credentials('depo'));
  });
  await waitFor(() => expect(app.current.tenant.loading).toBe(false));
  await act(async () => release());
  expect(app.current.tenant.loading).toBe(false);
  expect(app.current.tenant.options?.organizations[0]?.companies).toHaveLength(1);
});

test('another company counts at once, also on a device that can’t store the choice', async () => {
  const { companies, service } = await startSignedIn();
  const app = await renderApp();
  await waitFor(() => expect(app.current.permissions.loading).toBe(false));
  const { organizationId, companyId } = companies[1] ?? { organizationId: '', companyId: '' };
  // Each save through deviceStore.set fails from here on, yet the new choice must read back. The
  // rights are asked for once per company, in the order in which the companies were chosen.
  jest.spyOn(deviceStore, 'set').mockRejectedValue(new Error('full'));
  await act(() => app.current.tenant.selectCompany(organizationId, companyId));
  expect(await loadStoredTenant()).toEqual({ organizationId, companyId });
  const asked = service.requests.filter(({ path }) => path === 'users/me/permissions');
  expect(asked.map(({ headers }) => headers['x-company-id'])).toEqual(
    companies.map((company) => company.companyId),
  );
});

test('a service that never answers holds up the start only shortly, and lets the user in later', async () => {
  useFakeTime();
  const { service } = await startSignedIn();
  const mend = service.fail({ outcome: 'hang', times: 99 });
  const start = Date.now();
  const app = await renderApp();
  expect(app.current.auth.status).toBe('unauthenticated');
  expect(Date.now() - start).toBeLessThan(6000);
  mend();
  // Nobody signs in again: the stored session has to survive the failed start and be taken up once
  // the service answers. waitFor moves the fake clock, so the 40 seconds aren't spent in real
  // time.
  await waitFor(() => expect(app.current.auth.status).toBe('authenticated'), { timeout: 40_000 });
  jest.useRealTimers();
});

test('rights that an administrator has changed reach an open app', async () => {
  const { service } = await startSignedIn();
  const app = await renderApp();
  await waitFor(() => expect(app.current.permissions.loading).toBe(false));
  // The argument reads the clock as already mocked, so the calls add up: 6, then 12, then 13
  // minutes. In between, Date.now stands still.
  const wait = (minutes: number) => jest.spyOn(Date, 'now').mockReturnValue(Date.now() + minutes * 60_000);
  const comeBack = () =>
    act(async () => {
      setConnected(false);
      setConnected(true);
    });
  const has = (key: string) => app.current.permissions.can(key);

  wait(6);
  // A renewal that fails leaves the earlier rights in force.
  service.fail({ outcome: 400, on: /permissions/ });
  await comeBack();
  expect(has('cash.view')).toBe(true);

  // The clock hasn't moved since the last attempt, so coming back brings no change yet; after six
  // more minutes it does.
  grant(['product.view']);
  await comeBack();
  expect(has('cash.view')).toBe(true);
  wait(6);
  await comeBack();
  await waitFor(() => expect(has('cash.view')).toBe(false));

  grant(['cash.view']);
  wait(1);
  // One minute earlier the rights were not yet due, so it is the refusal that makes the app ask
  // for them. The pattern ends at users/me; without the $ it would refuse users/me/permissions as
  // well.
  service.fail({ outcome: 403, on: /users.me$/ });
  await act(() => apiClient.get('users/me').catch(() => {}));
  await waitFor(() => expect(has('cash.view')).toBe(true));
});

test('rights that failed to load are asked for again when the user comes back', async () => {
  const { service } = await startSignedIn();
  service.fail({ outcome: 400, on: /permissions/ });
  const app = await renderApp();
  await waitFor(() => expect(app.current.permissions.loading).toBe(false));
  expect(app.current.permissions.can('cash.view')).toBe(false);
  // Where no rights were ever loaded, coming back asks for them without minutes having to pass
  // first.
  act(() => {
    setConnected(false);
    setConnected(true);
  });
  await waitFor(() => expect(app.current.permissions.can('cash.view')).toBe(true));
});
