/*
 * Titles the CRM screens and splits them between viewing and managing permissions, with two
 * exceptions: contracts follow the right to view current accounts, and reminders ask for none.
 */
import { Permission } from '@/data';
import type { Screens } from '@/ui';

/**
 * A one-part address such as /crm/new also fits '[id]'. Because a fixed name goes first, it is
 * held to CRM_MANAGE, whereas /crm/17 falls to '[id]' and needs CRM_VIEW.
 */
export const crm: Screens = {
  index: { title: 'Fırsatlar', permission: Permission.CRM_VIEW },
  new: { title: 'Yeni Fırsat', permission: Permission.CRM_MANAGE },
  '[id]': { title: 'Fırsat', permission: Permission.CRM_VIEW },
  reminders: { title: 'Hatırlatıcılar' },
  visits: { title: 'Saha Ziyaretleri', permission: Permission.CRM_VIEW },
  goals: { title: 'Hedefler', permission: Permission.CRM_VIEW },
  contracts: { title: 'Sözleşmeler', permission: Permission.CURRENT_ACCOUNT_VIEW },
  inbox: { title: 'Mesaj Kutusu', permission: Permission.CRM_VIEW },
  thread: { title: 'Konuşma', permission: Permission.CRM_VIEW },
  activities: { title: 'Görüşmeler', permission: Permission.CRM_VIEW },
  'business-search': { title: 'İşletme Ara', permission: Permission.CRM_MANAGE },
  mail: { title: 'Mail Merkezi', permission: Permission.CRM_VIEW },
  sms: { title: 'SMS Merkezi', permission: Permission.CRM_VIEW },
};
