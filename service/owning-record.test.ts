/*
 * Checks across the whole service that undoing one record also undoes what it caused, and that a
 * record belonging to another can be undone only through its owner. Each test opens its own
 * service and works through HTTP-like calls, comparing what the records say before and after. Many
 * steps take the first entry of a list as the newest one, so the order of the calls matters.
 * Besides the outcome, several tests check `undoing`, the forecast a record gives of what its
 * reversal would do.
 */
import type { CashAccountsSummary, CashTransaction } from '@/data/api/finance/cash';
import type { NamedRecord } from '@/domain';
import type { BankStatementLine } from '@/features/finance/bank-api';
import { addDays, turkishDay } from '@/lib';
import { createService } from './service';
import { client } from './testing';

type Id = { id: string };
type Movement = Id & { documentNumber: string; reversedById: string | null };
type Invoice = Id & { status: string; paidAmount: string; belongsTo: NamedRecord | null };

const today = turkishDay(new Date());
const reason = 'Yanlış girildi';

/**
 * Creates a new service per call, so the tests share no records. The party is of type BOTH because
 * it appears on sales as well as purchase invoices.
 */
async function open() {
  const ask = await client(createService());
  const { data: party } = await ask<Id>('POST', 'current-accounts', { name: 'Kuzey Yapı', type: 'BOTH' });
  const { data: products } = await ask<(Id & { baseUnitId: string })[]>('GET', 'products?search=Sandalye');
  const chair = { productId: products[0]?.id, unitId: products[0]?.baseUnitId };
  const accounts = async () => (await ask<CashAccountsSummary>('GET', 'cash-accounts')).data.accounts;
  const account = async (name: string) => (await accounts()).find((one) => one.name === name);
  const till = (await account('Merkez Kasa'))?.id ?? '';
  // Relies on the newest transaction coming first; a step that books cash in between changes what
  // this returns.
  const latestCash = async (accountId = till) =>
    (await ask<CashTransaction[]>('GET', `cash-accounts/${accountId}/transactions`)).data[0];
  // Returns only the status, since the tests tell a permitted reversal (200) from a refused one
  // (409) by it.
  const reverseLatest = async (accountId = till) =>
    (await ask('POST', `cash-transactions/${(await latestCash(accountId))?.id}/reverse`, { reason })).status;
  // Creates and posts an invoice for 1 chair at 1000 without tax, so the total is exactly 1000.
  // Later assertions calculate with that figure.
  const invoice = async (kind = 'SALES_INVOICE', payments: object[] = []) => {
    const line = { ...chair, description: 'Sandalye', quantity: '1', unitPrice: '1000', taxRate: '0' };
    const body = { kind, currentAccountId: party.id, documentDate: today, lines: [line] };
    const { data } = await ask<Id>('POST', 'trade-documents', body);
    await ask('POST', `trade-documents/${data.id}/post`, { payments });
    return data.id;
  };
  // Reads the document afresh each time, because its status and paid amount change through other
  // records.
  const read = async (id: string) => (await ask<Invoice>('GET', `trade-documents/${id}`)).data;
  return { ask, party, chair, account, till, latestCash, reverseLatest, invoice, read };
}

