/*
 * Shows an employee's status as a labelled badge, with a success tone for ACTIVE.
 */
import { EMPLOYEE_STATUS_LABELS, type EmployeeStatus } from '@/domain';
import { EnumBadge } from '@/ui';

const TONES = { ACTIVE: 'success' } as const;

export const EmployeeStatusBadge = ({ status }: { status: EmployeeStatus }) => (
  <EnumBadge value={status} labels={EMPLOYEE_STATUS_LABELS} tones={TONES} />
);
