/*
 * Titles the current-account screens and ties them to finer permissions than plain viewing:
 * balances, statements, creating, importing and updating are separate rights, and payment plans
 * follow the cash permissions.
 */
import { Permission } from '@/data';
import type { Screens } from '@/ui';

/**
 * 'index' parts are dropped in matching, so /current-accounts/summary fits 'summary/index' and
 * '[id]/index' alike, and the name without a parameter wins. An account's own address, such as
 * /current-accounts/17, is left to '[id]/index'.
 */
export const currentAccounts: Screens = {
  index: { title: 'Cari Listesi', permission: Permission.CURRENT_ACCOUNT_VIEW },
  categories: { title: 'Cari Kategorileri', permission: Permission.CURRENT_ACCOUNT_VIEW },
  'summary/index': { title: 'Hesap Özeti', permission: Permission.CURRENT_ACCOUNT_VIEW_BALANCE },
  'summary/[id]': { title: 'Cari Hesap Özeti', permission: Permission.CURRENT_ACCOUNT_VIEW_STATEMENT },
  'payment-plans/index': { title: 'Ödeme / Tahsilat Planı', permission: Permission.CASH_VIEW },
  'payment-plans/new': { title: 'Yeni Plan', permission: Permission.CASH_TRANSACT },
  'payment-plans/[id]': { title: 'Plan Detayı', permission: Permission.CASH_VIEW },
  new: { title: 'Yeni Cari Hesap', permission: Permission.CURRENT_ACCOUNT_CREATE },
  import: { title: 'İçe Aktar', permission: Permission.CURRENT_ACCOUNT_IMPORT },
  balances: { title: 'Cari Bakiye Listesi', permission: Permission.CURRENT_ACCOUNT_VIEW_BALANCE },
  '[id]/index': { title: 'Cari Hesap Detayı', permission: Permission.CURRENT_ACCOUNT_VIEW },
  '[id]/edit': { title: 'Cari Hesabı Düzenle', permission: Permission.CURRENT_ACCOUNT_UPDATE },
  '[id]/portal': { title: 'Müşteri Portalı' },
  '[id]/loyalty': { title: 'Sadakat Puanı' },
};
