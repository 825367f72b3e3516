/*
 * Turns the status of a loan and its instalments into the label and tone to show. The instalment's
 * own status picks the entry, except that a waived one takes the cancelled label when its loan was
 * cancelled.
 */
import { LOAN_STATUS_LABELS } from '@/domain';
import type { LoanDetail, LoanInstallment } from './assets-and-loans-api';

export const LOAN_STATUS_TONES = { ACTIVE: 'info', CLOSED: 'success' } as const;

type Shown = { label: string; tone?: 'success' | 'error' | 'muted' };

const instalmentStatuses: Record<LoanInstallment['status'], Shown> = {
  PAID: { label: 'Ödendi', tone: 'success' },
  OVERDUE: { label: 'Gecikti', tone: 'error' },
  DUE: { label: 'Bu ay' },
  UPCOMING: { label: 'Bekliyor' },
  WAIVED: { label: 'Erken kapandı', tone: 'muted' },
};

/** An early close waives what is left to pay, and so does the loan's cancellation. */
export const shownStatus = (loan: Pick<LoanDetail, 'status'>, { status }: LoanInstallment): Shown =>
  status === 'WAIVED' && loan.status === 'CANCELLED'
    ? { ...instalmentStatuses.WAIVED, label: LOAN_STATUS_LABELS.CANCELLED }
    : (instalmentStatuses[status] ?? { label: status });

/**
 * DUE, OVERDUE and UPCOMING count as open, and so does a status with no entry above.
 */
export const isOpen = ({ status }: LoanInstallment) => status !== 'PAID' && status !== 'WAIVED';
