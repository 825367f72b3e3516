import { roundNudged as cent } from '@/lib';
import type { FixedAssetMethod } from './fixed-asset-cards';

export type DepreciationInput = {
  cost: number;
  salvageValue: number;
  usefulLifeYears: number;
  method: FixedAssetMethod;
  acquisitionDate: string;
  /** Whether the first year counts from the acquisition month on; a short last period makes up for it. */
  prorateFirstYear: boolean;
  disposalDate?: string;
};

export type DepreciationRow = {
  year: number;
  /** How many months of the year the period covers. */
  months: number;
  /** Book value at the start and at the end of the period. */
  opening: number;
  closing: number;
  depreciation: number;
  accumulated: number;
};

const yearOf = (day: string) => Number(day.slice(0, 4));
const monthOf = (day: string) => Number(day.slice(5, 7));

/** Yearly depreciation until the salvage value is reached or the year of disposal begins. */
export function buildDepreciationSchedule(input: DepreciationInput): DepreciationRow[] {
  const cost = cent(input.cost);
  const salvage = Math.min(Math.max(cent(input.salvageValue), 0), cost);
  const depreciable = cent(cost - salvage);
  const life = Math.max(Math.trunc(input.usefulLifeYears), 1);
  const decliningRate = Math.min(2 / life, 0.5);

  const firstYear = yearOf(input.acquisitionDate);
  const firstMonths = input.prorateFirstYear ? 13 - monthOf(input.acquisitionDate) : 12;
  const periods = firstMonths < 12 ? life + 1 : life;
  const yearOfDisposal = input.disposalDate ? yearOf(input.disposalDate) : Number.POSITIVE_INFINITY;

  const monthsOf = (period: number) => {
    if (period === 0) return firstMonths;
    // Only a schedule with a short first year runs on into one year more.
    return period === life ? 12 - firstMonths : 12;
  };

  const amountOf = (period: number, opening: number, remaining: number) => {
    if (period === periods - 1) return remaining;
    const months = monthsOf(period);
    if (input.method === 'STRAIGHT_LINE') return cent(((depreciable / life) * months) / 12);
    const declining = cent((opening * decliningRate * months) / 12);
    // Spreading the rest evenly takes over once it writes off more.
    return period === 0 ? declining : Math.max(declining, cent(remaining / (periods - period)));
  };

  const rows: DepreciationRow[] = [];
  let accumulated = 0;
  for (let period = 0; period < periods && firstYear + period < yearOfDisposal; period++) {
    const opening = cent(cost - accumulated);
    const remaining = cent(depreciable - accumulated);
    if (remaining <= 0) break;
    const depreciation = Math.min(amountOf(period, opening, remaining), remaining);
    accumulated = cent(accumulated + depreciation);
    rows.push({
      year: firstYear + period,
      months: monthsOf(period),
      opening,
      depreciation,
      accumulated,
      closing: cent(cost - accumulated),
    });
  }
  return rows;
}

/** What a schedule has written off by the end of the month of `date`. */
export function accumulatedDepreciationAsOf(rows: readonly DepreciationRow[], date: string): number {
  const year = yearOf(date);
  const sum = rows.reduce((total, row, index) => {
    if (row.year !== year) return row.year < year ? total + row.depreciation : total;
    // A short first period ends in December, a short last one begins in January.
    const monthsBefore = index === 0 ? 12 - row.months : 0;
    const elapsed = Math.min(Math.max(monthOf(date) - monthsBefore, 0), row.months);
    return elapsed === 0 ? total : total + (row.depreciation * elapsed) / row.months;
  }, 0);
  return cent(sum);
}
