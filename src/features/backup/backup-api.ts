import { apiPath, createQueries, createWrites, partOf } from '@/data';
import type { DataBackupFrequency, DataBackupScheduleRequest, DataBackupStatus } from '@/domain';

/** All records of the company in one file. */
export type DataBackup = {
  id: string;
  createdAt: string;
  status: DataBackupStatus;
  /** "SCHEDULED" for one that the schedule made. */
  trigger: string;
  requestedByName?: string;
  sizeBytes?: number;
  errorMessage?: string;
};

export type BackupSchedule = {
  frequency: DataBackupFrequency;
  /** The addresses that get each backup by e-mail. */
  recipients: string[];
  /** False while it is paused. */
  isActive: boolean;
  nextRunAt: string;
};

/** Without a schedule until the company has one. */
export type StoredSchedule = { schedule?: BackupSchedule };

const { get } = createQueries('settings:data-backups:');
const { post, put } = createWrites('settings:data-backups:');

export const dataBackups = {
  list: () => get<DataBackup[]>('data-backups', { staleMs: 0 }),
  /** Each press means the records as they are by then, also after one whose answer was lost. */
  start: () => post<DataBackup>('data-backups', {}, { idempotent: true }),
  downloadUrl: (id: string) =>
    get<{ url: string }>(apiPath`data-backups/${id}/download-url`, { secret: true }),
  schedule: () =>
    partOf(
      get<StoredSchedule | null>('data-backups/schedule'),
      (stored): StoredSchedule => ({ schedule: stored?.schedule }),
    ),
  saveSchedule: (body: DataBackupScheduleRequest) => put('data-backups/schedule', body),
};
