/*
 * Titles the e-document list and its settings, which ask for different permissions.
 */
import { Permission } from '@/data';
import type { Screens } from '@/ui';

export const eDocuments: Screens = {
  index: { title: 'e-Belgeler', permission: Permission.SALES_VIEW },
  settings: { title: 'e-Belge Ayarları', permission: Permission.SETTINGS_UPDATE },
};
