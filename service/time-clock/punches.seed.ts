/*
 * Builds two weeks of sample punches for the furniture company. One event switches the clock on 15
 * days ago, then one event a day, from 14 days ago to yesterday, writes an entry and an exit for
 * each shift. The punches are created directly, so the checks in punch don't run here.
 */
import { isoWeekday, turkishDay } from '@/lib';
import type { HistoryEvent, Staff } from '../history';
import { now, withTime } from '../store';
import type { Punch } from './punches';

const workshop = { id: 'atolye', name: 'Büsan atölyesi', lat: 37.9254, lng: 32.5426, radiusM: 150 };
const shop = { id: 'magaza', name: 'Selçuklu mağazası', lat: 37.9128, lng: 32.4915, radiusM: 80 };

type Shift = { of: keyof Staff; from: string; to: string; place?: string };

const shifts: Shift[] = [
  { of: 'storekeeper', from: '08:24', to: '18:03' },
  { of: 'salesperson', from: '09:05', to: '17:40', place: shop.name },
  { of: 'accountant', from: '08:52', to: '17:31' },
];

/** The last two weeks, since the company has the clock. */
const workedDays = Array.from({ length: 14 }, (_, index) => index + 1);

export const punchHistory: HistoryEvent[] = [
  {
    daysAgo: 15,
    apply(records) {
      const { timeClock } = records;
      records.timeClock = {
        ...timeClock,
        enabled: true,
        requireVerification: false,
        // With the break, for which nobody leaves.
        standardHours: 9,
        locations: [workshop, shop],
      };
    },
  },
  ...workedDays.map(
    (daysAgo): HistoryEvent => ({
      daysAgo,
      apply(records, staff) {
        // The day is the replayed one, as now() is read when the event is applied.
        const day = turkishDay(now());
        // ISO weekdays count from Monday as 1, so 6 and 7 are the weekend.
        if (isoWeekday(day) > 5) return;
        for (const { of, from, to, place = null } of shifts) {
          const [employee] = records.employees.with('userId', staff[of].id);
          if (!employee) continue;
          const record = (type: Punch['type'], time: string) =>
            withTime(new Date(`${day}T${time}:00+03:00`), () =>
              records.punches.create({
                employeeId: employee.id,
                day,
                type,
                method: place ? 'GPS' : 'QR',
                locationName: place,
                flagged: false,
              }),
            );
          // The entry has to come first, since workedMinutes pairs by order: 08:24 to 18:03 makes
          // 579 minutes.
          record('IN', from);
          record('OUT', to);
        }
      },
    }),
  ),
];
