import type { z } from 'zod';
import {
  type CurrentAccountTransactionType,
  calcTradeTotals,
  type createTradeDocumentRequestSchema,
  type DecimalString,
  type InvoiceAgingBucket,
  type StockMovementType,
  TRADE_DOCUMENT_KIND_META,
  type TradeDocumentKind,
  type TradeDocumentStatus,
  type TradeSide,
} from '@/domain';
import { daysBetween, turkishDay } from '@/domain/core/calendar';
import { sum } from '@/domain/core/sum';
import { netOf } from './cash';
import { bookOnAccount } from './current-accounts/ledger';
import { takeNumber } from './numbering';
import type { CompanyRecords } from './records';
import { moveStock } from './stock';
import { now, type Stored } from './store';

type DocumentRequest = z.output<typeof createTradeDocumentRequestSchema>;

export type TradeDocument = DocumentRequest & {
  documentNumber: string;
  status: TradeDocumentStatus;
  /** That of the current account. */
  currency: string;
};

export const createDocument = (records: CompanyRecords, request: DocumentRequest) =>
  records.tradeDocuments.create({
    ...request,
    documentNumber: takeNumber(records, TRADE_DOCUMENT_KIND_META[request.kind].sequence),
    status: 'DRAFT',
    currency: records.currentAccounts.get(request.currentAccountId).currency,
  });

/** What posting writes to the current account and to the stock. */
const EFFECTS: {
  [Kind in TradeDocumentKind]?: { entry?: CurrentAccountTransactionType; movement: StockMovementType };
} = {
  SALES_INVOICE: { entry: 'SALES_INVOICE_DEBIT', movement: 'SALES_INVOICE_OUT' },
  SALES_RETURN: { entry: 'SALES_RETURN_CREDIT', movement: 'SALES_RETURN_IN' },
  PURCHASE_INVOICE: { entry: 'PURCHASE_INVOICE_CREDIT', movement: 'PURCHASE_INVOICE_IN' },
  PURCHASE_RETURN: { entry: 'PURCHASE_RETURN_DEBIT', movement: 'PURCHASE_RETURN_OUT' },
  SALES_DELIVERY: { movement: 'WAYBILL_OUT' },
  SALES_DELIVERY_RETURN: { movement: 'WAYBILL_IN' },
  PURCHASE_DELIVERY: { movement: 'WAYBILL_IN' },
  PURCHASE_DELIVERY_RETURN: { movement: 'WAYBILL_OUT' },
};

export const totalsOf = ({ lines, withholdingRate }: TradeDocument) =>
  calcTradeTotals(lines, withholdingRate);

/** Makes a draft count: on the current account and, for its goods, in the warehouse. */
export function postDocument(records: CompanyRecords, document: Stored<TradeDocument>) {
  const { id, kind, currentAccountId, documentNumber, documentDate, warehouseId } = document;
  const { label, accountDirection, stockDirection } = TRADE_DOCUMENT_KIND_META[kind];
  const effect = EFFECTS[kind];
  const description = `${label} ${documentNumber}`;

  if (effect?.entry && accountDirection) {
    bookOnAccount(records, {
      currentAccountId,
      type: effect.entry,
      direction: accountDirection,
      amount: totalsOf(document).grandTotal.toFixed(2),
      description,
      date: documentDate,
      documentNumber,
    });
  }
  if (effect && stockDirection && warehouseId) {
    const lines = document.lines.flatMap(({ productId, quantity, unitPrice }) => {
      if (!productId || records.products.get(productId).type !== 'STOCKED') return [];
      const unitCost = stockDirection === 'IN' ? unitPrice : undefined;
      return [{ productId, warehouseId, direction: stockDirection, quantity, unitCost }];
    });
    if (lines.length > 0) {
      moveStock(records, { type: effect.movement, documentDate, description, lines });
    }
  }
  return records.tradeDocuments.update(id, { status: 'POSTED' });
}

/** Posted invoices of which something is unpaid, with what that is and how long it is overdue. */
export function openInvoices(records: CompanyRecords, side: TradeSide, accountId?: string) {
  const { tradeDocuments, cashTransactions } = records;
  const today = turkishDay(now());
  const documents = accountId ? tradeDocuments.with('currentAccountId', accountId) : tradeDocuments.all();
  return documents.flatMap((document) => {
    const meta = TRADE_DOCUMENT_KIND_META[document.kind];
    const isInvoice = meta.side === side && meta.category === 'INVOICE' && !meta.isReturn;
    if (!isInvoice || document.status !== 'POSTED') return [];
    const paid = Math.abs(netOf(cashTransactions.with('tradeDocumentId', document.id)));
    const remaining = totalsOf(document).grandTotal - paid;
    const daysOverdue = daysBetween(document.dueDate ?? document.documentDate, today);
    return remaining >= 0.01 ? [{ document, remaining, daysOverdue }] : [];
  });
}

type OpenInvoice = ReturnType<typeof openInvoices>[number];

/** What is open of the invoices, by how long it is overdue. */
export function agingOf(invoices: readonly OpenInvoice[]): Record<InvoiceAgingBucket, DecimalString> {
  const overdue = (from: number, to: number) =>
    sum(
      invoices.flatMap(({ daysOverdue: days, remaining }) => (days >= from && days <= to ? remaining : [])),
    ).toFixed(2);
  return {
    current: overdue(Number.NEGATIVE_INFINITY, 0),
    d1_30: overdue(1, 30),
    d31_60: overdue(31, 60),
    d61_90: overdue(61, 90),
    d90_plus: overdue(91, Number.POSITIVE_INFINITY),
  };
}
