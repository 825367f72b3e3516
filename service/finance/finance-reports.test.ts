/*
 * Tests the finance reports and claims through requests alone, against a new service for each
 * test. That service already holds data, so most tests take the figures before and after a step
 * and compare the change instead of a total. Shared helpers read the reports, post a sales invoice
 * for a new customer and find the till. Within a test the requests are awaited one by one, since
 * later steps build on what earlier ones have booked.
 */
import type { CashAccountsSummary } from '@/data/api/finance/cash';
import type { CashForecastResult } from '@/features/cash-forecast/cash-forecast-api';
import type { ProfitLossResult, VatResult } from '@/features/finance-reports/finance-reports-api';
import { addDays, turkishDay } from '@/lib';
import { createService } from '../service';
import { client } from '../testing';

/**
 * Taken once when the module loads, so the tests agree on the day. The year is cut from it and so
 * follows the Turkish date, too.
 */
const today = turkishDay(new Date());
const year = Number(today.slice(0, 4));

/**
 * Inferred from the client, so that the helpers can take it along with its type parameter for the
 * answer.
 */
type Ask = Awaited<ReturnType<typeof client>>;

/**
 * Reads the sums that a booking can move. The two reports cover today alone and the forecast 30
 * days, so an entry must be dated today, and an invoice fall due within that time, to show up
 * here.
 */
async function figures(ask: Ask) {
  const period = `dateFrom=${today}&dateTo=${today}`;
  const profit = (await ask<ProfitLossResult>('GET', `finance-reports/profit-loss?${period}`)).data;
  const vat = (await ask<VatResult>('GET', `finance-reports/vat?${period}`)).data;
  const forecast = (await ask<CashForecastResult>('GET', 'cash-forecast?days=30')).data;
  return {
    revenue: Number(profit.revenue.net),
    cost: Number(profit.costOfSales),
    expenses: Number(profit.expenses.total),
    profit: Number(profit.netProfit),
    output: Number(vat.outputVat),
    input: Number(vat.inputVat),
    cash: Number(forecast.openingBalance),
    inflow: Number(forecast.totalInflow),
  };
}

/**
 * By default the invoice is for 2 × 1,000 at 20 % VAT, so 2,000 net and 2,400 in all. What the
 * caller passes is spread last and overrides the defaults; dates can carry other fields of the
 * document as well, such as a project.
 */
async function invoice(ask: Ask, line: object, account: object = {}, dates: object = {}) {
  const customer = await ask<{ id: string }>('POST', 'current-accounts', { name: 'Kuzey Yapı', ...account });
  const { data } = await ask<{ id: string; documentNumber: string }>('POST', 'trade-documents', {
    kind: 'SALES_INVOICE',
    currentAccountId: customer.data.id,
    documentDate: today,
    lines: [{ description: 'Dolap', quantity: '2', unitPrice: '1000', taxRate: '20', ...line }],
    ...dates,
  });
  // A refused posting fails here, at its cause, and not later as a wrong figure.
  expect((await ask('POST', `trade-documents/${data.id}/post`, {})).status).toBe(200);
  return { ...data, accountId: customer.data.id };
}

/**
 * Looked up by name, as the id is not known beforehand.
 */
async function till(ask: Ask) {
  const { data } = await ask<CashAccountsSummary>('GET', 'cash-accounts');
  return data.accounts.find(({ name }) => name === 'Merkez Kasa')?.id;
}

