/*
 * Runs transfers, a collection and their reversals through the API of a new service and checks the
 * balances after them. The steps build on each other, since each reversal takes the newest
 * transaction of an account.
 */
import type { CashAccountsSummary, CashTransaction } from '@/data/api/finance/cash';
import { turkishDay } from '@/lib';
import { createService } from '../service';
import { client } from '../testing';

type Id = { id: string };

test('what is transferred or collected can be taken back once, on every account that it touched', async () => {
  const ask = await client(createService());
  const { data: customer } = await ask<Id>('POST', 'current-accounts', { name: 'Kuzey Yapı' });
  const accounts = async () => (await ask<CashAccountsSummary>('GET', 'cash-accounts')).data.accounts;
  // Accounts are taken by position. The fifth has to be in another currency than the first, or the
  // transfer to it wouldn't be refused with 422.
  const [till, shop, , , euro] = await accounts();
  const latest = async (account?: Id) =>
    (await ask<CashTransaction[]>('GET', `cash-accounts/${account?.id}/transactions`)).data[0];
  const entry = { amount: '120.35', transactionDate: turkishDay(new Date()) };
  const transfer = (to?: Id) =>
    ask('POST', 'cash-transactions/transfer', {
      ...entry,
      fromCashAccountId: till?.id,
      toCashAccountId: to?.id,
    });
  const reverse = async (account?: Id) =>
    (
      await ask('POST', `cash-transactions/${(await latest(account))?.id}/reverse`, {
        reason: 'Yanlış hesap',
      })
    ).status;

  expect((await transfer(euro)).status).toBe(422);
  await transfer(shop);
  const balances = (await accounts()).map(({ balance }) => Number(balance));
  // Subtracting 120.35 as a floating-point number can leave a tiny rest, so the balances are
  // compared to within a few decimals.
  expect(balances[0]).toBeCloseTo(Number(till?.balance) - 120.35, 6);
  expect(balances[1]).toBeCloseTo(Number(shop?.balance) + 120.35, 6);
  // Reversed from the receiving side, yet the till gets its money back too, because both sides
  // share one document number.
  expect(await reverse(shop)).toBe(200);
  expect(await accounts()).toEqual([till, shop, ...(await accounts()).slice(2)]);
  expect(await latest(till)).toMatchObject({
    type: 'REVERSAL',
    direction: 'IN',
    balanceAfter: till?.balance,
  });
  // The newest entry of the till is now the reversal itself, which can't be reversed again.
  expect(await reverse(till)).toBe(409);

  await ask('POST', 'cash-transactions/counterparty', {
    ...entry,
    type: 'COLLECTION',
    cashAccountId: till?.id,
    currentAccountId: customer.id,
  });
  await reverse(till);
  expect((await ask('GET', `current-accounts/${customer.id}`)).data).toMatchObject({ balance: '0.00' });
});
