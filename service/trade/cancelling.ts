import {
  type KeptMoney,
  type NamedRecord,
  type NamedRecordType,
  TRADE_DOCUMENT_KIND_META,
  type Undoing,
} from '@/domain';
import { requestsOn } from '../approvals/approvals';
import { paymentsFor } from '../finance/cash-transactions';
import { differenceInvoicesOn, interestInvoicesOn } from '../finance/claims';
import { total } from '../money';
import type { CompanyRecords } from '../records';
import type { Stored } from '../store';
import { filesOf } from '../trade-files/trade-files';
import { undoingOf } from '../undoing';
import type { TradeDocument } from './documents';
import { paidFor } from './open-invoices';
import { derivedFrom } from './taken-over';

/**
 * The money that a till has given back for a return. It goes back to the till with the return, as nobody would
 * look for it on the account that all its customers share. Any other payment stays on its account.
 */
export function tillRefundsOf(records: CompanyRecords, { id, kind, sourceId = '' }: Stored<TradeDocument>) {
  const isFromTill = records.retailSales.with('tradeDocumentId', sourceId).length > 0;
  return isFromTill && TRADE_DOCUMENT_KIND_META[kind].isReturn ? paymentsFor(records, id) : [];
}

/** The parcels of a document that still wait for the carrier, unless they hold what was made of it. */
export const parcelsOf = (records: CompanyRecords, document: Stored<TradeDocument>) =>
  derivedFrom(records, document).length > 0
    ? []
    : records.shipments.with('tradeDocumentId', document.id).filter(({ status }) => status === 'PREPARING');

/** Its e-documents that stand. */
export const eDocumentsOf = ({ eDocuments }: CompanyRecords, documentId: string) =>
  eDocuments.with('tradeDocumentId', documentId).filter(({ status }) => status !== 'CANCELLED');

/** The links by which it may still be paid. */
export const linksFor = ({ paymentLinks }: CompanyRecords, documentId: string) =>
  paymentLinks.with('tradeDocumentId', documentId).filter(({ status }) => status === 'PENDING');

const named = (type: NamedRecordType, { id }: { id: string }, number = ''): NamedRecord => ({
  type,
  id,
  number,
});

export const asRecord = (document: Stored<TradeDocument>) =>
  named('TRADE_DOCUMENT', document, document.documentNumber);

/** What was collected or paid for a document, which its account keeps. */
function keptMoneyOf(records: CompanyRecords, document: Stored<TradeDocument>): KeptMoney | undefined {
  const { isReturn, accountDirection } = TRADE_DOCUMENT_KIND_META[document.kind];
  // A return that was set off against its invoice has paid nobody.
  const paid = isReturn
    ? total(paymentsFor(records, document.id).map(({ amount }) => Number(amount)))
    : paidFor(records, document);
  if (paid <= 0) return undefined;
  const { id, name, currency } = records.currentAccounts.get(document.currentAccountId);
  const isCollected = accountDirection === 'DEBIT';
  return { amount: paid.toFixed(2), currency, isCollected, currentAccount: { id, name } };
}

/** What cancelling a document comes to. */
export function undoingOfDocument(records: CompanyRecords, document: Stored<TradeDocument>): Undoing {
  const { id, status, documentNumber: number, sourceId = '' } = document;
  const source = records.tradeDocuments.find(sourceId);
  const booked = undoingOf(records, { id, number });
  const derived = derivedFrom(records, document).map(asRecord);
  const [first] = status === 'POSTED' ? derived : [];
  const refunds = tillRefundsOf(records, document);
  const claimed = new Set([
    ...interestInvoicesOn(records, id),
    ...paymentsFor(records, id).flatMap((payment) => differenceInvoicesOn(records, payment.id)),
  ]);
  return {
    ...booked,
    obstacle: first
      ? { reason: `Önce bu belgeden oluşturulan ${first.number} iptal edilmelidir.`, record: first }
      : booked.obstacle,
    effects: [...(booked.effects ?? []), ...(refunds.length > 0 ? ['CASH' as const] : [])],
    cancelled: [
      ...parcelsOf(records, document).map((parcel) => named('SHIPMENT', parcel, parcel.shipmentNumber)),
      ...eDocumentsOf(records, id).map((one) => named('E_DOCUMENT', one, one.documentNumber)),
      ...linksFor(records, id).map((link) => named('PAYMENT_LINK', link)),
      ...requestsOn(records, id).map((request) => named('APPROVAL_REQUEST', request)),
    ],
    reopened: [
      ...(source?.status === 'CLOSED' ? [asRecord(source)] : []),
      ...filesOf(records, id)
        .filter(({ isCosted }) => isCosted)
        .map((file) => named('TRADE_FILE', file, file.number)),
    ],
    kept: [...derived, ...[...claimed].map(asRecord)],
    keptMoney: refunds.length > 0 ? undefined : keptMoneyOf(records, document),
  };
}
