/*
 * Serves the company's loans with their instalments, payments and a summary in lira. Taking,
 * paying, closing and cancelling are done by the functions in ./loans; the routes here find the
 * loan, check the request and answer with a card of the loan that comes back. What state an
 * instalment is in is not read from a field but derived from its payment, the loan's status and
 * today's date.
 */
import { z } from 'zod';
import {
  cancelLoanRequestSchema,
  closeLoanEarlyRequestSchema,
  type DecimalString,
  LOAN_STATUSES,
  loanEffectiveAnnualCost,
  loanRequestSchema,
  paginationQuerySchema,
  payLoanInstallmentRequestSchema,
} from '@/domain';
import { turkishDay } from '@/lib';
import { currency as lira } from '../finance/accruals';
import { convert } from '../finance/rates';
import { total } from '../money';
import { resource } from '../resource';
import { get, type MemberContext, post, requireMember } from '../route';
import { now, type Stored } from '../store';
import {
  cancelLoan,
  closeEarly,
  type Instalment,
  isPaid,
  type Loan,
  openInstalments,
  payInstalment,
  paymentsOf,
  remainingPrincipal,
  sumOf,
  takeLoan,
} from './loans';

/** What has neither been paid nor is to be paid any more was waived. */
function statusOf(loan: Loan, instalment: Instalment) {
  // The order of the tests matters: what was paid stays PAID after the loan has ended, and only
  // then does an ended loan make the rest WAIVED.
  if (isPaid(instalment)) return 'PAID';
  if (loan.status !== 'ACTIVE') return 'WAIVED';
  const today = turkishDay(now());
  // The due day itself is not late yet. On 2025-03-15, an instalment due on 2025-03-10 is OVERDUE,
  // those due on 2025-03-15 and 2025-03-28 are DUE, and one due on 2025-04-10 is UPCOMING.
  if (instalment.dueDate < today) return 'OVERDUE';
  return instalment.dueDate.slice(0, 7) === today.slice(0, 7) ? 'DUE' : 'UPCOMING';
}

function loanRow(loan: Stored<Loan>) {
  // Takes the instalments and the disbursement's id out of the row; loanCard puts back only the
  // instalments.
  const { installments, disbursementId, ...row } = loan;
  const open = openInstalments(loan);
  // Relies on the open instalments being in order of their due dates. With none left, the next
  // date and amount stay undefined.
  const [next] = open;
  return {
    ...row,
    remainingPrincipal: remainingPrincipal(loan).toFixed(2),
    paidCount: installments.filter(isPaid).length,
    nextDueDate: next?.dueDate,
    nextAmount: next?.total,
    overdueCount: open.filter((instalment) => statusOf(loan, instalment) === 'OVERDUE').length,
  };
}

/**
 * The effective cost is reckoned on what the company really received: a principal of 360000 with
 * fees of 3600 counts as 356400. What was paid is summed from the payments, each of which may name
 * another account than the loan's.
 */
function loanCard(loan: Stored<Loan>, { records }: MemberContext) {
  const { id, principal, fees, cashAccountId, installments } = loan;
  const payments = paymentsOf(records, id);
  const nameOf = (accountId: string | null | undefined) => records.cashAccounts.find(accountId ?? '')?.name;
  return {
    ...loanRow(loan),
    cashAccountName: nameOf(cashAccountId),
    effectiveAnnualCost: loanEffectiveAnnualCost(
      Number(principal) - Number(fees),
      installments.map((instalment) => Number(instalment.total)),
    ),
    remainingTotal: sumOf(openInstalments(loan), 'total').toFixed(2),
    paidTotal: total(payments.map(({ amount }) => Number(amount))).toFixed(2),
    installments: installments.map((instalment) => ({ ...instalment, status: statusOf(loan, instalment) })),
    payments: payments.map((payment) => ({ ...payment, cashAccountName: nameOf(payment.cashAccountId) })),
  };
}

/** What the company owes to banks, in lira. */
function summary({ records }: MemberContext) {
  const loans = records.loans.with('status', 'ACTIVE');
  const month = turkishDay(now()).slice(0, 7);
  const open = loans.flatMap((loan) =>
    openInstalments(loan).map((instalment) => {
      // Loans may be in different currencies, so each amount is converted before anything is added
      // up. One that can't be converted counts as 0 instead of stopping the summary.
      const inLira = (amount: DecimalString) =>
        convert(records, Number(amount), { from: loan.currency }) ?? 0;
      return {
        principal: inLira(instalment.principal),
        total: inLira(instalment.total),
        isThisMonth: instalment.dueDate.startsWith(month),
        isOverdue: statusOf(loan, instalment) === 'OVERDUE',
      };
    }),
  );
  // Overlaps with what is due this month: an instalment due on the 5th is in both figures on the
  // 15th, so the two must not be added together.
  const overdue = open.filter(({ isOverdue }) => isOverdue);
  const totalOf = (instalments: typeof open) => total(instalments.map((instalment) => instalment.total));
  return {
    remainingPrincipal: total(open.map(({ principal }) => principal)).toFixed(2),
    dueThisMonth: totalOf(open.filter(({ isThisMonth }) => isThisMonth)).toFixed(2),
    overdueAmount: totalOf(overdue).toFixed(2),
    currency: lira,
    activeCount: loans.length,
    overdueCount: overdue.length,
  };
}

const loanFor = ({ records, param }: MemberContext) => records.loans.get(param('id'));

/**
 * Paying and closing early ask for cash.transact, while taking and cancelling a loan ask for
 * cash.manage.
 */
export const loanRoutes = [
  ...resource('loans', {
    collection: ({ loans }) => loans,
    view: loanRow,
    card: loanCard,
    can: { read: 'cash.view', write: 'cash.manage' },
    query: z.object({
      ...paginationQuerySchema.shape,
      status: z.enum(['ALL', ...LOAN_STATUSES]).default('ALL'),
    }),
    paged: false,
    filters: { status: ({ status }, asked) => asked === 'ALL' || status === asked },
    // takeLoan returns the loan without putting it in the collection, which is left to resource
    // here and done by hand in the seed.
    create: ({ records, body }) => takeLoan(records, body(loanRequestSchema)),
    unique: 'code',
  }),
  get('loans/summary', requireMember('cash.view'), summary),
  post('loans/:id/pay', requireMember('cash.transact'), (context) =>
    loanCard(
      payInstalment(context.records, loanFor(context), context.body(payLoanInstallmentRequestSchema)),
      context,
    ),
  ),
  post('loans/:id/close-early', requireMember('cash.transact'), (context) =>
    loanCard(
      closeEarly(context.records, loanFor(context), context.body(closeLoanEarlyRequestSchema)),
      context,
    ),
  ),
  post('loans/:id/cancel', requireMember('cash.manage'), (context) =>
    loanCard(
      cancelLoan(context.records, loanFor(context), context.body(cancelLoanRequestSchema).reason),
      context,
    ),
  ),
];
