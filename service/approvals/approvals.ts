import type { z } from 'zod';
import {
  type ApprovalStatus,
  type ApprovalSubject,
  type approvalRuleRequestSchema,
  type createCashCounterpartyTransactionRequestSchema,
  type DecimalString,
  TRADE_DOCUMENT_KIND_META,
  type TradeDocumentKind,
} from '@/domain';
import { openDebts } from '../current-accounts/open-amounts';
import { settle } from '../finance/cash';
import { convert } from '../finance/rates';
import { HeldForApproval } from '../http';
import { total } from '../money';
import type { CompanyRecords } from '../records';
import type { Stored } from '../store';
import { type TradeDocument, totalsOf } from '../trade/documents';

export type ApprovalRule = z.output<typeof approvalRuleRequestSchema>;

type Payment = z.output<typeof createCashCounterpartyTransactionRequestSchema>;

/** What somebody wanted to do. A payment is carried out once it is approved, a document may then go on. */
type Operation = {
  subject: ApprovalSubject;
  title: string;
  amount: DecimalString;
  currency: string;
  payment?: Payment;
  /** What the payment was to settle of its invoice; the rest goes on account. */
  settles?: number;
  /** The plan whose instalments the payment is for, and the one that it begins with. */
  plan?: { id: string; installmentId?: string };
  tradeDocumentId?: string;
};

export type ApprovalRequest = Operation & {
  status: ApprovalStatus;
  approverIds: readonly string[];
  decidedBy?: string;
  decisionNote?: string;
  /** Why the approved payment could not be made. */
  error?: string;
};

/** What a request was about: an approval holds for that alone. */
const isSame = (request: Operation, { title, amount, currency }: Operation) =>
  request.title === title && request.amount === amount && request.currency === currency;

/** The refusal of an operation that a rule asks an approval for, unless it has one. */
function heldOperation(records: CompanyRecords, operation: Operation): HeldForApproval | undefined {
  const { subject, amount, currency, tradeDocumentId } = operation;
  const { approvalRules, approvalRequests } = records;
  const [rule] = approvalRules.with('subject', subject);
  const inLira = convert(records, Number(amount), { from: currency }) ?? 0;
  if (!rule?.isActive || inLira < rule.minAmount) return undefined;
  // A payment is carried out with its approval: one that comes again is another payment.
  const ofDocument = tradeDocumentId
    ? approvalRequests.with('tradeDocumentId', tradeDocumentId).filter((one) => one.subject === subject)
    : [];
  const isApproved = ofDocument.some((one) => one.status === 'APPROVED' && isSame(one, operation));
  if (isApproved) return undefined;
  return new HeldForApproval(() => {
    if (ofDocument.some((one) => one.status === 'PENDING' && isSame(one, operation))) return;
    if (tradeDocumentId) withdrawRequests(records, tradeDocumentId);
    requestApproval(records, operation, rule.approverIds);
  });
}

/** What has still to be decided on a document or its payment. */
export const requestsOn = ({ approvalRequests }: CompanyRecords, documentId: string) =>
  approvalRequests
    .with('status', 'PENDING')
    .filter(
      ({ tradeDocumentId, payment }) =>
        tradeDocumentId === documentId || payment?.tradeDocumentId === documentId,
    );

/** Does what may have to be approved. What can't be done needs no approval; what can is undone until it has one. */
export function doOrHold<Done>(held: HeldForApproval | undefined, work: () => Done): Done {
  const done = work();
  if (held) throw held;
  return done;
}

/** Nobody has to decide any more on what a document said before, or on one that is gone and its payment. */
export function withdrawRequests(records: CompanyRecords, documentId: string) {
  for (const { id } of requestsOn(records, documentId)) {
    records.approvalRequests.update(id, { status: 'CANCELLED' });
  }
}

export const requestApproval = (
  { approvalRequests }: CompanyRecords,
  operation: Operation,
  approverIds: readonly string[],
) => approvalRequests.create({ ...operation, status: 'PENDING', approverIds });

/** What is open of the document that a payment names. */
export const openFor = ({ accountTransactions }: CompanyRecords, { tradeDocumentId }: Payment) =>
  openDebts(accountTransactions).get(tradeDocumentId ?? '')?.remaining ?? 0;

export function paymentOperation(records: CompanyRecords, payment: Payment): Operation {
  const { amount, currentAccountId } = payment;
  const { name, currency } = records.currentAccounts.get(currentAccountId);
  const settles = Math.min(Number(amount), openFor(records, payment));
  return { subject: 'CASH_PAYMENT', title: `${name} ödemesi`, amount, currency, payment, settles };
}

export const heldPayment = (records: CompanyRecords, payment: Payment, plan?: Operation['plan']) =>
  payment.type === 'PAYMENT'
    ? heldOperation(records, { ...paymentOperation(records, payment), plan })
    : undefined;

/** Collects or pays beside something that happens in any case. What has to be approved first is passed on. */
export function settleOrPassOn(records: CompanyRecords, payment: Payment) {
  const held = heldPayment(records, payment);
  held?.keepRequest();
  return held ? undefined : settle(records, payment);
}

/** What will be paid for a document once somebody has approved it. */
export const awaitedPayment = (records: CompanyRecords, documentId: string) =>
  total(requestsOn(records, documentId).map(({ payment }) => Number(payment?.amount ?? 0)));

const subjects: Partial<Record<TradeDocumentKind, ApprovalSubject>> = {
  SALES_ORDER: 'SALES_ORDER_CONFIRM',
  PURCHASE_ORDER: 'PURCHASE_ORDER_CONFIRM',
  SALES_INVOICE: 'SALES_INVOICE_POST',
  PURCHASE_INVOICE: 'PURCHASE_INVOICE_POST',
};

/** The same for an order about to be confirmed, or an invoice about to be posted. */
export function heldDocument(records: CompanyRecords, document: Stored<TradeDocument>) {
  const { id, kind, documentNumber, currentAccountId, currency } = document;
  const subject = subjects[kind];
  if (!subject) return undefined;
  return heldOperation(records, {
    subject,
    title: `${TRADE_DOCUMENT_KIND_META[kind].label} ${documentNumber}, ${records.currentAccounts.get(currentAccountId).name}`,
    amount: totalsOf(document).grandTotal.toFixed(2),
    currency,
    tradeDocumentId: id,
  });
}
