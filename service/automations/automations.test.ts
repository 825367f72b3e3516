/*
 * Tries rules through the service's own routes: one that tags accounts, then three that text
 * customers about overdue invoices. Each test adds its rules to a new service and runs all that
 * are on, so the counts depend on the ready-made rules and on earlier runs too.
 */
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
  // The first run logged each account as DONE, and that keeps the rule from acting on it again.
  expect(await run()).toBe(0);

  type Named = { id: string; name: string; balance: string };
  const tags = await ask<Named[]>('GET', 'current-account-tags');
  const tag = tags.data.find(({ name }) => name === 'Yüksek bakiye');
  const tagged = await ask<Named[]>('GET', `current-accounts?tagId=${tag?.id}&pageSize=100`);
  expect(tagged.data.length).toBeGreaterThan(0);
  expect(tagged.data.filter(({ balance }) => Number(balance) <= 100_000)).toEqual([]);
});

test('customers read days, amounts and where to pay, and nothing is sent by a provider that is off', async () => {
  const ask = await client(createService());
  const remind = async (name: string) => {
    await ask('POST', 'automations', {
      name,
      trigger: 'INVOICE_OVERDUE',
      triggerDays: 1,
      action: 'SEND_SMS',
      actionConfig: {
        message: `${name}: Sayın {{yetkili}}, {{vade}} vadeli {{tutar}}. Kartla ödeme: {{odeme_linki}} {{sirket}}`,
      },
    });
    const { data } = await ask<{ executed: number }>('POST', 'automations/run', {});
    const campaigns = await ask<{ body: string }[]>('GET', 'message-campaigns?channel=SMS');
    // Campaigns of the earlier rules are in the same list, so the name at the start of each text
    // tells them apart.
    return { ...data, texts: campaigns.data.map(({ body }) => body).filter((body) => body.startsWith(name)) };
  };
  const start = /: Sayın \S[^,]*, \d\d\.\d\d\.\d{4} vadeli [₺$€][\d.]+,\d\d\. /.source;

  const byCard = (await remind('Kart')).texts;
  expect(byCard.length).toBeGreaterThan(0);
  for (const text of byCard) expect(text).toMatch(RegExp(`${start}Kartla ödeme: https://\\S+ Çınar`));

  const gateway = await ask<object>('GET', 'settings/payment-gateway');
  await ask('PUT', 'settings/payment-gateway', { ...gateway.data, credentials: {}, isEnabled: false });
  // Without card payments the whole sentence about the link falls out, and the company's name
  // follows the amount directly.
  for (const text of (await remind('Havale')).texts) expect(text).toMatch(RegExp(`${start}Çınar`));

  const sms = { provider: 'NETGSM', username: 'cinar', sender: 'CINAR' };
  await ask('PUT', 'integration-settings/sms', { ...sms, isActive: false });
  expect(await remind('Kapalı')).toMatchObject({ executed: 0, texts: [] });
  await ask('PUT', 'integration-settings/sms', { ...sms, isActive: true });
  // The first two rules have dealt with these invoices already, so only the failed runs of the
  // third are tried again, one for each text of the first.
  expect(await ask('POST', 'automations/run', {})).toMatchObject({ data: { executed: byCard.length } });
});