test('a sale and an expense count once, in profit, VAT, forecast and till alike', async () => {
  const ask = await client(createService());
  const before = await figures(ask);
  const { data: products } = await ask<{ id: string; baseUnitId: string }[]>(
    'GET',
    'products?search=Bergama',
  );
  const [sofa] = products;
  // The line names a product from the stock, as the sale must also have a cost, and the due date
  // lies within the 30 days of the forecast.
  await invoice(ask, { productId: sofa?.id, unitId: sofa?.baseUnitId }, {}, { dueDate: addDays(today, 10) });
  await ask('POST', 'cash-transactions/income-expense', {
    type: 'EXPENSE',
    cashAccountId: await till(ask),
    amount: '120',
    taxAmount: '20',
    transactionDate: today,
    description: 'Kırtasiye',
  });

  const after = await figures(ask);
  // What the sofas cost depends on the data that the service starts with, so the test asks only
  // that it is above zero and uses the measured value for the profit below.
  const cost = after.cost - before.cost;
  expect(cost).toBeGreaterThan(0);
  // Goes over whatever figures returns, so a sum that is added there fails the comparison until it
  // is expected here, too.
  const changes = Object.entries(after).map(([name, value]) => [
    name,
    value - before[name as keyof typeof before],
  ]);
  // The sale brings 2,000 net, 400 VAT and 2,400 to be collected. The expense of 120 holds 20 VAT,
  // so it costs 100 net and takes 120 out of the till. The profit is 2,000 − 100 less the cost of
  // the goods.
  expect(Object.fromEntries(changes)).toEqual({
    revenue: expect.closeTo(2000),
    cost,
    expenses: expect.closeTo(100),
    profit: expect.closeTo(1900 - cost),
    output: expect.closeTo(400),
    input: expect.closeTo(20),
    cash: expect.closeTo(-120),
    inflow: expect.closeTo(2400),
  });
});

test('goods that a waybill has moved cost something once they are invoiced, and once', async () => {
  const ask = await client(createService());
  const { data: products } = await ask<{ id: string; baseUnitId: string }[]>(
    'GET',
    'products?search=Bergama',
  );
  const { data: customer } = await ask<{ id: string }>('POST', 'current-accounts', { name: 'Kuzey Yapı' });
  const goods = { productId: products[0]?.id, unitId: products[0]?.baseUnitId, description: 'Kanepe' };
  const { data: waybill } = await ask<{ id: string }>('POST', 'trade-documents', {
    kind: 'SALES_DELIVERY',
    currentAccountId: customer.id,
    documentDate: today,
    lines: [{ ...goods, quantity: '1', unitPrice: '19000' }],
  });
  const post = (id: string) => ask('POST', `trade-documents/${id}/post`, {});
  // Taken after the waybill is created but before it is posted, so the next comparison shows the
  // posting alone.
  const before = await figures(ask);
  await post(waybill.id);
  // Moving the goods must change none of the figures; the cost waits for the invoice, together
  // with the revenue.
  expect(await figures(ask)).toEqual(before);
  const { data: invoice } = await ask<{ id: string }>('POST', `trade-documents/${waybill.id}/convert`, {
    targetKind: 'SALES_INVOICE',
  });
  // The converted invoice is a document of its own and has to be posted itself.
  await post(invoice.id);
  const { revenue, cost } = await figures(ask);
  expect(revenue - before.revenue).toBeCloseTo(19_000);
  // The goods had left before the invoice came, and still their cost must appear with it.
  expect(cost - before.cost).toBeGreaterThan(0);
});

