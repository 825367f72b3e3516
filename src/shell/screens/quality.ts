/*
 * Titles the quality screens by route, without naming a permission.
 */
import type { Screens } from '@/ui';

export const quality: Screens = {
  index: { title: 'Kalite Kontrol' },
  '[id]': { title: 'Muayene' },
  plans: { title: 'Kontrol Planları' },
};
