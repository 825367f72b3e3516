/*
 * Runs the dashboard summary and the report builder through a test client, each test on a service
 * of its own. Figures are compared before and after an entry, or with sums worked out in the test
 * itself, so that the records a service starts with need not be known.
 */
import type { CashAccountsSummary } from '@/data/api/finance/cash';
import type { ReportFilter, ReportResult, ReportSpec } from '@/domain';
import { turkishDay } from '@/lib';
import { createService } from '../service';
import { client } from '../testing';

type Summary = {
  financeSummary: { netTotal: string } | null;
  currentAccountSummary: { netBalance: string | null; recentTransactions: { amount: string }[] };
};

test('the summary follows the records, and tells nobody more than they may know', async () => {
  const service = createService();
  const ask = await client(service);
  const summary = async () => (await ask<Summary>('GET', 'dashboard/summary')).data;
  const before = await summary();

  const { data: account } = await ask<{ id: string }>('POST', 'current-accounts', { name: 'Kuzey Yapı' });
  const { data: cash } = await ask<{ accounts: { id: string }[] }>('GET', 'cash-accounts');
  // Money collected raises the cash and lowers what the account owes, so the same amount must show
  // up once as plus and once as minus.
  await ask('POST', 'cash-transactions/counterparty', {
    type: 'COLLECTION',
    cashAccountId: cash.accounts[0]?.id,
    currentAccountId: account.id,
    amount: '400.25',
    transactionDate: turkishDay(new Date()),
  });
  const after = await summary();
  // Rounding removes the float remainder of the subtraction. A missing figure becomes NaN and
  // fails the test, while null would count as 0.
  const change = (a?: string | null, b?: string | null) => Number((Number(b) - Number(a)).toFixed(2));
  expect(change(before.financeSummary?.netTotal, after.financeSummary?.netTotal)).toBe(400.25);
  const [balanceBefore, balanceAfter] = [before, after].map((one) => one.currentAccountSummary.netBalance);
  expect(change(balanceBefore, balanceAfter)).toBe(-400.25);
  expect(after.currentAccountSummary.recentTransactions[0]?.amount).toBe('400.25');

  // Another user on the same service, so the collection above exists for them as well; it has to
  // be held back, not merely be absent.
  const storekeeper = await client(service, 'depo@ornek.test');
  expect((await storekeeper('GET', 'dashboard/summary')).data).toMatchObject({
    financeSummary: null,
    currentAccountSummary: { netBalance: null, recentTransactions: [] },
  });
});

test('a report filters, groups, totals and sorts the rows of its source', async () => {
  const ask = await client(createService());
  const run = async (spec: Partial<ReportSpec>) =>
    (await ask<ReportResult>('POST', 'report-builder/run', { source: 'cash_transactions', ...spec })).data;
  const filters: ReportFilter[] = [{ field: 'type', op: 'in', value: ['EXPENSE'] }];

  // The ungrouped rows are added up by month here, which gives the grouped run below something
  // independent to match.
  const plain = await run({ columns: ['transactionDate', 'type', 'amountOut'], filters });
  const expected = new Map<string, number>();
  for (const { transactionDate, type, amountOut } of plain.rows) {
    expect(type).toBe('Masraf');
    const month = String(transactionDate).slice(0, 7);
    expected.set(month, (expected.get(month) ?? 0) + Number(amountOut));
  }
  // With a single month, neither grouping nor sorting would be put to the test.
  expect(expected.size).toBeGreaterThan(1);

  const grouped = await run({
    dimensions: [{ field: 'transactionDate', bucket: 'month' }],
    measures: [{ field: 'amountOut', agg: 'sum' }],
    filters,
    sort: { key: 'transactionDate__month', dir: 'desc' },
  });
  // Newest first, like the `desc` asked for above; months are unique as keys of the map, so no two
  // compare as equal.
  const months = [...expected].sort(([a], [b]) => (a < b ? 1 : -1));
  expect(grouped.rows).toEqual(
    months.map(([month, total]) => ({ transactionDate__month: month, sum__amountOut: total.toFixed(2) })),
  );
  // Grouping must not change the total, and if the plain run has none, the grouped one may not
  // have one either.
  expect(grouped.totals).toEqual(plain.totals && { sum__amountOut: plain.totals.amountOut });

  const { accounts } = (await ask<CashAccountsSummary>('GET', 'cash-accounts')).data;
  const abroad = accounts.find(({ currency }) => currency === 'EUR');
  const today = turkishDay(new Date());
  const entry = { type: 'EXPENSE', amount: '33.33', transactionDate: today, description: 'Roaming' };
  await ask('POST', 'cash-transactions/income-expense', { ...entry, cashAccountId: abroad?.id });
  // The description sets the new entry apart from other expenses of today.
  const ofToday: Partial<ReportSpec> = {
    dateFrom: today,
    filters: [...filters, { field: 'description', op: 'eq', value: 'Roaming' }],
  };
  // A listed row keeps its own amount and names the currency beside it.
  expect((await run({ columns: ['amountOut'], ...ofToday })).rows).toEqual([
    { amountOut: '33.33', currency: 'EUR' },
  ]);
  const measures = [{ field: 'amountOut', agg: 'sum' as const }];
  // A sum is in lira instead: 33.33 euros pass 1000 only if they were converted, at a rate above
  // 30 or so.
  expect(Number((await run({ measures, ...ofToday })).rows[0]?.sum__amountOut)).toBeGreaterThan(1000);

  const summary = await ask('GET', `income-expense/summary?dateFrom=${today}&dateTo=${today}`);
  expect(summary.data).toMatchObject({ otherCurrencyCount: 1 });

  const [newest = ''] = months[0] ?? [];
  const since = await run({ columns: ['transactionDate'], dateFrom: `${newest}-01`, limit: 1 });
  expect(since.rows).toEqual([{ transactionDate: expect.stringContaining(newest) }]);
  // A column that the source does not know is refused rather than ignored.
  const refused = await ask('POST', 'report-builder/run', { source: 'products', columns: ['sır'] });
  expect(refused.status).toBe(422);
});