test('what a record has moved goes with it alone, and a transfer as a whole', async () => {
  const { ask, chair, till, latestCash, reverseLatest, invoice, read } = await open();
  // Newest first, so the movement just made is at index 0.
  const movements = async () =>
    (await ask<Movement[]>('GET', `stock-movements?productId=${chair.productId}`)).data;
  const reverse = async (movement?: Movement) =>
    (await ask('POST', `stock-movements/${movement?.id}/reverse`, { reason })).status;

  const id = await invoice();
  const [sold] = await movements();
  // The movement belongs to the invoice, so reversing it alone is refused; cancelling the invoice
  // below is the way to undo it.
  expect(await reverse(sold)).toBe(409);
  expect((await ask('GET', `stock-movements/${sold?.id}`)).data).toMatchObject({
    belongsTo: { type: 'TRADE_DOCUMENT', id },
  });
  expect((await ask('POST', `trade-documents/${id}/cancel`, { reason })).status).toBe(200);

  const { data: warehouses } = await ask<Id[]>('GET', 'warehouses');
  const { data: transfer } = await ask<Id>('POST', 'stock-transfers', {
    sourceWarehouseId: warehouses[0]?.id,
    destinationWarehouseId: warehouses[1]?.id,
    transferDate: today,
    lines: [{ ...chair, quantity: '1' }],
  });
  // The transfer wrote two movements, one out of the source and one into the destination, and the
  // arrival is the newest.
  const [arrival] = await movements();
  expect(await reverse(arrival)).toBe(200);
  // Reversing the arrival adds two counter-movements at the top, indexes 0 and 1, which pushes the
  // original pair to 2 and 3. Both of these must be marked as reversed, not just the one that was
  // asked for.
  expect((await movements()).slice(2, 4).every(({ reversedById }) => reversedById)).toBe(true);
  expect((await ask('GET', `stock-transfers/${transfer.id}`)).data).toMatchObject({ status: 'CANCELLED' });

  // The cash amount is far above what one chair should cost, so the test does not depend on its
  // list price.
  const body = { lines: [{ productId: chair.productId, quantity: '1' }], cashAmount: '50000' };
  const { data: sale } = await ask<Id & { tradeDocumentId: string }>('POST', 'retail/sales', body);
  // The retail sale creates a trade document of its own. That document names the sale as its
  // owner, refuses to be cancelled directly and goes only with the sale.
  expect((await read(sale.tradeDocumentId)).belongsTo).toMatchObject({ type: 'RETAIL_SALE', id: sale.id });
  expect((await ask('POST', `trade-documents/${sale.tradeDocumentId}/cancel`, { reason })).status).toBe(409);
  expect((await ask('POST', `retail/sales/${sale.id}/cancel`, { reason })).status).toBe(200);

  // Settled in cash, so the voucher books the newest transaction of the till. The same rule then
  // applies to cash: the owner is named and a separate reversal gets 409.
  await ask('POST', 'expense-vouchers', {
    documentDate: today,
    personName: 'Ali Usta',
    withholdingRate: 10,
    settlement: 'CASH',
    cashAccountId: till,
    lines: [{ description: 'Hamaliye', quantity: '1', unitPrice: '100' }],
  });
  expect((await latestCash())?.belongsTo).toMatchObject({ type: 'EXPENSE_VOUCHER' });
  expect(await reverseLatest()).toBe(409);
});

