/*
 * Checks loans, fixed assets, departments, sales representatives and projects through the HTTP
 * routes, each test on a new service from startWithTill. Amounts come back as texts and are turned
 * into numbers where they are added or compared. The loan tests measure the till against its
 * balance at the start, so they don't depend on what the account held before.
 */
import { addMonths, turkishDay } from '@/lib';
import { createService } from '../service';
import { client } from '../testing';

type Instalment = { id: string; sequence: number; status: string; total: string; principal: string };
type Loan = {
  id: string;
  status: string;
  remainingPrincipal: string;
  installments: Instalment[];
};
type Till = { id: string; name: string; balance: string };

const today = turkishDay(new Date());

async function startWithTill() {
  const send = await client(createService());
  // Reads the account anew at each call, so a test can keep the first balance and compare later
  // ones with it.
  const till = async () => {
    const { data } = await send<{ accounts: Till[] }>('GET', 'cash-accounts');
    const account = data.accounts.find(({ name }) => name === 'Ticari Hesap');
    if (!account) throw new Error('There is no such account.');
    return { id: account.id, balance: Number(account.balance) };
  };
  return { send, till };
}

test('a loan brings money less its fees, takes an instalment once, and is closed for what is left of it', async () => {
  const { send, till } = await startWithTill();
  const { id: cashAccountId, balance } = await till();
  const loan = await send<Loan>('POST', 'loans', {
    code: 'K-1',
    name: 'Taşıt kredisi',
    cashAccountId,
    principal: '120000',
    annualRate: 36,
    fees: '1200',
    termMonths: 12,
    repayment: 'EQUAL_PRINCIPAL',
    startDate: addMonths(today, -2),
    firstDueDate: addMonths(today, -1),
  });
  const { id, installments } = loan.data;
  // The principal of 120,000 less 1,200 in fees.
  expect((await till()).balance - balance).toBeCloseTo(118_800);
  // A twelfth of the principal is 10,000, and a month at 36% a year costs 3% of 120,000, or 3,600.
  // It fell due a month ago and is unpaid, hence OVERDUE.
  expect(installments[0]).toMatchObject({ status: 'OVERDUE', total: '13600.00', principal: '10000.00' });

  const payment = { cashAccountId, paymentDate: today, penalty: '150' };
  const pay = () => send<Loan>('POST', `loans/${id}/pay`, { ...payment, installmentId: installments[0]?.id });
  expect((await pay()).data.installments[0]?.status).toBe('PAID');
  // The same request again must be refused. The next line shows that the till paid only once:
  // 13,600 and the penalty of 150.
  expect((await pay()).status).toBe(409);
  expect((await till()).balance - balance).toBeCloseTo(118_800 - 13_750);
  // Once an instalment is paid, the loan can no longer be cancelled.
  expect((await send('POST', `loans/${id}/cancel`, { reason: 'Vazgeçildi' })).status).toBe(409);

  // Closing costs the 110,000 of principal still owed and the penalty of 150. The second
  // instalment is waived, not paid, so its interest isn't taken.
  const closed = await send<Loan>('POST', `loans/${id}/close-early`, payment);
  expect(closed.data).toMatchObject({ status: 'CLOSED', remainingPrincipal: '0.00' });
  expect(closed.data.installments[1]?.status).toBe('WAIVED');
  expect((await till()).balance - balance).toBeCloseTo(118_800 - 13_750 - 110_150);
});

test('a cancelled loan gives its money back', async () => {
  const { send, till } = await startWithTill();
  const { id: cashAccountId, balance } = await till();
  const { data } = await send<Loan>('POST', 'loans', {
    code: 'K-1',
    name: 'Taşıt kredisi',
    cashAccountId,
    principal: '5000',
    annualRate: 0,
    termMonths: 1,
    startDate: today,
    firstDueDate: today,
  });
  await send('POST', `loans/${data.id}/cancel`, { reason: 'Vazgeçildi' });
  expect((await till()).balance).toBeCloseTo(balance);
});

test('an asset that is sold gains or loses against its book value, until that is undone', async () => {
  const { send } = await startWithTill();
  const year = Number(today.slice(0, 4));
  const { data } = await send<{ id: string; netBookValue: string }>('POST', 'fixed-assets', {
    code: 'D-1',
    name: 'Forklift',
    cost: '12000',
    usefulLifeYears: 5,
    prorateFirstYear: true,
    acquisitionDate: `${year - 1}-10-01`,
  });
  // Three months of the year before; the year of the sale counts no more.
  const sale = { status: 'SOLD', disposalDate: today, disposalAmount: '11000' };
  // Over five years 12,000 loses 2,400 a year, or 200 a month. October to December make 600, which
  // leaves 11,400, and a sale at 11,000 loses 400 against that.
  expect((await send('POST', `fixed-assets/${data.id}/dispose`, sale)).data).toMatchObject({
    status: 'SOLD',
    netBookValue: '11400.00',
    disposalGainLoss: '-400.00',
  });
  expect((await send('POST', `fixed-assets/${data.id}/dispose`, sale)).status).toBe(409);
  // The book value must return to the one read before the sale.
  expect((await send('POST', `fixed-assets/${data.id}/undo-disposal`, {})).data).toMatchObject({
    status: 'ACTIVE',
    netBookValue: data.netBookValue,
  });
});

