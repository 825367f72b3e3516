/*
 * Lets members take backups of a company, follow their progress, download them and set a schedule.
 * takeBackup stores the tables at once, and the status then follows from its error or its age
 * alone. The Excel file is written from the stored tables only when its size or its link is first
 * asked for.
 */
import type { z } from 'zod';
import { type DataBackupStatus, dataBackupScheduleRequestSchema, nextBackupRun } from '@/domain';
import { downloadUrl } from '../company/files';
import { conflict } from '../http';
import type { CompanyRecords } from '../records';
import { get, type MemberContext, post, put, requireMember } from '../route';
import type { Stored } from '../store';
import { excelFile } from '../workbook';
import { type CompanyTables, tablesOf, writeBackup } from './tables';

export type Backup = {
  trigger: 'MANUAL' | 'SCHEDULED';
  /** All records as they were when it was asked for. */
  tables: CompanyTables;
  /** Why there is no file. */
  errorMessage?: string;
};

export type BackupSchedule = z.output<typeof dataBackupScheduleRequestSchema>;

/** How long a backup waits for its turn, and when it is ready. */
const startsMs = 1000;
/**
 * Counted from the creation too, so PROCESSING lasts two seconds, from 1,000 to 3,000 ms.
 */
const readyMs = 3000;

function statusOf({ createdAt, errorMessage }: Stored<Backup>): DataBackupStatus {
  // The error is checked first, since a failed backup grows old as well and would otherwise become
  // COMPLETED.
  if (errorMessage) return 'FAILED';
  const age = Date.now() - Date.parse(createdAt);
  if (age < startsMs) return 'QUEUED';
  return age < readyMs ? 'PROCESSING' : 'COMPLETED';
}

function view(backup: Stored<Backup>, { service }: Pick<MemberContext, 'service'>) {
  const { id, createdAt, createdBy, trigger, tables, errorMessage = null } = backup;
  // Worked out once, so that the status and the size below agree even if the backup gets ready in
  // between.
  const status = statusOf(backup);
  return {
    id,
    createdAt,
    status,
    trigger,
    requestedByName: trigger === 'MANUAL' ? service.nameOf(createdBy) : null,
    sizeBytes: status === 'COMPLETED' ? writeBackup(tables).length : null,
    errorMessage,
  };
}

/**
 * Without options this is a manual backup that succeeds. An error message makes it a failed one,
 * though its tables are kept too.
 */
export const takeBackup = (
  records: CompanyRecords,
  { trigger = 'MANUAL', errorMessage }: Partial<Omit<Backup, 'tables'>> = {},
) => records.dataBackups.create({ trigger, tables: tablesOf(records), errorMessage });

function download(context: MemberContext) {
  const backup = context.records.dataBackups.get(context.param('id'));
  if (statusOf(backup) !== 'COMPLETED') throw conflict('Yedek henüz hazır değil.');
  const name = `yedek-${backup.createdAt.slice(0, 10)}.xlsx`;
  // The size in the view comes from writeBackup as well, which returns the same bytes for the same
  // tables.
  return { url: downloadUrl(context, excelFile(name, writeBackup(backup.tables))) };
}

const mayBackUp = requireMember('settings.update');

export const backupRoutes = [
  get('data-backups', mayBackUp, (context) =>
    context.records.dataBackups
      .all()
      .reverse()
      .map((backup) => view(backup, context)),
  ),
  post('data-backups', mayBackUp, (context) => view(takeBackup(context.records), context)),
  get('data-backups/:id/download-url', mayBackUp, download),
  get('data-backups/schedule', mayBackUp, ({ records: { backupSchedule } }) => ({
    schedule: backupSchedule && {
      ...backupSchedule,
      nextRunAt: nextBackupRun(backupSchedule.frequency, new Date()).toISOString(),
    },
  })),
  put('data-backups/schedule', mayBackUp, ({ records, body }) => {
    records.backupSchedule = body(dataBackupScheduleRequestSchema);
  }),
];
