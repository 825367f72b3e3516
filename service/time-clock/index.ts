/*
 * Serves the employees' time clock: the state of today's punches, a new punch, and the code for
 * the door screen. Both employee routes find the caller's personnel card first, read the punches
 * of the current Turkish day and hand them to the functions in punches.
 */
import { DEFAULT_TIME_CLOCK_SETTINGS, type TimeClockSettings, timeClockPunchSchema } from '@/domain';
import { turkishDay } from '@/lib';
import type { Area } from '../area';
import { conflict } from '../http';
import { cardOf, fullName } from '../personnel/people';
import type { CompanyRecords } from '../records';
import { allowAnyone, get, post, requireMember } from '../route';
import { Collection, now, type Stored } from '../store';
import { doorCode, nextType, type Punch, punch, punchesOn, workedMinutes } from './punches';
import { punchHistory } from './punches.seed';

class TimeClockRecords {
  readonly punches = new Collection<Punch>();
  /**
   * Replace this object instead of changing it in place: each new instance starts from the same
   * default constant.
   */
  timeClock: TimeClockSettings = DEFAULT_TIME_CLOCK_SETTINGS;
}

const today = (records: CompanyRecords, employeeId: string) =>
  punchesOn(records, employeeId, turkishDay(now()));

/**
 * Drops the employee and the day; whatever else a stored punch holds goes out to the client.
 */
const punchRow = ({ createdAt, employeeId: _, day: __, ...row }: Stored<Punch>) => ({
  ...row,
  at: createdAt,
});

/** When the employees come and go. */
export const timeClock: Area<TimeClockRecords> = {
  module: 'hr',
  records: TimeClockRecords,
  routes: [
    get('time-clock/me', requireMember(), (context) => {
      // A member without a card gets no error here, just an empty day whose next punch is IN.
      const { records } = context;
      const { enabled, locations } = records.timeClock;
      const card = cardOf(context);
      const punches = card ? today(records, card.id) : [];
      return {
        enabled,
        employeeName: card ? fullName(card) : null,
        nextType: nextType(punches),
        workedMinutesToday: workedMinutes(punches, now()),
        locations,
        today: punches.map(punchRow),
      };
    }),
    post('time-clock/punch', requireMember(), (context) => {
      const { records, body } = context;
      const card = cardOf(context);
      if (!card) throw conflict('Kullanıcınız bir personel kartına bağlı değil.');
      punch(records, card.id, body(timeClockPunchSchema));
      // Read again after the punch, so that the answer includes it.
      return { today: today(records, card.id).map(punchRow) };
    }),
  ],
  history: { furniture: punchHistory },
};

/** In place of the screen at the door, which whoever tries the app here doesn't have. */
export const doorScreen: Area = {
  routes: [get('time-clock/code', allowAnyone, () => ({ code: doorCode() }))],
};
