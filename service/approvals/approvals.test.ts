/*
 * Tests approvals through the service's routes, from the refused operation to the decision and
 * what it leaves on invoices, balances and plans. Each test calls open for a service of its own,
 * with a fresh party and two rules whose only approver is the signed-in user, who can therefore
 * decide on the requests made here. The steps within a test build on each other, and the pending
 * requests are compared with those found at its start.
 */
import type { CashAccountsSummary } from '@/data/api/finance/cash';
import { turkishDay } from '@/lib';
import { createService } from '../service';
import { call, enter } from '../testing';

type Id = { id: string };
type Request = Id & { status: string; amount: string };

const today = turkishDay(new Date());

/** A company whose payments and sales invoices from ₺1.000 on need the owner's approval. */
async function open() {
  const service = createService();
  const headers = await enter(service);
  const ask = <Data>(method: string, path: string, body?: unknown, key = '') =>
    call<Data>(service, method, path, { headers: { ...headers, 'Idempotency-Key': key }, body });
  const { data: me } = await ask<Id>('GET', 'users/me');
  for (const subject of ['CASH_PAYMENT', 'SALES_INVOICE_POST']) {
    // There is no rule for purchase invoices, which is why the last test can post one of 7000
    // while its payment is held.
    const rule = { subject, minAmount: 1000, approverIds: [me.id], isActive: true };
    await ask('PUT', 'approvals/rules', rule);
  }
  const { data: party } = await ask<Id>('POST', 'current-accounts', { name: 'Kuzey Yapı' });
  const { data: cash } = await ask<CashAccountsSummary>('GET', 'cash-accounts');
  // A function and not a list, because the requests have to be fetched again after each step. The
  // box also returns decided ones, which are dropped here.
  const pending = async () =>
    (await ask<Request[]>('GET', 'approvals?box=mine')).data.filter(({ status }) => status === 'PENDING');
  const payment = (amount: string) => ({
    type: 'PAYMENT',
    cashAccountId: cash.accounts[0]?.id,
    currentAccountId: party.id,
    amount,
    transactionDate: today,
  });
  return { ask, party, pending, payment };
}

test('each payment has a request of its own, a repeated one the same, and the rest of a list is booked', async () => {
  const { ask, party, pending, payment } = await open();
  const before = (await pending()).length;
  const pay = (key: string) => ask('POST', 'cash-transactions/counterparty', payment('1500'), key);
  // The repeated key must find the request it made before, so three attempts leave two requests.
  for (const key of ['first', 'first', 'second']) {
    expect(await pay(key)).toMatchObject({ status: 400, errorCode: 'APPROVAL_REQUIRED' });
  }
  expect(await pending()).toHaveLength(before + 2);

  // Only the first row is held: 40 is below the limit of 1000, and a collection needs no approval
  // whatever its amount.
  const rows = [payment('2500'), payment('40'), { ...payment('5000'), type: 'COLLECTION' }];
  const { data } = await ask('POST', 'cash-transactions/counterparty-bulk', { rows });
  const booked = { documentNumber: expect.any(String) };
  expect(data).toMatchObject([{ documentNumber: null }, booked, booked]);
  expect(await pending()).toHaveLength(before + 3);
  // The payment of 40 and the collection of 5000 give 40 - 5000 = -4960; the 2500 that waits does
  // not count.
  expect((await ask('GET', `current-accounts/${party.id}`)).data).toMatchObject({ balance: '-4960.00' });
});

