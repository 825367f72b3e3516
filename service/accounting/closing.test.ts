/*
 * Drives a freshly created service through its routes and checks that trade documents, cheques,
 * loans and vouchers end up in the ledger with the right amounts, and that closing a year keeps
 * them intact. Tests call start for a client, set up the records they need, and where entries
 * matter run the integration before reading accounts, reports or the monthly XML books. Since the
 * integration picks up whatever has not been booked yet, tests that count new entries first run it
 * once to clear the backlog. Most expectations compare a balance before and after, so they do not
 * depend on the sample figures.
 */
import { ACCOUNTING_MAPPING_DEFAULTS } from '@/domain';
import type { EDefterFile } from '@/features/accounting/accounting-api';
import { addMonths, sum, turkishDay } from '@/lib';
import { createService } from '../service';
import { client } from '../testing';
import { elementsAt, readXml } from '../trade/xml';

type Entry = { lines: { accountCode: string; debit: string; credit: string }[] };
type Result = { created: number; skipped: number; errors: { reference: string; message: string }[] };
type Row = { code: string; balanceDebit: string; balanceCredit: string };
type Sheet = { isBalanced: boolean; totalAssets: string };
type Closing = { netProfit: string; entries: { id: string }[] };

const today = turkishDay(new Date());
const lastMonth = addMonths(today, -1);
/**
 * Wide enough to take in every date used here. A test narrows it by passing its own dateFrom or
 * dateTo to integrate, which spreads them over these.
 */
const everything = { dateFrom: '2000-01-01', dateTo: '2099-12-31' };

async function start() {
  const call = await client(createService());
  // Hands back the data alone. Tests that expect a refusal use call instead, because they need the
  // status, errorCode or fieldErrors.
  const read = async <Data>(path: string) => (await call<Data>('GET', path)).data;
  // Where the books happen to open on 1 January, the year before counts as closed elsewhere.
  const [opening] = await read<{ id: string }[]>('accounting/entries?type=OPENING');
  await call('POST', `accounting/entries/${opening?.id}/cancel`, { reason: 'Önceki yıl da burada' });
  const integrate = async (more = {}) =>
    (await call<Result>('POST', 'accounting/integrate', { ...everything, ...more })).data;
  /** Closes the years before one, and tells what they have left in the equity. */
  const closeBefore = async (year: number) => {
    const results: number[] = [];
    // Runs oldest first and waits for each answer, since a year is closed on top of the ones
    // before it. For 2026 that is 2023, 2024 and 2025. A year that answers with null data adds 0
    // to the sum.
    for (const earlier of [year - 3, year - 2, year - 1]) {
      const { data } = await call<Closing | null>('POST', 'accounting/close-year', { year: earlier });
      results.push(Number(data?.netProfit ?? 0));
    }
    return sum(results);
  };
  return { call, read, integrate, closeBefore };
}

