/*
 * Shows an order's status as a labelled badge: informational until delivery, then success, and an
 * error tone for cancelled or returned orders.
 */
import { ECOMMERCE_ORDER_STATUS_LABELS } from '@/domain';
import { EnumBadge } from '@/ui';
import type { EcommerceOrder } from './ecommerce-api';

const TONES = {
  NEW: 'info',
  PREPARING: 'info',
  SHIPPED: 'info',
  DELIVERED: 'success',
  CANCELLED: 'error',
  RETURNED: 'error',
} as const;

export const OrderBadge = ({ status }: Pick<EcommerceOrder, 'status'>) => (
  <EnumBadge value={status} labels={ECOMMERCE_ORDER_STATUS_LABELS} tones={TONES} />
);
