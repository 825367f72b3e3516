import { StatusBadge } from '@/ui';

/** Whatever isn't completed counts as cancelled. */
export const TransferBadge = ({ status }: { status: string }) =>
  status === 'COMPLETED' ? <StatusBadge label="Tamamlandı" tone="success" /> : <StatusBadge label="İptal" />;
