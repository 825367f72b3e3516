/*
 * Titles the platform screens by route; no entry here names a permission.
 */
import type { Screens } from '@/ui';

export const platform: Screens = {
  index: { title: 'Süper Yönetici' },
  'leads/index': { title: 'Demo Talepleri' },
  'leads/[id]': { title: 'Demo Talebi' },
  organizations: { title: 'Müşteriler' },
  users: { title: 'Kullanıcılar' },
};
