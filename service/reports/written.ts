import type { ReportColumn } from '@/domain';

/** A value of a report as it is answered: amounts as decimal texts, other numbers without the dust of sums. */
export function written(value: string | number | null | undefined, { type }: Pick<ReportColumn, 'type'>) {
  if (typeof value !== 'number') return value ?? null;
  return type === 'money' ? value.toFixed(2) : Number(value.toFixed(4));
}
