import { createLeaveRequestSchema, type LeaveType } from '@/domain';
import { addDays, isoWeekday, turkishDay } from '@/lib';
import { workingDays } from '../attendance/attendance';
import type { HistoryEvent } from '../history';
import { employeeNamed } from '../personnel/people';
import { now } from '../store';
import { decideLeave, requestLeave } from './leaves';

type Asked = {
  daysAgo: number;
  of: string;
  type?: LeaveType;
  /** Days from the request to the first Monday on which the leave can begin, and how long it lasts. */
  ahead: number;
  length: number;
  note?: string;
  /** What came of it. Only a request that nobody has decided on is without. */
  decided?: { isRejected?: boolean; note?: string };
};

const requests: Asked[] = [
  { daysAgo: 160, of: 'Murat Aydın', ahead: 10, length: 5, note: 'Köye gideceğim', decided: {} },
  { daysAgo: 150, of: 'Hüseyin Avni Karaosmanoğlu', ahead: 20, length: 12, decided: {} },
  { daysAgo: 120, of: 'Can Özdemir', ahead: 7, length: 5, decided: {} },
  {
    daysAgo: 88,
    of: 'Kemal Bozkurt',
    type: 'UNPAID',
    ahead: 4,
    length: 3,
    note: 'Ehliyet yenileme',
    decided: {},
  },
  { daysAgo: 61, of: 'Ayla Şahin', type: 'EXCUSE', ahead: 3, length: 1, note: 'Nikâh', decided: {} },
  {
    daysAgo: 44,
    of: 'Can Özdemir',
    ahead: 5,
    length: 5,
    note: 'Kardeşimin düğünü',
    decided: { isRejected: true, note: 'Fuar haftası; bir sonraki hafta uygun' },
  },
  { daysAgo: 31, of: 'İbrahim Sarı', type: 'SICK', ahead: 0, length: 2, note: 'Rapor ektedir', decided: {} },
  { daysAgo: 6, of: 'Murat Aydın', ahead: 14, length: 2, note: 'Taşınıyorum' },
  { daysAgo: 5, of: 'Melike Nur Yıldız Hacıömeroğlu', ahead: 30, length: 10, note: 'Yıllık iznimin tamamı' },
  { daysAgo: 2, of: 'Recep Uslu', type: 'EXCUSE', ahead: 3, length: 1 },
];

export const leaveHistory: HistoryEvent[] = requests.map(
  ({ daysAgo, of, type = 'ANNUAL', ahead, length, note, decided }) => ({
    daysAgo,
    apply(records) {
      let startDate = addDays(turkishDay(now()), ahead);
      // Nobody asks for leave in a week that has a public holiday, so the days are as many in any year.
      const week = Math.min(length, 5);
      const workdays = () => workingDays(startDate, addDays(startDate, week - 1)).length;
      while (isoWeekday(startDate) !== 1 || workdays() < week) startDate = addDays(startDate, 1);
      const employeeId = employeeNamed(records, of).id;
      const endDate = addDays(startDate, length - 1);
      const request = createLeaveRequestSchema.parse({ type, startDate, endDate, note });
      const leave = requestLeave(records, { ...request, employeeId });
      if (!decided) return;
      const decision = decided.isRejected ? 'REJECTED' : 'APPROVED';
      decideLeave(records, leave, { decision, note: decided.note ?? null });
    },
  }),
);
