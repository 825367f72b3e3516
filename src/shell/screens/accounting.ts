/*
 * Gives the accounting screens their titles and the permission each asks for; findScreen looks
 * them up by route name and canOpen tests what it finds.
 */
import { Permission } from '@/data';
import type { Screens } from '@/ui';

/**
 * The address /accounting/entries/new fits both 'entries/new' and 'entries/[id]'. The fixed name
 * wins, so the form asks for ACCOUNTING_MANAGE rather than the weaker view permission. With `any`,
 * one permission of the list is enough.
 */
export const accounting: Screens = {
  accounts: { title: 'Hesap Planı', permission: Permission.ACCOUNTING_VIEW },
  'entries/index': { title: 'Yevmiye Fişleri', permission: Permission.ACCOUNTING_VIEW },
  'entries/new': { title: 'Yeni Yevmiye Fişi', permission: Permission.ACCOUNTING_MANAGE },
  'entries/[id]': { title: 'Yevmiye Fişi', permission: Permission.ACCOUNTING_VIEW },
  integration: { title: 'Muhasebeleştirme', permission: Permission.ACCOUNTING_MANAGE },
  'journal-book': { title: 'Yevmiye Defteri', permission: Permission.ACCOUNTING_VIEW },
  ledger: { title: 'Defteri Kebir / Muavin', permission: Permission.ACCOUNTING_VIEW },
  'trial-balance': { title: 'Mizan', permission: Permission.ACCOUNTING_VIEW },
  'balance-sheet': { title: 'Bilanço', permission: Permission.ACCOUNTING_VIEW },
  'income-statement': { title: 'Gelir Tablosu', permission: Permission.ACCOUNTING_VIEW },
  'ba-bs': { title: 'BA / BS Formları', any: [Permission.ACCOUNTING_VIEW, Permission.FINANCE_REPORT_VIEW] },
  'e-defter': { title: 'e-Defter', permission: Permission.ACCOUNTING_VIEW },
};
