import { createService } from '../service';
import { client } from '../testing';

test('a rule acts once on each record that meets its condition', async () => {
  const ask = await client(createService());
  await ask('POST', 'automations', {
    name: 'Yüksek bakiyeyi etiketle',
    trigger: 'BALANCE_ABOVE',
    triggerAmount: 100_000,
    action: 'TAG_ACCOUNT',
    actionConfig: { tagName: 'Yüksek bakiye' },
  });
  const run = async () => (await ask<{ executed: number }>('POST', 'automations/run', {})).data.executed;
  expect(await run()).toBeGreaterThan(0);
  expect(await run()).toBe(0);

  type Named = { id: string; name: string; balance: string };
  const tags = await ask<Named[]>('GET', 'current-account-tags');
  const tag = tags.data.find(({ name }) => name === 'Yüksek bakiye');
  const tagged = await ask<Named[]>('GET', `current-accounts?tagId=${tag?.id}&pageSize=100`);
  expect(tagged.data.length).toBeGreaterThan(0);
  expect(tagged.data.filter(({ balance }) => Number(balance) <= 100_000)).toEqual([]);
});
