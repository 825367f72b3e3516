/*
 * Shows the status of a stock count as a badge, with one label and tone per status.
 */
import type { StockCount } from '@/data';
import { EnumBadge } from '@/ui';

const LABELS = { DRAFT: 'Taslak', COMPLETED: 'Tamamlandı' } as const;
const TONES = { DRAFT: 'warning', COMPLETED: 'success' } as const;

export const CountStatusBadge = ({ status }: Pick<StockCount, 'status'>) => (
  <EnumBadge value={status} labels={LABELS} tones={TONES} />
);