test('an invoice is booked once, and back again once it is cancelled', async () => {
  const { call, read, integrate } = await start();
  const first = await integrate();
  // The threshold shows that the sample data gives the integration real work. Without it, the next
  // check would also pass for a run that books nothing both times.
  expect(first.created).toBeGreaterThan(100);
  // A repeated run must recognise each entry the first one made, so the skipped count equals the
  // earlier created count.
  expect(await integrate()).toMatchObject({ created: 0, skipped: first.created });

  const [party] = await read<{ id: string }[]>('current-accounts?type=CUSTOMER');
  // Of 1000 net, VAT at 20 % is 200, and a withholding of 5/10 leaves half of it, 100, with the
  // customer. The invoice is therefore worth 1100 to the seller, which is what the booked lines
  // below must show.
  const { data: invoice } = await call<{ id: string; documentNumber: string }>('POST', 'trade-documents', {
    kind: 'SALES_INVOICE',
    currentAccountId: party?.id,
    documentDate: lastMonth,
    withholdingRate: '5/10',
    lines: [{ description: 'Montaj', quantity: '1', unitPrice: '1000', taxRate: '20' }],
  });
  const entries = async () => {
    // The list leaves the lines out of its rows, so each entry found is read once more by its id
    // to get them.
    const found = await read<{ id: string }[]>(`accounting/entries?search=${invoice.documentNumber}`);
    return Promise.all(found.map(({ id }) => read<Entry>(`accounting/entries/${id}`)));
  };
  await call('POST', `trade-documents/${invoice.id}/post`, {});
  // Exactly one, because everything else had been booked by the first run. Skipping that run would
  // mix the backlog into this count.
  expect(await integrate({ sources: ['SALES'] })).toMatchObject({ created: 1 });
  const [booked] = await entries();
  expect(booked?.lines).toMatchObject([
    { accountCode: expect.stringMatching(/^120\./), debit: '1100.00' },
    { accountCode: '600', credit: '1000.00' },
    { accountCode: '391', credit: '100.00' },
  ]);

  await call('POST', `trade-documents/${invoice.id}/cancel`, { reason: 'Yanlış cari' });
  // The month of the invoice may be long closed.
  const sinceToday = { sources: ['SALES'], dateFrom: today };
  // The invoice is dated last month, outside this range, yet its reversal must still be made. The
  // second run proves that the reversal is not made again.
  expect(await integrate(sinceToday)).toMatchObject({ created: 1 });
  expect(await integrate(sinceToday)).toMatchObject({ created: 0 });
  // Takes the reversal to be listed first and the original after it. Comparing the rest with
  // booked shows that the original entry stays as it was, and the reversal has the same three
  // amounts on the opposite sides.
  const [reversal, ...others] = await entries();
  expect(others).toEqual([booked]);
  expect(reversal?.lines).toMatchObject([{ credit: '1100.00' }, { debit: '1000.00' }, { debit: '100.00' }]);

  // Sorted by number so that the original entry comes first. It has to be the one cancelled,
  // because cancelEntry takes along the entries whose sourceId names it, but not the other way
  // round.
  const [{ id } = { id: '' }] = await read<{ id: string }[]>(
    `accounting/entries?search=${invoice.documentNumber}&sortBy=entryNumber`,
  );
  await call('POST', `accounting/entries/${id}/cancel`, { reason: 'Elle işlendi' });
  const standing = `accounting/entries?search=${invoice.documentNumber}&status=POSTED`;
  // Neither the entry nor its reversal may stay posted. One left alone would put 1100 on the
  // customer's account with nothing against it.
  expect(await read(standing)).toEqual([]);
});

test('the account of the goods follows the worth of the stock, also where some come back', async () => {
  const { call, read, integrate } = await start();
  await call('PUT', 'accounting/settings', {
    mapping: ACCOUNTING_MAPPING_DEFAULTS,
    perpetualInventory: true,
  });
  const worth = async () => {
    // Integrates before reading, as the account only moves once the documents are booked, while
    // the stock report is compared at the same moment.
    await integrate({ sources: ['SALES', 'PURCHASE'] });
    const accounts = await read<{ code: string; debit: string; credit: string }[]>('accounting/accounts');
    const booked = accounts.find(({ code }) => code === ACCOUNTING_MAPPING_DEFAULTS.merchandise);
    const { summary } = await read<{ summary: { value: string }[] }>('business-reports/stock-inventory');
    // Debit less credit gives what the goods account holds, to be set beside the value in the
    // first summary row of the stock report.
    return [Number(booked?.debit) - Number(booked?.credit), Number(summary[0]?.value)];
  };
  let [account = 0, stock = 0] = await worth();
  const [party] = await read<{ id: string }[]>('current-accounts?type=BOTH');
  const [chair] = await read<{ id: string; baseUnitId: string }[]>('products?search=Sandalye');
  const goods = { productId: chair?.id, unitId: chair?.baseUnitId, description: 'Sandalye', taxRate: '20' };

  // The purchase comes first so that there are goods to sell, and each return follows the kind it
  // undoes. All four use the same quantity and price, so any difference comes from how the kind is
  // valued.
  for (const kind of ['PURCHASE_INVOICE', 'SALES_INVOICE', 'SALES_RETURN', 'PURCHASE_RETURN']) {
    const { data } = await call<{ id: string }>('POST', 'trade-documents', {
      kind,
      currentAccountId: party?.id,
      documentDate: today,
      lines: [{ ...goods, quantity: '2', unitPrice: '1234.56' }],
    });
    await call('POST', `trade-documents/${data.id}/post`, {});
    const [accountAfter = 0, stockAfter = 0] = await worth();
    // Guards the next check: if nothing were booked and the stock stood still, 0 would equal 0 and
    // the comparison would pass for no reason.
    expect(accountAfter).not.toBe(account);
    // Compares changes and not totals, since the sample books and the stock need not start out
    // equal. One decimal allows a rounding difference of less than 0.05.
    expect(accountAfter - account).toBeCloseTo(stockAfter - stock, 1);
    // Moves the baseline on, so that each kind is measured by itself and not together with the
    // ones before it.
    [account, stock] = [accountAfter, stockAfter];
  }
});

