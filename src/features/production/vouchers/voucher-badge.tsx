/*
 * Labels a voucher as posted, and with any other status as cancelled.
 */
import { StatusBadge } from '@/ui';
import type { ProductionVoucher } from './vouchers-api';

export const VoucherBadge = ({ status }: Pick<ProductionVoucher, 'status'>) =>
  status === 'POSTED' ? (
    <StatusBadge label="Kesinleşti" tone="success" />
  ) : (
    <StatusBadge label="İptal" tone="error" />
  );
