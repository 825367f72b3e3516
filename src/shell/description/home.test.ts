import { apiClient } from '@/data';
import { describePart } from './describe-part';

describePart('home', async (find) => {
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
