/*
 * Turns three sample loans into history events: one for taking each loan and one for every
 * instalment paid. Both go through the same functions as the routes, so the sample data follows
 * the same rules.
 */
import { type LoanRequest, loanRequestSchema } from '@/domain';
import { addMonths, turkishDay } from '@/lib';
import { findByName, type HistoryEvent } from '../history';
import { now } from '../store';
import { payInstalment, takeLoan } from './loans';

/**
 * The dates and the account's id are known only when the event runs, so the loan gives days and an
 * account name instead.
 */
type Taken = Omit<LoanRequest, 'startDate' | 'firstDueDate' | 'cashAccountId'> & {
  daysAgo: number;
  account: string;
  /** How many days ago the instalments were paid, one after the other. */
  paid: number[];
};

/**
 * The place in paid is the place of the instalment: KRD0001 has all three of its instalments paid,
 * KRD0002 the first three of 24, KRD0003 none.
 */
const loans: Taken[] = [
  {
    code: 'KRD0001',
    name: 'Kısa vadeli hammadde kredisi',
    bankName: 'Deneme Bankası',
    principal: '90000',
    annualRate: 41,
    bsmvRate: 5,
    termMonths: 3,
    daysAgo: 290,
    account: 'Ticari Hesap',
    paid: [259, 228, 198],
  },
  {
    code: 'KRD0002',
    name: 'CNC işleme merkezi yatırım kredisi',
    bankName: 'Örnek Bankası',
    principal: '360000',
    fees: '3600',
    annualRate: 38.5,
    bsmvRate: 5,
    termMonths: 24,
    repayment: 'EQUAL_PRINCIPAL',
    daysAgo: 130,
    account: 'Ticari Hesap',
    paid: [99, 69, 38],
  },
  {
    code: 'KRD0003',
    name: 'İhracat hazırlık kredisi',
    bankName: 'Örnek Bankası',
    principal: '12000',
    annualRate: 7.25,
    termMonths: 6,
    repayment: 'BULLET',
    daysAgo: 20,
    account: 'Avro Hesabı',
    paid: [],
  },
];

export const loanHistory: HistoryEvent[] = loans.flatMap(({ daysAgo, account, paid, ...request }) => [
  {
    daysAgo,
    apply(records) {
      // Here now() stands for the event's own day, so no days are subtracted.
      const startDate = turkishDay(now());
      const loan = loanRequestSchema.parse({
        ...request,
        cashAccountId: findByName(records.cashAccounts, account).id,
        startDate,
        firstDueDate: addMonths(startDate, 1),
      });
      records.loans.create(takeLoan(records, loan));
    },
  },
  ...paid.map(
    (daysAgo, index): HistoryEvent => ({
      daysAgo,
      apply(records) {
        // Looked up anew for each payment, because the loan and its instalment ids exist only once
        // the first event has run.
        const loan = findByName(records.loans, request.name);
        payInstalment(records, loan, {
          installmentId: loan.installments[index]?.id ?? '',
          cashAccountId: findByName(records.cashAccounts, account).id,
          paymentDate: turkishDay(now()),
          penalty: '0',
        });
      },
    }),
  ),
]);
