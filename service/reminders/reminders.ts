/*
 * Answers the routes with which members list, create, finish and snooze reminders. Finishing a
 * repeating reminder does not close it: setDone asks nextTurn for the next moment and moves
 * remindAt there. The moment it was first due is kept in firstAt, which setDone and snooze both
 * write, so that turns are counted from there and not from a snoozed or shortened date. Whether
 * one is overdue is not stored but worked out from the clock on reading.
 */
import { z } from 'zod';
import { type ReminderRepeat, reminderListQuerySchema, upsertReminderRequestSchema } from '@/domain';
import { addDays, addMonths, daysBetween, turkishDay } from '@/lib';
import { get, type MemberContext, post, requireMember } from '../route';
import { notFound, now, type Stored } from '../store';

export type Reminder = z.output<typeof upsertReminderRequestSchema> & {
  userId: string;
  /** When a repeating one was first due, once it has been moved: its turns keep that day and time. */
  firstAt?: string;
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

const later = (...moments: (string | number | Date)[]) =>
  Math.max(...moments.map((moment) => new Date(moment).getTime()));

/** When a repeating reminder is due again: turns that have passed meanwhile are left out. */
export function nextTurn({
  remindAt,
  repeat,
  firstAt = remindAt,
}: Pick<Reminder, 'remindAt' | 'repeat' | 'firstAt'>): string | null {
  if (repeat === 'NONE') return null;
  const first = new Date(firstAt);
  const day = turkishDay(first);
  // Counts from the first day instead of adding to the last turn: from 31 January one month gives
  // 28 February, but two give 31 March. Adding month by month would stay on the 28th.
  for (let count = 1; ; count += 1) {
    const days = daysBetween(day, turns[repeat](day, count));
    // Whole days added to the first moment keep its time of day in UTC.
    const next = first.getTime() + days * 86_400_000;
    // Has to be later than the present due time as well as now, or finishing a moved reminder
    // early could give the same turn again.
    if (next > later(remindAt, now())) return new Date(next).toISOString();
  }
}

const isOverdue = ({ doneAt, remindAt }: Reminder) => !doneAt && Date.parse(remindAt) < now().getTime();

const statusOf = (reminder: Reminder) =>
  reminder.doneAt ? 'done' : isOverdue(reminder) ? 'overdue' : 'upcoming';

function list({ records, user, can, query }: MemberContext) {
  // The scope 'all' widens the list just for members with the right to see it; others silently get
  // their own.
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

/**
 * Someone else's reminder is answered as not found, even to a member who can see it in the list.
 */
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
  // False when the reminder is being reopened and null when it does not repeat; in both cases the
  // update touches doneAt and leaves remindAt alone.
  const remindAt = done && nextTurn(reminder);
  // Read before the update, because the first move overwrites the original moment.
  const { firstAt = reminder.remindAt } = reminder;
  return context.records.reminders.update(
    reminder.id,
    remindAt ? { remindAt, firstAt } : { doneAt: done ? now().toISOString() : undefined },
  );
}

const snoozeSchema = z.object({ minutes: z.number().int().min(1) });

function snooze(context: MemberContext) {
  const { minutes } = context.body(snoozeSchema);
  const { id, remindAt, firstAt = remindAt } = ownReminder(context);
  // An overdue reminder is put off from now, one still to come from its own time: due at 20:30
  // tomorrow, 60 minutes make it 21:30.
  const snoozed = new Date(later(remindAt, now()) + minutes * 60_000).toISOString();
  return context.records.reminders.update(id, { remindAt: snoozed, firstAt });
}

export const reminderRoutes = [
  get('reminders', requireMember(), list),
  post('reminders', requireMember(), create),
  post('reminders/:id/done', requireMember(), setDone),
  post('reminders/:id/snooze', requireMember(), snooze),
];
