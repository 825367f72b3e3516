/*
 * Works out what a company has gained or lost on payments for lira invoices that are priced in a
 * foreign currency, and claims the gains by draft invoices. The list and the processing both go
 * through differenceOf, which calculates the figure anew on each call, so the two agree as long as
 * the records do. What is stored is only that a payment was processed: with the invoice that
 * claims a gain, or without one for a loss. isProcessed reads these entries back, which hides a
 * payment from the list and refuses a second claim.
 */
import {
  calcTradeLine,
  createExchangeDifferenceSchema,
  type ExchangeDifferenceSide,
  exchangeDifference,
  exchangeDifferenceQuerySchema,
} from '@/domain';
import { sum } from '@/lib';
import { conflict, forbidden, invalid } from '../http';
import type { CompanyRecords } from '../records';
import { get, type MemberContext, post, requireMember } from '../route';
import { notFound, type Stored } from '../store';
import { type TradeDocument, totalsOf } from '../trade/documents';
import { permissionTo } from '../trade/permissions';
import { currency as lira } from './accruals';
import { type CashTransaction, isCashReversed } from './cash';
import { paymentsFor } from './cash-transactions';
import { byAccount, draftClaims, draftView, isClaimed } from './claims';
import { rateOn } from './rates';

/** A payment whose difference has been settled: by an invoice, or by the other party's. */
export type ProcessedDifference = { cashTransactionId: string; invoiceId?: string };

/** The currency that a lira invoice is priced in, its rate, and the share of the invoice that it sets. */
function pricingOf({ currency, lines }: TradeDocument) {
  // The first line with a foreign price settles the currency and the rate for the whole invoice.
  // If the lines in that currency come to 600 of a total of 1,000, the share is 0.6, and the other
  // 400 bear no difference.
  const priced = lines.find(({ priceCurrency }) => priceCurrency && priceCurrency !== lira);
  if (currency !== lira || !priced?.priceCurrency) return undefined;
  const totalOf = (some: TradeDocument['lines']) => sum(some.map((line) => calcTradeLine(line).total));
  const own = lines.filter(({ priceCurrency }) => priceCurrency === priced.priceCurrency);
  return {
    currency: priced.priceCurrency,
    rate: priced.priceRate ?? '',
    share: totalOf(own) / totalOf(lines),
  };
}

const kinds = {
  SALES: { payment: 'COLLECTION', invoice: 'SALES_INVOICE' },
  PURCHASE: { payment: 'PAYMENT', invoice: 'PURCHASE_INVOICE' },
} as const;

/** What a payment has settled of the invoice that it names. Whoever rounds up pays the rest on account. */
function settledBy(
  records: CompanyRecords,
  transaction: Stored<CashTransaction>,
  invoice: Stored<TradeDocument>,
) {
  // The place in this list says which payments came earlier. indexOf compares by identity, so the
  // transaction must be the very object that the list holds, not a copy.
  const payments = paymentsFor(records, invoice.id);
  const earlier = payments.slice(0, payments.indexOf(transaction));
  const before = sum(earlier.map(({ amount }) => Number(amount)));
  // With an invoice of 1,000 and 700 paid before, a payment of 500 settles min(500, 300) = 300.
  // Once earlier payments exceed the total the rest is negative, and Math.max turns it into 0.
  return Math.max(0, Math.min(Number(transaction.amount), totalsOf(invoice).grandTotal - before));
}

