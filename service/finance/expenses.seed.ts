import { turkishDay } from '@/lib';
import { findByName, type HistoryEvent } from '../history';
import { now } from '../store';
import { bookCash } from './cash';

/** An expense that comes back after so many days, until today. */
const expenses = (category: string, amount: number, first: number, every: number, by = 'Ticari Hesap') =>
  Array.from(
    { length: Math.ceil(first / every) },
    (_, index): HistoryEvent => ({
      daysAgo: first - index * every,
      apply(records) {
        bookCash(records, {
          cashAccountId: findByName(records.cashAccounts, by).id,
          type: 'EXPENSE',
          direction: 'OUT',
          amount: amount.toFixed(2),
          transactionDate: turkishDay(now()),
          description: category,
          categoryId: findByName(records.incomeExpenseCategories, category).id,
        });
      },
    }),
  );
export const furnitureExpenses: HistoryEvent[] = [
  ...expenses('Personel maaşları', 214_000, 351, 30),
  ...expenses('SGK ve vergi ödemeleri', 68_400, 333, 30),
  ...expenses('Kira', 48_000, 346, 30),
  ...expenses('Elektrik', 11_640, 339, 30),
  ...expenses('Akaryakıt', 4_850, 78, 10, 'Merkez Kasa'),
];

export const designExpenses: HistoryEvent[] = expenses('Kira', 22_000, 74, 30);