test('a payment at another rate than its invoice is claimed once, and again when the claim is cancelled', async () => {
  const ask = await client(createService());
  // The price is in dollars at a rate of 20, so the goods come to 2 × 1,000 × 20 = 40,000 lira
  // before VAT. The payment of 10,000 stays below that and counts in full.
  const { id, accountId } = await invoice(ask, { priceCurrency: 'USD', priceRate: '20' });
  await ask('POST', 'cash-transactions/counterparty', {
    type: 'COLLECTION',
    cashAccountId: await till(ask),
    currentAccountId: accountId,
    tradeDocumentId: id,
    amount: '10000',
    transactionDate: today,
  });
  type Row = { cashTransactionId: string; documentId: string; paymentRate: string; difference: string };
  // Gives undefined once the payment is processed, because the list leaves such payments out
  // unless it is asked for them.
  const row = async () => {
    const path = `exchange-differences?side=SALES&dateFrom=${today}&dateTo=${today}`;
    return (await ask<Row[]>('GET', path)).data.find(({ documentId }) => documentId === id);
  };
  const open = await row();
  // Every line is priced in dollars, so the whole payment bears the difference. The rate of the
  // day comes from the service, and the expected value is worked out from it: at 22 it would be
  // 1,000.
  expect(Number(open?.difference)).toBeCloseTo(10_000 * (Number(open?.paymentRate) / 20 - 1), 2);

  const request = { side: 'SALES', cashTransactionIds: [open?.cashTransactionId], taxRate: 20 };
  const claim = () =>
    ask<{ documents: { total: string; documentNumber: string }[] }>('POST', 'exchange-differences', request);
  // Only a gain gets a draft, so this needs a rate above 20 today.
  const [draft] = (await claim()).data.documents;
  // The total with VAT must match the difference, so the tax lies inside the claim. One decimal
  // allows for less than 0.05 of rounding.
  expect(Number(draft?.total)).toBeCloseTo(Number(open?.difference), 1);
  expect(await row()).toBeUndefined();
  // The payment has its entry by now, so the same request ends in a conflict instead of a second
  // draft.
  expect((await claim()).status).toBe(409);

  // The answer to the claim is read only for its number, so the id needed for cancelling is found
  // by a search.
  const { data } = await ask<{ id: string }[]>('GET', `trade-documents?search=${draft?.documentNumber}`);
  // Neither the payment nor its invoice takes the claim along.
  const kept = { undoing: { kept: [{ id: data[0]?.id }] } };
  expect((await ask('GET', `trade-documents/${id}`)).data).toMatchObject(kept);
  // Expects the payment booked above to be the first in the list of the till.
  const entries = `cash-accounts/${await till(ask)}/transactions`;
  expect((await ask<object[]>('GET', entries)).data[0]).toMatchObject(kept);
  await ask('POST', `trade-documents/${data[0]?.id}/cancel`, { reason: 'Yanlış oran' });
  // The entry for the payment remains, but its invoice no longer counts as a claim, so the same
  // row comes back with the same figures.
  expect(await row()).toEqual(open);
});

test('late interest runs from the last day that was charged', async () => {
  const ask = await client(createService());
  // Due 40 days ago with 10 days of grace, the invoice bears interest from 29 days ago. Counted
  // with both ends, that makes 30 days up to today.
  const dates = { documentDate: addDays(today, -60), dueDate: addDays(today, -40) };
  // Without VAT the open amount stays at 2,000, which keeps the interest easy to follow.
  const { id } = await invoice(ask, { taxRate: '0' }, {}, dates);
  const terms = (asOf: string) => ({ asOf, monthlyRate: 3, graceDays: 10 });
  const row = async (asOf: string) => {
    const { data } = await ask<{ documentId: string }[]>(
      'GET',
      `late-interest?asOf=${asOf}&monthlyRate=3&graceDays=10`,
    );
    return data.find(({ documentId }) => documentId === id);
  };
  const charge = (asOf: string) =>
    ask('POST', 'late-interest', { ...terms(asOf), documentIds: [id], taxRate: 20 });

  // ₺2.000 at 3 % for a month.
  expect(await row(today)).toMatchObject({ startDate: addDays(today, -29), days: 30, interest: '60.00' });
  // Splits the 30 days into two equal halves: from 29 to 15 days ago, and from 14 days ago until
  // today. Each is worth 2,000 × 3 % × 15 / 30 = 30.
  const halfway = addDays(today, -15);
  expect((await charge(halfway)).data).toMatchObject({ documents: [{ total: '30.00' }] });
  expect(await row(today)).toMatchObject({ startDate: addDays(halfway, 1), days: 15, interest: '30.00' });
  // Up to that day nothing is left to charge, so the same request is refused.
  expect((await charge(halfway)).status).toBe(409);

  // The first charge is cancelled once the rest was charged, too: its days alone are open again.
  await charge(today);
  expect(await row(today)).toBeUndefined();
  // The newest document comes first here: drafts[0] is the charge up to today, drafts[1] the one
  // up to halfway.
  const { data: drafts } = await ask<{ id: string }[]>('GET', 'trade-documents?side=SALES&pageSize=3');
  expect((await ask('GET', `trade-documents/${id}`)).data).toMatchObject({
    undoing: { kept: [{ id: drafts[1]?.id }, { id: drafts[0]?.id }] },
  });
  await ask('POST', `trade-documents/${drafts[1]?.id}/cancel`, { reason: 'Yanlış oran' });
  // The start goes back to the first day, yet the count stays at 15, because the second charge
  // still covers the days after halfway.
  expect(await row(today)).toMatchObject({ startDate: addDays(today, -29), days: 15, interest: '30.00' });
});

