/*
 * Checks that the aging report, the open invoice list and the dashboard agree on what customers
 * owe, and that a storekeeper is refused the list.
 */
import { total } from '../money';
import { createService } from '../service';
import { client } from '../testing';

type Aging = { total: string; count: number; overdueCount: number; buckets: { amount: string }[] };

test('open invoices come to the same sum by age, in the list and at home', async () => {
  const ask = await client(createService());
  const { data: aging } = await ask<Aging>('GET', 'invoice-tracking/aging?side=SALES');
  const count = async (due: string) =>
    (await ask('GET', `invoice-tracking/open?side=SALES&due=${due}`)).meta.total;
  // Overdue and current must split the whole without overlap, so current is expected to be exactly
  // the rest.
  expect([await count('all'), await count('overdue'), await count('current')]).toEqual([
    aging.count,
    aging.overdueCount,
    aging.count - aging.overdueCount,
  ]);
  // The buckets carry rounded text, so they are added as numbers before comparing.
  expect(total(aging.buckets.map(({ amount }) => Number(amount)))).toBe(Number(aging.total));
  const { data } = await ask('GET', 'dashboard/summary');
  expect(data).toMatchObject({ tradeSummary: { sales: { receivableTotal: aging.total } } });

  const storekeeper = await client(createService(), 'depo@ornek.test');
  expect((await storekeeper('GET', 'invoice-tracking/open?side=SALES')).status).toBe(403);
});
