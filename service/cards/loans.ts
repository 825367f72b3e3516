/*
 * Takes a loan from its payout to its end and keeps the cash book in step with it. takeLoan plans
 * the instalments, payInstalment and closeEarly settle them through bookPayment, and reopenLoan
 * takes a settlement back. A payment leaves two records, a cash transaction and a loan payment,
 * and their shared document number is how the undoing functions find the loan again. What is still
 * owed is not stored as a figure: openInstalments derives it from the status and the paid amounts.
 */
import { randomUUID } from 'node:crypto';
import type { z } from 'zod';
import {
  buildLoanSchedule,
  type closeLoanEarlyRequestSchema,
  type DecimalString,
  type LoanStatus,
  type loanRequestSchema,
  type payLoanInstallmentRequestSchema,
  type Undoing,
} from '@/domain';
import { currency as lira } from '../finance/accruals';
import { bookCash, type CashTransaction, usableAccount } from '../finance/cash';
import { reverseCash } from '../finance/cash-transactions';
import { conflict, invalidField } from '../http';
import { total } from '../money';
import type { CompanyRecords } from '../records';
import type { Stored } from '../store';

export type Instalment = {
  id: string;
  sequence: number;
  dueDate: string;
  principal: DecimalString;
  interest: DecimalString;
  tax: DecimalString;
  total: DecimalString;
  paidAmount: DecimalString;
};

export type Loan = z.output<typeof loanRequestSchema> & {
  status: LoanStatus;
  currency: string;
  cancelReason?: string;
  /** The transaction that brought the money. */
  disbursementId?: string;
  installments: Instalment[];
};

/**
 * Written by bookPayment next to the cash transaction with the same documentNumber.
 */
export type LoanPayment = {
  loanId: string;
  paymentDate: string;
  kind: 'INSTALLMENT' | 'EARLY_CLOSE';
  /**
   * Left out for an early closure, which settles several instalments at once; reopenLoan relies on
   * that.
   */
  installmentSequence?: number;
  cashAccountId: string;
  documentNumber: string;
  amount: DecimalString;
  /** How much of the amount is the loan itself; the rest is what it costs. */
  principal: DecimalString;
  /**
   * A payment that was taken back stays on record with this mark, and paymentsOf skips it.
   */
  isReversed?: boolean;
};

/**
 * Compared as numbers, because as text '100.00' would come before '99.00'.
 */
export const isPaid = (instalment: Instalment) => Number(instalment.paidAmount) >= Number(instalment.total);

/**
 * The status has to be asked first: an early closure leaves paidAmount at '0.00', so by the
 * amounts alone a closed loan would still seem to owe its remaining instalments.
 */
export const openInstalments = ({ status, installments }: Loan) =>
  status === 'ACTIVE' ? installments.filter((instalment) => !isPaid(instalment)) : [];

export const sumOf = (instalments: readonly Instalment[], part: 'principal' | 'total') =>
  total(instalments.map((instalment) => Number(instalment[part])));

/** Works out the plan of a loan and, where the loan is paid out into an account, books the money. */
export function takeLoan(records: CompanyRecords, request: z.output<typeof loanRequestSchema>): Loan {
  const { code, name, cashAccountId, principal, fees, startDate } = request;
  // Looked up even if nothing is to be booked, since the account also decides the currency of the
  // loan.
  const account = cashAccountId ? usableAccount(records, cashAccountId) : undefined;
  // The fees are held back from the payout: a principal of 100000 with fees of 1500 books
  // 98500.00, while the loan and its plan keep the full 100000.
  const disbursement =
    request.disburse && account
      ? bookCash(records, {
          cashAccountId: account.id,
          type: 'LOAN_DISBURSEMENT',
          direction: 'IN',
          amount: total([Number(principal), -Number(fees)]).toFixed(2),
          transactionDate: startDate,
          description: `${code} ${name} kullanımı`,
        })
      : undefined;
  const installments = buildLoanSchedule({ ...request, principal: Number(principal) }).map((row) => ({
    id: randomUUID(),
    sequence: row.sequence,
    dueDate: row.dueDate,
    principal: row.principal.toFixed(2),
    interest: row.interest.toFixed(2),
    tax: row.tax.toFixed(2),
    total: row.total.toFixed(2),
    paidAmount: '0.00',
  }));
  // The loan is handed back without being stored here. It carries the id of the payout, by which
  // cancelLoan and principalIn find that transaction later.
  return {
    ...request,
    status: 'ACTIVE',
    currency: account?.currency ?? lira,
    disbursementId: disbursement?.id,
    installments,
  };
}

type Payment = z.output<typeof closeLoanEarlyRequestSchema>;

/** Takes an amount and what comes on top of it out of an account. */
function bookPayment(
  records: CompanyRecords,
  { id, code, name, currency, startDate }: Stored<Loan>,
  { cashAccountId, paymentDate, penalty }: Payment,
  settled: readonly Instalment[],
  kind: LoanPayment['kind'],
) {
  // The dates are compared as text. A payment on the start date itself is accepted.
  if (paymentDate < startDate) {
    throw invalidField('paymentDate', 'Kredi bu tarihte daha alınmamıştı.');
  }
  const account = usableAccount(records, cashAccountId, currency);
  const principal = sumOf(settled, 'principal');
  const isEarly = kind === 'EARLY_CLOSE';
  // An early closure pays the open principal without the planned interest and tax, an instalment
  // its full total; the penalty comes on top of either. With open principals of 1000 and 1050 and
  // a penalty of 50, closing costs 2100.00. Paying just the first, with a total of 1100 and the
  // same penalty, costs 1150.00.
  const amount = total([isEarly ? principal : sumOf(settled, 'total'), Number(penalty)]).toFixed(2);
  const installmentSequence = isEarly ? undefined : settled[0]?.sequence;
  const what = isEarly ? 'erken kapama' : `${installmentSequence}. taksit`;
  // Booked before the loan payment, which needs the document number that this returns.
  const { documentNumber } = bookCash(records, {
    cashAccountId: account.id,
    type: 'LOAN_PAYMENT',
    direction: 'OUT',
    amount,
    transactionDate: paymentDate,
    description: `${code} ${name} ${what}`,
  });
  records.loanPayments.create({
    loanId: id,
    paymentDate,
    kind,
    installmentSequence,
    cashAccountId,
    documentNumber,
    amount,
    principal: principal.toFixed(2),
  });
}

