/*
 * Takes expense claims from submission through a decision to payment, and serves them over routes.
 * A claim starts as SUBMITTED and becomes APPROVED, REJECTED or CANCELLED; only an approved one
 * can become PAID, which also books an expense in a cash account. The functions that change a
 * claim check its status, while permissions are checked in the routes, so other callers of
 * `submitClaim`, `decideClaim` and `payClaim` answer for those themselves. `view` tells the client
 * which steps are open, by the same conditions that the routes enforce.
 */
import type { z } from 'zod';
import {
  AppError,
  createExpenseClaimRequestSchema,
  type ExpenseClaimStatus,
  expenseClaimDecisionSchema,
  expenseClaimListQuerySchema,
  payExpenseClaimRequestSchema,
} from '@/domain';
import { turkishDay } from '@/lib';
import { downloadUrl } from '../company/files';
import { usableAccount } from '../finance/cash';
import { bookIncomeExpense } from '../finance/cash-transactions';
import { conflict, forbidden, invalid } from '../http';
import type { CompanyRecords } from '../records';
import { get, type MemberContext, post, requireMember } from '../route';
import { matching, notFound, now, type Stored } from '../store';

type Request = z.output<typeof createExpenseClaimRequestSchema>;

export type ExpenseClaim = Request & {
  status: ExpenseClaimStatus;
  /** The user who has approved or rejected it. */
  decidedBy?: string;
  /**
   * Optional reason given with the decision, for an approval as well as a rejection.
   */
  decisionNote?: string;
  /** The expense that has paid it. */
  cashTransactionId?: string;
};

/** Claims are made and paid in lira. */
const currency = 'TRY';

/**
 * Checks what the request refers to before it creates anything, so a refused request leaves no
 * claim. A claim may come without a category, which payment can still supply.
 */
export function submitClaim(records: CompanyRecords, request: Request) {
  const { categoryId, receiptFileId } = request;
  if (categoryId && records.incomeExpenseCategories.get(categoryId).kind !== 'EXPENSE') {
    throw invalid('Kategori bir gider kategorisi değil.');
  }
  // The file is not used here; looking it up first lets an error stop the claim before it is
  // stored.
  if (receiptFileId) records.files.get(receiptFileId);
  return records.expenseClaims.create({ ...request, status: 'SUBMITTED' });
}

/**
 * Judges the claim object as handed in and does not read it again, so callers must pass the
 * current one.
 */
function requireStatus({ status }: ExpenseClaim, needed: ExpenseClaimStatus) {
  if (status !== needed) throw conflict('Masrafın durumu buna uygun değil.');
}

export function decideClaim(
  { expenseClaims }: CompanyRecords,
  claim: Stored<ExpenseClaim>,
  decision: { status: 'APPROVED' | 'REJECTED'; decidedBy: string; decisionNote?: string },
) {
  // A claim is decided once: an approved, rejected, paid or cancelled one ends in a conflict here.
  requireStatus(claim, 'SUBMITTED');
  // The decision is itself the change to the record, so its keys must stay named like the fields
  // of `ExpenseClaim`.
  return expenseClaims.update(claim.id, decision);
}

/** Pays the employee back, which books the expense. */
export function payClaim(
  records: CompanyRecords,
  claim: Stored<ExpenseClaim>,
  { cashAccountId, categoryId, transactionDate }: z.output<typeof payExpenseClaimRequestSchema>,
) {
  // Stops a claim that is already PAID before anything is booked, so it is not paid out twice.
  requireStatus(claim, 'APPROVED');
  // Claims carry no currency of their own, so the account is checked against lira before the
  // amount is booked in it.
  usableAccount(records, cashAccountId, currency);
  const { amount, taxAmount, description, projectId, departmentId } = claim;
  // The booking comes before the update because the claim stores its id; if it throws, the claim
  // stays APPROVED. A category or day given with the payment wins over the claim's category and
  // today.
  const { id: cashTransactionId } = bookIncomeExpense(records, {
    type: 'EXPENSE',
    cashAccountId,
    categoryId: categoryId ?? claim.categoryId,
    amount,
    taxAmount,
    description,
    projectId,
    departmentId,
    attachmentFileId: claim.receiptFileId,
    transactionDate: transactionDate ?? turkishDay(now()),
  });
  return records.expenseClaims.update(claim.id, { status: 'PAID', cashTransactionId });
}

