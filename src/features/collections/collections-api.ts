/*
 * Describes and requests the figures behind collecting money: the ageing of invoices, the open
 * invoices themselves, and the payment subscriptions that make payment links. Reads go through
 * query objects that callers fetch or watch, while changes to subscriptions go through writes tied
 * to the key prefixes of links, subscriptions and trade. Running a subscription also names the
 * list it was read from.
 */
import { apiPath, createQueries, createWrites, type OpenInvoice } from '@/data';
import type {
  DecimalString,
  InvoiceAgingBucket,
  InvoiceDueFilter,
  PaymentLinkStatus,
  SubscriptionFrequency,
  SubscriptionSendChannel,
  TradeSide,
  UpsertPaymentSubscriptionRequest,
} from '@/domain';

export type InvoiceAgingSummary = {
  currency?: string;
  total: DecimalString;
  count: number;
  overdueTotal: DecimalString;
  overdueCount: number;
  /** Due within 7 days. */
  due7Total: DecimalString;
  due7Count: number;
  buckets: { bucket: InvoiceAgingBucket; count: number; amount: DecimalString }[];
};

export type PaymentSubscription = {
  id: string;
  name: string;
  currentAccount: { id: string; name: string };
  currency: string;
  amount: DecimalString;
  frequency: SubscriptionFrequency;
  nextRunDate: string;
  endDate?: string;
  sendVia: SubscriptionSendChannel;
  /** None stands for the default message. */
  message?: string;
  linkValidDays: number;
  isActive: boolean;
  /**
   * After a first run whose link is still unpaid, `runCount` is 1 and `paidCount` 0, which the
   * screen shows as 0 / 1.
   */
  runCount: number;
  paidCount: number;
  lastLink?: { status: PaymentLinkStatus };
  lastError?: string;
};

const invoiceQueries = createQueries('finance:invoices:');

export const invoiceTracking = {
  aging: (side: TradeSide) =>
    invoiceQueries.get<InvoiceAgingSummary>('invoice-tracking/aging', { query: { side } }),
  // Paged, 30 invoices at a time, unlike `aging`, which is one answer for the whole side.
  open: (side: TradeSide, due: InvoiceDueFilter) =>
    invoiceQueries.list<OpenInvoice>('invoice-tracking/open', {
      query: { side, due, pageSize: 30 },
    }),
};

const subscriptionQueries = createQueries('finance:payment-subscriptions:');
const { post, put, remove } = createWrites(
  'finance:payment-links:',
  'finance:payment-subscriptions:',
  'finance:trade:',
);

/**
 * Stands apart from the object below because `run` needs the key of this very query, to say which
 * list the user acted on.
 */
const list = () => subscriptionQueries.get<PaymentSubscription[]>('payment-subscriptions');

export const paymentSubscriptions = {
  list,
  create: (body: UpsertPaymentSubscriptionRequest) => post('payment-subscriptions', body),
  // Takes the same body as `create`, so a caller that changes one value has to send the others
  // along.
  update: (id: string, body: UpsertPaymentSubscriptionRequest) =>
    put(apiPath`payment-subscriptions/${id}`, body),
  remove: (id: string) => remove(apiPath`payment-subscriptions/${id}`),
  /** Makes the next link at once; `delivery` tells how it went out. */
  run: (id: string) =>
    post<{ delivery: string }>(
      apiPath`payment-subscriptions/${id}/run`,
      {},
      // Also how often it has run, and whether the last link was paid.
      { about: { key: list().key, linesOf: [id] } },
    ),
};
