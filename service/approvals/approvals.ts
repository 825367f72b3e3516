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
import { convert } from '../finance/rates';
import { HeldForApproval } from '../http';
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

const isSame = (a: Operation, b: Operation) =>
  a.tradeDocumentId === b.tradeDocumentId && JSON.stringify(a.payment) === JSON.stringify(b.payment);

/** Holds the operation if a rule asks for it. While its request is open, trying again makes no second one. */
function hold(records: CompanyRecords, operation: Operation) {
  const { subject, amount, currency, tradeDocumentId } = operation;
  const [rule] = records.approvalRules.with('subject', subject);
  const inLira = convert(records, Number(amount), { from: currency }) ?? 0;
  if (!rule?.isActive || inLira < rule.minAmount) return;
  const earlier = records.approvalRequests.with('subject', subject).filter((one) => isSame(one, operation));
  if (tradeDocumentId && earlier.some(({ status }) => status === 'APPROVED')) return;
  const isWaiting = earlier.some(({ status }) => status === 'PENDING');
  throw new HeldForApproval(() => {
    if (!isWaiting) requestApproval(records, operation, rule.approverIds);
  });
}

export const requestApproval = (
  { approvalRequests }: CompanyRecords,
  operation: Operation,
  approverIds: readonly string[],
) => approvalRequests.create({ ...operation, status: 'PENDING', approverIds });

export function paymentOperation({ currentAccounts }: CompanyRecords, payment: Payment): Operation {
  const { name, currency } = currentAccounts.get(payment.currentAccountId);
  return { subject: 'CASH_PAYMENT', title: `${name} ödemesi`, amount: payment.amount, currency, payment };
}

export function holdPayment(records: CompanyRecords, payment: Payment) {
  if (payment.type === 'PAYMENT') hold(records, paymentOperation(records, payment));
}

const subjects: Partial<Record<TradeDocumentKind, ApprovalSubject>> = {
  SALES_ORDER: 'SALES_ORDER_CONFIRM',
  PURCHASE_ORDER: 'PURCHASE_ORDER_CONFIRM',
  SALES_INVOICE: 'SALES_INVOICE_POST',
  PURCHASE_INVOICE: 'PURCHASE_INVOICE_POST',
};

/** For an order about to be confirmed, or an invoice about to be posted. */
export function holdDocument(records: CompanyRecords, document: Stored<TradeDocument>) {
  const { id, kind, documentNumber, currentAccountId, currency } = document;
  const subject = subjects[kind];
  if (!subject) return;
  hold(records, {
    subject,
    title: `${TRADE_DOCUMENT_KIND_META[kind].label} ${documentNumber}, ${records.currentAccounts.get(currentAccountId).name}`,
    amount: totalsOf(document).grandTotal.toFixed(2),
    currency,
    tradeDocumentId: id,
  });
}
