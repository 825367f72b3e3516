import { roundHalfUp, sum } from '@/lib';

const MONTHS = Array.from({ length: 12 }, (_, month) => month);

/**
 * Spreads what a year comes to over its months, by the shares that they had before or else evenly.
 * Each month is rounded by itself, so that all of them may come to some kuruş more or less.
 */
export function spreadTotal(total: number, before: readonly number[]): number[] {
  const old = sum(before);
  return MONTHS.map((month) => roundHalfUp(old > 0 ? (total * (before[month] ?? 0)) / old : total / 12));
}
