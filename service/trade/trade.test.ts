/*
 * Tests trade documents through the API, from an order to its waybills, invoices, returns,
 * payments and e-documents. Every test calls the helper that opens a fresh service with a new
 * customer, then sends requests and compares what the service reports afterwards. Amounts are
 * mostly checked through balances and paid amounts, and stock as the change since the start, so
 * the tests don't depend on how much the service begins with. Within a test the order of the calls
 * matters, because each step builds on the documents of the one before.
 */
import type { CashAccountsSummary } from '@/data/api/finance/cash';
import type { TradeDocument } from '@/data/api/finance/trade';
import { addDays, roundHalfUp, turkishDay } from '@/lib';
import { createService } from '../service';
import { client } from '../testing';

type Id = { id: string };
type Named = Id & { name: string };
type Product = Named & { baseUnitId: string; stockOnHand: string };

/**
 * Fixed once for the whole run, so documents and payments share one date.
 */
const today = turkishDay(new Date());

/** A new customer, two products and a till, and what they stand at. */
async function open() {
  // Each call starts a service of its own, so that no test sees the documents of another.
  const ask = await client(createService());
  const { data: account } = await ask<Id>('POST', 'current-accounts', { name: 'Kuzey Yapı' });
  // The first hit of the search is taken. Names hold spaces and Turkish letters, which have to be
  // encoded for the address.
  const find = async (name: string) => {
    const { data } = await ask<Product[]>('GET', `products?search=${encodeURIComponent(name)}`);
    const [product] = data;
    if (!product) throw new Error(`There is no "${name}".`);
    return product;
  };
  const [chair, shelf] = [await find('Meşe Sandalye'), await find('Kitaplık 5 Raflı')];
  // The till is read anew on each call, because its balance changes during a test.
  const till = async () => (await ask<CashAccountsSummary>('GET', 'cash-accounts')).data.accounts[0];
  const { id: cashAccountId = '' } = (await till()) ?? {};

  // The balance of a new customer starts at zero and is compared as text, with its two decimals.
  // The chairs are counted from the stock at the start, so -10 means that ten have left.
  const figures = async () => ({
    account: (await ask<{ balance: string }>('GET', `current-accounts/${account.id}`)).data.balance,
    chairs: Number((await find(chair.name)).stockOnHand) - Number(chair.stockOnHand),
  });
  const balance = async () => Number((await till())?.balance);
  const read = async (id: string) => (await ask<TradeDocument>('GET', `trade-documents/${id}`)).data;
  /** Makes a document out of another; without quantities, out of all that is left. */
  const convert = (source: TradeDocument, targetKind: string, ...quantities: string[]) =>
    ask<TradeDocument>('POST', `trade-documents/${source.id}/convert`, {
      targetKind,
      lines: quantities.length
        ? source.lines.slice(0, quantities.length).map((line, index) => ({
            sourceLineId: line.id,
            quantity: quantities[index],
          }))
        : undefined,
    });
  // The extra fields come last and can replace the account and the date given here.
  const write = (kind: string, lines: object[], more: object = {}) =>
    ask<TradeDocument>('POST', 'trade-documents', {
      kind,
      currentAccountId: account.id,
      documentDate: today,
      lines,
      ...more,
    });
  const line = ({ id: productId, baseUnitId: unitId, name: description }: Product, more: object) => ({
    productId,
    unitId,
    description,
    ...more,
  });
  return { ask, account, chair, shelf, cashAccountId, figures, balance, read, convert, write, line };
}

