/*
 * Takes one journal entry through draft, posting and cancelling, and compares the accounting
 * reports after each step. The steps share one service and build on each other, so their order
 * matters.
 */
import { createService } from '../service';
import { client } from '../testing';

type Account = { id: string; code: string; debit: string; credit: string };
type Entry = { id: string; journalNo?: number };
type Report = { totals: Record<string, string>; rows: { code: string; balanceDebit: string }[] };
type Sheet = { isBalanced: boolean; totalAssets: string; totalLiabilities: string };
type Ledger = { openingBalance: string; closingBalance: string; lines: { balance: string }[] };
type Statement = { lines: { key: string; amount: string }[] };

/**
 * The entry below is dated on the last day of this period, so the test also shows that the end day
 * counts.
 */
const period = 'dateFrom=2031-03-01&dateTo=2031-03-31';

test('an entry counts in every book from the day it is posted until it is cancelled', async () => {
  const call = await client(createService(), 'muhasebe@ornek.test');
  const read = async <Data>(path: string) => (await call<Data>('GET', `accounting/${path}`)).data;
  const accounts = await read<Account[]>('accounts');
  const idOf = (code: string) => accounts.find((account) => account.code === code)?.id;
  // Besides returning figures to compare, each call checks that the books agree: debits equal
  // credits, account 255 has the same balance in trial balance and ledger, and the balance sheet
  // balances.
  const figures = async () => {
    const trialBalance = await read<Report>(`reports/trial-balance?${period}&level=1`);
    const ledger = await read<Ledger>(`reports/ledger?${period}&ledgerAccountId=${idOf('255')}`);
    const sheet = await read<Sheet>('reports/balance-sheet?date=2031-03-31');
    const statement = await read<Statement>(`reports/income-statement?${period}`);
    const { totals, rows } = trialBalance;
    expect(totals.debit).toBe(totals.credit);
    expect(totals.balanceDebit).toBe(totals.balanceCredit);
    expect(rows.find(({ code }) => code === '255')?.balanceDebit).toBe(ledger.closingBalance);
    expect(sheet).toMatchObject({ isBalanced: true, totalLiabilities: sheet.totalAssets });
    return {
      assets: Number(sheet.totalAssets),
      equipment: Number(ledger.closingBalance),
      profit: statement.lines.at(-1)?.amount,
    };
  };

  const before = await figures();
  const entry = {
    entryDate: '2031-03-31',
    description: 'Hediye gelen yazıcı',
    lines: [
      { ledgerAccountId: idOf('255.01'), debit: '1000.10' },
      { ledgerAccountId: idOf('679'), credit: '1000.10' },
    ],
  };
  // Account 255 has 255.01 below it, so it takes no lines itself.
  const onMainAccount = {
    ...entry,
    lines: [{ ...entry.lines[0], ledgerAccountId: idOf('255') }, entry.lines[1]],
  };
  expect((await call('POST', 'accounting/entries', onMainAccount)).status).toBe(422);
  const { id } = (await call<Entry>('POST', 'accounting/entries', entry)).data;
  // A draft is stored but changes no figure.
  expect(await figures()).toEqual(before);

  const posted = await call<Entry>('POST', `accounting/entries/${id}/post`, {});
  expect(posted.data.journalNo).toBe(1);
  // The first two are sums of floating-point numbers, hence closeTo. The profit is compared as
  // text, so it has to start from zero in this period.
  expect(await figures()).toEqual({
    assets: expect.closeTo(before.assets + 1000.1),
    equipment: expect.closeTo(before.equipment + 1000.1),
    profit: '1000.10',
  });
  // Once posted, an entry can be neither changed nor deleted; cancelling is the way back.
  expect((await call('PUT', `accounting/entries/${id}`, entry)).status).toBe(409);
  expect((await call('DELETE', `accounting/entries/${id}`)).status).toBe(409);

  await call('POST', `accounting/entries/${id}/cancel`, { reason: 'Yanlış hesap' });
  expect(await figures()).toEqual(before);
});
