/*
 * Serves the tasks of a company and the comments on them. List, card and creation go through
 * `resource`, which gets its filters from `taskListing` and its answers from `taskRow` and
 * `taskCard`; summary, moves and comments have routes of their own. The right `task.view` only
 * opens the door: `maySee` then decides for each task whether it shows, and `mayEdit` whether
 * somebody other than its assignee may move it.
 */
import { createTaskCommentRequestSchema, createTaskRequestSchema, moveTaskRequestSchema } from '@/domain';
import type { Area } from '../area';
import { forbidden } from '../http';
import { resource } from '../resource';
import { get, type MemberContext, patch, post, requireMember } from '../route';
import { Collection, notFound, type Stored } from '../store';
import { membersOf } from '../users/tenants';
import {
  isDue,
  isOpen,
  mayEdit,
  maySee,
  newTask,
  type Task,
  type TaskComment,
  taskListing,
  taskRow,
} from './tasks';
import { taskHistory } from './tasks.seed';

class TaskRecords {
  readonly tasks = new Collection<Task>();
  readonly taskComments = new Collection<TaskComment>();
}

/** The task that the path names, for whoever may see it. */
function taskFor(context: MemberContext): Stored<Task> {
  // A task that the user may not see ends in the same `notFound` as an unknown id, so the answer
  // doesn't tell that it exists.
  const task = context.records.tasks.get(context.param('id'));
  if (!maySee(task, context)) throw notFound();
  return task;
}

/**
 * `createdBy` has to follow the spread of the row, because it replaces the user's id by a name.
 * Comments lose theirs in the same way and carry an `author` instead.
 */
function taskCard(task: Stored<Task>, context: MemberContext) {
  const { records, service } = context;
  const account = records.currentAccounts.find(task.currentAccountId ?? '');
  return {
    ...taskRow(task, context),
    createdBy: { name: service.nameOf(task.createdBy) },
    currentAccount: account ? { name: account.name } : null,
    canEdit: mayEdit(task, context),
    comments: records.taskComments.with('taskId', task.id).map(({ createdBy, ...comment }) => ({
      ...comment,
      author: { name: service.nameOf(createdBy) },
    })),
  };
}

/** What the company's people are to do. */
export const tasks: Area<TaskRecords> = {
  records: TaskRecords,
  routes: [
    ...resource('tasks', {
      ...taskListing,
      collection: ({ tasks }) => tasks,
      view: taskRow,
      card: taskCard,
      where: maySee,
      can: { read: 'task.view', write: 'task.view' },
      create({ records, body, user, can }) {
        const request = body(createTaskRequestSchema);
        // Leaving a task unassigned or taking it oneself needs no further right; giving it to
        // somebody else needs `task.manage`.
        if (request.assigneeId && request.assigneeId !== user.id && !can('task.manage')) throw forbidden();
        return newTask(records, request);
      },
    }),
    get('tasks/summary', requireMember('task.view'), (context) => {
      // Starts from the tasks assigned to the user, not those the user made for others. Three open
      // ones, due two days ago, today and without a date, give `open` 3, `overdue` 1 and
      // `dueToday` 1.
      const own = context.records.tasks
        .with('assigneeId', context.user.id)
        .map((task) => taskRow(task, context));
      return {
        open: own.filter(isOpen).length,
        overdue: own.filter((task) => isDue(task, 'overdue')).length,
        dueToday: own.filter((task) => isDue(task, 'today')).length,
      };
    }),
    get('tasks/assignees', requireMember('task.view'), membersOf),
    patch('tasks/:id/move', requireMember('task.view'), (context) => {
      const task = taskFor(context);
      // The assignee may move a task without being allowed to edit it.
      if (task.assigneeId !== context.user.id && !mayEdit(task, context)) throw forbidden();
      const { status } = context.body(moveTaskRequestSchema);
      return taskRow(context.records.tasks.update(task.id, { status }), context);
    }),
    post('tasks/:id/comments', requireMember('task.view'), (context) => {
      const { id } = taskFor(context);
      const { body } = context.body(createTaskCommentRequestSchema);
      context.records.taskComments.create({ taskId: id, body });
    }),
  ],
  history: { furniture: taskHistory },
};