test('an order leaves in two waybills, is invoiced and paid in parts, and every figure follows', async () => {
  const { ask, account, chair, shelf, cashAccountId, figures, balance, read, convert, write, line } =
    await open();
  const post = (id: string, body = {}) => ask('POST', `trade-documents/${id}/post`, body);
  // The till already holds money, so the test only looks at what is added to it.
  const before = await balance();

  const { data: order } = await write('SALES_ORDER', [
    line(chair, { quantity: '10', unitPrice: '33.33', discountAmount: '10', taxRate: '10' }),
    line(shelf, { quantity: '3', unitPrice: '99.99', taxRate: '20' }),
    { description: 'Nakliye', quantity: '1', unitPrice: '50.05', taxRate: '1' },
  ]);
  // One quantity covers only the first line, so this waybill takes six chairs and neither shelves
  // nor transport.
  const { data: first } = await convert(order, 'SALES_DELIVERY', '6');
  // Four chairs are left, and quantities are kept to six decimals, so this is too much by the
  // smallest possible step.
  expect((await convert(order, 'SALES_DELIVERY', '4.000001')).status).toBe(422);
  expect((await read(order.id)).lines[0]).toMatchObject({ processedQuantity: '6', remainingQuantity: '4' });
  // Without quantities it takes the rest: four chairs, three shelves and the transport. That
  // closes the order although neither waybill is posted yet, since drafts count as taken over too.
  const { data: second } = await convert(order, 'SALES_DELIVERY');
  expect((await read(order.id)).status).toBe('CLOSED');
  // The discount of 10 on ten chairs is shared out by quantity, 6 for six of them and 4 for the
  // other four.
  expect(first.lines[0]?.discountAmount).toBe('6.00');
  expect(second.lines[0]?.discountAmount).toBe('4.00');

  await post(first.id);
  await post(second.id);
  // Posting a waybill moves the goods but creates no debt.
  expect(await figures()).toEqual({ account: '0.00', chairs: -10 });

  const { data: draft } = await convert(second, 'SALES_INVOICE');
  // The kind is taken out, so that the update sends only the content of the document.
  const { kind: _, ...content } = draft;
  // The tax is rounded for each rate before it is added up: 12.93 + 59.99 + 0.50 = 73.42, where
  // rounding only the sum of 73.4265 would give 73.43. The total is then 483.34 − 4.00 + 73.42 −
  // 36.71 = 516.05.
  const { data: invoice } = await ask<TradeDocument>('PUT', `trade-documents/${draft.id}`, {
    ...content,
    withholdingRate: '5/10',
  });
  // 4 × 33.33 − 4 = 129.32 at 10 %, 3 × 99.99 = 299.97 at 20 %, 50.05 at 1 %; half of the tax is withheld.
  expect(invoice).toMatchObject({
    subtotal: '483.34',
    discountTotal: '4.00',
    taxTotal: '73.42',
    withholdingTotal: '36.71',
    grandTotal: '516.05',
    taxBreakdown: [{ rate: 1 }, { rate: 10 }, { rate: 20 }],
  });
  const pay = (amount: string) => ({ payments: [{ cashAccountId, amount, channel: 'CASH' }] });
  // A payment of 0.01 more than the total is refused, and the same invoice can still be posted
  // with a smaller one afterwards.
  expect((await post(invoice.id, pay('516.06'))).status).toBe(422);
  await post(invoice.id, pay('200.05'));
  // Of 516.05, 200.05 is paid at once and 316.00 stays open. The stock doesn't change again,
  // because the waybill has already taken the goods out.
  expect(await figures()).toEqual({ account: '316.00', chairs: -10 });
  // This pays the rest separately and names the invoice, so 200.05 + 316 makes it fully paid.
  await ask('POST', 'cash-transactions/counterparty', {
    type: 'COLLECTION',
    cashAccountId,
    currentAccountId: account.id,
    tradeDocumentId: invoice.id,
    amount: '316',
    transactionDate: today,
  });
  expect(await read(invoice.id)).toMatchObject({ status: 'POSTED', paidAmount: '516.05' });
  expect(await figures()).toEqual({ account: '0.00', chairs: -10 });
  // Differences of floating-point numbers can be off by a tiny fraction, hence the comparison with
  // a tolerance.
  expect((await balance()) - before).toBeCloseTo(516.05, 6);
});

