/*
 * Builds the calls for following up open invoices, making and cancelling payment links, setting up
 * the payment gateway and keeping recurring payment subscriptions. The reads belong to three query
 * families, one for each exported object, while all writes share one set. The lookup of an
 * invoice's link has no endpoint of its own: it wraps the query for pending links and picks from
 * the result.
 */
import type {
  CreatePaymentLinkRequest,
  DecimalString,
  InvoiceAgingBucket,
  InvoiceDueFilter,
  PaymentGateway,
  PaymentLinkStatus,
  SubscriptionFrequency,
  SubscriptionSendChannel,
  TradeDocumentKind,
  TradeSide,
  UpdatePaymentGatewaySettingRequest,
  UpsertPaymentSubscriptionRequest,
} from '@/domain';
import { apiPath } from '../../http/api-path';
import { createQueries, type Query } from '../../queries/queries';
import { createWrites } from '../../queries/writes';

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

export type OpenInvoice = {
  id: string;
  documentNumber: string;
  kind: TradeDocumentKind;
  currentAccountId: string;
  currentAccountName: string;
  currentAccountPhone?: string | null;
  /** The date of the document where it has no due date. */
  dueDate: string;
  /**
   * False when `dueDate` holds the document's own date, so code that shows a due date has to look
   * here first.
   */
  hasDueDate: boolean;
  remaining: DecimalString;
  currency: string;
  /** Negative before the due date. */
  daysOverdue: number;
};

export type PaymentLink = {
  id: string;
  currentAccount: { name: string };
  /**
   * Carries the number but no id, so `ofInvoice` can match a link to its invoice only by number.
   */
  tradeDocument?: { documentNumber: string } | null;
  description: string;
  amount: DecimalString;
  currency: string;
  status: PaymentLinkStatus;
  expiresAt: string;
  paidAt?: string | null;
  cardLastFour?: string | null;
  installment?: number | null;
  lastError?: string | null;
  url: string;
};

export type PaymentGatewaySetting = {
  provider?: PaymentGateway | null;
  testMode: boolean;
  isEnabled: boolean;
  cashAccountId?: string | null;
  maxInstallment: number;
  /** The credentials that are stored. The service never gives their values. */
  storedCredentialKeys: string[];
  /** What to enter in PayTR's own settings. */
  paytrNotificationUrl?: string | null;
};

export type PaymentSubscription = {
  id: string;
  name: string;
  currentAccount: { id: string; name: string };
  currency: string;
  amount: DecimalString;
  frequency: SubscriptionFrequency;
  nextRunDate: string;
  endDate?: string | null;
  sendVia: SubscriptionSendChannel;
  /** Null stands for the default message. */
  message?: string | null;
  linkValidDays: number;
  isActive: boolean;
  runCount: number;
  paidCount: number;
  lastLink?: { status: PaymentLinkStatus } | null;
  lastError?: string | null;
};

const invoiceQueries = createQueries('finance:invoices:');
/**
 * Both families are named for every write because the two depend on each other: running a
 * subscription makes a link, and a subscription shows the status of its last link.
 */
const { post, put, remove } = createWrites('finance:payment-links:', 'finance:payment-subscriptions:');

export const invoices = {
  aging: (side: TradeSide) =>
    invoiceQueries.get<InvoiceAgingSummary>('invoice-tracking/aging', { query: { side } }),
  open: (side: TradeSide, due: InvoiceDueFilter) =>
    invoiceQueries.list<OpenInvoice>('invoice-tracking/open', {
      query: { side, due, pageSize: 30 },
    }),
};

const linkQueries = createQueries('finance:payment-links:');

export const paymentLinks = {
  // An empty string becomes undefined through `||`, so `list('')` and `list()` ask the same, while
  // `list('PENDING')` sends that status.
  list: (status?: PaymentLinkStatus | '') =>
    linkQueries.get<PaymentLink[]>('payment-links', { query: { status: status || undefined }, secret: true }),
  /** The link by which an invoice can be paid already. Under the invoice's id, a new link is decided on it as well. */
  ofInvoice(id: string, documentNumber: string): Query<{ id: string; link: PaymentLink | undefined }> {
    // Links with another status are not searched, so an invoice that has only those yields `link:
    // undefined`, as does an empty list. The key below needs the number added, because this result
    // has another shape than the array that the plain list keeps under its key.
    const { key, fetch } = paymentLinks.list('PENDING');
    const isMeant = ({ tradeDocument }: PaymentLink) => tradeDocument?.documentNumber === documentNumber;
    return {
      key: `${key}#${documentNumber}`,
      // Takes the first match if there are several. A failed fetch of the list rejects here as
      // well.
      fetch: async (options) => ({ id, link: (await fetch(options)).find(isMeant) }),
    };
  },
  // Passes the invoice's id as `about`, the same id that `ofInvoice` returns beside the link.
  create: (body: CreatePaymentLinkRequest) =>
    post<PaymentLink>('payment-links', body, { about: body.tradeDocumentId }),
  cancel: (id: string) => post<PaymentLink>(apiPath`payment-links/${id}/cancel`, {}),
  // Reads the same endpoint as `invoices.open`, but under the links' family, for the sales of one
  // account and with a page size of 50 instead of 30.
  openInvoices: (currentAccountId: string) =>
    linkQueries.list<OpenInvoice>('invoice-tracking/open', {
      query: { side: 'SALES', currentAccountId, pageSize: 50 },
    }),
  setting: () => linkQueries.get<PaymentGatewaySetting>('settings/payment-gateway', { secret: true }),
  updateSetting: (body: UpdatePaymentGatewaySettingRequest) =>
    put<PaymentGatewaySetting>('settings/payment-gateway', body),
};

const subscriptionQueries = createQueries('finance:payment-subscriptions:');

export const paymentSubscriptions = {
  list: () => subscriptionQueries.get<PaymentSubscription[]>('payment-subscriptions'),
  create: (body: UpsertPaymentSubscriptionRequest) => post('payment-subscriptions', body),
  update: (id: string, body: UpsertPaymentSubscriptionRequest) =>
    put(apiPath`payment-subscriptions/${id}`, body),
  // The inner `remove` is the one from `createWrites`: a property's name is not in scope in its
  // own arrow function, so this does not call itself.
  remove: (id: string) => remove(apiPath`payment-subscriptions/${id}`),
  /** Makes the next link at once; `delivery` tells how it went out. */
  run: (id: string) => post<{ delivery: string }>(apiPath`payment-subscriptions/${id}/run`, {}),
};
