/*
 * Runs the current-account routes through a client against a service created for each test, so no
 * test sees the records of another. The tests follow money through the ledger and a payment plan,
 * then check the rules that keep categories and primary contacts consistent. Within a test the
 * order of calls matters, because later expectations build on the entries and versions left by
 * earlier ones.
 */
import { turkishDay } from '@/lib';
import { createService } from '../service';
import { client } from '../testing';

type Id = { id: string };
type Entry = Id & { type: string; balanceAfter: string; isReversed: boolean };
type Plan = Id & { installments: Id[] };

const today = turkishDay(new Date());

/** A new account, and the till that its collections go into. */
async function open() {
  const ask = await client(createService());
  const { data: account } = await ask<Id>('POST', 'current-accounts', { name: 'Kuzey Yapı' });
  const { data: cash } = await ask<{ accounts: Id[] }>('GET', 'cash-accounts');
  // A function rather than a value, so each call reads the balance as it stands after the latest
  // entry.
  const balance = async () =>
    (await ask<{ balance: string }>('GET', `current-accounts/${account.id}`)).data.balance;
  return { ask, id: account.id, cashAccountId: cash.accounts[0]?.id ?? '', balance };
}

test('a balance follows every entry, and only entries made by hand are reversed, once', async () => {
  const { ask, id, cashAccountId, balance } = await open();
  const path = `current-accounts/${id}/transactions`;
  const book = (kind: string, amount: string, description: string) =>
    ask<Id>('POST', `${path}/${kind}`, { amount, direction: 'DEBIT', description });

  // While the account has no entries its currency may still change, so it goes to dollars and back
  // here.
  const inDollars = (version: number) =>
    ask<Id & { version: number }>('PATCH', `current-accounts/${id}`, { currency: 'USD', version });
  const { data: changed } = await inDollars(1);
  await ask('PATCH', `current-accounts/${id}`, { currency: 'TRY', version: changed.version });

  await book('opening-balance', '1000', 'Açılış');
  // The switch back to TRY raised the version once more, hence the + 1. With a current version,
  // the refusal comes from the opening entry and not from a stale update.
  expect((await inDollars(changed.version + 1)).fieldErrors).toMatchObject([{ field: 'currency' }]);
  expect((await book('opening-balance', '5', 'Yeniden')).status).toBe(409);
  const { data: mistake } = await book('manual-adjustment', '250.5', 'Yanlış');
  await ask('POST', 'cash-transactions/counterparty', {
    type: 'COLLECTION',
    cashAccountId,
    currentAccountId: id,
    amount: '400',
    transactionDate: today,
  });
  // 1000 opening + 250.50 adjustment - 400 collected = 850.50.
  expect(await balance()).toBe('850.50');

  expect((await ask('POST', `${path}/${mistake.id}/reverse`, {})).status).toBe(200);
  const { data: entries } = await ask<Entry[]>('GET', path);
  // Newest first, each with the balance after it. The reversal credits the 250.50 again, so 850.50
  // falls to 600.00, and the mistake stays in the list, marked as reversed.
  expect(entries.map(({ type, balanceAfter, isReversed }) => [type, balanceAfter, isReversed])).toEqual([
    ['REVERSAL', '600.00', false],
    ['COLLECTION_CREDIT', '850.50', false],
    ['MANUAL_DEBIT_ADJUSTMENT', '1250.50', true],
    ['OPENING_DEBIT', '1000.00', false],
  ]);
  // These three are refused for different reasons: the first is itself a reversal, the second
  // belongs to a cash transaction and the third has been reversed already. The opening entry is
  // left out because it could still be reversed.
  for (const entry of entries.slice(0, 3)) {
    expect((await ask('POST', `${path}/${entry.id}/reverse`, {})).status).toBe(409);
  }

  // Hiding reversed entries drops both the mistake and its reversal, so debits come to 1000.00
  // rather than 1250.50 while the closing balance stays the same.
  const { data: statement } = await ask('GET', `current-account-summary/${id}?hideReversed=true`);
  expect(statement).toMatchObject({
    currentBalance: '600.00',
    period: { closing: '600.00', totals: { debit: '1000.00', credit: '400.00' } },
    rows: [{ balance: '1000.00' }, { balance: '600.00' }],
  });
});

