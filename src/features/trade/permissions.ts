import { Permission } from '@/data';
import type { TradeSide } from '@/domain';

/** Who may write documents of a side, and who may post them. */
export const TRADE_PERMISSIONS: Record<TradeSide, { manage: string; post: string }> = {
  SALES: { manage: Permission.SALES_MANAGE, post: Permission.SALES_POST },
  PURCHASE: { manage: Permission.PURCHASE_MANAGE, post: Permission.PURCHASE_POST },
};
