import type { ProductionVoucher } from '@/data';
import { StatusBadge } from '@/ui';

export const VoucherBadge = ({ status }: Pick<ProductionVoucher, 'status'>) =>
  status === 'POSTED' ? (
    <StatusBadge label="Kesinleşti" tone="success" />
  ) : (
    <StatusBadge label="İptal" tone="error" />
  );
