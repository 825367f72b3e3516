/*
 * Tests the offline cache both through `apiClient`, with a service that fails or is paused on
 * demand, and directly through its read and write functions. Time is faked so that ages can be set
 * to the millisecond. The scope is module state shared by all tests, hence the reset to null after
 * each.
 */
import { inventory } from '../api/inventory';
import { apiClient, offlineCacheKey } from '../http/api-client';
import { pauseResponses, runTimers, setConnected, startSignedIn, useFakeTime } from '../testing';
import { deviceStore } from './device-store';
import {
  getServedFromCache,
  OFFLINE_CACHE_MAX_AGE_MS,
  offlineCacheStats,
  purgeOfflineCache,
  readPersisted,
  setOfflineCacheScope,
  tidyOfflineCache,
  writePersisted,
} from './offline-cache';

beforeEach(useFakeTime);
afterEach(() => setOfflineCacheScope(null));

/** What the device holds of a read, once the answers so far have been written. */
async function kept(path: string) {
  // Writes queue up behind one another, so once this one is done, the earlier ones are too. It
  // leaves an entry named `last` in the current scope, which later counts include.
  await writePersisted('last', null);
  return readPersisted(offlineCacheKey(path));
}

test('reads are answered from the device while the service can’t be reached', async () => {
  const { service } = await startSignedIn();
  const savedAt = Date.now();
  const answer = await apiClient.get('current-accounts');
  // Waits in the same queue, so that the answer above is on the device before the connection goes.
  await writePersisted('another', 1);

  jest.setSystemTime(savedAt + 60_000);
  setConnected(false);
  expect(await apiClient.get('current-accounts')).toEqual(answer);
  expect(getServedFromCache()).toEqual({ savedAt, at: savedAt + 60_000 });
  await expect(apiClient.get('users/me/permissions')).rejects.toThrow('İnternet bağlantısı yok.');

  setConnected(true);
  service.fail({ outcome: 'drop' });
  expect(await apiClient.get('current-accounts')).toEqual(answer);
  // On a weak connection nobody waits for a second time-out.
  service.fail({ outcome: 'hang' });
  const { length } = service.requests;
  expect(await runTimers(apiClient.get('current-accounts'))).toEqual(answer);
  expect(service.requests).toHaveLength(length + 1);
  // A 503 is an answer from the service, so the kept copy is not served in its place.
  service.fail({ outcome: 503, times: 3 });
  await expect(runTimers(apiClient.get('current-accounts'))).rejects.toMatchObject({ statusCode: 503 });
});

test('an answer that comes after a switch of company, or after sign-out, is nobody’s', async () => {
  for (const leave of ['company', 'session']) {
    const { selectCompany, scope } = await startSignedIn();
    // Holds the answer back until the scope has changed, so that it arrives when its owner is no
    // longer current.
    const release = pauseResponses(/current-accounts/);
    const read = apiClient.get('current-accounts');
    if (leave === 'company') await selectCompany(1);
    else setOfflineCacheScope(null);
    release();
    await read;
    // Looks in the scope that is current now, and below in the one that the read began in: the
    // answer may be in neither.
    expect(await kept('current-accounts')).toBeNull();
    setOfflineCacheScope(scope);
    expect(await kept('current-accounts')).toBeNull();
  }
});

test('what the user may no longer see goes', async () => {
  const { service, scope, selectCompany } = await startSignedIn();
  const read = () => apiClient.get('current-accounts');
  await read();
  expect(await kept('current-accounts')).not.toBeNull();
  service.fail({ outcome: 403, on: /current-accounts/ });
  await expect(read()).rejects.toThrow();
  expect(await kept('current-accounts')).toBeNull();

  await read();
  // One millisecond past the limit, so the tidying below has to drop it although its scope stays.
  await writePersisted('old', 1, Date.now() - OFFLINE_CACHE_MAX_AGE_MS - 1);
  const lost = await selectCompany(1);
  await read();
  // Names only the first company's scope, so everything kept for the second has to go, its index
  // included.
  await tidyOfflineCache([scope]);
  const keys = (await deviceStore.keys()).join();
  expect(keys).toContain(scope);
  expect(keys).not.toContain(lost);
  setOfflineCacheScope(scope);
  expect(await kept('current-accounts')).not.toBeNull();
  // Beside it, the last of each look.
  expect(await offlineCacheStats()).toMatchObject({ entries: 2 });
});

test('secrets are not kept', async () => {
  await startSignedIn();
  global.fetch = async () => new Response('{"data":1}');
  await inventory.files.downloadUrl('1').fetch();
  await apiClient.get('files/1');
  expect(await kept('files/1/download-url')).toBeNull();
  expect(await kept('files/1')).toMatchObject({ data: 1 });
});

test('keeps what is small, the newest 250, and for a fortnight', async () => {
  setOfflineCacheScope('u:o:c');
  const now = Date.now();
  // The length of an entry without data. Filling up with `x` to 400,001 characters in all is one
  // too many and nothing is stored; 400,000 just fits.
  const overhead = JSON.stringify({ k: 'a', d: '', t: now }).length;
  await writePersisted('a', 'x'.repeat(400_001 - overhead), now);
  expect(await readPersisted('a')).toBeNull();
  // Saved exactly the maximum age ago, which still counts as usable; one millisecond later it
  // doesn't.
  await writePersisted('a', 'x'.repeat(400_000 - overhead), now - OFFLINE_CACHE_MAX_AGE_MS);
  expect(await readPersisted('a')).not.toBeNull();
  jest.setSystemTime(now + 1);
  expect(await readPersisted('a')).toBeNull();

  // `a` is the oldest entry, so the last of these 250 writes makes 251 and pushes it out.
  for (let index = 0; index < 250; index += 1) await writePersisted(`key ${index}`, index, now + index);
  expect(await offlineCacheStats()).toEqual({ entries: 250, newest: now + 249 });
  const keys = await deviceStore.keys();
  // The colon after `kl-qc` leaves out the index, whose key begins with `kl-qc-index:`.
  expect(keys.filter((key) => key.startsWith('kl-qc:u:o:c:'))).toHaveLength(250);

  await deviceStore.set({ unrelated: '' });
  // Not awaited, so it is still queued when the purge is called. The purge takes its turn after it
  // and removes it as well.
  void writePersisted('late', 1);
  await purgeOfflineCache();
  expect(await deviceStore.keys()).not.toContainEqual(expect.stringMatching(/^kl-qc/));
  expect(await deviceStore.keys()).toContain('unrelated');
});

test('finds the copies that earlier versions have stored', async () => {
  setOfflineCacheScope('u:o:c');
  const entry = { k: 'abc', d: 1, t: Date.now() };
  // The key is written out to pin both the prefix and the hash of `abc`: a change to either would
  // leave copies already on devices unfound.
  await deviceStore.set({ 'kl-qc:u:o:c:7aigaz1lv3o1z': JSON.stringify(entry) });
  expect(await readPersisted('abc')).toEqual({ data: 1, savedAt: entry.t });
  // Parameters are sorted by name, so their order in the call doesn't matter; undefined ones are
  // dropped, while null is kept as text.
  expect(offlineCacheKey('products', { search: 'a b', page: 1, none: undefined, tag: null })).toBe(
    'GET products?page=1&search=a b&tag=null',
  );
});