export const paymentsOf = ({ loanPayments }: CompanyRecords, loanId: string) =>
  loanPayments.with('loanId', loanId).filter(({ isReversed }) => !isReversed);

/** What taking back a payment comes to for its loan. */
export function undoingOfLoanPayment(
  records: CompanyRecords,
  documentNumber: string,
): Pick<Undoing, 'obstacle' | 'reopened'> {
  // A document number without a loan payment belongs to some other cash transaction, so there is
  // nothing to hold it back or to reopen.
  const [payment] = records.loanPayments.with('documentNumber', documentNumber);
  if (!payment) return {};
  const { id, code } = records.loans.get(payment.loanId);
  const record = { type: 'LOAN', id, number: code } as const;
  // An instalment can't be taken back while an early closure stands. reopenLoan would make the
  // loan active again although the payment that closed it still counts. The closure itself has no
  // such obstacle.
  const isClosedSince =
    payment.kind !== 'EARLY_CLOSE' && paymentsOf(records, id).some(({ kind }) => kind === 'EARLY_CLOSE');
  return isClosedSince
    ? { obstacle: { reason: `${code} erken kapatıldı; önce kapama ödemesini geri alın.`, record } }
    : { reopened: [record] };
}

/** Opens again what a payment has settled that was taken back. */
export function reopenLoan({ loans, loanPayments }: CompanyRecords, documentNumber: string) {
  for (const { id, loanId, installmentSequence } of loanPayments.with('documentNumber', documentNumber)) {
    // Marked rather than deleted, so the record stays while cancelLoan no longer counts it as a
    // payment.
    loanPayments.update(id, { isReversed: true });
    // For an early closure the sequence is undefined and matches no instalment, so the status
    // alone brings the open ones back. If 5 of 12 were paid before the closure, those 5 stay paid
    // and the other 7 are open again.
    loans.update(loanId, {
      status: 'ACTIVE',
      installments: loans
        .get(loanId)
        .installments.map((one) =>
          one.sequence === installmentSequence ? { ...one, paidAmount: '0.00' } : one,
        ),
    });
  }
}

/** Pays an instalment that is still open. The last one closes the loan. */
export function payInstalment(
  records: CompanyRecords,
  loan: Stored<Loan>,
  { installmentId, ...payment }: z.output<typeof payLoanInstallmentRequestSchema>,
) {
  // One search covers three cases: an unknown id, an instalment already paid and a loan that is
  // not active all end in the same conflict.
  const instalment = openInstalments(loan).find(({ id }) => id === installmentId);
  if (!instalment) throw conflict('Bu taksit artık açık değil.');
  // Comes before the update, so if the booking throws, the instalment is not marked as paid.
  bookPayment(records, loan, payment, [instalment], 'INSTALLMENT');
  // Comparing by identity works because openInstalments filters the same objects instead of
  // copying them.
  const installments = loan.installments.map((one) =>
    one === instalment ? { ...one, paidAmount: one.total } : one,
  );
  return records.loans.update(loan.id, {
    installments,
    status: installments.every(isPaid) ? 'CLOSED' : 'ACTIVE',
  });
}

/** How much of what was paid out or back is the loan itself; the rest is what it costs. */
export function principalIn(
  { loans, loanPayments }: CompanyRecords,
  { id, documentNumber, amount }: Stored<CashTransaction>,
): DecimalString {
  // A payout is found by the transaction's id, a payment by its document number. A payment of
  // 1150.00 that holds 1000.00 of principal gives 1000.00, and a transaction that belongs to no
  // loan gives its whole amount.
  const [taken] = loans.with('disbursementId', id);
  const [payment] = loanPayments.with('documentNumber', documentNumber);
  return taken?.principal ?? payment?.principal ?? amount;
}

export function closeEarly(records: CompanyRecords, loan: Stored<Loan>, payment: Payment) {
  if (loan.status !== 'ACTIVE') throw conflict('Kredi artık açık değil.');
  // Has to run while the loan is still active, as openInstalments gives nothing for any other
  // status.
  bookPayment(records, loan, payment, openInstalments(loan), 'EARLY_CLOSE');
  return records.loans.update(loan.id, { status: 'CLOSED' });
}

export function cancelLoan(records: CompanyRecords, loan: Stored<Loan>, cancelReason: string) {
  // Payments that were taken back don't count, so a loan can be cancelled once each of its
  // payments is reversed.
  if (loan.status === 'CANCELLED' || paymentsOf(records, loan.id).length > 0) {
    throw conflict('Ödemesi olan veya iptal edilmiş kredi iptal edilemez.');
  }
  // A loan that was never paid out into an account has no transaction to reverse and just changes
  // its status.
  const disbursement = records.cashTransactions.find(loan.disbursementId ?? '');
  if (disbursement) reverseCash(records, disbursement, cancelReason);
  return records.loans.update(loan.id, { status: 'CANCELLED', cancelReason });
}

/** What is left of a loan itself, without its interest. */
export const remainingPrincipal = (loan: Loan) => sumOf(openInstalments(loan), 'principal');
