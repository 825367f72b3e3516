import { createQueries } from '@/data';
import type { DateRangeQuery, DecimalString } from '@/domain';

/** The members that are optional are absent for users who may not see costs. */
export type ProfitLossResult = {
  currency: string;
  revenue: { net: DecimalString; salesInvoices: DecimalString; salesReturns: DecimalString };
  costOfSales?: DecimalString;
  grossProfit?: DecimalString;
  otherIncome: { total: DecimalString };
  expenses: { total: DecimalString; lines: { name: string; total: DecimalString }[] };
  netProfit?: DecimalString;
  /** "YYYY-MM" */
  monthly: { month: string; revenue: DecimalString; netProfit?: DecimalString }[];
  /** Entries in other currencies, which the totals leave out. */
  otherCurrencyCount: number;
};

type InvoiceTax = {
  netTax: DecimalString;
  invoices: { rate: number; base: DecimalString; tax: DecimalString }[];
};

export type VatResult = {
  currency: string;
  /** Below 0 it is carried forward. */
  payable: DecimalString;
  outputVat: DecimalString;
  inputVat: DecimalString;
  sales: InvoiceTax;
  purchases: InvoiceTax;
  cash: { incomeTax: DecimalString; expenseTax: DecimalString };
  /** "YYYY-MM" */
  monthly: { month: string; outputVat: DecimalString; inputVat: DecimalString }[];
  /** Documents in other currencies, which the totals leave out. */
  otherCurrencyCount: number;
};

const { get } = createQueries('finance:reports:');

export const financeReports = {
  profitLoss: (range: DateRangeQuery) =>
    get<ProfitLossResult>('finance-reports/profit-loss', { query: range }),
  vat: (range: DateRangeQuery) => get<VatResult>('finance-reports/vat', { query: range }),
};
