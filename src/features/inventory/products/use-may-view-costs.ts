import { Permission, usePermissions } from '@/data';

/** Whether the user sees what products are bought for. */
export const useMayViewCosts = () =>
  usePermissions().canAny([Permission.PRODUCT_VIEW_COST, Permission.STOCK_VIEW_COST]);