test('cancelling gives goods, debt and quantities back, but not before what was made from a document', async () => {
  const { ask, chair, figures, read, convert, write, line } = await open();
  const cancel = (id: string) => ask('POST', `trade-documents/${id}/cancel`, { reason: 'Yanlış kayıt' });

  const { data: order } = await write('SALES_ORDER', [
    line(chair, { quantity: '5', unitPrice: '100', taxRate: '20' }),
  ]);
  // The order gets a status other than its first one, so that the end of the test can show that
  // exactly this status comes back.
  await ask('POST', `trade-documents/${order.id}/status`, { status: 'CONFIRMED' });
  const { data: invoice } = await convert(order, 'SALES_INVOICE');
  await ask('POST', `trade-documents/${invoice.id}/post`);
  // Five chairs at 100 with 20 % tax make 600. Here the invoice comes straight from the order, so
  // posting it takes the goods out as well.
  expect(await figures()).toEqual({ account: '600.00', chairs: -5 });

  const { data: returned } = await convert(invoice, 'SALES_RETURN', '2');
  await ask('POST', `trade-documents/${returned.id}/post`);
  // Two chairs come back for 240 with tax, which leaves a debt of 360 and three chairs gone.
  expect(await figures()).toEqual({ account: '360.00', chairs: -3 });
  // The posted return was made from the invoice and still stands, so the invoice can't be
  // cancelled before it.
  expect((await cancel(invoice.id)).status).toBe(409);
  // It was set off against the invoice: nobody has paid it back.
  expect(await read(returned.id)).not.toHaveProperty('undoing.keptMoney');
  await cancel(returned.id);
  // With the return cancelled the invoice can go, but only once: the second attempt is a conflict.
  expect((await cancel(invoice.id)).status).toBe(200);
  expect((await cancel(invoice.id)).status).toBe(409);
  expect(await figures()).toEqual({ account: '0.00', chairs: 0 });
  // The conversion had closed the order. Now that nothing made from it stands, it is open again
  // with its full quantity.
  expect(await read(order.id)).toMatchObject({ status: 'CONFIRMED', lines: [{ remainingQuantity: '5' }] });
});

test('an invoice is worth the rate of its own day, and what comes back of it the same', async () => {
  const { ask, write, convert } = await open();
  const { data: account } = await ask<Id>('POST', 'current-accounts', {
    name: 'Berlin Möbel',
    currency: 'EUR',
  });
  // The price is in lira on a document in euros: at 40 lira to the euro, one lira is worth 1 / 40
  // = 0.025.
  const inLira = { priceCurrency: 'TRY', priceRate: '0.025' };
  const lines = [{ description: 'Montaj', quantity: '1', unitPrice: '100', taxRate: '0', ...inLira }];
  const abroad = { currentAccountId: account.id, documentDate: addDays(today, -16), exchangeRate: '40' };
  // The order lies 16 days back with a rate of its own, so that its rate can be told from the
  // latest one.
  const { data: order } = await write('SALES_ORDER', lines, abroad);
  const { data: rates } = await ask<{ currency: string; selling: string }[]>('GET', 'currency-rates/latest');
  const exchangeRate = rates.find(({ currency }) => currency === 'EUR')?.selling;
  // The rate of the price has to follow the new exchange rate, as its inverse rounded to six
  // decimals.
  const priceRate = String(roundHalfUp(1 / Number(exchangeRate), 6));
  // An invoice made from the order today takes the latest rate and not the 40 of the order.
  expect((await convert(order, 'SALES_INVOICE')).data).toMatchObject({
    exchangeRate,
    lines: [{ priceRate }],
  });

  const { data: invoice } = await write('SALES_INVOICE', lines, abroad);
  await ask('POST', `trade-documents/${invoice.id}/post`);
  // A return keeps the rate of its invoice, so that it takes back the same value that was
  // invoiced.
  expect((await convert(invoice, 'SALES_RETURN')).data).toMatchObject({
    exchangeRate: '40',
    lines: [inLira],
  });
});