test('a budget proposed from a year holds its months raised by the growth', async () => {
  const ask = await client(createService());
  type Line = { key: string; months: number[] };
  const seed = async (growth: number) =>
    (await ask<Line[]>('GET', `budgets/seed?fromYear=${year}&growthPercent=${growth}`)).data;
  await invoice(ask, {});
  // The months of a line are counted from 0, so "03" in the date becomes 2.
  const month = Number(today.slice(5, 7)) - 1;
  // A missing sales line counts as 0, which the check for at least 2,000 then catches.
  const salesIn = (lines: Line[]) => lines.find(({ key }) => key === 'SALES')?.months[month] ?? 0;
  const [plain, raised] = [salesIn(await seed(0)), salesIn(await seed(12.5))];
  // A lower bound and not an exact sum, as the year may hold other sales in this month.
  expect(plain).toBeGreaterThanOrEqual(2000);
  // Growth of 12.5 % makes 2,250 out of 2,000. One decimal leaves room for rounding.
  expect(raised).toBeCloseTo(plain * 1.125, 1);
});

test('freight that an import puts into the stock is an expense only as far as its goods are gone', async () => {
  const ask = await client(createService());
  const { data: products } = await ask<{ id: string; baseUnitId: string }[]>(
    'GET',
    'products?search=Bergama',
  );
  const [sofa] = products;
  const { data: supplier } = await ask<{ id: string }>('POST', 'current-accounts', { name: 'Kuzey Yapı' });
  // Posts a purchase for a supplier shared by the whole test. Without a product the line is a
  // service, such as the freight; with one it brings goods into the stock.
  const buy = async (line: object) => {
    const { data } = await ask<{ id: string }>('POST', 'trade-documents', {
      kind: 'PURCHASE_INVOICE',
      currentAccountId: supplier.id,
      documentDate: today,
      lines: [{ description: 'Alış', quantity: '1', unitPrice: '1000', taxRate: '20', ...line }],
    });
    await ask('POST', `trade-documents/${data.id}/post`, {});
    return data.id;
  };
  const goods = await buy({ productId: sofa?.id, unitId: sofa?.baseUnitId });
  // Taken between the goods and the freight, so that only the freight shows in the change.
  const before = await figures(ask);
  const freight = await buy({});
  // Until it is spread over goods, the freight counts as an expense in full, at 1,000 without its
  // VAT.
  expect((await figures(ask)).expenses - before.expenses).toBeCloseTo(1000);

  // Opens an import file, links the goods to it, adds the cost and applies it last, when there are
  // both goods and a cost to spread. The cost either names its invoice or gives a bare amount.
  const spread = async (documentId: string, cost: object) => {
    const { data } = await ask<{ id: string }>('POST', 'trade-files', { type: 'IMPORT', title: 'Kanepe' });
    await ask('POST', `trade-files/${data.id}/documents`, { documentId });
    await ask('POST', `trade-files/${data.id}/costs`, { kind: 'FREIGHT', ...cost });
    await ask('POST', `trade-files/${data.id}/apply`, {});
  };
  await spread(goods, { documentId: freight });
  const after = await figures(ask);
  // The freight now sits in the value of goods that are still there, so the expenses are back
  // where they were before it.
  expect(after.expenses).toBeCloseTo(before.expenses, 1);
  // The VAT on the freight, 20 % of 1,000, stays deductible although its net amount has moved into
  // the stock.
  expect(after.input - before.input).toBeCloseTo(200);

  // Three of four lamps are gone by the time that the customs are entered, for which there is no invoice.
  const card = { name: 'Lamba', baseUnitId: sofa?.baseUnitId };
  // A new product has no earlier stock, so the share that is gone is known exactly: three of four.
  const { data: lamp } = await ask<{ id: string }>('POST', 'products', card);
  const lamps = { productId: lamp.id, unitId: sofa?.baseUnitId };
  const bought = await buy({ ...lamps, quantity: '4' });
  await invoice(ask, { ...lamps, quantity: '3' });
  const movedToday = async () => {
    const path = `business-reports/stock-balances?dateFrom=${today}&dateTo=${today}&search=Lamba`;
    return (await ask<{ rows: object[] }>('GET', path)).data.rows;
  };
  // Kept to show below that a cost entered later changes the value of the stock, but not the
  // quantities that moved.
  const moved = await movedToday();
  expect(moved).toMatchObject([{ in: 4, out: 3 }]);
  await spread(bought, { amount: '400' });
  // Three quarters of the 400 belong to lamps that are already sold and become an expense at once;
  // the other 100 stay with the lamp that is left.
  expect((await figures(ask)).expenses - after.expenses).toBeCloseTo(300);
  expect(await movedToday()).toEqual(moved);
});

