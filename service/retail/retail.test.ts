/*
 * Drives the counter through the service's routes, from the price search to sale, refund and
 * cancelling, and checks what each step leaves in stock, cash accounts, invoices and daily
 * figures. Each test opens a service of its own, which already holds the shop's history. Amounts
 * are therefore compared before and after a step instead of with fixed balances.
 */
import type { CashAccountsSummary } from '@/data/api/finance/cash';
import { turkishDay } from '@/lib';
import { createService } from '../service';
import { client } from '../testing';

type Found = { id: string; priceGross: string; available: string };
type Sale = { id: string; total: string; taxTotal: string; changeAmount: string; tradeDocumentId: string };

const open = async () => {
  const ask = await client(createService());
  const find = async (search: string) => {
    // Takes the first hit, so a search text has to lead to the wanted product first.
    const { data } = await ask<[Found]>('GET', `retail/products?search=${encodeURIComponent(search)}`);
    return data[0];
  };
  // The two accounts that the shop's settings name for cash and for cards.
  const balances = async () => {
    const { accounts } = (await ask<CashAccountsSummary>('GET', 'cash-accounts')).data;
    const of = (name: string) => Number(accounts.find((account) => account.name === name)?.balance);
    return { till: of('Mağaza Kasası'), bank: of('Ticari Hesap') };
  };
  return { ask, find, balances };
};

test('a sale takes goods and money as its campaign says, and gives both back when it is cancelled', async () => {
  const { ask, find, balances } = await open();
  const [shelf, before] = [await find('Kitaplık'), await balances()];
  // A tenth off two shelves of ₺10.780,00 each.
  const cart = [{ key: '0', productId: shelf.id, quantity: '2', unitPriceGross: shelf.priceGross }];
  // The preview shows what the sale below must come to: 21,560 less 2,156 is 19,404.
  const preview = await ask('POST', 'campaigns/evaluate', { channel: 'RETAIL', lines: cart });
  expect(preview.data).toMatchObject({ totalDiscount: 2156, netTotal: 19404 });

  const body = { lines: [{ productId: shelf.id, quantity: '2' }], applyCampaigns: true };
  // One kuruş short is already refused, and the sale after it shows that the same cart goes
  // through once enough is paid.
  const short = await ask('POST', 'retail/sales', { ...body, cashAmount: '19403.99' });
  expect(short.status).toBe(422);
  const { data: sale } = await ask<Sale>('POST', 'retail/sales', {
    ...body,
    cardAmount: '9404',
    cashAmount: '10050',
  });
  // 9,404 and 10,050 make 19,454, which is 50 too much. Tax at 10 % within 19,404 is 1,764, on a
  // net of 17,640.
  expect(sale).toMatchObject({ total: '19404.00', taxTotal: '1764.00', changeAmount: '50.00' });
  const after = await balances();
  // The till keeps 10,050 less the 50 given back.
  expect(after.till - before.till).toBeCloseTo(10000, 6);
  expect(after.bank - before.bank).toBeCloseTo(9404, 6);
  expect(Number((await find('Kitaplık')).available)).toBe(Number(shelf.available) - 2);
  const { data: invoice } = await ask('GET', `trade-documents/${sale.tradeDocumentId}`);
  expect(invoice).toMatchObject({ status: 'POSTED', grandTotal: '19404.00', paidAmount: '19404.00' });

  await ask('POST', `retail/sales/${sale.id}/cancel`, { reason: 'Müşteri vazgeçti' });
  // Compares whole balances and the whole search row, so price and stock both have to be as they
  // were.
  expect(await balances()).toEqual(before);
  expect(await find('Kitaplık')).toEqual(shelf);
  expect((await ask('POST', `retail/sales/${sale.id}/cancel`, { reason: 'Yine' })).status).toBe(409);
});

test('an invoice comes to what was paid, also where no net amount gives it', async () => {
  const { ask, find } = await open();
  const { id: productId } = await find('Frenli Menteşe');
  // At 10 % tax, for example, a net of 9.14 comes to 10.05 and 9.15 to 10.07, so 10.06 lies
  // between them.
  const lines = [{ productId, quantity: '1', unitPriceGross: '10.06' }];
  const { data } = await ask('POST', 'retail/sales', { lines, cardAmount: '20' });
  // Too much on the card is given back in cash.
  expect(data).toMatchObject({ total: '10.06', changeAmount: '9.94' });
});

