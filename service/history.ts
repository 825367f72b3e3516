import { addDays, turkishDay } from '@/lib';
import { groupedBy } from './grouped-by';
import type { CompanyRecords, ServiceRecords } from './records';
import { now, type Stored, withTime } from './store';
import type { User } from './users/auth';

/** How many days ago the companies began to trade. What they began with stands in the days before. */
export const companyAge = 365;

/** What a unit of the other currencies is worth in lira, in all of the history. */
export const exchangeRates: Record<string, string> = { EUR: '48.25', USD: '41.5' };

/** Those who work in the first company from the beginning. */
export type Staff = Record<'owner' | 'manager' | 'storekeeper' | 'salesperson' | 'accountant', Stored<User>>;

/**
 * Something that happened so many days ago. Time alone puts the events of all areas in order:
 * what needs another record happens on a later day than the record was made.
 */
export type HistoryEvent = {
  daysAgo: number;
  apply: (records: CompanyRecords, staff: Staff, service: ServiceRecords) => void;
};

export function findByName<T extends { name: string }>(
  records: { all(): Stored<T>[] },
  name: string,
): Stored<T> {
  const record = records.all().find((one) => one.name === name);
  if (!record) throw new Error(`The history speaks of "${name}", which there isn't.`);
  return record;
}

const workingDay = { begins: 9 * 60, minutes: 8 * 60 };

/** Lets it all happen in order, each on its day during working hours and nothing later than now. */
export function replayHistory(history: readonly HistoryEvent[], apply: (event: HistoryEvent) => void) {
  const start = now().getTime();
  const today = turkishDay(now());
  const days = groupedBy(history, ({ daysAgo }) => daysAgo);
  for (const [daysAgo, events] of days.sort(([a], [b]) => b - a)) {
    const midnight = Date.parse(`${addDays(today, -daysAgo)}T00:00:00+03:00`);
    for (const [index, event] of events.entries()) {
      const minutes = workingDay.begins + ((index + 0.5) / events.length) * workingDay.minutes;
      withTime(new Date(Math.min(midnight + minutes * 60_000, start)), () => apply(event));
    }
  }
}
