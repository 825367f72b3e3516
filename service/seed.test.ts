/*
 * Reads the seeded books through the API as a client does, and checks that they are possible: no
 * stock and no cash balance below zero, and no customer with more in open invoices than the
 * account owes. A change to the seeded history that sells or pays out too early shows up here.
 */
import type { CashAccountsSummary, CashTransaction } from '@/data/api/finance/cash';
import type { Warehouse, WarehouseStockRow } from '@/data/api/inventory/warehouses';
import type { AccountStatementData } from '@/features/current-accounts/summaries-api';
import { sum } from '@/lib';
import { createService } from './service';
import { client } from './testing';

const total = (amounts: object) => sum(Object.values(amounts).map(Number));

test('the first company has no more in its books than there is', async () => {
  const ask = await client(createService());
  const { data: warehouses } = await ask<Warehouse[]>('GET', 'warehouses');
  for (const { id } of warehouses) {
    const { data: stock } = await ask<WarehouseStockRow[]>('GET', `warehouses/${id}/stock`);
    // Comparing with an empty list, rather than counting, makes a failure print the offending
    // rows.
    expect(stock.filter(({ quantityOnHand }) => Number(quantityOnHand) < 0)).toEqual([]);
  }
  const { data: money } = await ask<CashAccountsSummary>('GET', 'cash-accounts');
  for (const { id } of money.accounts) {
    const { data } = await ask<CashTransaction[]>('GET', `cash-accounts/${id}/transactions?pageSize=200`);
    expect(data.filter(({ balanceAfter }) => Number(balanceAfter) < 0)).toEqual([]);
  }
  // What the open invoices of a customer come to is owed.
  const { data: accounts } = await ask<{ id: string }[]>(
    'GET',
    'current-accounts?type=CUSTOMER&pageSize=200',
  );
  for (const { id } of accounts) {
    const { data } = await ask<AccountStatementData>('GET', `current-account-summary/${id}`);
    // The margin absorbs floating-point error: added as plain numbers, 0.1 and 0.2 come out
    // slightly above 0.3.
    expect(total(data.aging.receivable)).toBeLessThanOrEqual(Number(data.currentBalance) + 0.001);
  }
});
