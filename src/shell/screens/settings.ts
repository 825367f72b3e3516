/*
 * Titles the settings screens by route and names the right for most of them. The rights follow the
 * subject, such as ROLE_VIEW for roles, while backup, API keys and access control ask
 * SETTINGS_UPDATE instead of SETTINGS_VIEW.
 */
import { Permission } from '@/data';
import type { Screens } from '@/ui';

/**
 * `customization`, `integrations` and `migration` name no permission. A screen whose requests need
 * more than the right given here has to be listed in `alsoNeeded` of the needed-rights tests, as
 * "settings/payments" is under CASH_VIEW.
 */
export const settings: Screens = {
  company: { title: 'Şirket Bilgileri', permission: Permission.COMPANY_VIEW },
  branches: { title: 'Şube Yönetimi', permission: Permission.BRANCH_VIEW },
  'fiscal-periods': { title: 'Mali Dönemler', permission: Permission.FISCAL_PERIOD_VIEW },
  users: { title: 'Kullanıcılar', permission: Permission.USER_VIEW },
  'audit-logs': { title: 'Denetim Kayıtları', permission: Permission.AUDIT_VIEW },
  'leads/index': { title: 'Demo Talepleri', permission: Permission.LEAD_VIEW },
  'leads/[id]': { title: 'Demo Talebi', permission: Permission.LEAD_VIEW },
  'api-keys': { title: 'Web Servis (API)', permission: Permission.SETTINGS_UPDATE },
  automations: { title: 'Otomasyonlar', permission: Permission.SETTINGS_VIEW },
  'custom-fields': { title: 'Özel Alanlar', permission: Permission.CURRENT_ACCOUNT_MANAGE_CUSTOM_FIELDS },
  customization: { title: 'Kişiselleştirme' },
  approvals: { title: 'Onay Kuralları', permission: Permission.SETTINGS_VIEW },
  backup: { title: 'Veri Yedekleme', permission: Permission.SETTINGS_UPDATE },
  'access-control': { title: 'Erişim Kısıtlamaları', permission: Permission.SETTINGS_UPDATE },
  integrations: { title: 'Webhook ve Takvim' },
  migration: { title: 'Başka Programdan Geçiş' },
  'google-maps': { title: 'Google Maps Ayarları', permission: Permission.SETTINGS_VIEW },
  messaging: { title: 'Mesajlaşma Kanalları', permission: Permission.SETTINGS_VIEW },
  payments: { title: 'Online Ödeme', permission: Permission.SETTINGS_VIEW },
  roles: { title: 'Roller ve Yetkiler', permission: Permission.ROLE_VIEW },
};