test('what cannot be booked is named and holds up nothing else', async () => {
  const { call, read, integrate } = await start();
  const mapping = { ...ACCOUNTING_MAPPING_DEFAULTS, chequesReceived: '199' };
  const refused = await call('PUT', 'accounting/settings', { mapping, perpetualInventory: true });
  // The error has to carry the path of the mapping entry, so that a form can show it at the right
  // field.
  expect(refused.fieldErrors).toMatchObject([{ field: 'mapping.chequesReceived' }]);

  const accounts = await read<{ id: string; code: string; name: string }[]>('accounting/accounts');
  const cheques = accounts.find(({ code }) => code === ACCOUNTING_MAPPING_DEFAULTS.chequesReceived);
  // An inactive account makes requireValid refuse any entry with a line on it, which is how this
  // test brings about failures during the integration.
  await call('PUT', `accounting/accounts/${cheques?.id}`, { name: cheques?.name, isActive: false });
  const { created, errors } = await integrate({ sources: ['CHEQUE'] });
  // Cheque movements that do not touch the inactive account must still be booked in the same run.
  expect(created).toBeGreaterThan(0);
  // Failures with the same cause are expected as a single error: the reference gives one number
  // and says how many more records share it, instead of repeating the message for each.
  expect(errors).toEqual([
    {
      reference: expect.stringMatching(/^CS\d+ ve \d+ kayıt daha$/),
      message: expect.stringMatching(/pasif; fiş alamaz/),
    },
  ]);
});

test('payments count for what they were: a loan and its costs, work and the tax kept back from it', async () => {
  const { call, read, integrate } = await start();
  const balances = async () => {
    const accounts = await read<{ code: string; debit: string; credit: string }[]>('accounting/accounts');
    // The order of the codes matters, as the array before is taken apart by position further down:
    // loans, financing costs, tax owed, expenses. A credit balance comes out negative.
    return ['300', '780', '360', '770'].map((code) => {
      const account = accounts.find((one) => one.code === code);
      return Number(account?.debit) - Number(account?.credit);
    });
  };
  // Clears the backlog, so that the created counts below cover only the loan and the vouchers of
  // this test.
  await integrate();
  const before = await balances();
  const { accounts } = await read<{ accounts: { id: string; currency: string }[] }>('cash-accounts');
  const cashAccountId = accounts.find(({ currency }) => currency === 'TRY')?.id;
  // Twelve equal parts of 12000 make 1000 of principal a month. With the start a month back and
  // the first instalment due today, that instalment carries one month's interest: 12 % a year on
  // 12000 is 120.
  const { data: loan } = await call<{ id: string; installments: { id: string }[] }>('POST', 'loans', {
    code: 'KRD9',
    name: 'Deneme kredisi',
    principal: '12000',
    fees: '100',
    annualRate: 12,
    termMonths: 12,
    repayment: 'EQUAL_PRINCIPAL',
    startDate: lastMonth,
    firstDueDate: today,
    cashAccountId,
    disburse: true,
  });
  await call('POST', `loans/${loan.id}/pay`, {
    installmentId: loan.installments[0]?.id,
    cashAccountId,
    paymentDate: today,
    penalty: '5',
  });
  const { data: worker } = await call<{ id: string }>('POST', 'current-accounts', { name: 'Ali Usta' });
  // From each voucher of 300, 10 % or 30 is kept back as tax. Two vouchers give the 60 of tax and
  // the 600 of expenses expected at the end.
  const work = { documentDate: today, currentAccountId: worker.id, withholdingRate: 10 };
  const lines = [{ description: 'Hamaliye', quantity: '1', unitPrice: '300' }];
  await call('POST', 'expense-vouchers', { ...work, lines, settlement: 'CASH', cashAccountId });
  await call('POST', 'expense-vouchers', { ...work, lines, settlement: 'ACCOUNT' });
  // Three cash movements: the loan paid out, its first instalment, and the voucher settled in
  // cash. The voucher settled on account comes in through PURCHASE instead.
  expect(await integrate({ sources: ['CASH'] })).toMatchObject({ created: 3 });
  expect(await integrate({ sources: ['PURCHASE'] })).toMatchObject({ created: 1 });
  const [owed = 0, costs = 0, tax = 0, expenses = 0] = before;
  // The loan account takes 12000 in credit and 1000 back in debit, so its debit balance falls by
  // 11000.
  expect(await balances()).toEqual([
    expect.closeTo(owed - 11000),
    // The fees, a month's interest of 1 % and the penalty.
    expect.closeTo(costs + 100 + 120 + 5),
    expect.closeTo(tax - 60),
    expect.closeTo(expenses + 600),
  ]);
});

