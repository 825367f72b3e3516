import { z } from 'zod';
import { type ReminderRepeat, reminderListQuerySchema, upsertReminderRequestSchema } from '@/domain';
import { addDays, addMonths } from '@/lib';
import { get, type MemberContext, post, requireMember } from '../route';
import { notFound, now, type Stored } from '../store';

export type Reminder = z.output<typeof upsertReminderRequestSchema> & {
  userId: string;
  /** Absent while it is open. */
  doneAt?: string;
};

/** The day of a reminder after so many of its turns. */
const turns: Record<Exclude<ReminderRepeat, 'NONE'>, (day: string, count: number) => string> = {
  DAILY: addDays,
  WEEKLY: (day, count) => addDays(day, 7 * count),
  MONTHLY: addMonths,
  YEARLY: (day, count) => addMonths(day, 12 * count),
};

/** When a repeating reminder is due again: turns that have passed meanwhile are left out. */
export function nextTurn({ remindAt, repeat }: Pick<Reminder, 'remindAt' | 'repeat'>): string | null {
  if (repeat === 'NONE') return null;
  const [day = '', time = ''] = new Date(remindAt).toISOString().split('T');
  for (let count = 1; ; count += 1) {
    const next = `${turns[repeat](day, count)}T${time}`;
    if (Date.parse(next) > now().getTime()) return next;
  }
}

const isOverdue = ({ doneAt, remindAt }: Reminder) => !doneAt && Date.parse(remindAt) < now().getTime();

const statusOf = (reminder: Reminder) =>
  reminder.doneAt ? 'done' : isOverdue(reminder) ? 'overdue' : 'upcoming';

function list({ records, user, can, query }: MemberContext) {
  const { status, scope } = query(reminderListQuerySchema);
  const { reminders, currentAccounts } = records;
  return reminders
    .all()
    .filter(({ userId }) => userId === user.id || (scope === 'all' && can('crm.viewAll')))
    .filter((reminder) => status === 'all' || statusOf(reminder) === status)
    .sort((a, b) => Date.parse(a.remindAt) - Date.parse(b.remindAt))
    .map((reminder) => ({
      ...reminder,
      overdue: isOverdue(reminder),
      currentAccount: currentAccounts.find(reminder.currentAccountId ?? '') ?? null,
    }));
}

function ownReminder({ records, user, param }: MemberContext): Stored<Reminder> {
  const reminder = records.reminders.get(param('id'));
  if (reminder.userId !== user.id) throw notFound();
  return reminder;
}

function create({ records, user, body }: MemberContext) {
  const request = body(upsertReminderRequestSchema);
  return records.reminders.create({ ...request, userId: request.userId ?? user.id });
}

const doneSchema = z.object({ done: z.boolean() });

function setDone(context: MemberContext) {
  const { done } = context.body(doneSchema);
  const reminder = ownReminder(context);
  const remindAt = done && nextTurn(reminder);
  return context.records.reminders.update(
    reminder.id,
    remindAt ? { remindAt } : { doneAt: done ? now().toISOString() : undefined },
  );
}

const snoozeSchema = z.object({ minutes: z.number().int().min(1) });

function snooze(context: MemberContext) {
  const { minutes } = context.body(snoozeSchema);
  const remindAt = new Date(now().getTime() + minutes * 60_000).toISOString();
  return context.records.reminders.update(ownReminder(context).id, { remindAt });
}

export const reminderRoutes = [
  get('reminders', requireMember(), list),
  post('reminders', requireMember(), create),
  post('reminders/:id/done', requireMember(), setDone),
  post('reminders/:id/snooze', requireMember(), snooze),
];