test('a payment that was taken back is owed again: by an invoice, a claim, a loan and the bank', async () => {
  const { ask, party, account, till, latestCash, reverseLatest, invoice, read } = await open();
  // Pays 400 of the 1000 from the till, leaving the invoice partly paid.
  const id = await invoice('SALES_INVOICE', [{ cashAccountId: till, amount: '400', channel: 'CASH' }]);
  const { data: entries } = await ask<{ belongsTo: NamedRecord }[]>(
    'GET',
    `current-accounts/${party.id}/transactions`,
  );
  // The newest entry in the party's ledger is the payment, and it points to the till, not to the
  // invoice.
  expect(entries[0]?.belongsTo).toMatchObject({ type: 'CASH_ACCOUNT', id: till });
  expect((await read(id)).paidAmount).toBe('400.00');
  expect(await reverseLatest()).toBe(200);
  // Reversing the cash transaction alone is allowed here, and the invoice owes the full amount
  // again.
  expect((await read(id)).paidAmount).toBe('0.00');

  type Claim = Id & { status: string; canPay: boolean };
  // Returns the first approved claim, or undefined when none is left.
  const claim = async () => (await ask<Claim[]>('GET', 'expense-claims?box=all&status=APPROVED')).data[0];
  const approved = await claim();
  await ask('POST', `expense-claims/${approved?.id}/pay`, { cashAccountId: till });
  // Once paid, the claim leaves the approved list, so the first entry is another claim or nothing.
  expect((await claim())?.id).not.toBe(approved?.id);
  // Before the reversal, the payment already names the claim it would reopen.
  expect(await latestCash()).toMatchObject({ undoing: { reopened: [{ id: approved?.id }] } });
  await reverseLatest();
  // The claim is first in the list again and can be paid again.
  expect(await claim()).toMatchObject({ id: approved?.id, canPay: true });

  type Loan = Id & { currency: string; installments: (Id & { status: string })[] };
  const { data: loans } = await ask<Loan[]>('GET', 'loans?status=ACTIVE');
  const loanId = loans.find(({ currency }) => currency === 'TRY')?.id;
  const loan = async () => (await ask<Loan>('GET', `loans/${loanId}`)).data;
  // A snapshot to compare with after the reversal, so it has to be taken before paying.
  const before = await loan();
  const bank = (await account('Ticari Hesap'))?.id ?? '';
  // The first instalment not fully paid is the one to pay.
  const next = before.installments.find(({ status }) => status !== 'PAID');
  const payment = { cashAccountId: bank, paymentDate: today, penalty: '0', installmentId: next?.id };
  await ask('POST', `loans/${loanId}/pay`, payment);
  expect(await loan()).not.toEqual(before);
  expect(await latestCash(bank)).toMatchObject({ undoing: { reopened: [{ id: loanId }] } });
  expect(await reverseLatest(bank)).toBe(200);
  // The whole instalment list is compared, so a reversal that restored only the status but left
  // other amounts changed would fail.
  expect((await loan()).installments).toEqual(before.installments);

  const path = `bank-statements/accounts/${bank}`;
  const lines = async () => (await ask<BankStatementLine[]>('GET', `${path}/lines?pageSize=100`)).data;
  const [line] = await lines();
  // Books a transaction with the amount and direction of the bank line, so that the two can be
  // matched.
  await ask('POST', 'cash-transactions/counterparty', {
    type: line?.direction === 'IN' ? 'COLLECTION' : 'PAYMENT',
    cashAccountId: bank,
    currentAccountId: party.id,
    amount: line?.amount,
    transactionDate: today,
  });
  const cashTransactionId = (await latestCash(bank))?.id;
  await ask('POST', `bank-statements/lines/${line?.id}/match`, { cashTransactionId });
  // A matched line drops out of the list, and the reversal below must bring it back.
  expect((await lines()).some((one) => one.id === line?.id)).toBe(false);
  expect(await reverseLatest(bank)).toBe(200);
  expect((await lines()).some((one) => one.id === line?.id)).toBe(true);
});

