/*
 * Tests cash counts, bulk collections, bank matching, exchange rates and cheques through the
 * routes of the service, as a client would use them. Each test calls treasury() for a service of
 * its own and works on the history that it is seeded with. As that history sets the balances, the
 * tests read a figure first, act, and then compare the change instead of expecting fixed totals.
 */
import type { CashAccountsSummary, CashHandoverResult, IncomeExpenseSummary } from '@/data/api/finance/cash';
import type { CurrencyRate } from '@/data/api/finance/rates';
import type { BankReconciliationSummary, BankStatementLine } from '@/features/finance/bank-api';
import type { CurrencyPosition } from '@/features/finance/currency-api';
import { addDays, turkishDay } from '@/lib';
import { createService } from '../service';
import { client } from '../testing';

/**
 * The Turkish day, as the service dates its bookings by it; the day of the machine may differ
 * around midnight.
 */
const today = turkishDay(new Date());

/**
 * The helpers find accounts by name and ask the service again on each call, so a balance read
 * after a booking includes it. For an unknown name idOf gives an empty id and balance gives NaN,
 * so that the expectations fail instead of passing by chance.
 */
async function treasury() {
  const ask = await client(createService());
  const accounts = async () => {
    const { data } = await ask<CashAccountsSummary>('GET', 'cash-accounts');
    return Object.fromEntries(data.accounts.map((account) => [account.name, account]));
  };
  const idOf = async (name: string) => (await accounts())[name]?.id ?? '';
  const balance = async (name: string) => Number((await accounts())[name]?.balance);
  return { ask, idOf, balance };
}

test('a count makes the till what was counted, and the difference an income or expense', async () => {
  const { ask, idOf, balance } = await treasury();
  // Only today's expenses are summed, but the history may have some as well, hence the reading
  // before the count.
  const expense = async () => {
    const path = `income-expense/summary?dateFrom=${today}&dateTo=${today}`;
    return Number((await ask<IncomeExpenseSummary>('GET', path)).data.expense);
  };
  const [till, shop, spent] = [await balance('Merkez Kasa'), await balance('Mağaza Kasası'), await expense()];
  const path = `cash-accounts/${await idOf('Merkez Kasa')}/handover`;
  // The till is counted 4.50 short of its book balance.
  const count = { countedAmount: (till - 4.5).toFixed(2), transactionDate: today };
  const to = { transferToAccountId: await idOf('Mağaza Kasası'), transferAmount: '1000' };

  // The first request moves the whole book balance, 4.50 more than was counted. The others name
  // the euro account and the till itself as the target.
  for (const refused of [
    { ...count, ...to, transferAmount: String(till) },
    { ...count, transferToAccountId: await idOf('Avro Hesabı') },
    { ...count, transferToAccountId: await idOf('Merkez Kasa') },
  ]) {
    expect((await ask('POST', path, refused)).status).toBe(422);
  }
  // A refused count must book nothing, not even the difference.
  expect(await balance('Merkez Kasa')).toBe(till);

  const { data } = await ask<CashHandoverResult>('POST', path, { ...count, ...to });
  expect(data).toMatchObject({ bookBalance: till.toFixed(2), difference: '-4.50' });
  expect(await balance('Merkez Kasa')).toBe(Number(data.balanceAfter));
  // The missing 4.50 and the 1,000 that went to the shop both leave the till. Sums of decimals are
  // compared with toBeCloseTo because floating point may be off by a hair.
  expect(Number(data.balanceAfter)).toBeCloseTo(till - 1004.5, 6);
  expect(await balance('Mağaza Kasası')).toBeCloseTo(shop + 1000, 6);
  expect(await expense()).toBeCloseTo(spent + 4.5, 6);
});

test('of many collections all are booked or none', async () => {
  const { ask, idOf, balance } = await treasury();
  const till = await balance('Merkez Kasa');
  const { data: customer } = await ask<{ id: string }>('POST', 'current-accounts', { name: 'Kuzey Yapı' });
  // The rows differ only in their cash account, so that alone decides whether a request is
  // refused.
  const row = async (account: string) => ({
    type: 'COLLECTION',
    cashAccountId: await idOf(account),
    currentAccountId: customer.id,
    amount: '100.10',
    transactionDate: today,
  });
  const book = async (account: string) =>
    ask<object[]>('POST', 'cash-transactions/counterparty-bulk', {
      rows: [await row('Merkez Kasa'), await row(account)],
    });
  // The first row would be fine by itself. The till staying as it was shows that it isn't kept
  // when the second, into the euro account, is refused.
  expect((await book('Avro Hesabı')).status).toBe(422);
  expect(await balance('Merkez Kasa')).toBe(till);
  expect((await book('Merkez Kasa')).data).toHaveLength(2);
  expect(await balance('Merkez Kasa')).toBeCloseTo(till + 200.2, 6);
  // The customer is new and owes nothing, so two collections of 100.10 leave a balance of -200.20
  // in the customer's favour.
  expect((await ask('GET', `current-accounts/${customer.id}`)).data).toMatchObject({ balance: '-200.20' });
});

