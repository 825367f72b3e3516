/*
 * Tests online selling through the service's routes: what an order does to stock and cost, what
 * its invoice is worth in another currency, how a list is imported and how a connection guards its
 * secrets. Each test gets a new service with demo data from the start function, along with helpers
 * bound to it. So the tests share no records, and each can use the same order number.
 */
import { turkishDay } from '@/lib';
import { createService } from '../service';
import { client } from '../testing';

/**
 * Only the part of the answer that the tests read.
 */
type Channel = { id: string; name: string; openOrders: number; integration: Record<string, unknown> };
type Order = { id: string; externalOrderNo: string; status: string; total: string; customerName: string };

async function start() {
  const request = await client(createService());
  const { data: channels } = await request<Channel[]>('GET', 'ecommerce/channels');
  const idOf = (name: string) => channels.find((channel) => channel.name === name)?.id ?? '';
  const stockOf = async (search: string) => {
    const { data } = await request<{ stockOnHand: string }[]>('GET', `products?search=${search}`);
    return Number(data[0]?.stockOnHand);
  };
  // The order number is the same on each call, so a second order on the same channel is a
  // duplicate. Two pieces at 1100 make the 2200 that the invoices are checked against.
  const place = (channel: string, sku: string, quantity = '2') =>
    request<Order>('POST', 'ecommerce/orders', {
      channelId: idOf(channel),
      externalOrderNo: 'T-1',
      orderDate: turkishDay(new Date()),
      customerName: 'Ece Arıkan',
      lines: [{ sku, description: 'Kitaplık', quantity, unitPriceGross: '1100' }],
    });
  return { request, idOf, stockOf, place };
}

test('an order takes its goods from the stock once, and a cancelled one gives them back', async () => {
  const { request, stockOf, place } = await start();
  const { data } = await request<{ code: string }[]>('GET', 'products?search=Kitaplık');
  const before = await stockOf('Kitaplık');
  // Covers today alone, and is read before the order as well, so the demo data's own costs don't
  // disturb the comparison.
  const cost = async () => {
    const today = turkishDay(new Date());
    const path = `finance-reports/profit-loss?dateFrom=${today}&dateTo=${today}`;
    return Number((await request<{ costOfSales: string }>('GET', path)).data.costOfSales);
  };
  const costBefore = await cost();
  const { data: order } = await place('Trendyol', data[0]?.code ?? '');
  expect(await stockOf('Kitaplık')).toBe(before - 2);
  // The goods differ, but the channel and order number are the same, and that is enough for a
  // refusal.
  expect((await place('Trendyol', '')).status).toBe(409);

  const { data: invoice } = await request<{ tradeDocumentId: string }>(
    'POST',
    `ecommerce/orders/${order.id}/invoice`,
    {},
  );
  // The invoice goes to the account of the channel, not to the buyer named on the order.
  expect(await request('GET', `trade-documents/${invoice.tradeDocumentId}`)).toMatchObject({
    data: { status: 'POSTED', grandTotal: '2200.00', currentAccountName: 'Pazaryeri Müşterileri' },
  });
  expect((await request('POST', `ecommerce/orders/${order.id}/invoice`, {})).status).toBe(409);
  // Still down by only 2: placing the order took the goods, and the invoice must not take them
  // again.
  expect(await stockOf('Kitaplık')).toBe(before - 2);
  expect(await cost()).toBeGreaterThan(costBefore);

  const change = (status: string) => request('PATCH', `ecommerce/orders/${order.id}/status`, { status });
  // The order hasn't been shipped, so it can't be delivered.
  expect((await change('DELIVERED')).status).toBe(409);
  // Goods that came back by a return invoice don't come back again with their order.
  const path = `trade-documents/${invoice.tradeDocumentId}/convert`;
  const giveBack = async (lines?: object[]) => {
    const { data } = await request<{ id: string }>('POST', path, { targetKind: 'SALES_RETURN', lines });
    // Tried while the return exists but isn't posted yet: until then the goods don't count as
    // back.
    expect((await change('CANCELLED')).status).toBe(409);
    await request('POST', `trade-documents/${data.id}/post`, {});
  };
  const { data: sold } = await request<{ lines: { id: string }[] }>(
    'GET',
    `trade-documents/${invoice.tradeDocumentId}`,
  );
  // One of the two pieces comes back first, which isn't enough to cancel. The second return names
  // no lines and so takes what is left.
  await giveBack([{ sourceLineId: sold.lines[0]?.id, quantity: '1' }]);
  expect((await change('CANCELLED')).status).toBe(409);
  await giveBack();
  expect(await stockOf('Kitaplık')).toBe(before);
  expect((await change('CANCELLED')).status).toBe(200);
  // The returns have already brought both pieces back. Cancelling must add nothing, or the stock
  // would stand at 2 more than before.
  expect(await stockOf('Kitaplık')).toBe(before);
  // Compared with a tolerance of 0.005, since the costs are read as floating point numbers.
  expect(await cost()).toBeCloseTo(costBefore, 2);
});

