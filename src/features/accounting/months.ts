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

/** The month before this one, as pickers of year and month hold it: "2024" and "12". */
export function previousMonth(now = new Date()): { year: string; month: string } {
  const first = new Date(now.getFullYear(), now.getMonth() - 1, 1);
  return { year: String(first.getFullYear()), month: String(first.getMonth() + 1) };
}