test('money that names no invoice pays those due first, and what is left of it the next one', async () => {
  const { ask, account, cashAccountId, write, read } = await open();
  const invoice = async (unitPrice: string, dueInDays: number) => {
    const dueDate = addDays(today, dueInDays);
    const lines = [{ description: 'Montaj', quantity: '1', unitPrice, taxRate: '0' }];
    const { data } = await write('SALES_INVOICE', lines, { dueDate });
    await ask('POST', `trade-documents/${data.id}/post`, {});
    return data.id;
  };
  const collect = async (amount: string, tradeDocumentId?: string) => {
    const payment = { type: 'COLLECTION', cashAccountId, currentAccountId: account.id, tradeDocumentId };
    const body = { ...payment, amount, transactionDate: today };
    return (await ask<Id>('POST', 'cash-transactions/counterparty', body)).data.id;
  };
  // The invoice that is due later is written first, so paying in the order of writing would give
  // other figures than paying by due date.
  const later = await invoice('100', 30);
  const sooner = await invoice('100', 10);
  const paid = async (...ids: string[]) =>
    Promise.all(ids.map(async (id) => Number((await read(id)).paidAmount)));

  await collect('20', later);
  // This payment names no invoice: 100 of it settles the one due sooner, and the other 30.50 joins
  // the 20 already paid on the later one.
  const advance = await collect('130.50');
  expect(await paid(sooner, later)).toEqual([100, 50.5]);
  await ask('POST', `cash-transactions/${advance}/reverse`, { reason: 'Yanlış cari' });
  // The reversal takes back both parts of that payment, while the 20 that named its invoice stays
  // there.
  expect(await paid(sooner, later)).toEqual([0, 20]);

  await collect('200');
  // The 200 covers the 100 and the 80 still open, which leaves 20 without an invoice. The new one
  // gets them as soon as it is posted, and the older ones keep theirs although it is due before
  // them.
  const next = await invoice('100', 5);
  expect(await paid(sooner, later, next)).toEqual([100, 100, 20]);
  // Three invoices of 100 less payments of 20 and 200 leave 80.
  expect((await ask<{ balance: string }>('GET', `current-accounts/${account.id}`)).data.balance).toBe(
    '80.00',
  );
});

test('an opening balance is paid before the invoices that came later, or pays them', async () => {
  const { ask, cashAccountId, write, read } = await open();
  // Each direction gets an account of its own, so the two cases don't affect each other. The
  // result is the paid amount of the invoice before and after the same payment of 1100.
  const paidAfter = async (direction: string) => {
    const { id: currentAccountId } = (await ask<Id>('POST', 'current-accounts', { name: 'Devir Yapı' })).data;
    const opening = { direction, amount: '1000', description: 'Devir', date: today };
    await ask('POST', `current-accounts/${currentAccountId}/transactions/opening-balance`, opening);
    const lines = [{ description: 'Montaj', quantity: '1', unitPrice: '300', taxRate: '0' }];
    const { id } = (await write('SALES_INVOICE', lines, { currentAccountId })).data;
    await ask('POST', `trade-documents/${id}/post`, {});
    const payment = { type: 'COLLECTION', cashAccountId, currentAccountId, transactionDate: today };
    const before = (await read(id)).paidAmount;
    await ask('POST', 'cash-transactions/counterparty', { ...payment, amount: '1100' });
    return [before, (await read(id)).paidAmount].map(Number);
  };
  // When the customer starts with a debt of 1000, the payment settles that first and only 100
  // reaches the invoice. When the customer starts with a credit of 1000, the invoice of 300 is
  // paid as soon as it is posted, and the payment adds nothing to it.
  expect([await paidAfter('DEBIT'), await paidAfter('CREDIT')]).toEqual([
    [0, 100],
    [300, 300],
  ]);
});

