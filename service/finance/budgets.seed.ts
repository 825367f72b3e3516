/*
 * Puts one accepted budget for the year of now() into the records. SALES and PURCHASES rise and
 * fall with the seasons, while each category gets the same amount twelve times. Category lines are
 * keyed by id, so the categories named here have to be in the records before the event runs.
 */
import { turkishDay } from '@/lib';
import { findByName, type HistoryEvent } from '../history';
import { now } from '../store';

/** What the owner expects of a month, without VAT. */
const monthly = {
  income: { SALES: 940_000 },
  expense: { PURCHASES: 310_000 },
  categories: {
    Kira: 40_000,
    'Personel maaşları': 205_000,
    'SGK ve vergi ödemeleri': 66_000,
    Elektrik: 10_500,
    Akaryakıt: 3_000,
    Yemek: 1_000,
    'Banka masrafları': 150,
    'Reklam ve pazarlama': 2_500,
    'Faiz geliri': 1_800,
    'Diğer gelirler': 4_000,
  },
};

/** Furniture sells best before the summer and towards the end of the year. */
const seasons = [0.85, 0.85, 0.95, 1.05, 1.15, 1.1, 0.9, 0.85, 1.05, 1.1, 1.1, 1.05];

export const plannedYear: HistoryEvent = {
  daysAgo: 31,
  apply(records) {
    const year = Number(turkishDay(now()).slice(0, 4));
    const even = (amount: number) => Array<number>(12).fill(amount);
    const seasonal = ([key, amount]: [string, number]) => ({
      key,
      months: seasons.map((share) => Math.round(amount * share)),
    });
    // The shares in seasons add up to 12, so a seasonal line still comes to twelve times its
    // monthly amount: SALES starts at 940,000 × 0.85 = 799,000 in January.
    records.budgets.create({
      year,
      name: `${year} Bütçesi`,
      note: 'Yönetim toplantısında kabul edildi',
      lines: [
        ...Object.entries({ ...monthly.income, ...monthly.expense }).map(seasonal),
        ...Object.entries(monthly.categories).map(([name, amount]) => ({
          key: findByName(records.incomeExpenseCategories, name).id,
          months: even(amount),
        })),
      ],
    });
  },
};
