export type DueStatus = { label: string; tone: 'error' | 'warning' | 'neutral' };

/** How an invoice or cheque stands to its due date. */
export function dueStatus(daysOverdue: number): DueStatus {
  if (daysOverdue > 0) return { label: `${daysOverdue} gün gecikti`, tone: 'error' };
  if (daysOverdue === 0) return { label: 'Bugün vadeli', tone: 'warning' };
  return { label: `${-daysOverdue} gün kaldı`, tone: daysOverdue >= -7 ? 'warning' : 'neutral' };
}
