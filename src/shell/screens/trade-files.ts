/*
 * Titles the trade file screens by route, without naming a permission.
 */
import type { Screens } from '@/ui';

export const tradeFiles: Screens = {
  index: { title: 'İthalat / İhracat' },
  '[id]': { title: 'Dosya' },
};
