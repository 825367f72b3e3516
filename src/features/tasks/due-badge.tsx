/*
 * Shows how a task stands to its due date, or nothing where dueText gives null.
 */
import { Badge } from '@/ui';
import { dueText } from './due-text';
import type { TaskRow } from './tasks-api';

export function DueBadge({ task }: { task: TaskRow }) {
  const due = dueText(task);
  return due && <Badge label={due.text} tone={due.tone} />;
}
