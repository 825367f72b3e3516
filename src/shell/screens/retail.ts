/*
 * Titles the retail screens by route; `settings` asks RETAIL_MANAGE, while the other three ask
 * RETAIL_SELL.
 */
import { Permission } from '@/data';
import type { Screens } from '@/ui';

export const retail: Screens = {
  index: { title: 'Hızlı Satış', permission: Permission.RETAIL_SELL },
  daily: { title: 'Gün Sonu', permission: Permission.RETAIL_SELL },
  sales: { title: 'Perakende Satışlar', permission: Permission.RETAIL_SELL },
  settings: { title: 'Perakende Ayarları', permission: Permission.RETAIL_MANAGE },
};
