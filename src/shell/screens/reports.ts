/*
 * Titles the report screens by route, without naming a permission.
 */
import type { Screens } from '@/ui';

export const reports: Screens = {
  '[report]': { title: 'Rapor' },
  saved: { title: 'Kayıtlı Raporlar' },
  'builder/index': { title: 'Rapor Oluşturucu' },
  'builder/[id]': { title: 'Rapor' },
};
