/*
 * Holds the frequencies, labels and schedule request of data backups, and works out the day of the
 * next run. The frequency list feeds the type, the request's enum and, through the type, the
 * labels.
 */
import { labelled } from './common/open-table';
import { schema } from './common/schema';
import { z } from './common/zod';

export const DATA_BACKUP_FREQUENCIES = ['WEEKLY', 'MONTHLY'] as const;
export type DataBackupFrequency = (typeof DATA_BACKUP_FREQUENCIES)[number];

export const DATA_BACKUP_FREQUENCY_LABELS = labelled<DataBackupFrequency>({
  WEEKLY: 'Haftalık (pazartesi)',
  MONTHLY: 'Aylık (ayın 1’i)',
});

export const DATA_BACKUP_STATUS_LABELS = labelled({
  QUEUED: 'Sırada',
  PROCESSING: 'Hazırlanıyor',
  COMPLETED: 'Hazır',
  FAILED: 'Başarısız',
});

export type DataBackupStatus = keyof typeof DATA_BACKUP_STATUS_LABELS;

export const dataBackupScheduleRequestSchema = schema(() =>
  z.object({
    frequency: z.enum(DATA_BACKUP_FREQUENCIES),
    recipients: z
      .array(z.string().trim().email('Geçerli e-posta girin.'))
      .min(1, 'En az bir alıcı girin.')
      .max(5),
    isActive: z.boolean().default(true),
  }),
);
export type DataBackupScheduleRequest = z.input<typeof dataBackupScheduleRequestSchema>;

/** Midnight UTC of the next Monday, or of the first day of the next month; never today. */
export function nextBackupRun(frequency: string, now: Date): Date {
  const [year, month] = [now.getUTCFullYear(), now.getUTCMonth()];
  // Whatever isn't "WEEKLY" counts as monthly. In December the month index becomes 12, which
  // `Date.UTC` carries into January of the next year.
  if (frequency !== 'WEEKLY') return new Date(Date.UTC(year, month + 1, 1));
  // Sunday is 0 and gives 8 % 7 = 1 day; Monday gives 0, which `|| 7` turns into a full week.
  const daysToMonday = (8 - now.getUTCDay()) % 7 || 7;
  return new Date(Date.UTC(year, month, now.getUTCDate() + daysToMonday));
}
