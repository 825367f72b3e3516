import { apiClient } from '@/data';
import * as selection from '@/data/session/tenant-selection';
import { describePart } from './describe-part';

describePart('home', async (find) => {
  // A company that is chosen on one screen isn't that of the next ones.
  jest.spyOn(selection, 'saveStoredTenant').mockImplementation(async () => {});

  // A claim and a payment of the user's own that still wait, to be taken back.
  const claim = { expenseDate: '2026-05-19', amount: '150', description: 'Otopark' };
  await apiClient.post('expense-claims', claim);
  const payment = {
    type: 'PAYMENT',
    cashAccountId: find('cashAccounts', { kind: 'BANK', currency: 'TRY' }),
    currentAccountId: find('currentAccounts', { currency: 'TRY' }),
    amount: '300000',
    transactionDate: '2026-05-19',
  };
  await expect(apiClient.post('cash-transactions/counterparty', payment)).rejects.toThrow(
    /onay gerektiriyor/,
  );
});
