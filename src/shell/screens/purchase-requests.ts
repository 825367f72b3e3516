/*
 * Titles the purchase request screens by route, without naming a permission.
 */
import type { Screens } from '@/ui';

export const purchaseRequests: Screens = {
  index: { title: 'Satın Alma Talepleri' },
  new: { title: 'Yeni Talep' },
  '[id]': { title: 'Talep' },
};
