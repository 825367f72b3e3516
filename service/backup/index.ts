import type { Area } from '../area';
import { Collection } from '../store';
import { type Backup, type BackupSchedule, backupRoutes } from './backups';
import { backupHistory } from './backups.seed';

class BackupRecords {
  readonly dataBackups = new Collection<Backup>();
  backupSchedule: BackupSchedule | null = null;
}

/** Copies of all that a company keeps, to take home. */
export const backup: Area<BackupRecords> = {
  records: BackupRecords,
  routes: backupRoutes,
  history: { furniture: backupHistory },
};
