/*
 * Holds the rules for tasks: who may see or edit one, when it is open or due, and how a list is
 * searched, filtered and sorted. `taskRow` adds to a stored task what depends on today and on the
 * user who asks. The filters read these added members, so they work on rows, not on stored tasks.
 */
import type { z } from 'zod';
import { type createTaskRequestSchema, type TaskStatus, taskListQuerySchema } from '@/domain';
import { addDays, daysBetween, isoWeekday, turkishDay } from '@/lib';
import type { CompanyRecords } from '../records';
import type { MemberContext } from '../route';
import { now, type Stored } from '../store';

type TaskRequest = z.output<typeof createTaskRequestSchema>;

export type Task = TaskRequest & { status: TaskStatus };

export type TaskComment = { taskId: string; body: string };

/**
 * `get` is called for its error alone: an unknown account stops the task before it is stored.
 */
export function newTask({ currentAccounts }: CompanyRecords, request: TaskRequest): Task {
  if (request.currentAccountId) currentAccounts.get(request.currentAccountId);
  return { ...request, status: 'TODO' };
}

/** Other people's tasks are for those who may see all. */
export const maySee = ({ assigneeId, createdBy }: Stored<Task>, { user, can }: MemberContext) =>
  assigneeId === user.id || createdBy === user.id || can('task.viewAll');

/**
 * Being the assignee is not enough to edit, nor is the right to see all tasks.
 */
export const mayEdit = ({ createdBy }: Stored<Task>, { user, can }: MemberContext) =>
  createdBy === user.id || can('task.manage');

export const isOpen = ({ status }: Pick<Task, 'status'>) => status === 'TODO' || status === 'IN_PROGRESS';

export function taskRow(task: Stored<Task>, { records, service, user }: MemberContext) {
  const { id, assigneeId, dueDate, createdBy } = task;
  return {
    ...task,
    daysToDue: dueDate ? daysBetween(turkishDay(now()), dueDate) : null,
    assignee: assigneeId ? { id: assigneeId, name: service.nameOf(assigneeId) } : null,
    commentCount: records.taskComments.with('taskId', id).length,
    isMine: assigneeId === user.id,
    isOwn: createdBy === user.id,
  };
}

type TaskRow = ReturnType<typeof taskRow>;

const dueFilters = {
  overdue: ({ daysToDue }: TaskRow) => daysToDue !== null && daysToDue < 0,
  today: ({ daysToDue }: TaskRow) => daysToDue === 0,
  /** From Monday to Sunday. */
  week({ dueDate }: TaskRow) {
    const today = turkishDay(now());
    // On a Wednesday, weekday 3, this goes 1 - 3 = -2 days, back to Monday. On a Sunday, weekday
    // 7, it goes back 6 days, so Sunday still belongs to the week that began before it.
    const monday = addDays(today, 1 - isoWeekday(today));
    return Boolean(dueDate) && monday <= `${dueDate}` && `${dueDate}` <= addDays(monday, 6);
  },
};

/**
 * A task that is done or cancelled is never due, however old its date.
 */
export const isDue = (task: TaskRow, due: keyof typeof dueFilters) => isOpen(task) && dueFilters[due](task);

/**
 * The filters cover what a plain comparison can't: a row has no `scope` or `dueFrom`, and no task
 * is stored as `OPEN`. Tasks without a due date sort as `9999`, after the dated ones.
 */
export const taskListing = {
  query: taskListQuerySchema,
  search: ({ title, description }: TaskRow) => [title, description],
  filters: {
    scope: ({ isMine, isOwn }: TaskRow, scope: 'mine' | 'created' | 'all') =>
      scope === 'all' || (scope === 'mine' ? isMine : isOwn),
    status: (task: TaskRow, status: TaskStatus | 'OPEN') =>
      status === 'OPEN' ? isOpen(task) : task.status === status,
    due: isDue,
    // Dates are compared as texts. Without the check for a date, null would become the text
    // `null`, which sorts after digits and would pass.
    dueFrom: ({ dueDate }: TaskRow, from: string) => Boolean(dueDate) && `${dueDate}` >= from,
    dueTo: ({ dueDate }: TaskRow, to: string) => Boolean(dueDate) && `${dueDate}` <= to,
  },
  /** The most pressing first. */
  sortBy: ({ dueDate }: TaskRow) => dueDate ?? '9999',
};
