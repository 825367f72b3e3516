/*
 * Turns a short table of foreign-priced deals into dated history events: one that creates and
 * posts an invoice, then one for each payment against it. The invoice takes the selling rate of
 * its own day, while the payments are plain lira amounts on later days, so the two can drift
 * apart. The events of a deal share the id of its invoice through a closure, so the invoice has to
 * be applied before its payments.
 */
import { createTradeDocumentRequestSchema } from '@/domain';
import { addDays, turkishDay } from '@/lib';
import { findByName, type HistoryEvent } from '../history';
import { now } from '../store';
import { createDocument } from '../trade/documents';
import { postDocument } from '../trade/posting';
import { settle } from './cash';
import { rateOn } from './rates';

type Deal = {
  kind: 'SALES_INVOICE' | 'PURCHASE_INVOICE';
  daysAgo: number;
  /** The name of the current account, which pays or is paid in lira. */
  with: string;
  what: string;
  price: number;
  currency: 'USD' | 'EUR';
  /** When which part of it was paid, in lira. */
  paid: { daysAgo: number; amount: number }[];
};

const deals: Deal[] = [
  {
    kind: 'SALES_INVOICE',
    daysAgo: 43,
    with: 'Ilgın Kaplıca Oteli',
    what: 'İthal menteşeli lobi dolabı',
    price: 1850,
    currency: 'EUR',
    paid: [
      { daysAgo: 22, amount: 50_000 },
      { daysAgo: 0, amount: 32_500 },
    ],
  },
  {
    kind: 'SALES_INVOICE',
    daysAgo: 36,
    with: 'Bosfor Ofis Sistemleri',
    what: 'Elektrikli masa ayağı, 12 takım',
    price: 2640,
    currency: 'USD',
    paid: [{ daysAgo: 0, amount: 84_000 }],
  },
  {
    kind: 'PURCHASE_INVOICE',
    daysAgo: 40,
    with: 'Usta Hırdavat',
    what: 'İthal teleskopik ray, 400 adet',
    price: 1480,
    currency: 'USD',
    paid: [{ daysAgo: 0, amount: 45_000 }],
  },
];

/** Lira invoices with foreign prices, paid when the rates had moved on. */
export const foreignPrices = deals.flatMap((deal): HistoryEvent[] => {
  const isSale = deal.kind === 'SALES_INVOICE';
  // Set when the invoice event is applied and read when a payment event is. Each deal gets a
  // variable of its own, as flatMap calls this function once per deal.
  let tradeDocumentId = '';
  return [
    {
      daysAgo: deal.daysAgo,
      apply(records) {
        // Asked for inside apply and not when the module loads, so that the date and the rate
        // belong to the moment at which the event runs.
        const documentDate = turkishDay(now());
        // The quantity stays at one even where the description names 12 sets or 400 pieces, so the
        // price is that of the whole lot.
        const line = {
          description: deal.what,
          quantity: '1',
          unitPrice: String(deal.price),
          priceCurrency: deal.currency,
          priceRate: rateOn(records, deal.currency, documentDate)?.selling,
          taxRate: isSale ? '10' : '20',
        };
        const request = createTradeDocumentRequestSchema.parse({
          kind: deal.kind,
          currentAccountId: findByName(records.currentAccounts, deal.with).id,
          documentDate,
          dueDate: addDays(documentDate, 45),
          lines: [line],
        });
        // The payments name the posted invoice, so its id is kept only after both steps have gone
        // through.
        tradeDocumentId = postDocument(records, createDocument(records, request)).id;
      },
    },
    ...deal.paid.map(
      ({ daysAgo, amount }): HistoryEvent => ({
        daysAgo,
        apply(records) {
          settle(records, {
            type: isSale ? 'COLLECTION' : 'PAYMENT',
            currentAccountId: findByName(records.currentAccounts, deal.with).id,
            cashAccountId: findByName(records.cashAccounts, 'Ticari Hesap').id,
            tradeDocumentId,
            amount: amount.toFixed(2),
            transactionDate: turkishDay(now()),
          });
        },
      }),
    ),
  ];
});
