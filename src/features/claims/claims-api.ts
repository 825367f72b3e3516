import { createQueries, createWrites } from '@/data';
import type {
  CreateExchangeDifference,
  CreateLateInterest,
  DecimalString,
  ExchangeDifferenceQuery,
  LateInterestQuery,
} from '@/domain';

/** A payment of a lira invoice with foreign prices, at the rate of its day. Paid amounts are in lira. */
export type ExchangeDifference = {
  cashTransactionId: string;
  currentAccountName: string;
  documentId?: string;
  documentNumber: string;
  paymentDate: string;
  paymentNumber: string;
  paidAmount: DecimalString;
  /** That of the prices. */
  currency: string;
  invoiceRate: DecimalString;
  paymentRate?: DecimalString;
  /** In lira: above 0 in the company's favour. None without a rate on the day of the payment. */
  difference?: DecimalString;
};

/** What an overdue invoice in lira has cost since, or since it was last charged. */
export type LateInterest = {
  documentId: string;
  currentAccountName: string;
  documentNumber: string;
  dueDate: string;
  remaining: DecimalString;
  /** The first day that bears interest. */
  startDate: string;
  /** The last one, where it isn't the day of the question: earlier days may have been left over. */
  until?: string;
  days: number;
  interest: DecimalString;
};

export type DraftInvoice = { documentNumber: string; currentAccountName: string; total: DecimalString };

const { get } = createQueries('finance:claims:');
const { post } = createWrites('finance:');
const always = { staleMs: 0 };

/**
 * What other companies owe beside their invoices. It is claimed with draft invoices, one for each account, as the
 * list says whose key is `readAs`.
 */
export const claims = {
  exchangeDifferences: (query: ExchangeDifferenceQuery) =>
    get<ExchangeDifference[]>('exchange-differences', { query, ...always }),
  settleDifferences: (body: CreateExchangeDifference, readAs: string) =>
    post<{
      documents: DraftInvoice[];
      /** Left for the other party to invoice. */
      againstUs: { currentAccountName: string; total: DecimalString }[];
    }>('exchange-differences', body, {
      about: { key: readAs, linesOf: body.cashTransactionIds },
    }),
  lateInterest: (query: LateInterestQuery) => get<LateInterest[]>('late-interest', { query, ...always }),
  chargeInterest: (body: CreateLateInterest, readAs: string) =>
    post<{ documents: DraftInvoice[] }>('late-interest', body, {
      about: { key: readAs, linesOf: body.documentIds },
    }),
};
