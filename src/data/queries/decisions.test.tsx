/*
 * Tests that a press goes through only if the record still stands as the user saw it. Hooks put
 * answers on mounted screens, the service's state then changes behind them, and `noteDecision`
 * compares the two. A refusal also shows the new state, so pressing again usually passes. Some
 * tests take the steps apart: noting, checking, repeating after a lost answer, and checking stored
 * grounds.
 */
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { finance } from '../api/finance';
import { runTimers, startSignedIn, useFakeTime } from '../testing';
import { type About, checkGrounds, decidedOn, noteDecision, takeSight } from './decisions';
import { clearQueryCache, holdReaders, invalidateQueries } from './query-cache';
import { usePaginatedQuery } from './use-paginated-query';
import { useQuery } from './use-query';

const drafts = finance.trade.list({ kind: 'SALES_INVOICE', status: 'DRAFT' });
const changed = { errorCode: 'CHANGED_MEANWHILE' };
/**
 * Notes and checks in one go: the sight is taken as `noteDecision` is called, and `act` then runs
 * the check it returns.
 */
const press = async (...about: About[]) => {
  await act(noteDecision(about));
};

/** Shows the drafts and the first of them, as a list and the record's page do. */
async function showDraft() {
  // The colleague's post goes straight to the API, so both screens go on showing DRAFT until
  // something reads again.
  await startSignedIn();
  const list = renderHook(() => usePaginatedQuery(drafts)).result;
  await waitFor(() => expect(list.current.items).not.toHaveLength(0));
  const { id } = list.current.items[0] ?? { id: '' };
  const record = renderHook(() => useQuery(finance.trade.detail(id))).result;
  await waitFor(() => expect(record.current.data?.status).toBe('DRAFT'));
  return { id, list, record, postByColleague: () => finance.trade.post(id) };
}

/** Shows an answer that others may change. */
async function show(answer: object, key = 'shown') {
  // Calls share the key "shown" unless told otherwise, so an answer cached by an earlier test must
  // not serve this one.
  clearQueryCache();
  const service = { answer, reads: 0 };
  const fetch = async () => {
    service.reads += 1;
    // A copy keeps the shown answer as it was when a test later changes `service.answer`.
    return structuredClone(service.answer);
  };
  // Two readers of one key stand for two parts of a screen that show the same answer.
  const { result } = renderHook(() => [useQuery({ key, fetch }), useQuery({ key, fetch })]);
  await waitFor(() => expect(result.current[1]?.data).toBeDefined());
  return service;
}

test('a press counts once the user has seen what a colleague has done to the record', async () => {
  const { id, list, record, postByColleague } = await showDraft();
  await press(id);
  await postByColleague();
  await expect(press(id)).rejects.toMatchObject(changed);
  await waitFor(() => expect(record.current.data?.status).toBe('POSTED'));
  expect(list.current.items.map((row) => row.id)).not.toContain(id);
  // The refusal has brought POSTED onto the screen, so this press is compared with that and
  // passes.
  await press(id);
});

const order = {
  id: 'o1',
  version: 3,
  status: 'PLANNED',
  usageCount: 7,
  product: { name: 'Masa', stockOnHand: '40' },
  currentAccount: { name: 'Ada', balance: '100' },
  lines: [{ id: 'l1', quantity: '2', unitPrice: '10', available: '5' }],
  comments: [] as string[],
  warehouseIds: ['w1'],
};

test.each<[string, Partial<typeof order>]>([
  ['its counters and version', { usageCount: 8, version: 4 }],
  ['the stock of what it is about', { product: { name: 'Masa', stockOnHand: '39' }, warehouseIds: [] }],
  ['the stock of its lines', { lines: [{ id: 'l1', quantity: '2', unitPrice: '10', available: '1' }] }],
  ['what its customer owes', { currentAccount: { name: 'Ada', balance: '250' } }],
  ['its comments', { comments: ['Hazır'] }],
])('others’ everyday work stops nobody: %s', async (_, change) => {
  const service = await show(order);
  Object.assign(service.answer, { ...order, ...change });
  await press('o1');
});

// Each refusal shows the quantity it found, so the next round compares 4 with 3 and 5 with 4. The
// last press finds nothing new, and reads once although two readers show the answer.
test('a decision is asked for again each time that what it rests on has changed, and read for once', async () => {
  const service = await show({ ...order });
  for (const quantity of ['3', '4', '5']) {
    service.answer = { ...order, lines: [{ ...order.lines[0], quantity }] };
    await expect(press('o1')).rejects.toMatchObject(changed);
  }
  service.reads = 0;
  await press('o1');
  expect(service.reads).toBe(1);
});

const lines = [{ ...order.lines[0], quantity: '9' }];

