/*
 * Works out which buttons an order offers, from its status, its invoice, the transitions the
 * server allows and the user's permissions. Transitions become actions through `moveTo`; the first
 * forward one is returned as `next`, and the others join the call and invoice buttons in
 * `actions`. Steps that run here share one `useAction`, while shipping, and taking back an
 * invoiced order, are handed to the caller's callbacks.
 */
import CircleCheck from 'lucide-react-native/icons/circle-check';
import FileText from 'lucide-react-native/icons/file-text';
import Package from 'lucide-react-native/icons/package';
import Phone from 'lucide-react-native/icons/phone';
import Truck from 'lucide-react-native/icons/truck';
import Undo from 'lucide-react-native/icons/undo-2';
import { callPhone } from '@/business/contact';
import { useShowNewInvoice } from '@/business/use-show-new-invoice';
import { Permission, type QueryResult, usePermissions } from '@/data';
import { ECOMMERCE_ORDER_STATUS_LABELS, type EcommerceOrderStatus, knownTo } from '@/domain';
import { useWayTo } from '@/shell/screens/can-open';
import { type Action, type Actions, useAction } from '@/ui';
import { type EcommerceOrder, ecommerceApi } from './ecommerce-api';

/** The buttons that move an order into a status. */
const STATUS_ACTIONS: Partial<Record<EcommerceOrderStatus, Pick<Action, 'label' | 'icon'>>> = {
  PREPARING: { label: 'Hazırlamaya al', icon: Package },
  SHIPPED: { label: 'Kargoya ver', icon: Truck },
  DELIVERED: { label: 'Teslim edildi', icon: CircleCheck },
  CANCELLED: { label: 'İptal et' },
  RETURNED: { label: 'İade alındı', icon: Undo },
};

export type WayBack = 'CANCELLED' | 'RETURNED';
const isWayBack = (status: EcommerceOrderStatus): status is WayBack =>
  status === 'CANCELLED' || status === 'RETURNED';

/** What can be done with an order: `next` is the step that it waits for. */
export function useOrderActions(
  { id, status, customerPhone, tradeDocument, availableTransitions }: EcommerceOrder,
  { refresh }: QueryResult<EcommerceOrder>,
  openShipping: () => void,
  /** Asks before a step that takes more back than the order. */
  askToTakeBack: (to: WayBack) => void,
) {
  const wayTo = useWayTo();
  const showNewInvoice = useShowNewInvoice();
  const mayManage = usePermissions().can(Permission.ECOMMERCE_MANAGE);
  const { busy, run } = useAction();

  const changeStatus = async (to: EcommerceOrderStatus) => {
    await ecommerceApi.changeStatus(id, { status: to });
    // Until the order shows its new status, another press would send the same step again.
    await refresh();
  };
  // Opens the new invoice only if one was created; a run that yields nothing leaves the user on
  // the order.
  const invoice = async () => {
    const created = await run('invoice', () => ecommerceApi.invoice(id));
    if (created) showNewInvoice(created.tradeDocumentId);
  };

  // The spread comes after the domain label, so a status listed in `STATUS_ACTIONS` reads as a
  // command, and one that isn't keeps its plain label. The target status is also the key of the
  // run, so only the pressed button shows as busy.
  const moveTo = (to: EcommerceOrderStatus): Action => ({
    label: ECOMMERCE_ORDER_STATUS_LABELS[to],
    ...STATUS_ACTIONS[to],
    busy: busy === to,
    destructive: to === 'CANCELLED',
    // Shipping needs a carrier first, so it opens the sheet and sends nothing yet. Cancelling or
    // returning asks first only if there is an invoice; otherwise it is sent at once.
    onPress() {
      if (to === 'SHIPPED') openShipping();
      else if (isWayBack(to) && tradeDocument) askToTakeBack(to);
      else void run(to, () => changeStatus(to));
    },
  });
  const transitions = mayManage ? knownTo(ECOMMERCE_ORDER_STATUS_LABELS, availableTransitions) : [];
  // With SHIPPED and CANCELLED allowed and no invoice yet, `next` is shipping, invoicing goes to
  // `otherSteps`, and cancelling is added at the end of `actions`, so it is never `next`. With no
  // forward step left, invoicing itself moves up to `next`, and if that is done too, `next` is
  // undefined.
  const [next, ...otherSteps] = [
    ...transitions.filter((to) => !isWayBack(to)).map(moveTo),
    ...(mayManage && !tradeDocument && status !== 'CANCELLED'
      ? [{ label: 'Faturaya dönüştür', icon: FileText, busy: busy === 'invoice', onPress: invoice }]
      : []),
  ];
  // Stays falsy without an invoice or without a way to its page, and then the invoice button is
  // left out.
  const openInvoice = tradeDocument && wayTo(`/finance/trade/${tradeDocument.id}`);
  const actions: Actions = [
    customerPhone
      ? { label: `Ara: ${customerPhone}`, icon: Phone, onPress: () => void callPhone(customerPhone) }
      : null,
    tradeDocument &&
      openInvoice && {
        label: `Fatura ${tradeDocument.documentNumber}`,
        icon: FileText,
        onPress: openInvoice,
      },
    ...otherSteps,
    ...transitions.filter(isWayBack).map(moveTo),
  ];
  return { next, actions };
}
