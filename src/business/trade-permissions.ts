import { Permission } from '@/data';
import type { TradeSide } from '@/domain';

type TradePermissions = { view: string; manage: string; post: string };

/** For what the app doesn't know yet: it only shows that. */
export const noTradePermissions = (): TradePermissions => ({ view: 'none', manage: 'none', post: 'none' });

/** Who may see the documents of a side, write them and post them. */
export const TRADE_PERMISSIONS: Record<TradeSide, TradePermissions> = {
  SALES: { view: Permission.SALES_VIEW, manage: Permission.SALES_MANAGE, post: Permission.SALES_POST },
  PURCHASE: {
    view: Permission.PURCHASE_VIEW,
    manage: Permission.PURCHASE_MANAGE,
    post: Permission.PURCHASE_POST,
  },
};
