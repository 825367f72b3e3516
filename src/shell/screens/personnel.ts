/*
 * Titles the personnel screens by route and asks PERSONNEL_VIEW for all of them, the record's own
 * page included.
 */
import { Permission } from '@/data';
import type { Screens } from '@/ui';

export const personnel: Screens = {
  index: { title: 'Personel Listesi', permission: Permission.PERSONNEL_VIEW },
  '[id]': { title: 'Çalışan', permission: Permission.PERSONNEL_VIEW },
  transactions: { title: 'Avans ve Prim', permission: Permission.PERSONNEL_VIEW },
  assets: { title: 'Zimmetler', permission: Permission.PERSONNEL_VIEW },
};
