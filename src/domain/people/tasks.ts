/*
 * Defines the states and priorities of a task and the requests that list, create, update, move and
 * comment on tasks. Each set of names is one constant list from which the type, the schema and the
 * labels follow. The update request is built from the fields of the create request, so a field
 * added there is accepted in both.
 */
import { isoDateSchema, paginationQuerySchema } from '../core/common';
import { labelled } from '../core/common/open-table';
import { id, schema, wholeNumber } from '../core/common/schema';
import { nullableText, optionalText } from '../core/common/texts';
import { z } from '../core/common/zod';

/** In the order of the board's columns. A task may move from any status to any other. */
export const TASK_STATUSES = ['TODO', 'IN_PROGRESS', 'DONE', 'CANCELLED'] as const;
export type TaskStatus = (typeof TASK_STATUSES)[number];
export const taskStatusSchema = schema(() => z.enum(TASK_STATUSES));

export const TASK_STATUS_LABELS = labelled<TaskStatus>({
  TODO: 'Yapılacak',
  IN_PROGRESS: 'Devam ediyor',
  DONE: 'Tamamlandı',
  CANCELLED: 'İptal',
});

export const TASK_PRIORITIES = ['LOW', 'NORMAL', 'HIGH', 'URGENT'] as const;
export type TaskPriority = (typeof TASK_PRIORITIES)[number];
export const taskPrioritySchema = schema(() => z.enum(TASK_PRIORITIES));

export const TASK_PRIORITY_LABELS = labelled<TaskPriority>({
  LOW: 'Düşük',
  NORMAL: 'Normal',
  HIGH: 'Yüksek',
  URGENT: 'Acil',
});

/** The tasks assigned to the user, those that the user opened, or everybody's. */
export const taskScopeSchema = schema(() => z.enum(['mine', 'created', 'all']));
export type TaskScope = z.infer<typeof taskScopeSchema>;

/**
 * OPEN is a filter only: it is not among TASK_STATUSES, so no task can be saved with it. Without a
 * `status` the field stays undefined, whereas a missing `scope` becomes 'mine'.
 */
export const taskListQuerySchema = schema(() =>
  z.object({
    ...paginationQuerySchema.shape,
    scope: taskScopeSchema.default('mine'),
    status: z.enum([...TASK_STATUSES, 'OPEN']).optional(),
    assigneeId: id().optional(),
    currentAccountId: id().optional(),
    due: z.enum(['overdue', 'today', 'week']).optional(),
    dueFrom: isoDateSchema.optional(),
    dueTo: isoDateSchema.optional(),
    search: optionalText(100),
  }),
);
export type TaskListQuery = z.input<typeof taskListQuerySchema>;

/**
 * Trimming comes before the length check, so 'a ' counts as one character and is refused.
 */
export const createTaskRequestSchema = schema(() =>
  z.object({
    title: z.string().trim().min(2, 'Başlık en az 2 karakter olmalıdır.').max(200),
    description: nullableText(4000),
    priority: taskPrioritySchema.default('NORMAL'),
    assigneeId: id().nullish(),
    dueDate: isoDateSchema.nullish(),
    currentAccountId: id().nullish(),
  }),
);
export type CreateTaskRequest = z.input<typeof createTaskRequestSchema>;

/** An update carries the whole task. */
export const updateTaskRequestSchema = schema(() =>
  z.object({ ...createTaskRequestSchema.shape, status: taskStatusSchema }),
);
export type UpdateTaskRequest = z.input<typeof updateTaskRequestSchema>;

/**
 * Places start at 0, and both limits are allowed. Without `position` only the status is told.
 */
export const moveTaskRequestSchema = schema(() =>
  z.object({
    status: taskStatusSchema,
    /** The place in the column. */
    position: wholeNumber().min(0).max(100_000).optional(),
  }),
);
export type MoveTaskRequest = z.input<typeof moveTaskRequestSchema>;

/**
 * Spaces alone do not make a comment: they are trimmed away and the rest is too short.
 */
export const createTaskCommentRequestSchema = schema(() =>
  z.object({ body: z.string().trim().min(1, 'Yorum boş olamaz.').max(2000) }),
);
export type CreateTaskCommentRequest = z.input<typeof createTaskCommentRequestSchema>;
