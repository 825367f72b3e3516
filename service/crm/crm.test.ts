/*
 * Checks through the HTTP routes who sees which opportunities, and that an imported address
 * reaches other areas. Each test creates its own service, so changes do not carry over, and the
 * expected figures come from the history that service starts with.
 */
import { createService } from '../service';
import { client } from '../testing';

type Summary = { openAmount: string; weightedAmount: string; winRate: number | null };
type Row = { id: string; title: string; canEdit: boolean; owner: { name: string } };

test('a salesperson sees, sums up and moves only what is theirs, the owner everything', async () => {
  const service = createService();
  const owner = await client(service);
  const salesperson = await client(service, 'satis@ornek.test');

  const ownList = await salesperson<Row[]>('GET', 'crm/opportunities?scope=all&stage=OPEN');
  // The salesperson asks for `scope=all` and still gets only their own.
  expect(new Set(ownList.data.map(({ owner: { name } }) => name))).toEqual(new Set(['Can Özdemir']));
  const { data: figures } = await salesperson<Summary>('GET', 'crm/summary?scope=all');
  // 48.750,50 at 25 %, 76.000 at 50 %, and one without an amount yet.
  expect(figures).toMatchObject({ openAmount: '124750.50', weightedAmount: '50187.63', winRate: 100 });

  const { data: all } = await owner<Row[]>('GET', 'crm/opportunities?scope=all&stage=LOST');
  const path = `crm/opportunities/${all[0]?.id}`;
  // To the salesperson a foreign opportunity does not exist when read, but moving it is refused as
  // forbidden.
  expect((await salesperson('GET', path)).status).toBe(404);
  expect((await salesperson('PATCH', `${path}/move`, { stage: 'WON' })).status).toBe(403);
  expect((await owner<Row>('GET', path)).data.canEdit).toBe(true);
});

test('a business that was taken over is found at its address', async () => {
  const ask = await client(createService());
  const business = { placeId: 'meram-1', name: 'Meram Ahşap', address: 'Yaka Mah. 52, Meram/Konya' };
  const { data } = await ask<{ currentAccountId: string }>('POST', 'business-search/import', business);
  const plannedDate = '2040-01-02';
  await ask('POST', 'field-visits', { currentAccountId: data.currentAccountId, plannedDate });
  // The array must match in length, so the range is a single far day. The import split the address
  // at the slash, and the visit joins its parts with commas.
  expect(await ask('GET', `field-visits?from=${plannedDate}&to=${plannedDate}`)).toMatchObject({
    data: [{ address: 'Yaka Mah. 52, Meram, Konya' }],
  });
});
