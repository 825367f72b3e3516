/*
 * Serves the approval requests and the rules behind them, and makes an approved payment. A
 * decision goes through pending, which checks that the request still waits and that the user may
 * decide, then through an outcome such as carryOut, and only then is the request updated.
 * requestView works out what the current user may do, and the list and the checks both rely on it.
 * Rules are kept one per subject.
 */
import {
  AppError,
  approvalDecisionRequestSchema,
  approvalListQuerySchema,
  approvalRuleRequestSchema,
} from '@/domain';
import type { Area } from '../area';
import { payPlan } from '../current-accounts/payment-plans';
import { settle } from '../finance/cash';
import { conflict, forbidden } from '../http';
import { moneyText } from '../money';
import { get, type MemberContext, post, put, remove, requireMember } from '../route';
import { Collection, matching, type Stored, withAuthor } from '../store';
import { type ApprovalRequest, type ApprovalRule, openFor } from './approvals';
import { approvalHistory } from './approvals.seed';

class ApprovalRecords {
  readonly approvalRules = new Collection<ApprovalRule>();
  readonly approvalRequests = new Collection<ApprovalRequest>();
}

function requestView(request: Stored<ApprovalRequest>, { service, user }: MemberContext) {
  const { status, approverIds, createdBy, decidedBy } = request;
  // Both rights end with the decision. Somebody who is an approver of their own request has both
  // of them.
  const isPending = status === 'PENDING';
  return {
    ...request,
    requestedByName: service.nameOf(createdBy),
    approverNames: approverIds.map((id) => service.nameOf(id)),
    decidedByName: service.nameOf(decidedBy) || null,
    canDecide: isPending && approverIds.includes(user.id),
    canCancel: isPending && createdBy === user.id,
  };
}

function list(context: MemberContext) {
  const asked = context.query(approvalListQuerySchema);
  if (asked.box === 'all' && !context.can('settings.update')) throw forbidden();
  // The views are built before filtering, because the inbox is chosen by canDecide, which is not
  // stored.
  const rows = context.records.approvalRequests.all().map((request) => requestView(request, context));
  return matching(rows, asked, {
    filters: {
      // The inbox holds only what this user can still decide, while the user's own requests stay
      // listed after their decision.
      box: ({ canDecide, createdBy }, box) =>
        box === 'all' || (box === 'inbox' ? canDecide : createdBy === context.user.id),
    },
  });
}

/** The request that the path names, while it waits and for whom it concerns. */
function pending(context: MemberContext, right: 'canDecide' | 'canCancel'): Stored<ApprovalRequest> {
  const request = context.records.approvalRequests.get(context.param('id'));
  // Has to come before the check of rights: a decided request gives nobody a right, so even its
  // approver would be told that it is forbidden. It also keeps a second approval from paying
  // again.
  if (request.status !== 'PENDING') throw conflict('Bu talep zaten sonuçlanmış.');
  if (!requestView(request, context)[right]) throw forbidden();
  return request;
}

/** Makes an approved payment in the name of whoever asked for it, unless its invoice has been paid meanwhile. */
function carryOut(
  { payment, settles = 0, plan, createdBy }: Stored<ApprovalRequest>,
  { service, records }: MemberContext,
) {
  // A document's request carries no payment. It is only marked as approved, and the document has
  // to be confirmed or posted again.
  if (!payment) return { status: 'APPROVED' } as const;
  const { tradeDocumentId } = payment;
  const open = openFor(records, payment);
  // Compares what the payment was to settle, not its amount. A payment of 7100 on an invoice of
  // 7000 settles 7000 and passes while 7000 is open; if only 3000 is left, it fails and the
  // message names the 3000.
  if (tradeDocumentId && settles > open) {
    const { currency } = records.tradeDocuments.get(tradeDocumentId);
    const error = open > 0 ? `Faturada artık ${moneyText(open, currency)} açık.` : 'Fatura bu arada ödenmiş.';
    return { status: 'FAILED', error } as const;
  }
  const pay = () =>
    plan
      ? payPlan(records, records.paymentPlans.get(plan.id), { ...payment, installmentId: plan.installmentId })
      : settle(records, payment);
  try {
    // The payment is made under the requester's name, while decide records the approver as
    // decidedBy.
    service.atomically(() => withAuthor(createdBy, pay));
    return { status: 'EXECUTED' } as const;
  } catch (error) {
    // An expected refusal becomes a FAILED request with its message. Anything else is thrown on,
    // so decide never reaches its update.
    if (!(error instanceof AppError)) throw error;
    return { status: 'FAILED', error: error.message } as const;
  }
}

/**
 * Makes a route handler out of an outcome, so that approving and rejecting share the same checks
 * and the same record of who decided.
 */
const decide =
  (outcome: (request: Stored<ApprovalRequest>, context: MemberContext) => Partial<ApprovalRequest>) =>
  (context: MemberContext) => {
    const request = pending(context, 'canDecide');
    const { note } = context.body(approvalDecisionRequestSchema);
    // The outcome runs before anything is written to the request, and its status, with an error if
    // there is one, is stored together with the decision.
    const decided = { decidedBy: context.user.id, decisionNote: note, ...outcome(request, context) };
    return requestView(context.records.approvalRequests.update(request.id, decided), context);
  };

/** Operations that wait until somebody approves them, and the rules that make them wait. */
export const approvals: Area<ApprovalRecords> = {
  records: ApprovalRecords,
  routes: [
    get('approvals', requireMember(), list),
    post('approvals/:id/approve', requireMember(), decide(carryOut)),
    post(
      'approvals/:id/reject',
      requireMember(),
      decide(() => ({ status: 'REJECTED' })),
    ),
    post('approvals/:id/cancel', requireMember(), (context) => {
      const { id } = pending(context, 'canCancel');
      return requestView(context.records.approvalRequests.update(id, { status: 'CANCELLED' }), context);
    }),
    get('approvals/rules', requireMember('settings.view'), ({ records }) => records.approvalRules.all()),
    put('approvals/rules', requireMember('settings.update'), ({ records, body }) => {
      const rule = body(approvalRuleRequestSchema);
      // Replaces the subject's rule instead of adding another, because only the first rule of a
      // subject is looked at when an operation is checked.
      const [earlier] = records.approvalRules.with('subject', rule.subject);
      if (earlier) records.approvalRules.update(earlier.id, rule);
      else records.approvalRules.create(rule);
      return records.approvalRules.all();
    }),
    remove('approvals/rules/:subject', requireMember('settings.update'), ({ records, param }) => {
      // A subject without a rule changes nothing and still gets the list back.
      for (const { id, subject } of records.approvalRules.all()) {
        if (subject === param('subject')) records.approvalRules.delete(id);
      }
      return records.approvalRules.all();
    }),
  ],
  history: { furniture: approvalHistory },
};
