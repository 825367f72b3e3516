import { createQueries, createWrites } from '@/data';
import type { TimeClockPunchRequest } from '@/domain';

export type TimeClockPunch = {
  id: string;
  at: string;
  type: 'IN' | 'OUT';
  method: 'QR' | 'GPS';
  /** The workplace that the position lies in. */
  locationName?: string;
  /** Whether the service couldn't verify it. */
  flagged: boolean;
};

export type TimeClockStatus = {
  /** Whether the company uses the clock. */
  enabled: boolean;
  /** Missing for a user without an employee's card. */
  employeeName?: string;
  nextType: TimeClockPunch['type'];
  workedMinutesToday: number;
  locations: { name: string }[];
  today: TimeClockPunch[];
};

const { get } = createQueries('time-clock:');
const { post } = createWrites('time-clock:', 'hr:attendance:');

export const timeClock = {
  status: () => get<TimeClockStatus>('time-clock/me', { staleMs: 0 }),
  /**
   * Enters or leaves. Whoever tries again after a lost answer has another code and position by then, so a
   * punch is known by the one before it: otherwise the second attempt would take back the first.
   */
  punch: (body: TimeClockPunchRequest, last: TimeClockPunch | undefined) =>
    post<{ today: TimeClockPunch[] }>('time-clock/punch', body, { identity: last?.id ?? null }),
};
