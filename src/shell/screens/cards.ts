/*
 * Titles the screens of the cards area and says what they ask for.
 */
import { Permission } from '@/data';
import type { Screens } from '@/ui';

/**
 * Loans alone name a permission here. The other entries have neither `permission` nor `any`, which
 * canOpen takes as open to whoever asks.
 */
export const cards: Screens = {
  'sales-reps/index': { title: 'Plasiyer' },
  'sales-reps/[id]': { title: 'Plasiyer Performansı' },
  'projects/index': { title: 'Proje' },
  'projects/[id]': { title: 'Proje Detayı' },
  'departments/index': { title: 'Departman' },
  'departments/[id]': { title: 'Departman Detayı' },
  'fixed-assets/index': { title: 'Demirbaş' },
  'fixed-assets/[id]': { title: 'Demirbaş Detayı' },
  'loans/index': { title: 'Kredi', permission: Permission.CASH_VIEW },
  'loans/new': { title: 'Yeni Kredi', permission: Permission.CASH_MANAGE },
  'loans/[id]': { title: 'Kredi Detayı', permission: Permission.CASH_VIEW },
};
