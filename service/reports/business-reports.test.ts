/*
 * Runs the business reports through the service's routes and compares their figures with one
 * another and with what was entered. The helper named reports makes a new service on each call and
 * gives back ask for plain requests and run for one report over the last year. Two of the tests
 * read the figures before and after a change, so they need no fixed totals from the seeded
 * records. The others try the selectable filters and the limits of what a user may see.
 */
import { BUSINESS_REPORT_IDS, BUSINESS_REPORTS, type BusinessReportId, type ReportResult } from '@/domain';
import { addDays, turkishDay } from '@/lib';
import { createService } from '../service';
import { client } from '../testing';

type Id = { id: string };

const today = turkishDay(new Date());
/**
 * Laid over the campaigns before they are compared, since a sale and its cancellation may leave a
 * new version and updatedAt though nothing else differs.
 */
const unread = { version: 0, updatedAt: '' };
const year = { dateFrom: addDays(today, -365), dateTo: today };

async function reports(email?: string) {
  const ask = await client(createService(), email);
  // Filters are spread after the year, so a test can narrow the period with its own dateFrom.
  const run = async (id: BusinessReportId, filters: Record<string, string> = {}) => {
    const { data, status } = await ask<ReportResult>(
      'GET',
      `business-reports/${id}?${new URLSearchParams({ ...year, ...filters })}`,
    );
    return { status, ...data };
  };
  return { ask, run };
}

/**
 * Each report without a filter, then once for each option of its selects. Options are tried alone,
 * not in combination.
 */
const choices = BUSINESS_REPORT_IDS.flatMap((id) => [
  [id, {}] as const,
  ...BUSINESS_REPORTS[id].selects.flatMap(({ key, options }) =>
    options.map(({ value }) => [id, { [key]: value }] as const),
  ),
]);

test('every report answers whatever is chosen, and its totals are those of its rows', async () => {
  const { run } = await reports();
  for (const [id, filters] of choices) {
    const { status, columns, rows, totals } = await run(id, filters);
    // The id and filters stand on both sides so that a failure shows which choice caused it.
    expect([id, filters, status]).toEqual([id, filters, 200]);
    for (const { key } of columns.filter(({ total }) => total)) {
      // A null total has nothing to compare. A missing one is not let through: it becomes NaN and
      // fails below.
      if (totals?.[key] === null) continue;
      const sum = rows.reduce((sum, row) => sum + Number(row[key] ?? 0), 0);
      // With 0 decimals the two may differ by less than 0.5, which leaves room for rounding in the
      // rows.
      expect(Number(totals?.[key])).toBeCloseTo(sum, 0);
    }
  }
});

test('a sale stands in all reports that it concerns, with the same figures', async () => {
  const { ask, run } = await reports();
  const { data: products } = await ask<{ id: string; baseUnitId: string }[]>('GET', 'products?search=Berjer');
  const { data: accounts } = await ask<{ id: string }[]>('GET', 'current-accounts?search=Akasya');
  // Reads the company from six reports: four figures are money, the last two are quantities in
  // stock.
  const figures = async () => {
    const totalOf = async (id: BusinessReportId, key: string, filters?: Record<string, string>) =>
      Number((await run(id, filters)).totals?.[key]);
    return {
      sales: await totalOf('customer-sales', 'net', { groupBy: 'MONTH' }),
      lines: await totalOf('invoice-lines', 'net', { groupBy: 'CATEGORY' }),
      profit: await totalOf('invoice-profitability', 'net'),
      branches: await totalOf('company-status', 'sales'),
      stock: await totalOf('stock-inventory', 'onHand', { groupBy: 'WAREHOUSE' }),
      moved: await totalOf('stock-balances', 'closing'),
    };
  };
  const before = await figures();
  const { data: invoice } = await ask<{ id: string }>('POST', 'trade-documents', {
    kind: 'SALES_INVOICE',
    currentAccountId: accounts[0]?.id,
    documentDate: today,
    lines: [
      {
        productId: products[0]?.id,
        unitId: products[0]?.baseUnitId,
        description: 'Berjer Göreme',
        quantity: '2',
        unitPrice: '1000',
        taxRate: '20',
      },
    ],
  });
  await ask('POST', `trade-documents/${invoice.id}/post`, {});
  const after = await figures();
  // Two pieces at 1000 add 2000 to each of the four; the 20% tax of 400 must not show up in them.
  for (const name of ['sales', 'lines', 'profit', 'branches'] as const) {
    expect([name, after[name] - before[name]]).toEqual([name, expect.closeTo(2000, 2)]);
  }
  expect(after.sales).toBe(after.branches);
  // Both are held against before.stock, so the two stock reports must agree with each other as
  // well as fall by 2.
  expect([after.stock, after.moved]).toEqual([before.stock - 2, before.stock - 2]);
});

