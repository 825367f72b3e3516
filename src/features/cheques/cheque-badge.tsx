import { availableChequeNoteActions, CHEQUE_NOTE_STATUS_LABELS } from '@/domain';
import { StatusBadge } from '@/ui';
import type { ChequeNote } from './cheques-api';

/** Stands out as long as something is to be done with the cheque or note. */
export function ChequeBadge({ direction, kind, status }: Pick<ChequeNote, 'direction' | 'kind' | 'status'>) {
  const isOpen = availableChequeNoteActions(direction, status, kind).length > 0;
  return (
    <StatusBadge
      label={CHEQUE_NOTE_STATUS_LABELS[status]}
      tone={status === 'BOUNCED' ? 'error' : isOpen ? 'info' : 'neutral'}
    />
  );
}