test('what customers bring back comes out of the till that took it, and into it again if that was a mistake', async () => {
  const { ask, find, balances } = await open();
  const { id: productId, priceGross } = await find('Kitaplık');
  // The history has receipts of today as well, so only the difference between two readings tells
  // what this test did.
  const day = async () => (await ask<{ cash: string; total: string }>('GET', 'retail/daily')).data;
  const before = await day();
  const lines = [{ productId, quantity: '2', unitPriceGross: priceGross }];
  // Far more cash than needed: the change must not show up in the day's cash.
  const { data: sale } = await ask<Sale>('POST', 'retail/sales', { lines, cashAmount: '100000' });

  const sold = await balances();
  const path = `trade-documents/${sale.tradeDocumentId}`;
  const { data: invoice } = await ask<{ lines: [{ id: string }] }>('GET', path);
  const { data: refund } = await ask<{ id: string; grandTotal: string; refundAccountId: string }>(
    'POST',
    `${path}/convert`,
    { targetKind: 'SALES_RETURN', lines: [{ sourceLineId: invoice.lines[0].id, quantity: '1' }] },
  );
  const { accounts } = (await ask<CashAccountsSummary>('GET', 'cash-accounts')).data;
  expect(accounts.find(({ id }) => id === refund.refundAccountId)?.name).toBe('Mağaza Kasası');
  // Pays the refund from the account that the return itself proposes, which the line above has
  // shown to be the shop's till.
  const payment = { cashAccountId: refund.refundAccountId, amount: refund.grandTotal, channel: 'CASH' };
  await ask('POST', `trade-documents/${refund.id}/post`, { payments: [payment] });

  const after = await day();
  const kept = Number(sale.total) - Number(refund.grandTotal);
  // Both totals move by what was kept, as sale and refund were settled in cash.
  expect(Number(after.total) - Number(before.total)).toBeCloseTo(kept, 6);
  expect(Number(after.cash) - Number(before.cash)).toBeCloseTo(kept, 6);

  // The newest receipt comes first, so this is the one just sold.
  const [receipt] = (await ask('GET', `retail/sales?date=${turkishDay(new Date())}`)).data as object[];
  expect(receipt).toMatchObject({ undoing: { obstacle: { record: { id: refund.id } } } });
  const reason = 'Yanlış ürün';
  // A posted return rests on the invoice, so the sale can't be cancelled while it stands.
  expect((await ask('POST', `retail/sales/${sale.id}/cancel`, { reason })).status).toBe(409);
  expect(await ask('GET', `trade-documents/${refund.id}`)).toMatchObject({
    data: { undoing: { effects: ['STOCK', 'ACCOUNT', 'CASH'] } },
  });
  await ask('POST', `trade-documents/${refund.id}/cancel`, { reason });
  // Back to the balances after the sale, not to those before it: only the return was undone.
  expect(await balances()).toEqual(sold);
});

test('what is priced in dollars costs the lira of the day, and isn’t sold without a rate', async () => {
  const { ask, find } = await open();
  const rate = { currency: 'USD', rateDate: turkishDay(new Date()), buying: '49', selling: '50' };
  // Entered before the search, because prices are converted when they are read.
  await ask('POST', 'currency-rates', rate);
  expect((await find('Amortisör')).priceGross).toBe('550.00');

  const [, unit] = (await ask<[unknown, { id: string }]>('GET', 'units')).data;
  const kroner = { name: 'Danimarka Lambası', baseUnitId: unit.id, defaultSalePrice: '90', currency: 'DKK' };
  await ask('POST', 'products', kroner);
  // The missing rate fails the whole search instead of leaving the product out.
  const refused = await ask('GET', 'retail/products?search=Danimarka');
  expect(refused).toMatchObject({ status: 422, message: expect.stringContaining('DKK kuru') });
});