test('prices in lira are worth as much on the invoice of an account abroad', async () => {
  const { request, idOf, place } = await start();
  const { data: account } = await request<{ id: string }>('POST', 'current-accounts', {
    name: 'Amazon EU',
    currency: 'EUR',
  });
  const channel = { name: 'Amazon', platform: 'AMAZON', currentAccountId: account.id };
  // The invoice takes its account from the channel, so the channel is moved to the euro account
  // before the order is placed.
  await request('PUT', `ecommerce/channels/${idOf('Amazon')}`, channel);
  const { data: order } = await place('Amazon', '');
  const { data: invoice } = await request<{ tradeDocumentId: string }>(
    'POST',
    `ecommerce/orders/${order.id}/invoice`,
    {},
  );
  const { data } = await request<{ grandTotal: string; exchangeRate: string }>(
    'GET',
    `trade-documents/${invoice.tradeDocumentId}`,
  );
  // The total in euros times the rate must give back the 2200 lira. The tolerance is 0.5, because
  // rounding to a cent grows with the rate: at 50, half a cent is already 0.25 lira.
  expect(Number(data.grandTotal) * Number(data.exchangeRate)).toBeCloseTo(2200, 0);
});

test('a seller panel’s list becomes orders, each once, and a bad one is named', async () => {
  const { request, idOf } = await start();
  // Semicolons part the columns, a comma marks the decimals and a dot the thousands. The two rows
  // of 901 belong to one order, and 902 has a word where its quantity should be.
  const rows = [
    'Sipariş Numarası;Alıcı;Ürün Adı;Adet;Satış Tutarı;Sipariş Tarihi',
    '901;Ayşe Kara;Kitaplık;2;1.250,50;28.12.2026 14:05',
    '901;Ayşe Kara;Raf;1;99,90;28.12.2026 14:05',
    '902;Can Er;Tabure;iki;500;29.12.2026',
  ];
  const upload = () =>
    request('POST', 'ecommerce/orders/import', {
      channelId: idOf('Amazon'),
      fileName: 'siparisler.csv',
      contentBase64: Buffer.from(rows.join('\r\n')).toString('base64'),
    });
  const errors = [expect.stringMatching(/^902: /)];
  // Three rows make two orders: 901 is created, and 902 counts as an error, not as skipped.
  expect(await upload()).toMatchObject({ data: { rows: 3, orders: 2, created: 1, skipped: 0, errors } });
  // The second time 901 is known and skipped, while 902 is reported again.
  expect(await upload()).toMatchObject({ data: { created: 0, skipped: 1, errors } });
  const { data } = await request<Order[]>('GET', 'ecommerce/orders?search=901&status=OPEN');
  // 1250.50 + 99.90 = 1350.40, so the amount in a row is for the whole line and isn't multiplied
  // by its quantity of 2.
  expect(data).toMatchObject([{ total: '1350.40', customerName: 'Ayşe Kara', orderDate: '2026-12-28' }]);
});

test('a connection keeps its secrets to itself, and works only once it is whole', async () => {
  const { request, idOf } = await start();
  const path = `ecommerce/channels/${idOf('n11')}`;
  const save = (credentials: object) =>
    request<Channel>('PUT', `${path}/integration`, { enabled: true, pushStock: true, credentials });
  // The secret is missing, so the connection can't be opened.
  expect((await save({ appKey: 'a-1' })).status).toBe(422);
  // The refused save changed nothing: the channel is still off and can't be synced.
  expect((await request('POST', `${path}/sync`, {})).status).toBe(422);
  const { data } = await save({ appKey: 'a-1', appSecret: 'gizli' });
  expect(data.integration).toMatchObject({ configured: true, publicFields: { appKey: 'a-1' } });
  // Searches the whole answer, so the secret can't hide under another key either.
  expect(JSON.stringify(data)).not.toContain('gizli');
  // Only the key is sent, yet the connection stays whole, because the secret that was left out is
  // kept.
  expect((await save({ appKey: 'a-2' })).data.integration).toMatchObject({ configured: true });
  expect(await request('POST', `${path}/sync`, {})).toMatchObject({
    data: { created: 1, stockPushed: expect.any(Number) },
  });
});