/** What a payment has gained or lost for the company, if its invoice is priced in a foreign currency. */
function differenceOf(
  records: CompanyRecords,
  transaction: Stored<CashTransaction>,
  side: ExchangeDifferenceSide,
) {
  const { id, type, tradeDocumentId, transactionDate, documentNumber } = transaction;
  const invoice = records.tradeDocuments.find(tradeDocumentId ?? '');
  const { payment, invoice: kind } = kinds[side];
  // A payment without an invoice ends here, too, as an undefined kind equals neither of the two.
  // The list drops an undefined result, and processing answers it with "not found".
  if (type !== payment || invoice?.kind !== kind || isCashReversed(records, id)) return undefined;
  const pricing = pricingOf(invoice);
  if (!pricing) return undefined;
  const amount = settledBy(records, transaction, invoice);
  // Without a rate for the day this is null, and so is the difference below: the list still shows
  // the row, but it cannot be processed.
  const paymentRate = rateOn(records, pricing.currency, transactionDate)?.selling ?? null;
  // Only the part priced in the currency counts. If 10,000 lira are paid at 22 for an invoice at
  // 20, the gain is 10,000 × (22 / 20 − 1) = 1,000, and with a share of 0.6 it is 600.
  const gain =
    paymentRate && exchangeDifference(amount * pricing.share, Number(pricing.rate), Number(paymentRate));
  return {
    cashTransactionId: id,
    currentAccountId: invoice.currentAccountId,
    currentAccountName: records.currentAccounts.get(invoice.currentAccountId).name,
    documentId: invoice.id,
    documentNumber: invoice.documentNumber,
    paymentDate: transactionDate,
    paymentNumber: documentNumber,
    paidAmount: amount.toFixed(2),
    currency: pricing.currency,
    invoiceRate: pricing.rate,
    paymentRate,
    // What the seller gains, the buyer loses.
    difference: gain === null ? null : ((side === 'SALES' ? 1 : -1) * Number(gain)).toFixed(2),
  };
}

/**
 * An entry without an invoice holds for good. One with an invoice holds only while that invoice
 * still counts as a claim, so a cancelled claim opens the payment again, and a payment may gather
 * several entries over time.
 */
const isProcessed = (records: CompanyRecords, id: string) =>
  records.processedDifferences
    .with('cashTransactionId', id)
    .some(({ invoiceId }) => !invoiceId || isClaimed(records, invoiceId));

function list({ records, query, can }: MemberContext) {
  const { side, dateFrom, dateTo, currentAccountId, includeProcessed } = query(exchangeDifferenceQuerySchema);
  // The side is known only from the query, so the right to see its kind of invoice is checked here
  // and not by the route.
  if (!can(permissionTo('view', kinds[side].invoice))) throw forbidden();
  return records.cashTransactions
    .all()
    .filter(({ transactionDate }) => transactionDate >= dateFrom && transactionDate <= dateTo)
    .flatMap((payment) => differenceOf(records, payment, side) ?? [])
    .filter((row) => !currentAccountId || row.currentAccountId === currentAccountId)
    .filter((row) => includeProcessed || !isProcessed(records, row.cashTransactionId))
    .sort((a, b) => a.paymentDate.localeCompare(b.paymentDate));
}

function process({ records, body }: MemberContext) {
  const { side, cashTransactionIds, ...terms } = body(createExchangeDifferenceSchema);
  // All payments are checked before the first draft or entry is written, so one that is refused
  // here leaves nothing half done.
  const claims = cashTransactionIds.map((id) => {
    const row = differenceOf(records, records.cashTransactions.get(id), side);
    if (!row) throw notFound();
    if (isProcessed(records, id)) throw conflict(`${row.paymentNumber} için kur farkı zaten işlenmiş.`);
    // Number(null) is 0, so this refuses a payment without a rate as well as one whose difference
    // is 0.00.
    if (!Number(row.difference)) throw invalid(`${row.paymentNumber} için işlenecek kur farkı yok.`);
    return { ...row, amount: Number(row.difference) };
  });
  const drafts = draftClaims(
    records,
    'Kur farkı',
    claims.filter(({ amount }) => amount > 0),
    terms,
  );
  // A draft can gather several payments, and each of them gets its own entry pointing to that
  // invoice.
  for (const { claims, invoice } of drafts) {
    for (const { cashTransactionId } of claims) {
      records.processedDifferences.create({ cashTransactionId, invoiceId: invoice.id });
    }
  }
  // A loss is for the other party to invoice, so it gets an entry but no draft. The answer reports
  // it by account, without the minus sign.
  const against = claims.filter(({ amount }) => amount < 0);
  for (const { cashTransactionId } of against) records.processedDifferences.create({ cashTransactionId });
  return {
    documents: drafts.map(({ invoice }) => draftView(records, invoice)),
    againstUs: byAccount(against).map(({ currentAccountId, amount }) => ({
      currentAccountName: records.currentAccounts.get(currentAccountId).name,
      total: Math.abs(amount).toFixed(2),
    })),
  };
}

export const exchangeDifferenceRoutes = [
  get('exchange-differences', requireMember(['sales.view', 'purchase.view']), list),
  post('exchange-differences', requireMember('sales.manage'), process),
];
