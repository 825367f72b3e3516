import { apiClient, apiPath, createQueries, createWrites } from '@/data';
import type {
  CreateExpenseVoucher,
  DecimalString,
  ExpenseVoucherSettlement,
  ExpenseVoucherStatus,
  Undoing,
} from '@/domain';

/** A purchase from somebody who issues no invoices. All amounts are in lira. */
export type ExpenseVoucher = {
  id: string;
  number: string;
  documentDate: string;
  /** Who sold the goods or did the work. */
  personName: string;
  /** In percent. */
  withholdingRate: DecimalString | number;
  withholdingTotal: DecimalString;
  grossTotal: DecimalString;
  /** What was paid, or is still to be paid. */
  netTotal: DecimalString;
  status: ExpenseVoucherStatus;
  settlement: ExpenseVoucherSettlement;
  cashAccountName?: string;
  currentAccountName?: string;
  cancelReason?: string;
  undoing?: Undoing;
  lines: {
    productCode?: string;
    description: string;
    quantity: DecimalString;
    unitPrice: DecimalString;
    amount: DecimalString;
  }[];
};

/** The tax withheld in a year. */
export type WithholdingSummary = {
  /** Each as "YYYY-MM". */
  months: { month: string; count: number; gross: DecimalString; withholding: DecimalString }[];
  totals: { count: number; withholding: DecimalString; net: DecimalString };
};

const { get } = createQueries('finance:expense-vouchers:');
const { post } = createWrites('finance:', 'inv:');

export const expenseVouchers = {
  list: () => get<ExpenseVoucher[]>('expense-vouchers', { staleMs: 0 }),
  withholding: (year: string) =>
    get<WithholdingSummary>('expense-vouchers/withholding', { query: { year }, staleMs: 0 }),
  create: (body: CreateExpenseVoucher) => post<ExpenseVoucher>('expense-vouchers', body),
  cancel: (id: string, reason: string) => post(apiPath`expense-vouchers/${id}/cancel`, { reason }),
  pdf: (id: string) => apiClient.getBinary(apiPath`expense-vouchers/${id}/pdf`),
};
