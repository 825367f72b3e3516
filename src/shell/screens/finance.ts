/*
 * Titles the finance screens and says who may open them. Most entries name a fixed permission or a
 * list of which one is enough; the trade form works its list out from the parameters of the
 * address. When canOpen is asked about an address, it passes the query on to requirementOf, so the
 * answer for that form can change with the query.
 */
import { Permission } from '@/data';
import type { ScreenParams, Screens } from '@/ui';

/**
 * Yields a list for `any`, so holding one of the permissions is enough. An existing document,
 * given by `id`, admits managers of either sales or purchases, because its kind isn't looked at
 * here. Without an id the list has a single entry: a kind beginning with 'PURCHASE' asks for
 * PURCHASE_MANAGE, and anything else, a missing kind included, asks for SALES_MANAGE. An empty id
 * counts as none.
 */
const tradeFormPermissions = ({ id, kind }: ScreenParams) => {
  if (id) return [Permission.SALES_MANAGE, Permission.PURCHASE_MANAGE];
  return [kind?.startsWith('PURCHASE') ? Permission.PURCHASE_MANAGE : Permission.SALES_MANAGE];
};

/**
 * Fixed names win over parameters whatever their order here: /finance/cash/bulk also fits
 * 'cash/[id]', yet is held to CASH_TRANSACT. Entries without `permission` or `any`, such as
 * 'currency-rates', are open as far as canOpen is concerned.
 */
export const finance: Screens = {
  'cash/index': { title: 'Kasa ve Banka', permission: Permission.CASH_VIEW },
  'exchange-differences': { title: 'Kur Farkı', any: [Permission.SALES_VIEW, Permission.PURCHASE_VIEW] },
  'late-interest': { title: 'Vade Farkı', permission: Permission.SALES_VIEW },
  'expense-vouchers': { title: 'Gider Pusulası' },
  'shipments/index': { title: 'Kargo Gönderileri', permission: Permission.SALES_VIEW },
  'shipments/new': { title: 'Yeni Kargo Gönderisi', permission: Permission.SALES_MANAGE },
  'cash/[id]': { title: 'Hesap Hareketleri', permission: Permission.CASH_VIEW },
  'cash/new': { title: 'Yeni Kayıt', permission: Permission.CASH_TRANSACT },
  'cash/bulk': { title: 'Toplu Tahsilat / Ödeme', permission: Permission.CASH_TRANSACT },
  'payment-links/index': { title: 'Online Tahsilat', permission: Permission.CASH_VIEW },
  'payment-links/new': { title: 'Ödeme Linki', permission: Permission.CASH_TRANSACT },
  'payment-subscriptions/index': { title: 'Düzenli Tahsilat', permission: Permission.CASH_VIEW },
  'payment-subscriptions/edit': { title: 'Düzenli Tahsilat Planı', permission: Permission.CASH_TRANSACT },
  'cash/handover': { title: 'Kasa Sayımı ve Devir', permission: Permission.CASH_TRANSACT },
  'cheques/report': { title: 'Çek / Senet Raporu', permission: Permission.CASH_VIEW },
  'currency-rates': { title: 'Döviz Kurları' },
  'currency-position': { title: 'Döviz Pozisyonu', permission: Permission.CASH_VIEW },
  'daily-activity': { title: 'Günlük Faaliyet Raporu' },
  collections: { title: 'Tahsilat / Ödeme Raporu', permission: Permission.CASH_VIEW },
  'income-expense': { title: 'Gelir ve Gider', permission: Permission.CASH_VIEW },
  invoices: { title: 'Fatura Takibi', any: [Permission.SALES_VIEW, Permission.PURCHASE_VIEW] },
  'cash-forecast': { title: 'Nakit Akışı Tahmini', permission: Permission.FINANCE_REPORT_VIEW },
  'profit-loss': { title: 'Kâr / Zarar', permission: Permission.FINANCE_REPORT_VIEW },
  budgets: { title: 'Bütçe Planlama', permission: Permission.FINANCE_REPORT_VIEW },
  'vat-report': { title: 'KDV Raporu', permission: Permission.FINANCE_REPORT_VIEW },
  'cheques/index': { title: 'Çek / Senet', permission: Permission.CASH_VIEW },
  'cheques/[id]': { title: 'Çek / Senet Detayı', permission: Permission.CASH_VIEW },
  'purchase-suggestions': { title: 'Satın Alma Önerileri', permission: Permission.PURCHASE_VIEW },
  recurring: { title: 'Tekrarlayan Faturalar', any: [Permission.SALES_VIEW, Permission.PURCHASE_VIEW] },
  'bank-reconciliation': { title: 'Banka Mutabakatı', permission: Permission.CASH_VIEW },
  'trade/index': { title: 'Satış ve Alış Belgeleri', any: [Permission.SALES_VIEW, Permission.PURCHASE_VIEW] },
  'trade/[id]': { title: 'Belge Detayı', any: [Permission.SALES_VIEW, Permission.PURCHASE_VIEW] },
  'trade/new': { title: 'Belge', any: tradeFormPermissions },
  'trade/import-ubl': {
    title: 'e-Fatura XML Aktar',
    any: [Permission.SALES_MANAGE, Permission.PURCHASE_MANAGE],
  },
};