test('with an invoice goes what hangs on it, and the next one can be made in its place', async () => {
  const { ask, party, invoice } = await open();
  // The e-document, payment link and parcel below all refer to this one invoice, so a single
  // cancellation has to reach the three of them.
  const id = await invoice();
  await ask('POST', 'e-documents', { tradeDocumentId: id, type: 'EARSIV' });
  const link = { currentAccountId: party.id, tradeDocumentId: id, amount: '1000', validDays: 7 };
  await ask('POST', 'payment-links', link);
  const parcel = {
    tradeDocumentId: id,
    carrier: 'ARAS',
    receiverName: 'Kuzey Yapı',
    receiverAddress: 'Atatürk Cad. 5',
    receiverCity: 'Bursa',
    senderName: 'Biz',
    packageCount: 1,
    payer: 'SENDER',
  };
  await ask('POST', 'shipments', parcel);
  // Looks at the first entry only. The shipments and payment links are not filtered by invoice, so
  // this relies on the ones just made being listed first.
  const statuses = async (path: string) => (await ask<{ status: string }[]>('GET', path)).data[0]?.status;
  await ask('POST', `trade-documents/${id}/cancel`, { reason });
  expect(await statuses('shipments')).toBe('CANCELLED');
  expect(await statuses(`e-documents?tradeDocumentId=${id}`)).toBe('CANCELLED');
  expect(await statuses('payment-links')).toBe('CANCELLED');

  type Plan = Id & { nextRunDate: string; runCount: number; isActive: boolean; lastDocument?: Id };
  const plans = async () => (await ask<Plan[]>('GET', 'recurring-invoices')).data;
  // Kept as the starting state; the last check of the plan compares with it.
  const plan = (await plans()).find(({ isActive }) => isActive);
  const now = async () => (await plans()).find((one) => one.id === plan?.id);
  const run = async () => {
    await ask('POST', `recurring-invoices/${plan?.id}/run`, {});
    return now();
  };
  // The elements are evaluated in order, so the second run starts only after the first has
  // finished. Each result keeps the plan as it stood after its own run, including that run's
  // document.
  const [first, second] = [await run(), await run()];
  await ask('DELETE', `trade-documents/${first?.lastDocument?.id}`);
  // Deleting the first document frees its date, so the plan goes back to it although the second
  // document still stands.
  expect(await now()).toMatchObject({ nextRunDate: plan?.nextRunDate });
  const again = await run();
  // The repeated run fills the gap and then skips the date already invoiced. With dates D1, D2 and
  // D3, two runs lead to D3; deleting the first goes back to D1, and one more run leads to D3
  // again, with the same run count as before.
  expect(again).toMatchObject({ nextRunDate: second?.nextRunDate, runCount: second?.runCount });
  for (const one of [again, second]) await ask('DELETE', `trade-documents/${one?.lastDocument?.id}`);
  // With both remaining documents gone, the date and the count are back where they started.
  expect(await now()).toMatchObject({ nextRunDate: plan?.nextRunDate, runCount: plan?.runCount });

  const { data: channels } = await ask<(Id & { currentAccount?: Id })[]>('GET', 'ecommerce/channels');
  // Needs a channel linked to a current account, which the invoice made from the order is booked
  // to.
  const order = {
    channelId: channels.find(({ currentAccount }) => currentAccount)?.id,
    externalOrderNo: 'TY-1',
    orderDate: addDays(today, 0),
    customerName: 'Ayşe Demir',
    lines: [{ description: 'Sandalye', quantity: '1', unitPriceGross: '1200' }],
  };
  // Sends the same external order number each time, so the status shows whether that number is
  // taken.
  const place = () => ask<Id>('POST', 'ecommerce/orders', order);
  const { data: placed } = await place();
  const { data: invoiced } = await ask<{ tradeDocumentId: string }>(
    'POST',
    `ecommerce/orders/${placed.id}/invoice`,
    {},
  );
  // While the first order stands, the number cannot be used again.
  expect((await place()).status).toBe(409);
  // The forecast names the invoice that would be cancelled with the order and the effect on the
  // account.
  expect((await ask('GET', `ecommerce/orders/${placed.id}`)).data).toMatchObject({
    undoing: { effects: ['ACCOUNT'], cancelled: [{ id: invoiced.tradeDocumentId }] },
  });
  await ask('PATCH', `ecommerce/orders/${placed.id}/status`, { status: 'CANCELLED' });
  expect((await ask('GET', `trade-documents/${invoiced.tradeDocumentId}`)).data).toMatchObject({
    status: 'CANCELLED',
  });
  // Cancelling the order frees its number for a new one.
  expect((await place()).status).toBe(200);
});

