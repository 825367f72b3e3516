/*
 * Titles the consignment list and file, neither of which names a permission.
 */
import type { Screens } from '@/ui';

export const consignments: Screens = {
  index: { title: 'Konsinye' },
  '[id]': { title: 'Konsinye Dosyası' },
};
