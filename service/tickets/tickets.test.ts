/*
 * Tests the service desk from the outside, through requests to a fresh service with its sample
 * history. The first two tests follow one ticket each through parts, stock, status and invoice.
 * The last one checks the report against the sample repairs. As each test makes its own service,
 * none sees the stock or the balances of another.
 */
import type { CompanyModules } from '@/domain';
import { turkishDay } from '@/lib';
import { createService } from '../service';
import { client } from '../testing';

type Ticket = { id: string };

/**
 * Signs in, creates an account of its own and returns helpers bound to both. The new account keeps
 * the balance apart from what the sample history has booked.
 */
async function serviceDesk() {
  const call = await client(createService());
  // Asks again on each call, so the stock read from it is the present one.
  const hinge = async () => {
    const { data } = await call<{ id: string; stockOnHand: string }[]>('GET', 'products?search=Frenli');
    if (!data[0]) throw new Error('There are no hinges.');
    return data[0];
  };
  const onHand = async () => Number((await hinge()).stockOnHand);
  const { data: account } = await call<{ id: string }>('POST', 'current-accounts', { name: 'Kuzey Yapı' });
  const balance = async () =>
    Number((await call<{ balance: string }>('GET', `current-accounts/${account.id}`)).data.balance);
  const addHinges = async (path: string) => {
    const { id: productId } = await hinge();
    // Four at 62.50 make 250 without tax; the sums expected below build on this.
    const part = { productId, description: 'Menteşe', quantity: '4', unitPrice: '62.50' };
    expect((await call('POST', `${path}/parts`, part)).status).toBe(200);
  };
  /** Opens a ticket with four hinges, and gives its address. */
  const open = async (customer: object) => {
    const ticket = { ...customer, deviceName: 'Dolap', complaint: 'Kapısı düştü' };
    const path = `service/tickets/${(await call<Ticket>('POST', 'service/tickets', ticket)).data.id}`;
    await addHinges(path);
    return path;
  };
  return { call, accountId: account.id, balance, onHand, open, addHinges };
}

test('a part leaves the stock once, and the ticket becomes one invoice, whose parts stay as they are', async () => {
  const { call, accountId, balance, onHand, open, addHinges } = await serviceDesk();
  // Stock is compared with this starting value, so the tests don't depend on how many hinges the
  // history leaves.
  const before = await onHand();
  const path = await open({ currentAccountId: accountId });
  expect(await onHand()).toBe(before - 4);
  type Parts = { parts: { id: string }[] };
  const partIn = async () => (await call<Parts>('GET', path)).data.parts[0]?.id;
  expect((await call('DELETE', `${path}/parts/${await partIn()}`)).status).toBe(200);
  expect(await onHand()).toBe(before);
  await addHinges(path);

  const { data: modules } = await call<CompanyModules>('GET', 'customization/modules');
  // The request repeats all modules, and the service switches off on its own only those a request
  // leaves out. The ones that build on sales are therefore switched off here, or the change would
  // be refused.
  const withoutSales = { edocument: false, retail: false, ecommerce: false };
  const sell = (sales: boolean) =>
    call('PUT', 'customization/modules', { ...modules, ...withoutSales, sales });
  await sell(false);
  // The user has the rights, but with the sales module off the route is closed.
  expect((await call('POST', `${path}/invoice`, {})).status).toBe(403);
  await sell(true);
  const invoice = await call<{ tradeDocumentId: string }>('POST', `${path}/invoice`, {});
  const part = { description: 'Vida', quantity: '1', unitPrice: '50' };
  expect((await call('POST', `${path}/parts`, part)).status).toBe(409);
  expect((await call('POST', `${path}/invoice`, {})).status).toBe(409);
  // Still four fewer, not eight: the invoice takes nothing out again.
  expect(await onHand()).toBe(before - 4);
  // 250 for the parts and 20 percent tax on it make 300.
  expect(await balance()).toBe(300);
  const { data } = await call<Ticket>('GET', path);
  // The total of the ticket is without tax. Cancelling is missing from the transitions because an
  // invoice stands.
  expect(data).toMatchObject({ total: '250.00', availableTransitions: ['DIAGNOSING'] });

  // The ticket is taken to delivered first, as parts of a closed ticket open up again only once
  // its invoice is cancelled.
  for (const status of ['DIAGNOSING', 'READY', 'DELIVERED'])
    await call('PATCH', `${path}/status`, { status });
  const reason = 'Parça unutuldu';
  await call('POST', `trade-documents/${invoice.data.tradeDocumentId}/cancel`, { reason });
  expect((await call('POST', `${path}/parts`, part)).status).toBe(200);
  expect((await call('POST', `${path}/invoice`, {})).status).toBe(200);
  // The cancelled invoice no longer counts. Parts of 250 and 50 make 300, with tax 360.
  expect(await balance()).toBe(360);
});

test('a cancelled ticket gives its parts back and takes neither more of them nor an invoice', async () => {
  const { call, onHand, open } = await serviceDesk();
  const before = await onHand();
  const path = await open({ customerName: 'Ali Kaya' });
  // A customer known only by name has no account to invoice.
  expect((await call('POST', `${path}/invoice`, {})).status).toBe(409);
  expect((await call('PATCH', `${path}/status`, { status: 'READY' })).status).toBe(409);
  expect((await call('PATCH', `${path}/status`, { status: 'CANCELLED' })).status).toBe(200);
  expect(await onHand()).toBe(before);
  const part = { description: 'Vida', quantity: '1', unitPrice: '5' };
  expect((await call('POST', `${path}/parts`, part)).status).toBe(409);
});

test('the report counts what came in during the period', async () => {
  const call = await client(createService());
  const { data } = await call('GET', `service/report?dateFrom=2000-01-01&dateTo=${turkishDay(new Date())}`);
  // Of seven intakes two were delivered and one was cancelled, which leaves four open. Two had 60
  // and 200 days of warranty left on arrival. The revenue is 850 for labour and 1640.50 for a part
  // of one delivered repair; the other one cost nothing.
  expect(data).toMatchObject({
    received: 7,
    delivered: 2,
    open: 4,
    inWarranty: 2,
    averageDays: 13.5,
    revenue: '2490.50',
  });
});
