/*
 * Makes payment links for customers, books the collection when one is paid, and lists or cancels
 * them. A link starts as pending and is stored as paid or cancelled later; expiry is never stored
 * but follows from the date at each reading. Code that cares whether a link is still open must
 * therefore ask statusOf and not the stored status.
 */
import { randomUUID } from 'node:crypto';
import type { z } from 'zod';
import {
  createPaymentLinkRequestSchema,
  type DecimalString,
  PAYMENT_LINK_CURRENCIES,
  type PaymentLinkStatus,
  paymentLinkListQuerySchema,
} from '@/domain';
import { addDays, turkishDay } from '@/lib';
import { openDebts } from '../current-accounts/open-amounts';
import { conflict, invalid, invalidField } from '../http';
import type { CompanyRecords } from '../records';
import { get, post, requireMember } from '../route';
import { matching, now, type Stored } from '../store';
import { settle } from './cash';

export type PaymentLink = {
  currentAccountId: string;
  /** The invoice that it pays. */
  tradeDocumentId?: string | null;
  /** The plan that it was made for. */
  subscriptionId?: string;
  description: string;
  amount: DecimalString;
  currency: string;
  /**
   * Leaves expired out of the type, so that nobody can store it.
   */
  status: Exclude<PaymentLinkStatus, 'EXPIRED'>;
  /** The last day on which it can be paid. */
  expiresAt: string;
  paidAt?: string;
  cardLastFour?: string;
  installment?: number;
  lastError?: string;
  url: string;
};

type LinkRequest = z.output<typeof createPaymentLinkRequestSchema>;

/**
 * Checks the currency, the owner of the invoice and its open amount before it creates anything.
 * The number of valid days isn't kept, only the last day that comes from it.
 */
export function makeLink(records: CompanyRecords, request: LinkRequest, subscriptionId?: string) {
  const { validDays, ...link } = request;
  const { name, currency } = records.currentAccounts.get(link.currentAccountId);
  if (!PAYMENT_LINK_CURRENCIES.some((one) => one === currency)) {
    throw invalid(`${currency} cinsinden ödeme linki oluşturulamaz.`);
  }
  const invoice = link.tradeDocumentId ? records.tradeDocuments.get(link.tradeDocumentId) : undefined;
  if (invoice && invoice.currentAccountId !== link.currentAccountId) {
    throw invalid('Fatura bu cariye ait değil.');
  }
  // Stays undefined without an invoice, and then no limit applies. An invoice with no open debt
  // gives 0, so any positive amount is refused; with 250 open, 300 is refused too.
  const open = invoice && (openDebts(records.accountTransactions).get(invoice.id)?.remaining ?? 0);
  if (open !== undefined && Number(link.amount) > open) {
    throw invalidField('amount', `Faturanın açık tutarı ${open.toFixed(2)} ${currency}.`);
  }
  // A link made on day 3 with 7 valid days can be paid through day 10. A description left empty
  // names the invoice, or the customer if there is none.
  return records.paymentLinks.create({
    ...link,
    subscriptionId,
    description:
      link.description || (invoice ? `${invoice.documentNumber} numaralı fatura` : `${name} ödemesi`),
    currency,
    status: 'PENDING',
    expiresAt: addDays(turkishDay(now()), validDays),
    url: `https://odeme.kelvora.example/${randomUUID()}`,
  });
}

/** What the gateway reports once a customer has paid; the collection is booked with it. */
export function payLink(
  records: CompanyRecords,
  { id, currentAccountId, tradeDocumentId, amount, description }: Stored<PaymentLink>,
  card: Pick<PaymentLink, 'cardLastFour' | 'installment'>,
) {
  // Comes before the link is marked as paid, so if booking throws, the link doesn't show a payment
  // that was never booked.
  settle(records, {
    type: 'COLLECTION',
    cashAccountId: records.paymentGateway.cashAccountId ?? '',
    currentAccountId,
    tradeDocumentId: tradeDocumentId ?? undefined,
    amount,
    transactionDate: turkishDay(now()),
    description,
    channel: 'CREDIT_CARD',
  });
  return records.paymentLinks.update(id, { ...card, status: 'PAID', paidAt: now().toISOString() });
}

/**
 * The last day itself still counts: a link that expires on day 10 is pending on day 10 and expired
 * on day 11. Paid and cancelled links keep their status whatever the date.
 */
export const statusOf = ({ status, expiresAt }: PaymentLink): PaymentLinkStatus =>
  status === 'PENDING' && expiresAt < turkishDay(now()) ? 'EXPIRED' : status;

/**
 * Replaces the stored status with the current one, so the list and the answers to creating and
 * cancelling all show expiry.
 */
function linkView({ currentAccounts, tradeDocuments }: CompanyRecords, link: Stored<PaymentLink>) {
  const invoice = tradeDocuments.find(link.tradeDocumentId ?? '');
  return {
    ...link,
    status: statusOf(link),
    currentAccount: { name: currentAccounts.get(link.currentAccountId).name },
    tradeDocument: invoice ? { documentNumber: invoice.documentNumber } : null,
  };
}

export const paymentLinkRoutes = [
  get('payment-links', requireMember('cash.view'), ({ records, query }) =>
    matching(
      records.paymentLinks.all().map((link) => linkView(records, link)),
      query(paymentLinkListQuerySchema),
      {},
    ),
  ),
  post('payment-links', requireMember('cash.transact'), ({ records, body }) =>
    linkView(records, makeLink(records, body(createPaymentLinkRequestSchema))),
  ),
  post('payment-links/:id/cancel', requireMember('cash.transact'), ({ records, param }) => {
    const link = records.paymentLinks.get(param('id'));
    // Asks for the current status, so an expired link is refused as well, though it is still
    // stored as pending.
    if (statusOf(link) !== 'PENDING') throw conflict('Yalnızca ödeme bekleyen link iptal edilebilir.');
    return linkView(records, records.paymentLinks.update(link.id, { status: 'CANCELLED' }));
  }),
];
