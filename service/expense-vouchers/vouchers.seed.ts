/*
 * Builds the example history of expense vouchers. Each entry of purchases becomes an event whose
 * apply issues a voucher through issueVoucher, and cancels it where a reason is given, so the
 * examples book money like vouchers entered by hand. Whether a seller has a current account is
 * found out only when the event runs.
 */
import { createExpenseVoucherSchema } from '@/domain';
import { turkishDay } from '@/lib';
import { findByName, type HistoryEvent } from '../history';
import { now } from '../store';
import { cancelVoucher, issueVoucher } from './vouchers';

type Purchase = {
  daysAgo: number;
  /** Who sold the goods or did the work; a current account where one has this name. */
  from: string;
  /**
   * The percentage withheld from the seller.
   */
  rate: number;
  /** What was bought, each with its quantity and price before withholding. */
  lines: Record<string, [quantity: number, unitPrice: number]>;
  /**
   * The reason for cancelling; a purchase without one stays posted.
   */
  cancelledFor?: string;
};

/**
 * The third entry comes to 2 × 7250.5 + 1 × 1600 = 16,101 before its 5 percent is withheld.
 * Descriptions are the keys of lines, so one purchase cannot hold the same description twice.
 */
const purchases: Purchase[] = [
  { daysAgo: 318, from: 'Mustafa Gökçe', rate: 10, lines: { 'Gardırop kapağı oyma işçiliği': [4, 1850] } },
  { daysAgo: 241, from: 'Döndü Karataş', rate: 2, lines: { 'El dokuması kilim': [6, 2400] } },
  {
    daysAgo: 133,
    from: 'Usta Eller Döşeme Atölyesi',
    rate: 5,
    lines: { 'Eski konak koltuğu (ceviz)': [2, 7250.5], 'Sökme ve taşıma': [1, 1600] },
  },
  { daysAgo: 74, from: 'Halil İbrahim Yörükoğlu', rate: 20, lines: { 'Depo düzenleme, üç gün': [3, 1500] } },
  {
    daysAgo: 52,
    from: 'Mustafa Gökçe',
    rate: 10,
    lines: { 'Başlık oyma işçiliği': [2, 1850] },
    cancelledFor: 'Aynı iş için iki pusula düzenlenmiş.',
  },
  { daysAgo: 16, from: 'Döndü Karataş', rate: 2, lines: { 'Puf kılıfı dikimi': [24, 185] } },
];

export const voucherHistory = purchases.map(
  ({ daysAgo, from, rate, lines, cancelledFor }): HistoryEvent => ({
    daysAgo,
    // The voucher is dated by now() at the moment this runs, while daysAgo is only handed on with
    // the event. The account, cash account and category are looked up by name, so they must exist
    // by then.
    apply(records) {
      // The name has to match exactly. With an account the net amount becomes a debt on it;
      // without one it is paid from the cash account.
      const account = records.currentAccounts.all().find(({ name }) => name === from);
      const voucher = issueVoucher(
        records,
        createExpenseVoucherSchema.parse({
          documentDate: turkishDay(now()),
          currentAccountId: account?.id,
          personName: from,
          withholdingRate: rate,
          settlement: account ? 'ACCOUNT' : 'CASH',
          cashAccountId: account ? null : findByName(records.cashAccounts, 'Ticari Hesap').id,
          categoryId: findByName(records.incomeExpenseCategories, 'Diğer giderler').id,
          lines: Object.entries(lines).map(([description, [quantity, unitPrice]]) => ({
            description,
            quantity: String(quantity),
            unitPrice: String(unitPrice),
          })),
        }),
      );
      if (cancelledFor) cancelVoucher(records, voucher, cancelledFor);
    },
  }),
);
