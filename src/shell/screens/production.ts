/*
 * Gives the production screens their titles and rights by route. `new`, `general-new` and
 * `sheet-new` ask PRODUCTION_MANAGE, the others PRODUCTION_VIEW.
 */
import { Permission } from '@/data';
import type { Screens } from '@/ui';

/**
 * A key is the file's path below the area's folder, brackets included, as in "vouchers/[id]". A
 * screen whose file has no matching key fails the title test in links.test.ts.
 */
export const production: Screens = {
  index: { title: 'İş Emirleri', permission: Permission.PRODUCTION_VIEW },
  new: { title: 'Yeni İş Emri', permission: Permission.PRODUCTION_MANAGE },
  requirements: { title: 'Malzeme İhtiyacı', permission: Permission.PRODUCTION_VIEW },
  boms: { title: 'Reçeteler', permission: Permission.PRODUCTION_VIEW },
  '[id]': { title: 'İş Emri', permission: Permission.PRODUCTION_VIEW },
  general: { title: 'Genel Üretim', permission: Permission.PRODUCTION_VIEW },
  'general-new': { title: 'Yeni Genel Üretim', permission: Permission.PRODUCTION_MANAGE },
  sheet: { title: 'Sac Üretim', permission: Permission.PRODUCTION_VIEW },
  'sheet-new': { title: 'Yeni Sac Üretim', permission: Permission.PRODUCTION_MANAGE },
  'vouchers/[id]': { title: 'Üretim Fişi', permission: Permission.PRODUCTION_VIEW },
  capacity: { title: 'Kapasite Planı', permission: Permission.PRODUCTION_VIEW },
  'work-centers': { title: 'İş İstasyonları', permission: Permission.PRODUCTION_VIEW },
  routings: { title: 'Rotalar', permission: Permission.PRODUCTION_VIEW },
};