test('goods that come back lower what is left of their invoice, unless they are refunded', async () => {
  const { ask, cashAccountId, write, read, convert } = await open();
  const invoice = async () => {
    const lines = [{ description: 'Raf', quantity: '10', unitPrice: '100', taxRate: '0' }];
    const { data } = await write('SALES_INVOICE', lines);
    await ask('POST', `trade-documents/${data.id}/post`);
    return data;
  };
  const giveBack = async (source: TradeDocument, quantity: string, payments: object[] = []) => {
    const { data } = await convert(source, 'SALES_RETURN', quantity);
    await ask('POST', `trade-documents/${data.id}/post`, { payments });
  };
  // Both invoices are the same and belong to one customer, so the figures show whether a return
  // counts for its own invoice or just for the oldest open one.
  const [other, returned] = [await invoice(), await invoice()];
  const paid = async () =>
    Promise.all([other, returned].map(async ({ id }) => Number((await read(id)).paidAmount)));

  await giveBack(returned, '4');
  // Four pieces at 100 count as 400 paid on the invoice that they came from, and nothing goes to
  // the other.
  expect(await paid()).toEqual([0, 400]);
  // This piece is paid back in cash, so it must not lower the open amount as well.
  await giveBack(returned, '1', [{ cashAccountId, amount: '100', channel: 'CASH' }]);
  expect(await paid()).toEqual([0, 400]);
  await giveBack(other, '10');
  // A return of all ten pieces settles the whole invoice without any money.
  expect(await paid()).toEqual([1000, 400]);
});

test.each([
  ['33.33', '10', null, '109.99'],
  ['33.335', '20', null, '120.01'],
  ['33.335', '20', '5/10', '110.01'],
])('three returns of one piece at %s with %s %% VAT leave nothing of the invoice', async (...invoice) => {
  const [unitPrice, taxRate, withholdingRate, grandTotal] = invoice;
  const { ask, figures, write, read, convert } = await open();
  const shelves = { description: 'Raf', quantity: '3', unitPrice, taxRate };
  const { data } = await write('SALES_INVOICE', [shelves], { withholdingRate });
  await ask('POST', `trade-documents/${data.id}/post`);
  // The pieces go back one by one, and each return is posted before the next is made, so that it
  // can take the earlier ones into account.
  for (const quantity of ['1', '1', '1']) {
    const { data: piece } = await convert(data, 'SALES_RETURN', quantity);
    await ask('POST', `trade-documents/${piece.id}/post`);
  }
  // The invoice has to be settled to the last digit, and the customer's balance has to end at
  // exactly zero.
  expect(await read(data.id)).toMatchObject({ grandTotal, paidAmount: grandTotal });
  expect((await figures()).account).toBe('0.00');
});

test('a posted invoice has one valid e-document at a time', async () => {
  const { ask, write } = await open();
  const { data: invoice } = await write('SALES_INVOICE', [
    { description: 'Danışmanlık', quantity: '1', unitPrice: '1000', taxRate: '20' },
  ]);
  const issue = (type: string) =>
    ask<Id & { documentNumber: string }>('POST', 'e-documents', { type, tradeDocumentId: invoice.id });

  // The invoice is still a draft here; the same request succeeds below once it is posted.
  expect((await issue('ESMM')).status).toBe(422);
  await ask('POST', `trade-documents/${invoice.id}/post`);
  // Being posted isn't enough: this type doesn't fit a sales invoice and is refused as invalid.
  expect((await issue('EMUSTAHSIL')).status).toBe(422);
  const { data: receipt } = await issue('ESMM');
  // The fee of 1000 with its tax, less the income tax that the customer withholds.
  expect(receipt).toMatchObject({ payableAmount: '1000.00', availableTransitions: ['SENT', 'CANCELLED'] });
  // The type would fit, but the receipt still stands, so this is a conflict and not invalid input.
  expect((await issue('EARSIV')).status).toBe(409);

  const { data: file } = await ask<{ xml: string }>('GET', `e-documents/${receipt.id}/xml`);
  expect(file.xml).toContain(`<cbc:ID>${receipt.documentNumber}</cbc:ID>`);
  // Cancelling the receipt frees the invoice for an e-document of another type.
  await ask('POST', `e-documents/${receipt.id}/status`, { status: 'CANCELLED', message: 'Hatalı' });
  expect((await issue('EARSIV')).status).toBe(200);
});