test('a record on which others build goes after them, and leaves what it was made from free', async () => {
  const { ask, party, chair, invoice } = await open();
  const { data: warehouses } = await ask<Id[]>('GET', 'warehouses');
  const { data: file } = await ask<Id>('POST', 'consignments', {
    direction: 'OUT',
    currentAccountId: party.id,
    warehouseId: warehouses[0]?.id,
  });
  // Two chairs go out on consignment and one of them is settled below, so the settlement builds on
  // the delivery note.
  const sent = { ...chair, description: 'Sandalye', quantity: '2', unitPrice: '1000', taxRate: 20 };
  await ask('POST', `consignments/${file.id}/shipments`, { documentDate: today, lines: [sent] });
  const sold = { ...chair, quantity: '1' };
  const settled = { documentDate: today, post: true, lines: [sold] };
  const { data: sale } = await ask<{ documentId: string }>(
    'POST',
    `consignments/${file.id}/settlements`,
    settled,
  );
  type File = { remainingQty: string; documents: (Id & { kind: string })[] };
  const documents = async () => (await ask<File>('GET', `consignments/${file.id}`)).data.documents;
  const waybill = (await documents()).find(({ kind }) => kind === 'SALES_DELIVERY');
  const cancel = async (id?: string) =>
    (await ask('POST', `trade-documents/${id}/cancel`, { reason })).status;
  // The delivery note is refused while the settlement rests on it. Once the settlement is
  // cancelled, the same call succeeds.
  expect(await cancel(waybill?.id)).toBe(409);
  expect(await cancel(sale.documentId)).toBe(200);
  expect(await cancel(waybill?.id)).toBe(200);

  // Two purchases of 1000 each, of which only the second is attached to the import file. The first
  // shows that cancelling an unrelated purchase leaves the added freight alone.
  const others = await invoice('PURCHASE_INVOICE');
  const goods = await invoice('PURCHASE_INVOICE');
  const { data: imported } = await ask<Id>('POST', 'trade-files', { type: 'IMPORT', title: 'Sandalye' });
  const path = `trade-files/${imported.id}`;
  await ask('POST', `${path}/documents`, { documentId: goods });
  await ask('POST', `${path}/costs`, { kind: 'FREIGHT', amount: '500' });
  // Total value of the stock, used to see what the freight adds and what each cancellation takes
  // away.
  const worth = async () => {
    const { data } = await ask<{ summary: { grandTotal: string } }>('GET', 'inventory/stock-value');
    return Number(data.summary.grandTotal);
  };
  // Taken after both purchases, so it already includes their 2000.
  const before = await worth();
  await ask('POST', `${path}/apply`, {});
  // Applying the file adds the freight of 500 to the value of the goods.
  expect(await worth()).toBeCloseTo(before + 500, 6);
  expect(await cancel(others)).toBe(200);
  // Cancelling the unattached purchase takes away its own 1000 and no part of the freight: before
  // + 500 - 1000.
  expect(await worth()).toBeCloseTo(before + 500 - 1000, 2);
  expect(await cancel(goods)).toBe(200);
  expect(await worth()).toBeLessThan(before);
  // The file is open again and has let go of the cancelled invoice, but keeps its own cost entry
  // of 500.
  expect((await ask('GET', path)).data).toMatchObject({ status: 'OPEN', documents: [], costTotal: '500.00' });

  type Request = Id & { status: string; documents: (Id & { kind: string; status: string })[] };
  const { data: requests } = await ask<Request[]>('GET', 'purchase-requests?box=all&status=QUOTING');
  const read = async () => (await ask<Request>('GET', `purchase-requests/${requests[0]?.id}`)).data;
  type Comparison = { lines: { lineId: string; bestQuoteId: string | null }[] };
  const { data } = await ask<Comparison>('GET', `purchase-requests/${requests[0]?.id}/comparison`);
  // Picks the best quote for each line, renaming bestQuoteId to the quoteId that the order call
  // sends.
  const selections = data.lines.map(({ lineId, bestQuoteId: quoteId }) => ({ lineId, quoteId }));
  const order = () => ask('POST', `purchase-requests/${requests[0]?.id}/orders`, { selections });
  expect((await order()).status).toBe(200);
  // A request that has been ordered cannot be ordered a second time.
  expect((await order()).status).toBe(409);
  const orders = (await read()).documents.filter(({ kind }) => kind === 'PURCHASE_ORDER');
  // One request may give several orders, so all of them are cancelled, one after another, before
  // the request is expected back in QUOTING.
  for (const { id } of orders) await cancel(id);
  expect((await read()).status).toBe('QUOTING');
  expect((await order()).status).toBe(200);
  // The same selections work again, so cancelling the orders left the quotes usable.
  expect((await read()).status).toBe('ORDERED');
});

