import { Permission } from '@/data';
import type { TradeSide } from '@/domain';

/** Who may see the documents of a side, write them and post them. */
export const TRADE_PERMISSIONS: Record<TradeSide, { view: string; manage: string; post: string }> = {
  SALES: { view: Permission.SALES_VIEW, manage: Permission.SALES_MANAGE, post: Permission.SALES_POST },
  PURCHASE: {
    view: Permission.PURCHASE_VIEW,
    manage: Permission.PURCHASE_MANAGE,
    post: Permission.PURCHASE_POST,
  },
};