test('what was taken back counts in no report', async () => {
  const { ask, run } = await reports();
  const read = async <Data>(path: string) => (await ask<Data>('GET', path)).data;
  const post = async <Data>(path: string, body: object) => {
    const { status, data } = await ask<Data>('POST', path, body);
    expect([path, status]).toEqual([path, 200]);
    return data;
  };
  const [party] = await read<Id[]>('current-accounts?type=CUSTOMER');
  const [shelf] = await read<Id[]>('products?search=Kitapl%C4%B1k');
  const dayOf = async () => {
    const path = `operations-reports/daily-activity?dateFrom=${today}&dateTo=${today}`;
    const { cash, stock } = await read<{ cash: object; stock: object }>(path);
    return { cash, stock };
  };
  // One figure for each place that a sale, a collection or a stock count can reach, read again at
  // three points: before, during and after they are taken back.
  const figures = async () => ({
    turnover: await run('stock-turnover'),
    balances: await run('stock-balances'),
    cash: await run('cash-balances'),
    day: await dayOf(),
    counts: await run('stock-counts', { dateFrom: today }),
    campaigns: (await read<object[]>('campaigns')).map((campaign) => ({ ...campaign, ...unread })),
    lastPayment: (await read<{ lastPayment: object }>(`current-account-tools/${party?.id}/insights`))
      .lastPayment,
    flow: (await read<{ financeSummary: object }>('dashboard/summary')).financeSummary,
  });
  const before = await figures();
  const reason = 'Yanlış girildi';

  const lines = [{ productId: shelf?.id, quantity: '2' }];
  const sale = await post<Id>('retail/sales', { lines, applyCampaigns: true, cashAmount: '50000' });
  const { accounts } = await read<{ accounts: Id[] }>('cash-accounts');
  const money = { type: 'COLLECTION', cashAccountId: accounts[0]?.id, currentAccountId: party?.id };
  const paid = { ...money, amount: '12.34', transactionDate: today };
  const collection = await post<Id>('cash-transactions/counterparty', paid);
  const warehouses = await read<(Id & { isMain: boolean })[]>('warehouses');
  const warehouse = warehouses.find(({ isMain }) => isMain);
  const count = await post<{ id: string; lines: Id[] }>('stock-counts', { warehouseId: warehouse?.id });
  // Counting 5000 gives the surplus that is looked up below as COUNT_SURPLUS.
  const found = count.lines.slice(0, 2).map(({ id: lineId }) => ({ lineId, countedQuantity: '5000' }));
  await post(`stock-counts/${count.id}/lines`, { lines: found });
  await post(`stock-counts/${count.id}/approve`, {});
  const during = await figures();
  // Each figure has to change first; otherwise the equality at the end would also hold for a
  // figure that these entries do not reach.
  for (const [name, figure] of Object.entries(before)) {
    expect([name, during[name as keyof typeof before]]).not.toEqual([name, figure]);
  }

  await post(`retail/sales/${sale.id}/cancel`, { reason });
  await post(`cash-transactions/${collection.id}/reverse`, { reason });
  const [counted] = await read<Id[]>('stock-movements?type=COUNT_SURPLUS');
  await post(`stock-movements/${counted?.id}/reverse`, { reason });
  expect(await figures()).toEqual(before);
});

test('nobody learns from a report what they may not see', async () => {
  const { run } = await reports('satis@ornek.test');
  const { columns, rows } = await run('customer-sales');
  // Without rows the next check would pass on an empty report.
  expect(rows.length).toBeGreaterThan(0);
  // Searches keys and labels as text, so a cost that was dropped from the columns but left in the
  // rows is caught too.
  expect(JSON.stringify([columns, rows])).not.toMatch(/cost|profit/);
  // Here the report is refused as a whole instead of losing some columns.
  const storekeeper = await reports('depo@ornek.test');
  expect((await storekeeper.run('company-status')).status).toBe(403);
});
