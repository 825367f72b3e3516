/*
 * Fills the history with four monthly runs through the same functions the routes use.
 */
import { addMonths, turkishDay } from '@/lib';
import type { HistoryEvent } from '../history';
import { now, withTime } from '../store';
import { approveRun, calculateRun } from './runs';

/** The last months, of which the latest still waits for its approval. */
export const payrollHistory: HistoryEvent[] = [
  {
    daysAgo: 0,
    apply(records) {
      // Oldest first, because each month builds on the tax bases and open rests of those before.
      for (const monthsAgo of [4, 3, 2, 1]) {
        const nextMonth = `${addMonths(turkishDay(now()), 1 - monthsAgo).slice(0, 7)}-01`;
        // Sets the clock to the first midnight after the month, in Turkish time.
        withTime(new Date(`${nextMonth}T00:00:00+03:00`), () => {
          const run = calculateRun(records, addMonths(nextMonth, -1).slice(0, 7));
          if (monthsAgo === 1) return;
          const { id } = approveRun(records, run);
          if (monthsAgo > 2) records.payrollRuns.update(id, { status: 'PAID' });
        });
      }
    },
  },
];