test("a department takes its employees along to a new name, and can't lie below itself", async () => {
  const { send } = await startWithTill();
  type Department = { id: string; code: string; name: string; parentId?: string; employeeCount: number };
  const { data: departments } = await send<Department[]>('GET', 'departments');
  const [production, upholstery] = ['U', 'UD'].map((code) => departments.find((one) => one.code === code));
  // Each change starts from the department as first read, so it doesn't carry over the one before.
  const put = (changes: object) =>
    send<Department>('PUT', `departments/${production?.id}`, { ...production, ...changes });

  expect((await put({ parentId: upholstery?.id })).fieldErrors).toMatchObject([{ field: 'parentId' }]);
  // For a while two departments share a name. Each must keep its own employees: the count may not
  // grow by those of the other, and the next renaming must not take them along.
  expect((await put({ name: upholstery?.name })).data.employeeCount).toBe(production?.employeeCount);
  expect((await put({ name: 'İmalat' })).data.employeeCount).toBe(production?.employeeCount);
  const { data: other } = await send<Department>('GET', `departments/${upholstery?.id}`);
  expect(other.employeeCount).toBe(upholstery?.employeeCount);
  expect((await send('DELETE', `departments/${production?.id}`)).status).toBe(409);
});

test('the months of a representative add up to the sales of the period', async () => {
  const { send } = await startWithTill();
  const { data: reps } = await send<{ id: string; code: string }[]>('GET', 'sales-reps');
  const period = `dateFrom=${addMonths(today, -6)}&dateTo=${today}`;
  const { data } = await send<{
    netSales: string;
    months: { netSales: string }[];
    documents: { id: string }[];
  }>('GET', `sales-reps/${reps[0]?.id}/performance?${period}`);
  // Without any document the sums below could agree at zero and prove nothing.
  expect(data.documents.length).toBeGreaterThan(0);
  const monthly = data.months.reduce((sum, month) => sum + Number(month.netSales), 0);
  expect(monthly).toBeCloseTo(Number(data.netSales));
});

test('a project costs what its goods did: from stock as they are sold, and else as they are bought', async () => {
  const { send } = await startWithTill();
  const { data: project } = await send<{ id: string }>('POST', 'projects', { code: 'PRJ-9', name: 'Otel' });
  const { data: products } = await send<{ id: string; baseUnitId: string }[]>(
    'GET',
    'products?search=Sandalye',
  );
  // The same party sells to the company and buys from it below, hence BOTH.
  const { data: party } = await send<{ id: string }>('POST', 'current-accounts', {
    name: 'Kuzey',
    type: 'BOTH',
  });
  const line = { productId: products[0]?.id, unitId: products[0]?.baseUnitId, description: 'Sandalye' };
  const trade = async (kind: string, quantity: string, unitPrice: string) => {
    const { data } = await send<{ id: string }>('POST', 'trade-documents', {
      kind,
      currentAccountId: party.id,
      projectId: project.id,
      documentDate: today,
      lines: [{ ...line, quantity, unitPrice, taxRate: '10' }],
    });
    await send('POST', `trade-documents/${data.id}/post`, {});
  };
  const figures = async () => {
    const { data } = await send<{ costs: string; profit: string }>('GET', `projects/${project.id}`);
    return [Number(data.costs), Number(data.profit)];
  };

  await trade('PURCHASE_INVOICE', '2', '500');
  await trade('SALES_INVOICE', '2', '3000');
  // Two chairs bought at 500 cost 1,000 and sell for 6,000. Selling them adds no second cost, and
  // the 10% tax is in neither figure.
  expect(await figures()).toEqual([1000, 5000]);
  // The project has bought only two, so the third comes from stock, at a cost the test doesn't
  // fix. It checks that costs rise and that the profit is 9,000 of sales less those costs.
  await trade('SALES_INVOICE', '1', '3000');
  const [costs = 0, profit = 0] = await figures();
  expect(costs).toBeGreaterThan(1000);
  expect(profit).toBeCloseTo(9000 - costs);

  const { data: cash } = await send<{ accounts: { id: string; currency: string }[] }>('GET', 'cash-accounts');
  const cashAccountId = cash.accounts.find(({ currency }) => currency === 'EUR')?.id;
  const expense = { type: 'EXPENSE', amount: '10', transactionDate: today, description: 'Yol' };
  await send('POST', 'cash-transactions/income-expense', {
    ...expense,
    cashAccountId,
    projectId: project.id,
  });
  // The 10 euros must be converted: taken as they are, they would add just 10.
  expect((await figures())[0]).toBeGreaterThan(costs + 300);
});
