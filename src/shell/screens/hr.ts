/*
 * Titles the HR screens; the time clock names no permission, while payroll asks for the right to
 * see salaries.
 */
import { Permission } from '@/data';
import type { Screens } from '@/ui';

export const hr: Screens = {
  leaves: { title: 'İzinler', permission: Permission.HR_LEAVE_REQUEST },
  attendance: { title: 'Puantaj', permission: Permission.HR_ATTENDANCE },
  'time-clock': { title: 'Mesai Giriş / Çıkış' },
  payroll: { title: 'Bordro', permission: Permission.PERSONNEL_VIEW_SALARY },
};
