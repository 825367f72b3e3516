/*
 * Titles the task screens by route and asks TASK_VIEW for all of them, `new` included.
 */
import { Permission } from '@/data';
import type { Screens } from '@/ui';

export const tasks: Screens = {
  index: { title: 'Görevlerim', permission: Permission.TASK_VIEW },
  new: { title: 'Yeni Görev', permission: Permission.TASK_VIEW },
  '[id]': { title: 'Görev', permission: Permission.TASK_VIEW },
  board: { title: 'Ekip Panosu', permission: Permission.TASK_VIEW },
  calendar: { title: 'Takvim', permission: Permission.TASK_VIEW },
};
