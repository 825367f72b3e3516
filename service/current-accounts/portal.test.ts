/*
 * Runs a portal link through its life against a fresh service: granted, opened, counted and
 * revoked.
 */
import { createService } from '../service';
import { client } from '../testing';

test('a portal link opens without signing in until it is revoked', async () => {
  const service = createService();
  const ask = await client(service);
  const { data: account } = await ask<{ id: string }>('POST', 'current-accounts', { name: 'Kuzey Yapı' });
  const path = 'customer-portal/accesses';
  const { data: link } = await ask<{ id: string; url: string }>('POST', path, {
    currentAccountId: account.id,
  });
  // Goes straight to the service with a bare request instead of through the signed-in client.
  const open = async () => (await service.fetch(new Request(link.url))).status;

  expect(await open()).toBe(200);
  const { data: links } = await ask<object[]>('GET', `${path}?currentAccountId=${account.id}`);
  // The one opening above has been counted.
  expect(links).toMatchObject([{ active: true, viewCount: 1 }]);
  expect((await ask('POST', `${path}/${link.id}/revoke`, {})).status).toBe(200);
  expect(await open()).toBe(404);
});
