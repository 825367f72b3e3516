/*
 * Shows the status of a trade document as a badge: POSTED gets the success tone, CANCELLED the
 * error tone and the remaining six statuses the neutral info tone.
 */
import { TRADE_DOCUMENT_STATUS_LABELS, type TradeDocumentStatus } from '@/domain';
import { EnumBadge } from '@/ui';

const TONES = {
  DRAFT: 'info',
  SENT: 'info',
  ACCEPTED: 'info',
  REJECTED: 'info',
  CONFIRMED: 'info',
  CLOSED: 'info',
  POSTED: 'success',
  CANCELLED: 'error',
} as const;

export const DocumentStatusBadge = ({ status }: { status: TradeDocumentStatus }) => (
  <EnumBadge value={status} labels={TRADE_DOCUMENT_STATUS_LABELS} tones={TONES} />
);