test('goods on consignment are invoiced once, be it from their waybill or from their file', async () => {
  const { ask, account, chair, read, convert, line } = await open();
  const [warehouse] = (await ask<[Id]>('GET', 'warehouses')).data;
  const file = { direction: 'OUT', currentAccountId: account.id, warehouseId: warehouse.id };
  const path = `consignments/${(await ask<Id>('POST', 'consignments', file)).data.id}`;
  const goods = line(chair, { quantity: '5', unitPrice: '4250', taxRate: 10 });
  // All five chairs leave with this shipment, which puts a waybill into the file.
  await ask('POST', `${path}/shipments`, { documentDate: today, lines: [goods] });
  const consignment = async () => (await ask<{ remainingQty: string; documents: [Id] }>('GET', path)).data;

  const waybill = await read((await consignment()).documents[0].id);
  // The invoice for two chairs is made from the waybill and never posted, yet the file counts them
  // as taken: three are left.
  await convert(waybill, 'SALES_INVOICE', '2');
  expect((await consignment()).remainingQty).toBe('3');
  // The other three are settled through the file, which names no line of the waybill.
  const sold = { documentDate: today, post: true, lines: [{ ...goods, quantity: '3' }] };
  expect((await ask('POST', `${path}/settlements`, sold)).data).toMatchObject({ posted: true });
  // Both ways draw on the same five chairs: 2 + 3 leaves nothing on the waybill, so a third
  // invoice has nothing to take and is refused.
  expect((await read(waybill.id)).lines[0]).toMatchObject({ remainingQuantity: '0' });
  expect((await convert(waybill, 'SALES_INVOICE')).status).toBe(422);
});

test('goods that a waybill brought without prices cost what their invoice says, as long as it stands', async () => {
  const { ask, account, chair, write, convert, line } = await open();
  const worth = async () => {
    const { data } = await ask<{ summary: { grandTotal: string } }>('GET', 'inventory/stock-value');
    return Number(data.summary.grandTotal);
  };
  // The stock has a value from the start, so the test compares against it.
  const before = await worth();
  // Without a price the four chairs enter the stock at no cost.
  const { data: waybill } = await write('PURCHASE_DELIVERY', [
    line(chair, { quantity: '4', unitPrice: '0' }),
  ]);
  await ask('POST', `trade-documents/${waybill.id}/post`, {});
  const { data: invoice } = await convert(waybill, 'PURCHASE_INVOICE', '3');
  // The fallback is there for the type only, as the waybill was written with one line.
  const [{ id: sourceLineId } = { id: '' }] = waybill.lines;
  // The update sends the lines anew, so the link to the line of the waybill has to be sent with
  // them; through it the price reaches the goods already in stock.
  await ask('PUT', `trade-documents/${invoice.id}`, {
    currentAccountId: account.id,
    documentDate: today,
    lines: [line(chair, { quantity: '3', unitPrice: '1500', sourceLineId })],
  });
  await ask('POST', `trade-documents/${invoice.id}/post`, {});
  // Three chairs at 1500 add 4500. The fourth isn't invoiced yet and still adds nothing.
  expect((await worth()) - before).toBeCloseTo(4500, 1);
  await ask('POST', `trade-documents/${invoice.id}/cancel`, { reason: 'Yanlış fiyat' });
  // Once the invoice is cancelled its price no longer counts, and the chairs from the waybill are
  // worth nothing again.
  expect(await worth()).toBeCloseTo(before, 1);
});
