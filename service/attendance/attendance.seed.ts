/*
 * Replays a company's attendance notes as past events, one for each entry. An entry without a
 * status counts as worked and one without overtime as zero hours, so a note has to give only what
 * was unusual about the day.
 */
import type { AttendanceStatus } from '@/domain';
import { isoWeekday, turkishDay } from '@/lib';
import type { HistoryEvent } from '../history';
import { employeeNamed } from '../personnel/people';
import { now } from '../store';
import { setAttendance } from './attendance';

type Entry = { daysAgo: number; of: string; status?: AttendanceStatus; overtimeHours?: string };

/** What the foremen have noted. */
const entries: Entry[] = [
  { daysAgo: 101, of: 'Cemal Taş', overtimeHours: '3' },
  { daysAgo: 67, of: 'Kemal Bozkurt', status: 'ABSENT' },
  { daysAgo: 52, of: 'Hüseyin Avni Karaosmanoğlu', overtimeHours: '2.5' },
  { daysAgo: 39, of: 'Nurcan Polat', status: 'SICK' },
  { daysAgo: 38, of: 'Nurcan Polat', status: 'SICK' },
  { daysAgo: 23, of: 'Yusuf Ergin', status: 'ABSENT' },
  { daysAgo: 16, of: 'Cemal Taş', overtimeHours: '4' },
  { daysAgo: 9, of: 'Recep Uslu', overtimeHours: '1.5' },
  { daysAgo: 3, of: 'Şükran Gündüz', status: 'SICK' },
];

export const attendanceHistory: HistoryEvent[] = entries.map(
  ({ daysAgo, of, status = 'WORKED', overtimeHours = '0' }) => ({
    daysAgo,
    // The weekday is known only once the event is applied. An absence or sick day on Saturday (6)
    // or Sunday (7) is skipped, whereas overtime is noted on any day.
    apply(records) {
      const date = turkishDay(now());
      // Nobody is missed on a weekend.
      if (isoWeekday(date) > 5 && status !== 'WORKED') return;
      setAttendance(records, { employeeId: employeeNamed(records, of).id, date, status, overtimeHours });
    },
  }),
);
