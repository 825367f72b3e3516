/*
 * Draws a lead's status as a badge, joining the shared label to a tone for each status.
 */
import { LEAD_STATUS_LABELS, type LeadStatus } from '@/domain';
import { EnumBadge } from '@/ui';

const TONES = {
  NEW: 'info',
  CONTACTED: 'info',
  QUALIFIED: 'info',
  WON: 'success',
  LOST: 'error',
  SPAM: 'error',
} as const;

export const LeadStatusBadge = ({ status }: { status: LeadStatus }) => (
  <EnumBadge value={status} labels={LEAD_STATUS_LABELS} tones={TONES} />
);
