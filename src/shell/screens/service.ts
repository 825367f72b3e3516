/*
 * Titles the service screens by route. `new` asks SERVICE_MANAGE; the others, the record's page
 * and the report among them, ask SERVICE_VIEW.
 */
import { Permission } from '@/data';
import type { Screens } from '@/ui';

export const service: Screens = {
  index: { title: 'Servis Kayıtları', permission: Permission.SERVICE_VIEW },
  new: { title: 'Yeni Servis Kaydı', permission: Permission.SERVICE_MANAGE },
  '[id]': { title: 'Servis Kaydı', permission: Permission.SERVICE_VIEW },
  devices: { title: 'Cihaz Geçmişi ve Garanti', permission: Permission.SERVICE_VIEW },
  'fault-types': { title: 'Arıza Sebepleri', permission: Permission.SERVICE_VIEW },
  report: { title: 'Servis Raporu', permission: Permission.SERVICE_VIEW },
};
