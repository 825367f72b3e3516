/*
 * Lets an owner and a shop user read the same timeline after the owner has put a call, a task and
 * a ticket on the account. The shop's copy must come without amounts, without the task and without
 * activities.
 */
import { createService } from '../service';
import { client } from '../testing';

test('the timeline tells of all that happened with an account, to whoever may see it', async () => {
  const service = createService();
  const owner = await client(service);
  const shop = await client(service, 'magaza@ornek.test');
  const { data: accounts } = await owner<{ id: string }[]>('GET', 'current-accounts?search=Güneş Koleji');
  const currentAccountId = accounts[0]?.id;
  await owner('POST', 'crm/activities', { type: 'CALL', subject: 'Fiyat sordu', currentAccountId });
  await owner('POST', 'tasks', { title: 'Teklif yaz', currentAccountId });
  await owner('POST', 'service/tickets', { deviceName: 'Dolap', complaint: 'Kapak düştü', currentAccountId });

  type Event = { kind: string; title: string; amount?: string };
  const path = `current-account-tools/${currentAccountId}/timeline`;
  const { data: all } = await owner<Event[]>('GET', path);
  // The first three are the newest, but they may share a timestamp, so their kinds are sorted
  // before they are compared.
  expect(
    all
      .slice(0, 3)
      .map(({ kind }) => kind)
      .sort(),
  ).toEqual(['ACTIVITY', 'SERVICE', 'TASK']);
  const amounts = (events: Event[]) => events.filter(({ amount }) => amount).length;
  expect(amounts(all)).toBeGreaterThan(0);

  // Same path as above, so only the person asking makes the difference.
  const { data: seen } = await shop<Event[]>('GET', path);
  expect(amounts(seen)).toBe(0);
  expect(seen.map(({ title }) => title)).not.toContain('Görev: Teklif yaz');
  expect(seen.map(({ kind }) => kind)).not.toContain('ACTIVITY');
});