const mayDecide = 'expenseClaim.approve';
/**
 * For routes that serve both submitters and deciders; `list` and `claimOf` then narrow down whose
 * claims are shown.
 */
const anybody = ['expenseClaim.create', mayDecide] as const;

/** Nobody decides on a claim of their own but the owner, whom nobody else could ask. */
const mayDecideOn = (claim: Stored<ExpenseClaim>, { service, company, user, can }: MemberContext) =>
  can(mayDecide) &&
  (claim.createdBy !== user.id || service.organizations.get(company.organizationId).ownerId === user.id);

/**
 * The three `can…` flags repeat the conditions of the decide, pay and cancel routes. Change both
 * together, or the client offers steps that are then refused.
 */
function view(claim: Stored<ExpenseClaim>, context: MemberContext) {
  const { records, service, user, can } = context;
  const { status, createdBy, categoryId, decidedBy } = claim;
  return {
    ...claim,
    currency,
    requestedByName: service.nameOf(createdBy),
    categoryName: records.incomeExpenseCategories.find(categoryId ?? '')?.name ?? null,
    decidedByName: service.nameOf(decidedBy) || null,
    hasReceipt: claim.receiptFileId !== undefined,
    canDecide: status === 'SUBMITTED' && mayDecideOn(claim, context),
    canPay: status === 'APPROVED' && can(mayDecide) && can('cash.transact'),
    canCancel: status === 'SUBMITTED' && createdBy === user.id,
  };
}

function list(context: MemberContext) {
  const { records, user, can, query } = context;
  const { box, status } = query(expenseClaimListQuerySchema);
  // Asking for everybody's claims without the right to decide is refused, not quietly cut down to
  // one's own. Any other box holds just the user's own claims.
  if (box === 'all' && !can(mayDecide)) throw forbidden();
  const rows = records.expenseClaims
    .all()
    .filter(({ createdBy }) => box === 'all' || createdBy === user.id)
    .map((claim) => view(claim, context));
  return matching(rows, { status }, {});
}

/** The claim that the path names: one's own, or anybody's for those who decide. */
function claimOf({ records, user, can, param }: MemberContext) {
  const claim = records.expenseClaims.get(param('id'));
  // Answers as not found, not as forbidden, so the reply does not reveal that a claim with this id
  // exists.
  if (claim.createdBy !== user.id && !can(mayDecide)) throw notFound();
  return claim;
}

const decide = (verdict: 'approve' | 'reject') =>
  post(`expense-claims/:id/${verdict}`, requireMember(mayDecide), (context) => {
    const claim = claimOf(context);
    // The permission alone is not enough: a manager who may approve still gets this 403 on a claim
    // of their own, while the organization's owner passes.
    if (!mayDecideOn(claim, context)) {
      throw new AppError('FORBIDDEN', 'Kendi masrafınıza siz karar veremezsiniz.', 403);
    }
    decideClaim(context.records, claim, {
      status: verdict === 'approve' ? 'APPROVED' : 'REJECTED',
      decidedBy: context.user.id,
      decisionNote: context.body(expenseClaimDecisionSchema).note,
    });
  });

export const expenseClaimRoutes = [
  get('expense-claims', requireMember(anybody), list),
  post('expense-claims', requireMember('expenseClaim.create'), (context) =>
    view(submitClaim(context.records, context.body(createExpenseClaimRequestSchema)), context),
  ),
  decide('approve'),
  decide('reject'),
  post('expense-claims/:id/pay', requireMember(mayDecide), (context) => {
    // Paying takes two permissions. The route asks for the right to decide, and this line for the
    // right to move cash.
    if (!context.can('cash.transact')) throw forbidden();
    payClaim(context.records, claimOf(context), context.body(payExpenseClaimRequestSchema));
  }),
  post('expense-claims/:id/cancel', requireMember(anybody), (context) => {
    const claim = claimOf(context);
    // `claimOf` also lets deciders reach the claims of others, so ownership needs its own check:
    // only the submitter may cancel.
    if (claim.createdBy !== context.user.id) throw forbidden();
    requireStatus(claim, 'SUBMITTED');
    context.records.expenseClaims.update(claim.id, { status: 'CANCELLED' });
  }),
  get('expense-claims/:id/receipt-url', requireMember(anybody), (context) => {
    // Going through `claimOf` gives a receipt the same visibility as its claim.
    const { receiptFileId } = claimOf(context);
    return { url: downloadUrl(context, context.records.files.get(receiptFileId ?? '')) };
  }),
];
