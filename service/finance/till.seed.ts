/*
 * Tells what happened at the tills as dated events: three counts of the shop's till with a
 * transfer to the bank, and one freight expense with its receipt. Each event reads balances, ids
 * and the date only when it is applied, so it works on the books as they stand at that moment.
 */
import { turkishDay } from '@/lib';
import { findByName, type HistoryEvent } from '../history';
import { textPdf } from '../pdf';
import { now } from '../store';
import { cashBalance } from './cash';
import { bookIncomeExpense } from './cash-transactions';
import { handOver } from './handover';

/** What stays in the shop's till for change. */
const change = 2500;

/** The shop's till is counted every other week, and its money brought to the bank. */
const handovers = [
  { daysAgo: 31, difference: 0 },
  { daysAgo: 17, difference: -12.5, note: 'Akşam kapanışı, kasiyer Can' },
  { daysAgo: 3, difference: 5 },
].map(
  ({ daysAgo, difference, note }): HistoryEvent => ({
    daysAgo,
    apply(records) {
      const till = findByName(records.cashAccounts, 'Mağaza Kasası');
      // The count is derived from the book balance, so that exactly the given difference comes
      // out. With 10,000 in the books and -12.5, 9,987.50 is counted, 7,487.50 goes to the bank
      // and 2,500 stays.
      const counted = cashBalance(records, till) + difference;
      // Without this the transfer would be zero or negative.
      if (counted <= change) return;
      handOver(records, till.id, {
        countedAmount: counted.toFixed(2),
        transactionDate: turkishDay(now()),
        transferToAccountId: findByName(records.cashAccounts, 'Ticari Hesap').id,
        transferAmount: (counted - change).toFixed(2),
        note,
      });
    },
  }),
);

/** An expense with its receipt. */
const freight: HistoryEvent = {
  daysAgo: 12,
  // The receipt is stored while the expense is put together, because the expense refers to it by
  // its file id. The 600 of tax is part of the 3,600, at 20% on 3,000.
  apply(records) {
    const bytes = textPdf(['Yıldız Nakliyat', 'Ankara teslimatı', '3.600,00 TL (KDV dahil)']);
    const receipt = { name: 'Nakliye fişi.pdf', mimeType: 'application/pdf', bytes };
    bookIncomeExpense(records, {
      type: 'EXPENSE',
      cashAccountId: findByName(records.cashAccounts, 'Merkez Kasa').id,
      categoryId: findByName(records.incomeExpenseCategories, 'Kargo ve nakliye').id,
      amount: '3600.00',
      taxAmount: '600.00',
      transactionDate: turkishDay(now()),
      description: 'Ankara teslimatının nakliyesi',
      attachmentFileId: records.files.create(receipt).id,
    });
  },
};

export const tillHistory = [...handovers, freight];
