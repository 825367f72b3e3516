import { addMonths } from '@/lib';

const MONTHS = [
  'Ocak',
  'Şubat',
  'Mart',
  'Nisan',
  'Mayıs',
  'Haziran',
  'Temmuz',
  'Ağustos',
  'Eylül',
  'Ekim',
  'Kasım',
  'Aralık',
];

/** The months of a year, from "1" to "12". */
export const MONTH_OPTIONS = MONTHS.map((label, index) => ({ value: String(index + 1), label }));

/** As pickers of year and month hold it: "2024" and "12". */
export type Month = { year: string; month: string };

export function previousMonth(today: string): Month {
  const [year = '', month] = addMonths(today, -1).split('-');
  return { year, month: String(Number(month)) };
}
