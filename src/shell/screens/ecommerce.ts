/*
 * Titles the e-commerce screens and asks for the managing permission where orders are entered or
 * imported.
 */
import { Permission } from '@/data';
import type { Screens } from '@/ui';

/**
 * 'new' and 'import' also fit '[id]', which asks for less; they keep their stricter permission
 * because a fixed name goes before a parameter.
 */
export const ecommerce: Screens = {
  index: { title: 'E-Ticaret Siparişleri', permission: Permission.ECOMMERCE_VIEW },
  '[id]': { title: 'Sipariş', permission: Permission.ECOMMERCE_VIEW },
  new: { title: 'Yeni Kanal Siparişi', permission: Permission.ECOMMERCE_MANAGE },
  import: { title: 'Dosyadan Sipariş Aktar', permission: Permission.ECOMMERCE_MANAGE },
  channels: { title: 'Satış Kanalları', permission: Permission.ECOMMERCE_VIEW },
  report: { title: 'Kanal Raporu', permission: Permission.ECOMMERCE_VIEW },
};