test('a payment goes to the instalment named and then to the next, until the plan is paid', async () => {
  const { ask, id, cashAccountId, balance } = await open();
  const due = (dueDate: string, amount: string) => ({ dueDate, amount });
  // One due date lies in the past and two far in the future, so exactly one instalment can be
  // overdue when the test runs.
  const { data: plan } = await ask<Plan>('POST', 'current-account-payment-plans', {
    currentAccountId: id,
    direction: 'RECEIVABLE',
    title: 'Mutfak',
    principalAmount: '300',
    frequency: 'MONTHLY',
    installments: [due('2024-01-31', '100'), due('2040-01-31', '100'), due('2040-02-29', '100')],
  });
  const path = `current-account-payment-plans/${plan.id}`;
  const pay = (amount: string, installmentId?: string) =>
    ask('POST', `${path}/pay`, { cashAccountId, amount, transactionDate: today, installmentId });
  const read = async () => (await ask<Plan>('GET', path)).data;

  const last = (await read()).installments.at(-1);
  // 100 of the 130 settles the last instalment, which was named. The other 30 goes to the first
  // one and leaves 70.00 of it overdue.
  await pay('130', last?.id);
  expect(await read()).toMatchObject({
    status: 'ACTIVE',
    overdueAmount: '70.00',
    installments: [
      { status: 'OVERDUE', remaining: '70.00' },
      { status: 'PENDING', remaining: '100.00' },
      { status: 'PAID', remaining: '0.00' },
    ],
  });
  // 300 - 130 leaves 170, so this is 0.01 too much and the whole payment is refused. The exact 170
  // then completes the plan, after which even 1 is a conflict.
  expect((await pay('170.01')).status).toBe(422);
  await pay('170');
  expect(await read()).toMatchObject({ status: 'COMPLETED', remainingAmount: '0.00' });
  expect((await pay('1')).status).toBe(409);
  // The plan itself books no debit. Its payments alone reach the ledger, as 300 of credit.
  expect(await balance()).toBe('-300.00');
});

test('a category holds together while others need it', async () => {
  const { ask, id } = await open();
  const make = (name: string, parentId?: string) =>
    ask<Id>('POST', 'current-account-groups', { name, code: name, parentId });
  const { data: top } = await make('Ihracat');
  const { data: below } = await make('Avrupa', top.id);
  // The account joins the lower category, so the upper one has no account of its own but counts
  // one in total.
  await ask('PATCH', `current-accounts/${id}`, { version: 1, groupId: below.id });

  const path = (group: Id) => `current-account-groups/${group.id}`;
  // Putting the upper category under its own child would close a loop.
  expect((await ask('PATCH', path(top), { parentId: below.id })).status).toBe(422);
  // The upper one cannot go while it has a child, nor the lower one while it has a member.
  expect((await ask('DELETE', path(top))).status).toBe(409);
  expect((await ask('DELETE', path(below))).status).toBe(409);
  const { data: stats } = await ask<object[]>('GET', 'current-account-groups/stats');
  expect(stats).toContainEqual(
    expect.objectContaining({ path: 'Ihracat', accountCount: 0, totalAccountCount: 1 }),
  );

  // A null target takes the account out of the category without giving it another, which frees the
  // category for deletion.
  await ask('POST', `${path(below)}/move-members`, { targetGroupId: null });
  expect((await ask('DELETE', path(below))).status).toBe(200);
});

test('an account has one primary contact at most', async () => {
  const { ask, id } = await open();
  const path = `current-accounts/${id}/contacts`;
  for (const firstName of ['Ali', 'Veli']) {
    await ask('POST', path, { firstName, lastName: 'Kaya', isPrimary: true });
  }
  const { data } = await ask<{ firstName: string; isPrimary: boolean }[]>('GET', path);
  // Veli came second and took the mark from Ali. Matching against an array also checks its length,
  // so a second primary contact would fail here.
  expect(data.filter(({ isPrimary }) => isPrimary)).toMatchObject([{ firstName: 'Veli' }]);
});
