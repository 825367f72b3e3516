import { useWayTo } from '@/shell/screens/can-open';
import { showSuccess } from '@/ui';

/** Leads to an invoice that has just been made, or only says so where the user may not see invoices. */
export function useShowNewInvoice(): (documentId: string) => void {
  const wayTo = useWayTo();
  return (documentId) => {
    const open = wayTo(`/finance/trade/${documentId}`);
    if (open) open();
    else showSuccess('Fatura kesildi.');
  };
}
