/*
 * Describes what may be sent to save a reminder and to list reminders, with the Turkish names of
 * the repeat intervals. One list of intervals feeds the type, the labels and the check of a
 * request, so a new one is added there first and then needs a label.
 */
import { labelled } from '../core/common/open-table';
import { id, schema } from '../core/common/schema';
import { textOrNull } from '../core/common/texts';
import { z } from '../core/common/zod';

export const REMINDER_REPEATS = ['NONE', 'DAILY', 'WEEKLY', 'MONTHLY', 'YEARLY'] as const;
export type ReminderRepeat = (typeof REMINDER_REPEATS)[number];

export const REMINDER_REPEAT_LABELS = labelled<ReminderRepeat>({
  NONE: 'Bir kez',
  DAILY: 'Her gün',
  WEEKLY: 'Her hafta',
  MONTHLY: 'Her ay',
  YEARLY: 'Her yıl',
});

/**
 * The title is trimmed before it is measured, so one of mere spaces fails as empty. `remindAt`
 * must name its offset: 2026-03-01T09:00:00+03:00 passes, the same without +03:00 does not.
 */
export const upsertReminderRequestSchema = schema(() =>
  z.object({
    title: z.string().trim().min(1, 'Başlık zorunludur.').max(200),
    note: textOrNull(2000),
    remindAt: z.string().datetime({ offset: true, error: 'Geçerli bir tarih ve saat girin.' }),
    repeat: z.enum(REMINDER_REPEATS).default('NONE'),
    userId: id().nullish(),
    currentAccountId: id().nullish(),
    opportunityId: id().nullish(),
    contractId: id().nullish(),
  }),
);
export type UpsertReminderRequest = z.input<typeof upsertReminderRequestSchema>;

export const reminderListQuerySchema = schema(() =>
  z.object({
    status: z.enum(['upcoming', 'overdue', 'done', 'all']).default('upcoming'),
    scope: z.enum(['mine', 'all']).default('mine'),
  }),
);
export type ReminderListQuery = z.input<typeof reminderListQuerySchema>;
