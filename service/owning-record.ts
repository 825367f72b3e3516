/*
 * Traces a trade document, stock movement, cash transaction or current-account entry back to the
 * record it came from, so that it is undone there and not by itself. Each lookup answers with the
 * type, id and number of that record, or null if it finds none. An entry can lead on to a cash
 * transaction and that to a document, so one lookup may pass through several functions. The result
 * is meant for refuseOwned, which lets null pass and throws a conflict for anything else.
 */
import { type NamedRecord, type NamedRecordType, RECORD_LABELS } from '@/domain';
import type { AccountTransaction } from './current-accounts/ledger';
import type { CashTransaction } from './finance/cash';
import { conflict } from './http';
import type { StockMovement } from './inventory/stock-balances';
import type { CompanyRecords } from './records';
import type { Stored } from './store';
import type { TradeDocument } from './trade/documents';

type Owner = NamedRecord | null;

/**
 * A lookup without a match hands in undefined and gets null back, which lets callers chain several
 * candidates with ??.
 */
const owner = (type: NamedRecordType, record: { id: string } | undefined, number = ''): Owner =>
  record ? { type, id: record.id, number } : null;

/** The receipt that a document was written for. */
export function ownerOfDocument({ retailSales }: CompanyRecords, document: Stored<TradeDocument>): Owner {
  const [sale] = retailSales.with('tradeDocumentId', document.id);
  // The id is the receipt's, but the number is the document's.
  const found = owner('RETAIL_SALE', sale, document.documentNumber);
  return found && { ...found, day: document.documentDate };
}

function documentAsOwner(records: CompanyRecords, id: string): Owner {
  const document = records.tradeDocuments.find(id);
  // A receipt goes before its document: a document that has one is reported as RETAIL_SALE, any
  // other as TRADE_DOCUMENT.
  return document
    ? (ownerOfDocument(records, document) ?? owner('TRADE_DOCUMENT', document, document.documentNumber))
    : null;
}

/** What has moved the goods; nothing for a movement, a transfer or a count that is taken back by itself. */
export function ownerOfMovement(
  records: CompanyRecords,
  { referenceType, referenceId = '' }: StockMovement,
): Owner {
  switch (referenceType) {
    case 'TRADE_DOCUMENT':
      return documentAsOwner(records, referenceId);
    case 'EXPENSE_VOUCHER': {
      const voucher = records.expenseVouchers.find(referenceId);
      return owner(referenceType, voucher, voucher?.number);
    }
    case 'PRODUCTION_VOUCHER': {
      const voucher = records.productionVouchers.find(referenceId);
      return owner(referenceType, voucher, voucher?.voucherNumber);
    }
    case 'PRODUCTION_ORDER': {
      const order = records.productionOrders.find(referenceId);
      return owner(referenceType, order, order?.orderNumber);
    }
    case 'ECOMMERCE_ORDER': {
      const order = records.ecommerceOrders.find(referenceId);
      return owner(referenceType, order, order?.externalOrderNo);
    }
    case 'SERVICE_TICKET': {
      const ticket = records.serviceTickets.find(referenceId);
      return owner(referenceType, ticket, ticket?.ticketNumber);
    }
    case 'TRADE_FILE': {
      const file = records.tradeFiles.find(referenceId);
      return owner(referenceType, file, file?.number);
    }
    // A reference type without a case above has no owner, so refuseOwned lets its movement be
    // undone by itself. A new type that must be undone through its record needs a case here.
    default:
      return null;
  }
}

/** What has moved the money; nothing for what is taken back by itself, also where it settles an invoice. */
export function ownerOfCash(records: CompanyRecords, transaction: Stored<CashTransaction>): Owner {
  const { id, documentNumber, tradeDocumentId = '' } = transaction;
  const [event] = records.chequeEvents.with('cashTransactionId', id);
  // A cheque event decides at once; loans, vouchers and receipts are not looked at any more.
  if (event) {
    const cheque = records.cheques.get(event.chequeId);
    return owner('CHEQUE', cheque, cheque.portfolioNumber);
  }
  const [loan] = records.loans.with('disbursementId', id);
  const [voucher] = records.expenseVouchers.with('number', documentNumber);
  const [sale] = records.retailSales.with('tradeDocumentId', tradeDocumentId);
  // The order matters if several match: a loan wins over a voucher, and a voucher over a receipt.
  // A trade document counts only if a receipt belongs to it, so cash that settles a plain invoice
  // ends as null.
  return (
    owner('LOAN', loan, loan?.code) ??
    owner('EXPENSE_VOUCHER', voucher, documentNumber) ??
    (sale ? documentAsOwner(records, tradeDocumentId) : null)
  );
}

/** What has written on a current account; nothing for an entry that was made by hand. */
export function ownerOfEntry(
  records: CompanyRecords,
  { documentNumber = '', tradeDocumentId = '' }: AccountTransaction,
): Owner {
  // Without a document number the entry has no owner, even if it names a trade document.
  if (!documentNumber) return null;
  const [payment] = records.cashTransactions.with('documentNumber', documentNumber);
  if (payment) {
    const account = records.cashAccounts.get(payment.cashAccountId);
    // A payment is followed to what caused it, such as a cheque or a loan. If nothing did, the
    // cash account itself is the owner, and the lookups below are not reached.
    return ownerOfCash(records, payment) ?? owner('CASH_ACCOUNT', account, documentNumber);
  }
  const [cheque] = records.cheques.with('portfolioNumber', documentNumber);
  const [voucher] = records.expenseVouchers.with('number', documentNumber);
  return (
    documentAsOwner(records, tradeDocumentId) ??
    owner('CHEQUE', cheque, documentNumber) ??
    owner('EXPENSE_VOUCHER', voucher, documentNumber)
  );
}

/** Refuses to undo by itself what belongs to a record. */
export function refuseOwned(record: Owner) {
  if (!record) return;
  const { type, number } = record;
  throw conflict(
    `Bu hareket ${number} numaralı kayıttan (${RECORD_LABELS[type]}) geliyor; o kayıttan geri alın.`,
  );
}
