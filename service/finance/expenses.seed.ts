/*
 * Builds the regular cash movements of two sets of history: one with wages, taxes, rent and other
 * running items, and a small one with rent alone. A short description of an item becomes a series
 * of dated events, each booking one cash entry. The wage transfers are derived from the wage
 * events, so their dates move together. Accounts, categories, departments and projects are looked
 * up by name only when an event is applied, so they must exist by then.
 */
import { turkishDay } from '@/lib';
import { findByName, type HistoryEvent } from '../history';
import { now } from '../store';
import { bookCash } from './cash';
import { transferCash } from './cash-transactions';

/** Money that comes in or goes out again after so many days, from the first day until today. */
type Repeated = {
  category: string;
  /**
   * Includes the VAT, if there is any.
   */
  amount: number;
  /**
   * How many days ago the oldest entry lies; the later ones follow towards today.
   */
  first: number;
  every: number;
  /** The cash account, if not the usual bank account. */
  account?: string;
  /** The VAT inside the amount, in percent. */
  taxRate?: number;
  /** The department and the project that it is put down to. */
  department?: string;
  project?: string;
};

/**
 * Takes the type first, so that the function it returns can be handed to flatMap. An item with
 * first 61 and every 15 gives ceil(61 / 15) = 5 events, 61, 46, 31, 16 and 1 days ago. Today
 * itself is not reached: 60 and 15 give four, the last 15 days ago.
 */
const repeated =
  (type: 'INCOME' | 'EXPENSE') =>
  ({
    category,
    amount,
    first,
    every,
    account = 'Ticari Hesap',
    taxRate = 0,
    department,
    project,
  }: Repeated) =>
    Array.from(
      { length: Math.ceil(first / every) },
      (_, index): HistoryEvent => ({
        daysAgo: first - index * every,
        apply(records) {
          // The VAT is taken out of the amount, not added to it: 48,000 at 20 % holds 48,000 × 20
          // / 120 = 8,000. Without a department or project the id stays undefined.
          bookCash(records, {
            cashAccountId: findByName(records.cashAccounts, account).id,
            type,
            direction: type === 'INCOME' ? 'IN' : 'OUT',
            amount: amount.toFixed(2),
            taxAmount: ((amount * taxRate) / (100 + taxRate)).toFixed(2),
            transactionDate: turkishDay(now()),
            description: category,
            categoryId: findByName(records.incomeExpenseCategories, category).id,
            departmentId: department && findByName(records.departments, department).id,
            projectId: project && findByName(records.projects, project).id,
          });
        },
      }),
    );

/**
 * Shared by the payments and the transfers that fund them, so amount and account cannot differ
 * between the two.
 */
const wages = {
  category: 'Personel maaşları',
  amount: 214_000,
  first: 351,
  every: 30,
  account: 'Maaş Hesabı',
  department: 'İdari işler',
};

/** The wages leave from an account of their own, which gets the money the day before. */
const wageTransfers = repeated('EXPENSE')(wages).map(
  ({ daysAgo }): HistoryEvent => ({
    daysAgo: daysAgo + 1,
    apply(records) {
      transferCash(records, {
        fromCashAccountId: findByName(records.cashAccounts, 'Ticari Hesap').id,
        toCashAccountId: findByName(records.cashAccounts, wages.account).id,
        amount: wages.amount.toFixed(2),
        transactionDate: turkishDay(now()),
        description: 'Maaş ödemeleri için',
      });
    },
  }),
);

const rent = { category: 'Kira', amount: 48_000, first: 346, every: 30, taxRate: 20 };

/**
 * Not in order of time: the transfers come first, then one item after the other. Only daysAgo
 * tells when an event belongs.
 */
export const furnitureExpenses: HistoryEvent[] = [
  ...wageTransfers,
  ...[
    wages,
    { category: 'SGK ve vergi ödemeleri', amount: 68_400, first: 333, every: 30 },
    { ...rent, department: 'Selçuklu mağazası' },
    { category: 'Elektrik', amount: 11_640, first: 339, every: 30, taxRate: 20, department: 'Üretim' },
    { category: 'Banka masrafları', amount: 385.5, first: 330, every: 91 },
    {
      category: 'Yemek',
      amount: 2_150,
      first: 61,
      every: 15,
      account: 'Merkez Kasa',
      taxRate: 10,
      department: 'Üretim',
      project: 'Güneş Koleji derslikleri',
    },
    {
      category: 'Akaryakıt',
      amount: 4_850,
      first: 78,
      every: 10,
      account: 'Merkez Kasa',
      taxRate: 20,
      department: 'Üretim',
      project: 'Akasya Otel oda yenileme',
    },
  ].flatMap(repeated('EXPENSE')),
  ...[
    { category: 'Faiz geliri', amount: 6_240.75, first: 320, every: 92 },
    { category: 'Diğer gelirler', amount: 9_600, first: 200, every: 60, account: 'Merkez Kasa', taxRate: 20 },
  ].flatMap(repeated('INCOME')),
];

/**
 * The later keys override those of the rent, which leaves its category, interval and VAT rate.
 * First 74 and every 30 give three entries, 74, 44 and 14 days ago.
 */
export const designExpenses: HistoryEvent[] = repeated('EXPENSE')({ ...rent, amount: 22_000, first: 74 });
