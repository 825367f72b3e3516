import type { LoanInstallment } from './assets-and-loans-api';

export const LOAN_STATUS_TONES = { ACTIVE: 'info', CLOSED: 'success' } as const;

export const INSTALMENT_STATUSES: Record<
  LoanInstallment['status'],
  { label: string; tone?: 'success' | 'error' | 'muted' }
> = {
  PAID: { label: 'Ödendi', tone: 'success' },
  OVERDUE: { label: 'Gecikti', tone: 'error' },
  DUE: { label: 'Bu ay' },
  UPCOMING: { label: 'Bekliyor' },
  WAIVED: { label: 'Erken kapandı', tone: 'muted' },
};

export const isOpen = ({ status }: LoanInstallment) => status !== 'PAID' && status !== 'WAIVED';
