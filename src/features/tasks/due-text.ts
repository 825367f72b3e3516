import type { BadgeTone } from '@/design-system';
import type { TaskRow } from './tasks-api';

export type TaskDueBadge = { text: string; tone: BadgeTone };

/** How an open task stands to its due date. Finished and cancelled ones are due no more. */
export function dueText({ daysToDue, status }: Pick<TaskRow, 'daysToDue' | 'status'>): TaskDueBadge | null {
  if (daysToDue === undefined || (status !== 'TODO' && status !== 'IN_PROGRESS')) return null;
  if (daysToDue < 0) return { text: `${-daysToDue} gün gecikti`, tone: 'error' };
  if (daysToDue === 0) return { text: 'Bugün', tone: 'warning' };
  return { text: `${daysToDue} gün kaldı`, tone: daysToDue <= 2 ? 'warning' : 'neutral' };
}
