/*
 * Feeds both shapes of answer through a stub client and expects `get` to unwrap a page and `list`
 * to wrap a bare array.
 */
import type { ApiClient } from '../http/client';
import { createQueries } from './queries';

test('a list is read alike whether it comes whole or as a page', async () => {
  const rows = [{ id: '1' }, { id: '2' }];
  for (const answer of [rows, { items: rows, meta: { total: 2, totalPages: 1 } }]) {
    const client = { get: async () => answer } as unknown as ApiClient;
    const { get, list } = createQueries('finance:', client);
    expect(await get('templates').fetch()).toEqual(rows);
    expect(await list('templates').fetchPage(1)).toEqual({ items: rows, meta: { total: 2, totalPages: 1 } });
  }
});
