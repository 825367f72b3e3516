/*
 * Builds sample history for card payments: the gateway settings, single payment links and
 * recurring plans. Each entry becomes events that look customers up by name when they are applied,
 * so the accounts must exist by then. Links are made by makeLink and runPlan and paid by payLink,
 * while cancelled and failed ones are written straight to the record. The events of one plan share
 * a variable with the stored plan, so its start must come before its runs.
 */
import { DEFAULT_SUBSCRIPTION_MESSAGE, upsertPaymentSubscriptionRequestSchema } from '@/domain';
import { addDays, turkishDay } from '@/lib';
import { companyAge, findByName, type HistoryEvent } from '../history';
import type { CompanyRecords } from '../records';
import { now, type Stored } from '../store';
import { openInvoices } from '../trade/open-invoices';
import { makeLink, type PaymentLink, payLink } from './payment-links';
import { type PaymentSubscription, runPlan } from './payment-subscriptions';

const openGateway: HistoryEvent = {
  daysAgo: companyAge,
  apply(records) {
    records.paymentGateway = {
      provider: 'IYZICO',
      isEnabled: true,
      testMode: true,
      cashAccountId: findByName(records.cashAccounts, 'Ticari Hesap').id,
      maxInstallment: 6,
      storedCredentialKeys: ['apiKey', 'secretKey'],
    };
  },
};

/**
 * What happens to a link is part of the same event: `outcome` runs right after the link is made. A
 * link without one stays as makeLink left it.
 */
type SentLink = {
  daysAgo: number;
  to: string;
  /** Without an amount it is for the customer's latest open invoice. */
  amount?: number;
  description?: string;
  /**
   * Seven days where nothing is given.
   */
  validDays?: number;
  outcome?: (records: CompanyRecords, link: Stored<PaymentLink>) => void;
};

const links: SentLink[] = [
  {
    daysAgo: 64,
    to: 'Ege Yapı Market',
    amount: 12_500,
    description: 'Ocak ayı teslimatı ön ödemesi',
    outcome: ({ paymentLinks }, { id }) => paymentLinks.update(id, { status: 'CANCELLED' }),
  },
  {
    daysAgo: 43,
    to: 'Beyaz Ev Mobilya',
    amount: 7500,
    description: 'Açık hesap ödemesi',
    outcome: (records, link) => payLink(records, link, { cardLastFour: '4242', installment: 3 }),
  },
  { daysAgo: 31, to: 'Öz Anadolu Mobilya' },
  {
    daysAgo: 4,
    to: 'Çağdaş Dekorasyon',
    validDays: 15,
    // Sets just the error of a failed attempt and leaves the status as it was.
    outcome: ({ paymentLinks }, { id }) => paymentLinks.update(id, { lastError: 'Kart limiti yetersiz.' }),
  },
  {
    daysAgo: 2,
    to: 'Nordheim Interiors GmbH',
    amount: 1200,
    description: 'Anzahlung Hotelmöbel',
    validDays: 30,
  },
];

const sentLinks = links.map(
  ({ daysAgo, to, amount, description, validDays = 7, outcome }): HistoryEvent => ({
    daysAgo,
    apply(records) {
      const { id: currentAccountId } = findByName(records.currentAccounts, to);
      // An amount of its own leaves the link without an invoice; otherwise the last open sales
      // invoice gives both the document and what remains to be paid.
      const invoice = amount ? undefined : openInvoices(records, 'SALES', currentAccountId).at(-1);
      // With neither an amount nor an open invoice there is nothing to ask for, so no link is
      // made.
      if (!amount && !invoice) return;
      const link = makeLink(records, {
        currentAccountId,
        tradeDocumentId: invoice?.document.id,
        amount: (amount ?? invoice?.remaining ?? 0).toFixed(2),
        description,
        validDays,
      });
      outcome?.(records, link);
    },
  }),
);

const plans = [
  {
    with: 'Yalın Mekân Mimarlık',
    name: 'Eski bakiye taksidi',
    amount: '1250',
    sendVia: 'SMS',
    /** The days on which a link went out, and how many of them were paid. */
    runs: [95, 65, 35, 5],
    paid: 3,
  },
  {
    with: 'Bilge Çocuk Kreşi',
    name: 'Yıllık bakım anlaşması',
    amount: '4800',
    frequency: 'YEARLY',
    sendVia: 'NONE',
  },
  {
    with: 'Deniz Diş Polikliniği',
    name: 'Bekleme salonu ve muayene odaları mobilya kiralama bedeli',
    amount: '3450.50',
    frequency: 'QUARTERLY',
    sendVia: 'EMAIL',
  },
  {
    with: 'Ada Mimarlık Ltd. Şti.',
    name: 'Haftalık ödeme',
    amount: '2000',
    frequency: 'WEEKLY',
    sendVia: 'WHATSAPP',
    isActive: false,
  },
] as const;

const agreedPlans = plans.flatMap(({ with: account, ...agreed }): HistoryEvent[] => {
  // One plan alone has `runs` and `paid`, so the `in` test is needed before they can be read; the
  // others get no runs.
  const { runs = [], paid = 0 } = 'runs' in agreed ? agreed : {};
  let plan: Stored<PaymentSubscription> | undefined;
  // Day 100 lies before the earliest run, 95 days ago, which needs the stored plan.
  const start: HistoryEvent = {
    daysAgo: 100,
    apply(records) {
      // The agreed terms follow the defaults, so a plan that names no frequency is MONTHLY and
      // 'YEARLY' replaces it. The first run date is 125 days after a start 100 days ago, thus 25
      // days from today.
      const request = upsertPaymentSubscriptionRequestSchema.parse({
        frequency: 'MONTHLY',
        message: DEFAULT_SUBSCRIPTION_MESSAGE,
        ...agreed,
        currentAccountId: findByName(records.currentAccounts, account).id,
        nextRunDate: addDays(turkishDay(now()), 125),
      });
      // The default message serves the parse alone; the plan is stored with null in its place.
      plan = records.paymentSubscriptions.create({ ...request, message: null });
    },
  };
  // Runs are listed oldest first and the first `paid` of them are paid: with 3 of [95, 65, 35, 5],
  // the link of 5 days ago stays unpaid.
  const sent = runs.map(
    (daysAgo, index): HistoryEvent => ({
      daysAgo,
      apply(records) {
        if (!plan) return;
        runPlan(records, plan);
        // The result of runPlan is not used; the link is found again as the last one that belongs
        // to this plan.
        const link = records.paymentLinks.with('subscriptionId', plan.id).at(-1);
        if (link && index < paid) payLink(records, link, { cardLastFour: '0117', installment: 1 });
      },
    }),
  );
  return [start, ...sent];
});

/** Card payments: the links that customers were sent, and the plans that send them by themselves. */
export const onlineCollections: HistoryEvent[] = [openGateway, ...sentLinks, ...agreedPlans];
