import { apiPath, createQueries, createWrites, type ListFilters, pageOf, type Query } from '@/data';
import type {
  CreateTaskCommentRequest,
  CreateTaskRequest,
  MoveTaskRequest,
  TaskListQuery,
  TaskPriority,
  TaskStatus,
} from '@/domain';

export type TaskRow = {
  id: string;
  title: string;
  status: TaskStatus;
  priority: TaskPriority;
  dueDate?: string;
  /** Counted from the service's today, below 0 once the date has passed; missing without a due date. */
  daysToDue?: number;
  assignee?: { id: string; name: string };
  commentCount: number;
};

export type TaskComment = { id: string; author: { name: string }; createdAt: string; body: string };

export type TaskRecord = TaskRow & {
  description?: string;
  createdBy: { name: string };
  currentAccount?: { name: string };
  /** Whether this user may move it even when it is somebody else's. */
  canEdit: boolean;
  comments: TaskComment[];
};

/** How many tasks of the user are open, and how many of these are pressing. */
export type TaskSummary = { open: number; overdue: number; dueToday: number };

type TaskFilters = Omit<ListFilters<TaskListQuery>, 'pageSize'>;

const { get, list } = createQueries('tasks:');
const { post, patch } = createWrites('tasks:', 'finance:accounts:timeline:');

/** What the board or a month shows of its tasks, and how many more there are. */
export type ShownTasks = { items: readonly TaskRow[]; leftOut: number };

/** As many tasks as one page takes. Where there are more, those that are still to be done come first. */
function shownTasks(query: TaskFilters): Query<ShownTasks> {
  const page = (filters: TaskFilters) =>
    pageOf(list<TaskRow>('tasks', { query: { ...filters, pageSize: 200 } }));
  const all = page(query);
  return {
    key: `${all.key}#shown`,
    async fetch(options) {
      const { items, meta } = await all.fetch(options);
      if (meta.total <= items.length) return { items, leftOut: 0 };
      const open = (await page({ ...query, status: 'OPEN' }).fetch(options)).items;
      const others = items.filter(({ id }) => !open.some((task) => task.id === id));
      return { items: [...open, ...others], leftOut: meta.total - open.length - others.length };
    },
  };
}

export const tasksApi = {
  list: (query: TaskFilters) => list<TaskRow>('tasks', { query: { ...query, pageSize: 30 } }),
  all: shownTasks,
  summary: () => get<TaskSummary>('tasks/summary'),
  /** Those to whom a task may be given. */
  assignees: () => get<{ id: string; name: string }[]>('tasks/assignees'),
  detail: (id: string) => get<TaskRecord>(apiPath`tasks/${id}`),
  create: (body: CreateTaskRequest) => post<{ id: string }>('tasks', body),
  move: (id: string, status: TaskStatus) => {
    const body: MoveTaskRequest = { status };
    return patch(apiPath`tasks/${id}/move`, body);
  },
  comment: (id: string, body: CreateTaskCommentRequest) =>
    post(apiPath`tasks/${id}/comments`, body, { about: null }),
};