test('a closed year leaves its result in the equity and nothing else changed', async () => {
  const { call, read, integrate, closeBefore } = await start();
  await integrate();
  const year = new Date().getFullYear();
  // Refused while the earlier years are still open. The same request succeeds further down, once
  // closeBefore has run.
  expect((await call('POST', 'accounting/close-year', { year })).status).toBe(409);
  const earlier = await closeBefore(year);
  // Dated after 1 January of the next year, so that both the closing and the opening entries lie
  // within the report. Together they must leave the sheet exactly as it was.
  const balanceSheet = () => read<Sheet>(`accounting/reports/balance-sheet?date=${year + 1}-01-02`);
  const before = await balanceSheet();
  const { data, status } = await call<Closing>('POST', 'accounting/close-year', { year });
  expect(status).toBe(200);
  expect(await balanceSheet()).toEqual(before);

  const period = `dateFrom=${year + 1}-01-01&dateTo=${year + 1}-01-01`;
  const { rows } = await read<{ rows: Row[] }>(`accounting/reports/trial-balance?${period}&level=1`);
  // Credit less debit makes a profit on 590 positive and a loss on 591 negative, so the two can
  // simply be added up and compared with the net results.
  const balances = rows.map((row) => ({
    ...row,
    balance: Number(row.balanceCredit) - Number(row.balanceDebit),
  }));
  const results = balances.filter(({ code }) => code === '590' || code === '591');
  expect(sum(results.map(({ balance }) => balance))).toBeCloseTo(earlier + Number(data.netProfit));
  // Accounts beginning with 6 or 7 hold income and costs of one year. A balance carried over here
  // would count again in the next year's result.
  expect(balances.filter(({ code, balance }) => /^[67]/.test(code) && balance !== 0)).toEqual([]);

  expect((await call('POST', 'accounting/close-year', { year })).status).toBe(409);
  // An ordinary entry of the closed year, as opposed to the closing entries: cancelEntry checks
  // the period for the first and lets the others through.
  const [late] = await read<{ id: string }[]>(`accounting/entries?type=GENERAL&dateTo=${year}-12-31`);
  expect(await call('POST', `accounting/entries/${late?.id}/cancel`, { reason: 'Yanlış' })).toMatchObject({
    errorCode: 'FISCAL_PERIOD_CLOSED',
  });
  // Cancelling the entries the closing made opens the year again. Closing it a second time must
  // find the same net profit, which shows that nothing of the first attempt is left in the
  // accounts.
  for (const { id } of data.entries)
    await call('POST', `accounting/entries/${id}/cancel`, { reason: 'Eksik fatura' });
  expect((await call<Closing>('POST', 'accounting/close-year', { year })).data.netProfit).toBe(
    data.netProfit,
  );
});

test('a closed year takes nothing more, and keeps what is cancelled later', async () => {
  const { call, read, integrate, closeBefore } = await start();
  const { accounts } = await read<{ accounts: { id: string }[] }>('cash-accounts');
  const year = new Date().getFullYear();
  const lastDay = `${year - 1}-12-31`;
  const [party] = await read<{ id: string }[]>('current-accounts?type=CUSTOMER');
  const invoice = async () => {
    const lines = [{ description: 'Montaj', quantity: '1', unitPrice: '1000', taxRate: '20' }];
    const draft = { kind: 'SALES_INVOICE', currentAccountId: party?.id, documentDate: lastDay, lines };
    return (await call<{ id: string }>('POST', 'trade-documents', draft)).data.id;
  };
  const post = async (id: string) => call('POST', `trade-documents/${id}/post`, {});
  // Both are drafts on the last day of the previous year. One is posted and booked before the
  // closing, the other is tried only after it.
  const [early, late] = [await invoice(), await invoice()];
  await post(early);
  await integrate();
  await closeBefore(year);

  const vat = () => read(`finance-reports/vat?dateFrom=${year - 1}-12-01&dateTo=${lastDay}`);
  const before = await vat();
  const expense = { type: 'EXPENSE', amount: '50', transactionDate: lastDay, description: 'Kargo' };
  const refused = { errorCode: 'FISCAL_PERIOD_CLOSED' };
  expect(await post(late)).toMatchObject(refused);
  expect(
    await call('POST', 'cash-transactions/income-expense', { ...expense, cashAccountId: accounts[0]?.id }),
  ).toMatchObject(refused);
  // Unlike posting, cancelling a document of the closed year is allowed. The VAT of that December
  // must stay as it was, and the integration must still book the cancellation without an error.
  expect(await call('POST', `trade-documents/${early}/cancel`, { reason: 'Yanlış cari' })).toMatchObject({
    status: 200,
  });
  expect(await vat()).toEqual(before);
  expect(await integrate()).toMatchObject({ errors: [] });
});