test('an order that was invoiced in part tells that the invoice stays, and books nothing back', async () => {
  const { ask, party, read } = await open();
  const lines = [{ description: 'Montaj', quantity: '2', unitPrice: '1000', taxRate: '0' }];
  const body = { kind: 'SALES_ORDER', currentAccountId: party.id, documentDate: today, lines };
  const { data: order } = await ask<Id & { lines: Id[] }>('POST', 'trade-documents', body);
  await ask('POST', `trade-documents/${order.id}/status`, { status: 'CONFIRMED' });
  // Invoices 1 of the 2 ordered, so order and invoice overlap only in part.
  const { data: invoice } = await ask<Id>('POST', `trade-documents/${order.id}/convert`, {
    targetKind: 'SALES_INVOICE',
    lines: [{ sourceLineId: order.lines[0]?.id, quantity: '1' }],
  });
  await ask('POST', `trade-documents/${invoice.id}/post`, {});
  // The order itself has booked nothing, so effects is empty, and the invoice is listed as kept.
  expect(await read(order.id)).toMatchObject({ undoing: { effects: [], kept: [{ id: invoice.id }] } });
  expect((await ask('POST', `trade-documents/${order.id}/cancel`, { reason })).status).toBe(200);
  // Cancelling the order leaves the posted invoice standing, as the forecast said.
  expect((await read(invoice.id)).status).toBe('POSTED');
});

test('a purchase and a transfer say of what there would be less than nothing without them', async () => {
  const { ask, chair } = await open();
  const [from, to] = (await ask<Id[]>('GET', 'warehouses')).data.map(({ id }) => id);
  // A new product has no earlier stock, so the quantities below are the only ones that count.
  const lamp = { name: 'Lamba', baseUnitId: chair.unitId };
  const { data: product } = await ask<Id>('POST', 'products', lamp);
  const goods = { productId: product.id, unitId: chair.unitId };
  await ask('POST', 'expense-vouchers', {
    documentDate: today,
    personName: 'Ali Usta',
    withholdingRate: 0,
    settlement: 'CASH',
    cashAccountId: (await ask<CashAccountsSummary>('GET', 'cash-accounts')).data.accounts[0]?.id,
    warehouseId: from,
    lines: [{ ...goods, description: 'Lamba', quantity: '5', unitPrice: '100' }],
  });
  const lines = [{ ...goods, quantity: '4' }];
  const way = { sourceWarehouseId: from, destinationWarehouseId: to, transferDate: today };
  // Moves 4 of the 5 lamps, leaving 1 in the first warehouse and 4 in the second.
  await ask('POST', 'stock-transfers', { ...way, lines });
  // Has to be read before the transfer back, after which another movement would be the newest.
  const [arrival] = (await ask<Movement[]>('GET', `stock-movements?productId=${product.id}`)).data;
  // The same figure fits both cases. Without the purchase the first warehouse would hold 1 - 5 =
  // -4; without the first transfer, once the lamps have gone back, the second would hold 0 - 4 =
  // -4.
  const missing = [{ productName: 'Lamba', quantity: '-4' }];
  const [voucher] = (await ask<object[]>('GET', 'expense-vouchers')).data;
  expect(voucher).toMatchObject({ undoing: { shortages: missing } });

  const back = { sourceWarehouseId: to, destinationWarehouseId: from, transferDate: today };
  // Sends the 4 lamps back, which empties the second warehouse and so makes the first transfer
  // impossible to undo without a shortage.
  await ask('POST', 'stock-transfers', { ...back, lines });
  const movement = (await ask('GET', `stock-movements/${arrival?.id}`)).data;
  expect(movement).toMatchObject({ undoing: { shortages: missing } });
});
