import { ACCOUNTING_MAPPING_DEFAULTS } from '@/domain';
import { createService } from '../service';
import { client } from '../testing';

type Entry = { lines: { accountCode: string; debit: string; credit: string }[] };
type Result = { created: number; skipped: number; errors: { reference: string; message: string }[] };
type Row = { code: string; balanceDebit: string; balanceCredit: string };
type Sheet = { isBalanced: boolean; totalAssets: string };
type Closing = { netProfit: string; entries: { id: string }[] };

const everything = { dateFrom: '2000-01-01', dateTo: '2099-12-31' };

async function start() {
  const call = await client(createService());
  const read = async <Data>(path: string) => (await call<Data>('GET', path)).data;
  const integrate = async (more = {}) =>
    (await call<Result>('POST', 'accounting/integrate', { ...everything, ...more })).data;
  return { call, read, integrate };
}

test('an invoice is booked once, and back again once it is cancelled', async () => {
  const { call, read, integrate } = await start();
  const first = await integrate();
  expect(first.created).toBeGreaterThan(100);
  expect(await integrate()).toMatchObject({ created: 0, skipped: first.created });

  const [party] = await read<{ id: string }[]>('current-accounts?type=CUSTOMER');
  const { data: invoice } = await call<{ id: string; documentNumber: string }>('POST', 'trade-documents', {
    kind: 'SALES_INVOICE',
    currentAccountId: party?.id,
    documentDate: '2026-05-04',
    withholdingRate: '5/10',
    lines: [{ description: 'Montaj', quantity: '1', unitPrice: '1000', taxRate: '20' }],
  });
  const entries = async () => {
    const found = await read<{ id: string }[]>(`accounting/entries?search=${invoice.documentNumber}`);
    return Promise.all(found.map(({ id }) => read<Entry>(`accounting/entries/${id}`)));
  };
  await call('POST', `trade-documents/${invoice.id}/post`, {});
  expect(await integrate({ sources: ['SALES'] })).toMatchObject({ created: 1 });
  const [booked] = await entries();
  expect(booked?.lines).toMatchObject([
    { accountCode: expect.stringMatching(/^120\./), debit: '1100.00' },
    { accountCode: '600', credit: '1000.00' },
    { accountCode: '391', credit: '100.00' },
  ]);

  await call('POST', `trade-documents/${invoice.id}/cancel`, { reason: 'Yanlış cari' });
  expect(await integrate({ sources: ['SALES'] })).toMatchObject({ created: 1 });
  expect(await integrate({ sources: ['SALES'] })).toMatchObject({ created: 0 });
  const [reversal, ...others] = await entries();
  expect(others).toEqual([booked]);
  expect(reversal?.lines).toMatchObject([{ credit: '1100.00' }, { debit: '1000.00' }, { debit: '100.00' }]);
});

test('what cannot be booked is named and holds up nothing else', async () => {
  const { call, integrate } = await start();
  const mapping = { ...ACCOUNTING_MAPPING_DEFAULTS, chequesReceived: '199' };
  await call('PUT', 'accounting/settings', { mapping, perpetualInventory: true });
  const { created, errors } = await integrate({ sources: ['CHEQUE'] });
  expect(created).toBeGreaterThan(0);
  expect(errors).toContainEqual({
    reference: expect.stringMatching(/^CS/),
    message: '199 hesabı hesap planında yok.',
  });
});

test('a closed year leaves its result in the equity and nothing else changed', async () => {
  const { call, read, integrate } = await start();
  await integrate();
  const year = new Date().getFullYear();
  const balanceSheet = () => read<Sheet>(`accounting/reports/balance-sheet?date=${year + 1}-01-02`);
  const before = await balanceSheet();
  const { data, status } = await call<Closing>('POST', 'accounting/close-year', { year });
  expect(status).toBe(200);
  expect(await balanceSheet()).toEqual(before);

  const period = `dateFrom=${year + 1}-01-01&dateTo=${year + 1}-01-01`;
  const { rows } = await read<{ rows: Row[] }>(`accounting/reports/trial-balance?${period}&level=1`);
  const balances = rows.map((row) => ({
    ...row,
    balance: Number(row.balanceCredit) - Number(row.balanceDebit),
  }));
  expect(balances.find(({ code }) => code === '590')?.balance).toBe(Number(data.netProfit));
  expect(balances.filter(({ code, balance }) => /^[67]/.test(code) && balance !== 0)).toEqual([]);

  expect((await call('POST', 'accounting/close-year', { year })).status).toBe(409);
  for (const { id } of data.entries)
    await call('POST', `accounting/entries/${id}/cancel`, { reason: 'Eksik fatura' });
  expect((await call<Closing>('POST', 'accounting/close-year', { year })).data.netProfit).toBe(
    data.netProfit,
  );
});