test('an account that was divided later is still booked, and closed with all that stands on it', async () => {
  const { call, read, integrate, closeBefore } = await start();
  // Next year, so that closeBefore also closes the current one, in which the divided accounts have
  // their lines.
  const year = new Date().getFullYear() + 1;
  // Puts lines on the accounts while they are still undivided. The rest of the documents is left
  // for the run after the division.
  await integrate({ sources: ['PURCHASE'], dateTo: lastMonth });
  const accounts = await read<{ code: string; currentAccountId?: string }[]>('accounting/accounts');
  const suppliers = accounts.filter(({ currentAccountId }) => currentAccountId);
  // An account with others below it is no longer postable, so entries that used to go straight to
  // 191 or to a supplier's account now need another place.
  for (const code of ['391.20', '191.20', ...suppliers.map((supplier) => `${supplier.code}.01`)])
    await call('POST', 'accounting/accounts', { code, name: 'Şube' });
  const invoices = await read<{ id: string }[]>('trade-documents?kind=PURCHASE_INVOICE&status=POSTED');
  // The reversal of this invoice has to be booked although the accounts of its original entry may
  // have been divided since.
  await call('POST', `trade-documents/${invoices.at(-1)?.id}/cancel`, { reason: 'Yanlış cari' });
  expect(await integrate()).toMatchObject({ errors: [] });
  expect(await closeBefore(year)).not.toBe(0);

  const period = `dateFrom=${year}-01-01&dateTo=${year}-01-01`;
  const { rows } = await read<{ rows: Row[] }>(`accounting/reports/trial-balance?${period}&level=0`);
  const balanceOf = (code: string) => rows.find((row) => row.code === code)?.balanceDebit;
  expect(Number(balanceOf('191'))).toBeGreaterThan(0);
  // All that 191 carries into the new year is expected under 191.000, although 191.20 was the
  // account added by hand.
  expect(balanceOf('191.000')).toBe(balanceOf('191'));
});

test('the month of an invoice names its party without VAT and less returns, above the limit', async () => {
  const { call, read } = await start();
  const [party] = await read<{ id: string }[]>('current-accounts?type=CUSTOMER');
  const sell = async (kind: string, unitPrice: string) => {
    const { data } = await call<{ id: string }>('POST', 'trade-documents', {
      kind,
      currentAccountId: party?.id,
      documentDate: '2031-02-28',
      lines: [{ description: 'Montaj', quantity: '1', unitPrice, taxRate: '20' }],
    });
    await call('POST', `trade-documents/${data.id}/post`, {});
  };
  await sell('SALES_INVOICE', '6000.50');
  await sell('SALES_RETURN', '500');
  // Net of VAT, 6000.50 less the return of 500 leaves 5500.50, which lies above 5500 and below
  // 5501. The return lowers the amount but still counts as a document, hence 2.
  const forms = (threshold: string) =>
    read<object>(`accounting/reports/ba-bs?year=2031&month=2&threshold=${threshold}`);
  const row = { currentAccountId: party?.id, documentCount: 2, amount: '5500.50' };
  expect(await forms('5500')).toMatchObject({ ba: [], bs: [row] });
  expect(await forms('5501')).toMatchObject({ ba: [], bs: [] });
});

test('both books of a month hold all of its posted lines, in XML that can be read', async () => {
  const { read, integrate } = await start();
  await integrate();
  // Number drops the leading zero of the month: 2026-03-15 gives year 2026 and month 3.
  const query = `year=${lastMonth.slice(0, 4)}&month=${Number(lastMonth.slice(5, 7))}`;
  for (const kind of ['YEVMIYE', 'KEBIR']) {
    const file = await read<EDefterFile>(`e-documents/e-defter?${query}&kind=${kind}`);
    expect(file.totalDebit).toBe(file.totalCredit);
    const headers = elementsAt(readXml(file.xml), 'xbrl/accountingEntries/entryHeader');
    const details = headers.flatMap((header) => elementsAt(header, 'entryDetail'));
    expect(details).toHaveLength(file.lineCount);
    // Only the journal has one header per entry. In the general ledger a header stands for a main
    // account, so its count need not match.
    if (kind === 'YEVMIYE') expect(headers).toHaveLength(file.entryCount);
  }
});