// For a repeated write, a changed entry such as quantity 2 to 9 stops it only while the status is
// the same. A new status may be the first attempt's own work, so the service decides. `paidAmount`
// is neither an entry nor a status, so 10 to 20 passes.
test.each([
  ['counts like the first while the record stands where it stood', { lines }, { reason: changed }],
  [
    'counts for the goods that were seen',
    { lines: [{ ...order.lines[0], description: 'Raf' }] },
    { reason: changed },
  ],
  [
    'counts for the ledger accounts that were seen',
    { lines: [{ ...order.lines[0], ledgerAccountId: '102' }] },
    { reason: changed },
  ],
  ['is the service’s to judge once that has moved on', { lines, status: 'STARTED' }, { status: 'fulfilled' }],
  ['isn’t stopped by what the first has booked itself', { paidAmount: '20' }, { status: 'fulfilled' }],
])('a press after a lost answer %s, also if the next start repeats it', async (_, moved, outcome) => {
  const service = await show({ ...order, paidAmount: '10' });
  const check = noteDecision(['o1']);
  // Nothing has changed yet, so this check passes and gives the grounds that a later start would
  // compare.
  const grounds = await check();
  service.answer = { ...order, ...moved };
  const read = async () => service.answer;
  // The repeated press and the next start must come to the same outcome.
  const outcomes = await Promise.allSettled([act(() => check(true)), checkGrounds(grounds, read)]);
  expect(outcomes).toMatchObject([outcome, outcome]);
});

test('a press after a lost answer isn’t stopped by a record that the first has deleted', async () => {
  const service = await show({ id: 's1', amount: '10' });
  const check = noteDecision(['s1']);
  service.answer = {};
  await act(() => check(true));
  // Without the flag for a repeat, the missing record counts as a change.
  await expect(check()).rejects.toMatchObject(changed);
});

test.each<[string, object, object]>([
  ['an amount in a line of a journal entry', { lines: [{ debit: '10' }] }, { lines: [{ debit: '900' }] }],
  ['what a campaign takes off', { value: '5' }, { value: '50' }],
  [
    'the amount of the invoice that is repeated',
    { template: { grandTotal: '1' } },
    { template: { grandTotal: '9' } },
  ],
  ['a surname', { lastName: 'Kaya' }, { lastName: 'Polat' }],
  ['the rate of an invoice', { exchangeRate: '40' }, { exchangeRate: '55' }],
  ['the currency of an amount', { amount: '10', currency: 'USD' }, { amount: '10', currency: 'TRY' }],
  ['a payment that waits for an approval', { awaitedPayment: '0.00' }, { awaitedPayment: '7000.00' }],
  ['the days of a leave', { endDate: '2026-05-22' }, { endDate: '2026-06-22' }],
])('a press counts for the amounts and names that the user saw: %s', async (_, seen, now) => {
  const service = await show({ id: 'r1', ...seen });
  service.answer = { id: 'r1', ...now };
  await expect(press('r1')).rejects.toMatchObject(changed);
});

// A report's lines are found by any value that equals a given id. The chair's shortage falls from
// 100 to 0, which leaves a press about the table alone.
test('only those lines of a report count that are acted on', async () => {
  const [chair, table] = ['chair', 'table'].map((productId) => ({ productId, shortage: '100' }));
  const service = await show([chair, table], 'report');
  service.answer = [{ ...chair, shortage: '0' }, table];
  await press({ key: 'report', linesOf: ['table'] });
  await expect(press({ key: 'report', linesOf: ['chair'] })).rejects.toMatchObject(changed);
});

test('a question is answered for what it asked, also by what its action does after a while', async () => {
  const { id, record, postByColleague } = await showDraft();
  // Taken while the screen shows DRAFT. The refresh below brings POSTED, yet the action is held to
  // this earlier sight.
  const sight = takeSight();
  await postByColleague();
  await act(() => record.current.refresh());
  expect(record.current.data?.status).toBe('POSTED');
  const confirm = async () => {
    // Lets the action go on only after a pause, to prove that the sight still holds then.
    await Promise.resolve();
    await noteDecision([id])();
  };
  await expect(decidedOn(sight, confirm)).rejects.toMatchObject(changed);
});

test('what the same action has changed stops it not, what one before has changed does until it shows', async () => {
  const { id, postByColleague } = await showDraft();
  await holdReaders(async () => {
    // Stands for the action's own write here; with the invalidation in the same action, the press
    // isn't held to the old DRAFT.
    await postByColleague();
    invalidateQueries('finance:');
    await press(id);
  });
  const service = await show({ ...order });
  service.answer = { ...order, status: 'STARTED' };
  await expect(press('o1')).rejects.toMatchObject(changed);
});

test('a row that has moved to the page before is the same row', async () => {
  await startSignedIn();
  const rows = Array.from({ length: 6 }, (_, index) => ({ id: `r${index}`, name: `${index}` }));
  const fetchPage = async (page: number, { pageSize = 2 } = {}) => ({
    items: rows.slice((page - 1) * pageSize, page * pageSize),
    meta: { total: rows.length, totalPages: Math.ceil(rows.length / pageSize) },
  });
  const { result } = renderHook(() => usePaginatedQuery({ key: 'rows', pageSize: 2, fetchPage }));
  await waitFor(() => expect(result.current.items).toHaveLength(2));
  // r2 is on the second page and must be shown before the rows move, or the press would find
  // nothing to check.
  await act(async () => result.current.loadMore());
  // Page one now holds r1 and r2, page two r3 and r4. Looking for r2 only on its old page would
  // make it seem gone, and so changed.
  rows.shift();
  await press('r2');
});

test('a line that brings no answer lets the write go to the service', async () => {
  useFakeTime();
  // The first read answers, but a fresh one never does, so the check has to give up after its 3000
  // ms. Fake time lets that pass without waiting.
  const fetch = async ({ fresh = false } = {}) => (fresh ? new Promise(() => {}) : order);
  const { result } = renderHook(() => useQuery({ key: 'slow', fetch }));
  await waitFor(() => expect(result.current.data).toBeDefined());
  await runTimers(noteDecision(['o1'])());
});
