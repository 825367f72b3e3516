import type {
  CreatePaymentLinkRequest,
  DecimalString,
  PaymentGateway,
  PaymentLinkStatus,
  TradeDocumentKind,
  UpdatePaymentGatewaySettingRequest,
} from '@/domain';
import { apiPath } from '../../http/api-path';
import { createQueries, type Query } from '../../queries/queries';
import { createWrites } from '../../queries/writes';

export type OpenInvoice = {
  id: string;
  documentNumber: string;
  kind: TradeDocumentKind;
  currentAccountId: string;
  currentAccountName: string;
  currentAccountPhone?: string;
  /** The date of the document where it has no due date. */
  dueDate: string;
  hasDueDate: boolean;
  remaining: DecimalString;
  currency: string;
  /** Negative before the due date. */
  daysOverdue: number;
};

export type PaymentLink = {
  id: string;
  currentAccount: { name: string };
  tradeDocument?: { documentNumber: string };
  description: string;
  amount: DecimalString;
  currency: string;
  status: PaymentLinkStatus;
  expiresAt: string;
  paidAt?: string;
  cardLastFour?: string;
  installment?: number;
  lastError?: string;
  url: string;
};

export type PaymentGatewaySetting = {
  provider?: PaymentGateway;
  testMode: boolean;
  isEnabled: boolean;
  cashAccountId?: string;
  maxInstallment: number;
  /** The credentials that are stored. The service never gives their values. */
  storedCredentialKeys: string[];
  /** What to enter in PayTR's own settings. */
  paytrNotificationUrl?: string;
};

const { post, put } = createWrites(
  'finance:payment-links:',
  'finance:payment-subscriptions:',
  'finance:trade:',
);

const linkQueries = createQueries('finance:payment-links:');

export const paymentLinks = {
  list: (status?: PaymentLinkStatus | '') =>
    linkQueries.get<PaymentLink[]>('payment-links', { query: { status: status || undefined }, secret: true }),
  /** The link by which an invoice can be paid already. Under the invoice's id, a new link is decided on it as well. */
  ofInvoice(id: string, documentNumber: string): Query<{ id: string; link: PaymentLink | undefined }> {
    const { key, fetch } = paymentLinks.list('PENDING');
    const isMeant = ({ tradeDocument }: PaymentLink) => tradeDocument?.documentNumber === documentNumber;
    return {
      key: `${key}#${documentNumber}`,
      fetch: async (options) => ({ id, link: (await fetch(options)).find(isMeant) }),
    };
  },
  create: (body: CreatePaymentLinkRequest) =>
    post<PaymentLink>('payment-links', body, { about: body.tradeDocumentId }),
  cancel: (id: string) => post<PaymentLink>(apiPath`payment-links/${id}/cancel`, {}),
  openInvoices: (currentAccountId: string) =>
    linkQueries.list<OpenInvoice>('invoice-tracking/open', {
      query: { side: 'SALES', currentAccountId, pageSize: 50 },
    }),
  setting: () => linkQueries.get<PaymentGatewaySetting>('settings/payment-gateway', { secret: true }),
  updateSetting: (body: UpdatePaymentGatewaySettingRequest) =>
    put<PaymentGatewaySetting>('settings/payment-gateway', body),
};
