/*
 * Fills the device's store through ordinary requests, then cuts the connection and searches what
 * was kept.
 */
import { finance } from '../api/finance';
import { apiClient } from '../http/api-client';
import { writePersisted } from '../offline/offline-cache';
import { setConnected, startSignedIn } from '../testing';

test('without a connection a search finds what any list has shown before', async () => {
  await startSignedIn();
  const names = async (search: string) =>
    (await finance.accounts(search).fetch()).items.map(({ name }) => name);
  // Keeps up to five customers from a request other than the search, for the empty search below to
  // find.
  await apiClient.get('current-accounts', { query: { type: 'CUSTOMER', sortBy: 'name', pageSize: 5 } });
  const [first = ''] = await names('Beyaz Ev');
  // Writing goes on after the answer.
  await writePersisted('last', null);

  setConnected(false);
  // Other letter case than in the first search, which must make no difference.
  expect(await names('BEYAZ')).toEqual([first]);
  expect((await names('')).length).toBeGreaterThan(1);
  // With no match the connection's error comes through, not an empty list.
  await expect(names('Hiç görülmedi')).rejects.toThrow('İnternet bağlantısı yok.');
});