test('what has no category and what a loan costs stand in the profit and in the budget alike', async () => {
  const ask = await client(createService());
  const cashAccountId = await till(ask);
  // The budget plans nothing, so whatever its report shows under these names comes from actual
  // bookings.
  const { data: budget } = await ask<{ id: string }>('POST', 'budgets', { year, name: 'Deneme', lines: [] });
  type Line = { kind: string; name: string; actualToDate: string };
  // Compares the two reports itself each time it is called, before and after the bookings, and
  // returns the agreed amounts. A name missing from a report counts as 0.
  const costs = async () => {
    const period = `dateFrom=${year}-01-01&dateTo=${year}-12-31`;
    const profit = (await ask<ProfitLossResult>('GET', `finance-reports/profit-loss?${period}`)).data;
    const { lines } = (await ask<{ lines: Line[] }>('GET', `budgets/${budget.id}/report`)).data;
    const planned = lines.filter(({ kind }) => kind === 'EXPENSE');
    return ['Kategorisiz', 'Kredi faiz ve masrafları'].map((name) => {
      const spent = Number(profit.expenses.lines.find((line) => line.name === name)?.total ?? 0);
      expect(Number(planned.find((line) => line.name === name)?.actualToDate ?? 0)).toBe(spent);
      return spent;
    });
  };
  const [other = 0, loans = 0] = await costs();
  // Names no category, so it falls under the line for entries without one, with 120 − 20 = 100.
  const entry = { cashAccountId, amount: '120', taxAmount: '20', transactionDate: today };
  await ask('POST', 'cash-transactions/income-expense', { ...entry, type: 'EXPENSE', description: 'Çay' });
  // Only the fees of 100 are expected as a cost today. The principal is no expense, and the first
  // payment is due in 30 days.
  const terms = { principal: '12000', fees: '100', annualRate: 12, termMonths: 12 };
  const dates = { startDate: today, firstDueDate: addDays(today, 30) };
  await ask('POST', 'loans', {
    code: 'K-1',
    name: 'Kredi',
    repayment: 'BULLET',
    cashAccountId,
    ...terms,
    ...dates,
  });
  expect(await costs()).toEqual([expect.closeTo(other + 100), expect.closeTo(loans + 100)]);
});

