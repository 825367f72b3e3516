import type { z } from 'zod';
import { type createExchangeDifferenceSchema, createTradeDocumentRequestSchema } from '@/domain';
import { turkishDay } from '@/lib';
import { total } from '../money';
import type { CompanyRecords } from '../records';
import { now, type Stored } from '../store';
import { createDocument, type TradeDocument, totalsOf } from '../trade/documents';

/** What an account is asked for beside its invoices, such as interest on one of them. */
type Claim = { currentAccountId: string; documentNumber: string; amount: number };

type Terms = Pick<
  z.output<typeof createExchangeDifferenceSchema>,
  'taxRate' | 'taxIncluded' | 'documentDate'
>;

/** Adds up the amounts of each account. */
export function byAccount<One extends Claim>(claims: readonly One[]) {
  return [...new Set(claims.map(({ currentAccountId }) => currentAccountId))].map((currentAccountId) => {
    const own = claims.filter((claim) => claim.currentAccountId === currentAccountId);
    return { currentAccountId, claims: own, amount: total(own.map(({ amount }) => amount)) };
  });
}

const maxDescription = 500;

/** Drafts an invoice over the claims on each account. */
export const draftClaims = <One extends Claim>(
  records: CompanyRecords,
  label: string,
  claims: readonly One[],
  { taxRate, taxIncluded, documentDate = turkishDay(now()) }: Terms,
) =>
  byAccount(claims).map(({ currentAccountId, claims, amount }) => {
    const numbers = [...new Set(claims.map(({ documentNumber }) => documentNumber))].join(', ');
    const line = {
      description: `${label}: ${numbers}`.slice(0, maxDescription),
      quantity: '1',
      unitPrice: (taxIncluded ? amount / (1 + taxRate / 100) : amount).toFixed(4),
      taxRate: String(taxRate),
    };
    const request = { kind: 'SALES_INVOICE', currentAccountId, documentDate, lines: [line] };
    return { claims, invoice: createDocument(records, createTradeDocumentRequestSchema.parse(request)) };
  });

export const draftView = (records: CompanyRecords, invoice: Stored<TradeDocument>) => ({
  documentNumber: invoice.documentNumber,
  currentAccountName: records.currentAccounts.get(invoice.currentAccountId).name,
  total: totalsOf(invoice).grandTotal.toFixed(2),
});

/** Whether the invoice over a claim still stands: without it the claim can be made again. */
export const isClaimed = ({ tradeDocuments }: CompanyRecords, invoiceId: string) =>
  (tradeDocuments.find(invoiceId)?.status ?? 'CANCELLED') !== 'CANCELLED';

const standing = ({ tradeDocuments }: CompanyRecords, invoiceIds: readonly (string | undefined)[]) =>
  invoiceIds
    .flatMap((id) => tradeDocuments.find(id ?? '') ?? [])
    .filter(({ status }) => status !== 'CANCELLED');

/** The invoices that stand over interest on this one. */
export const interestInvoicesOn = (records: CompanyRecords, documentId: string) =>
  standing(
    records,
    records.chargedInterest.with('documentId', documentId).map(({ invoiceId }) => invoiceId),
  );

/** The invoices that stand over what a payment has lost by its rate. */
export const differenceInvoicesOn = (records: CompanyRecords, cashTransactionId: string) =>
  standing(
    records,
    records.processedDifferences
      .with('cashTransactionId', cashTransactionId)
      .map(({ invoiceId }) => invoiceId),
  );