test('a line of the bank stands for one entry, and by itself only where there is no doubt', async () => {
  const { ask, idOf } = await treasury();
  const path = `bank-statements/accounts/${await idOf('Ticari Hesap')}`;
  const summary = async () => (await ask<BankReconciliationSummary>('GET', `${path}/summary`)).data;
  const lines = async () => (await ask<BankStatementLine[]>('GET', `${path}/lines?pageSize=100`)).data;

  const before = await summary();
  // The number of matches depends on the seeded statement, so the test takes it from the answer
  // and checks that the counts moved by as much.
  const { matched } = (await ask<{ matched: number }>('POST', `${path}/auto-match`, {})).data;
  const after = await summary();
  expect(after.counts).toMatchObject({
    UNMATCHED: before.counts.UNMATCHED - matched,
    MATCHED: before.counts.MATCHED + matched,
  });
  // Falls by the same number as the lines, which holds only if no two lines took the same entry.
  expect(after.unreconciledTransactionCount).toBe(before.unreconciledTransactionCount - matched);

  const open = await lines();
  // Read after the automatic matching, so these are lines that it left alone because several
  // entries could fit. The test needs two of them in the seeded data.
  const [first, second] = open.filter(({ suggestions }) => suggestions.length > 1);
  // Sends the first suggestion of the first line whichever line is passed, so that the second line
  // asks for an entry that is already taken.
  const match = (line?: BankStatementLine) =>
    ask('POST', `bank-statements/lines/${line?.id}/match`, { cashTransactionId: first?.suggestions[0]?.id });
  expect((await match(first)).status).toBe(200);
  // Refused because the line has its entry; the next one is refused because the entry has its
  // line.
  expect((await match(first)).status).toBe(409);
  expect((await match(second)).status).toBe(409);
});

test('of two rates for one day the first stays, and foreign money is worth the last one until today', async () => {
  const { ask } = await treasury();
  const enter = (rateDate: string, selling: string) =>
    ask<CurrencyRate>('POST', 'currency-rates', { rateDate, currency: 'EUR', buying: selling, selling });
  const latest = async () =>
    (await ask<CurrencyRate[]>('GET', 'currency-rates/latest')).data.find((rate) => rate.currency === 'EUR');

  // The newest seeded rate is one of the central bank, which a rate entered by hand can't replace.
  expect((await enter((await latest())?.rateDate ?? '', '50')).status).toBe(409);
  // Tomorrow's 60 must not count yet. Today has no bulletin in the history, so 50 is accepted, and
  // 51 replaces it because both were entered by hand.
  await enter(addDays(today, 1), '60');
  await enter(today, '50');
  await enter(today, '51');
  expect(await latest()).toMatchObject({ source: 'MANUAL', selling: '51' });
  const { data } = await ask<CurrencyPosition>('GET', 'currency-rates/position');
  const euro = data.rows.find(({ currency }) => currency === 'EUR');
  expect(Number(euro?.netTry)).toBeCloseTo(Number(euro?.net) * 51, 2);
});

test('what a cheque has settled is owed again from the day on which it bounced', async () => {
  const { ask } = await treasury();
  type Cheque = { id: string; currentAccount: { id: string }; issueDate: string };
  const { data } = await ask<[Cheque]>('GET', 'cheque-notes?direction=RECEIVED&kind=CHEQUE&status=PORTFOLIO');
  const [{ id, currentAccount, issueDate }] = data;
  // A day that follows from the cheque itself, so that the reversal can be told apart from one
  // that is dated by the day of the request.
  const day = addDays(issueDate, 1);
  await ask('POST', `cheque-notes/${id}/actions`, { action: 'BOUNCE', date: day, note: 'Karşılığı yok' });
  const entries = await ask<object[]>(
    'GET',
    `current-accounts/${currentAccount.id}/transactions?pageSize=100`,
  );
  expect(entries.data).toContainEqual(expect.objectContaining({ type: 'REVERSAL', date: day }));
});

test('a cheque counts as collected in every report once its money has come', async () => {
  const { ask, idOf } = await treasury();
  type Cheque = { id: string; currentAccount: { id: string }; amount: string };
  const { data } = await ask<[Cheque]>('GET', 'cheque-notes?direction=RECEIVED&kind=CHEQUE&status=PORTFOLIO');
  const [{ id, currentAccount, amount }] = data;
  const day = `dateFrom=${today}&dateTo=${today}`;
  // Reads the same figure from two reports, which have to agree before and after the cheque is
  // collected.
  const collected = async () => {
    const { totals } = (
      await ask<{ totals: { total: string } }>('GET', `operations-reports/collections?type=COLLECTION&${day}`)
    ).data;
    const status = (
      await ask<{ totals: { collections: string } }>('GET', `business-reports/company-status?${day}`)
    ).data;
    return [totals.total, status.totals.collections].map(Number);
  };
  // Only the first report's figure is kept. As both are compared with it below, the test also
  // fails if they differed from the start.
  const [before = 0] = await collected();
  const action = { action: 'COLLECT', date: today, cashAccountId: await idOf('Ticari Hesap') };
  await ask('POST', `cheque-notes/${id}/actions`, action);
  expect(await collected()).toEqual([before + Number(amount), before + Number(amount)]);
  const { data: insights } = await ask('GET', `current-account-tools/${currentAccount.id}/insights`);
  expect(insights).toMatchObject({ lastPayment: { amount, date: today } });
});