test('what is cancelled of a closed year stays in it, and counts against the day on which it is', async () => {
  const ask = await client(createService());
  const lastYear = `dateFrom=${year - 1}-01-01&dateTo=${year - 1}-12-31`;
  const { data: projects } = await ask<{ id: string }[]>('GET', 'projects');
  const projectId = projects[0]?.id;
  const reports = async () => {
    const profit = (await ask<ProfitLossResult>('GET', `finance-reports/profit-loss?${lastYear}`)).data;
    const vat = (await ask<VatResult>('GET', `finance-reports/vat?${lastYear}`)).data;
    const project = (await ask<{ months: { month: string }[] }>('GET', `projects/${projectId}`)).data;
    // Compared as text, which works because a month begins with its year.
    const months = project.months.filter(({ month }) => month < String(year));
    return { profit: profit.netProfit, vat: vat.payable, months };
  };
  const documentDate = `${year - 1}-12-30`;
  // The project travels in the last argument, next to the date, so that the invoice also shows in
  // the months of the project.
  const { id } = await invoice(ask, {}, {}, { documentDate, projectId });
  const cashAccountId = await till(ask);
  const expense = { type: 'EXPENSE', amount: '120', taxAmount: '20', transactionDate: documentDate };
  const linked = { cashAccountId, projectId, description: 'Çay' };
  await ask('POST', 'cash-transactions/income-expense', { ...expense, ...linked });
  // Read right after the booking, as the first entry is taken to be the expense just made.
  const { data: entries } = await ask<{ id: string }[]>('GET', `cash-accounts/${cashAccountId}/transactions`);

  const { data: periods } = await ask<{ id: string; name: string }[]>('GET', 'fiscal-periods');
  const closed = periods.find(({ name }) => name === String(year - 1));
  // Must follow both bookings: a closed year takes no more entries, as the end of the test shows.
  await ask('PATCH', `fiscal-periods/${closed?.id}/close`, {});
  // Inside this test the name today stands for the figures of the day and hides the date of the
  // same name.
  const [before, today] = [await reports(), await figures(ask)];
  await ask('POST', `trade-documents/${id}/cancel`, { reason: 'Yanlış cari' });
  await ask('POST', `cash-transactions/${entries[0]?.id}/reverse`, { reason: 'Yanlış kasa' });

  // Profit, VAT and the months of the project must read the same as when the year was closed,
  // although both entries are undone by now.
  expect(await reports()).toEqual(before);
  const after = await figures(ask);
  // The reversals land on today with the sign turned round: 2,000 of revenue and 400 of VAT go,
  // and so do 20 of input VAT. The expense of 100 comes back, so the profit falls by 1,900. The
  // invoice names no product, so no cost takes part.
  expect(after.revenue - today.revenue).toBeCloseTo(-2000);
  expect(after.output - today.output).toBeCloseTo(-400);
  expect(after.input - today.input).toBeCloseTo(-20);
  expect(after.profit - today.profit).toBeCloseTo(-1900);
  const { data: accounts } = await ask<{ id: string; isPostable: boolean }[]>('GET', 'accounting/accounts');
  // Any two accounts that can be posted to will do. The entry balances at 10 on each side, which
  // leaves its date as the reason for the refusal.
  const [debit, credit] = accounts.filter(({ isPostable }) => isPostable).map(({ id }) => id);
  const entry = await ask('POST', 'accounting/entries', {
    entryDate: documentDate,
    description: 'Kira',
    lines: [
      { ledgerAccountId: debit, debit: '10' },
      { ledgerAccountId: credit, credit: '10' },
    ],
  });
  expect(entry.errorCode).toBe('FISCAL_PERIOD_CLOSED');
});
