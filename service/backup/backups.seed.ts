/*
 * Fills the history with backups: a failed and a successful one by hand, then two by the weekly
 * schedule on the last two Mondays. On a Sunday these lie 13 and 6 days back.
 */
import type { HistoryEvent } from '../history';
import { takeBackup } from './backups';

/** Those of the schedule are made on Mondays. */
const daysSinceMonday = () => (new Date().getUTCDay() + 6) % 7;

export const backupHistory: HistoryEvent[] = [
  {
    daysAgo: 120,
    apply(records) {
      takeBackup(records, { errorMessage: 'Dosya hazırlanırken bağlantı kesildi. Yeniden deneyin.' });
      takeBackup(records);
    },
  },
  {
    // A getter, so the Monday is worked out when it is read and not when the module loads.
    get daysAgo() {
      return daysSinceMonday() + 7;
    },
    apply(records) {
      records.backupSchedule = {
        frequency: 'WEEKLY',
        recipients: ['sahip@ornek.test', 'muhasebe@ornek.test'],
        isActive: true,
      };
      takeBackup(records, { trigger: 'SCHEDULED' });
    },
  },
  {
    get daysAgo() {
      return daysSinceMonday();
    },
    apply: (records) => takeBackup(records, { trigger: 'SCHEDULED' }),
  },
];