test('an invoice is posted at the amount that was approved, and nothing waits once it is gone', async () => {
  const { ask, party, pending, payment } = await open();
  const before = await pending();
  const body = (unitPrice: string) => ({
    kind: 'SALES_INVOICE',
    currentAccountId: party.id,
    documentDate: today,
    lines: [{ description: 'Montaj', quantity: '1', unitPrice, taxRate: '20' }],
  });
  // With 20% tax this comes to 1200, which is above the limit.
  const { data: invoice } = await ask<Id>('POST', 'trade-documents', body('1000'));
  const post = async () => (await ask('POST', `trade-documents/${invoice.id}/post`, {})).status;
  const approve = async () => {
    // Leaves out the request for 275500.50 that the company's history has left waiting. Exactly
    // one other may remain, so a request for an outdated amount would fail the check below.
    const [request, ...others] = (await pending()).filter(({ amount }) => amount !== '275500.50');
    expect(others).toEqual([]);
    await ask('POST', `approvals/${request?.id}/approve`, {});
  };

  expect(await post()).toBe(400);
  await approve();
  // The approval was for 1200.00 and the invoice is now 108000.00, so it has to be asked for
  // again.
  await ask('PUT', `trade-documents/${invoice.id}`, body('90000'));
  expect(await post()).toBe(400);
  // Now 96000.00: the new request takes the place of the pending one for 108000.00.
  await ask('PUT', `trade-documents/${invoice.id}`, body('80000'));
  expect(await post()).toBe(400);
  // What it came to before needs no decision any more.
  await approve();
  expect(await post()).toBe(200);

  // Money paid back on a sales invoice is a payment too, so it waits, tied to the invoice through
  // the payment and not through the request itself.
  const refund = { ...payment('5000'), tradeDocumentId: invoice.id };
  await ask('POST', 'cash-transactions/counterparty', refund);
  expect((await ask('GET', `trade-documents/${invoice.id}`)).data).toMatchObject({
    undoing: { cancelled: [{ type: 'APPROVAL_REQUEST' }] },
  });
  await ask('POST', `trade-documents/${invoice.id}/cancel`, { reason: 'Yanlış cari' });
  const { data: wrong } = await ask<Id>('POST', 'trade-documents', body('5000'));
  await ask('POST', `trade-documents/${wrong.id}/post`, {});
  // Only the request for the second invoice is left: cancelling the first has withdrawn the one
  // for its refund.
  expect(await pending()).toHaveLength(before.length + 1);
  await ask('DELETE', `trade-documents/${wrong.id}`);
  expect(await pending()).toEqual(before);
});

test('whatever pays, the limit is the same: an invoice is posted, an instalment waits, and each is paid once', async () => {
  const { ask, party, pending, payment } = await open();
  const lines = [{ description: 'Tomruk', quantity: '1', unitPrice: '7000', taxRate: '0' }];
  const body = { kind: 'PURCHASE_INVOICE', currentAccountId: party.id, documentDate: today, lines };
  const { data: invoice } = await ask<Id>('POST', 'trade-documents', body);
  const { cashAccountId } = payment('7000');
  const payments = [{ cashAccountId, amount: '7000', channel: 'CASH' }];
  expect(await ask('POST', `trade-documents/${invoice.id}/post`, { payments })).toMatchObject({
    data: { status: 'POSTED', paidAmount: '0.00', awaitedPayment: '7000.00' },
  });
  // A second request for the same 7000, filed while the first still waits and the whole invoice is
  // open.
  await ask('POST', 'cash-transactions/counterparty', { ...payment('7000'), tradeDocumentId: invoice.id });
  const asked = (await pending()).filter(({ amount }) => Number(amount) === 7000);
  const decisions = [];
  // One after the other, since the first approval pays the invoice and the second must then find
  // nothing open.
  for (const { id } of asked) {
    decisions.push((await ask<Request>('POST', `approvals/${id}/approve`, {})).data.status);
  }
  expect(decisions).toEqual(['EXECUTED', 'FAILED']);
  expect((await ask('GET', `current-accounts/${party.id}`)).data).toMatchObject({ balance: '0.00' });

  // What is more than the invoice was meant for the account from the start.
  const { data: next } = await ask<Id>('POST', 'trade-documents', body);
  await ask('POST', `trade-documents/${next.id}/post`, {});
  // The request notes that 7000 of the 7100 settles the invoice. All of that is still open at the
  // approval, so the payment goes through and leaves 100 on the account.
  await ask('POST', 'cash-transactions/counterparty', { ...payment('7100'), tradeDocumentId: next.id });
  const [rounded] = (await pending()).filter(({ amount }) => Number(amount) === 7100);
  expect((await ask('POST', `approvals/${rounded?.id}/approve`, {})).data).toMatchObject({
    status: 'EXECUTED',
  });
  expect((await ask('GET', `current-accounts/${party.id}`)).data).toMatchObject({ balance: '100.00' });

  const { data: plan } = await ask<Id>('POST', 'current-account-payment-plans', {
    currentAccountId: party.id,
    direction: 'PAYABLE',
    title: 'Tomruk',
    principalAmount: '2400',
    frequency: 'MONTHLY',
    installments: [{ dueDate: today, amount: '2400' }],
  });
  const path = `current-account-payment-plans/${plan.id}`;
  const instalment = { cashAccountId, amount: '2400', transactionDate: today };
  // More than the plan asks for is refused outright with 422, whereas the right amount gets the
  // 400 of a held payment.
  expect((await ask('POST', `${path}/pay`, { ...instalment, amount: '24000' })).status).toBe(422);
  expect((await ask('POST', `${path}/pay`, instalment)).status).toBe(400);
  const [held] = (await pending()).filter(({ amount }) => Number(amount) === 2400);
  await ask('POST', `approvals/${held?.id}/approve`, {});
  // The approved payment has to reach the plan and not just the account, or the instalment would
  // stay open.
  expect((await ask('GET', path)).data).toMatchObject({ status: 'COMPLETED' });
});
