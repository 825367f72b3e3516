/*
 * Serves the leave of employees: their balance, the list, and the asking, deciding and cancelling.
 * Each route checks a permission first and then finds the caller's own employee card where the
 * request is about their own leave. The rules for dates and status are kept in the functions of
 * the leaves module; the routes pass the stored result through one row builder, so that answers
 * look alike.
 */
import { createLeaveRequestSchema, decideLeaveRequestSchema, leaveListQuerySchema } from '@/domain';
import type { Area } from '../area';
import { conflict, forbidden } from '../http';
import { cardOf, fullName } from '../personnel/people';
import { get, type MemberContext, patch, post, requireMember } from '../route';
import { Collection, matching, notFound, Page, type Stored } from '../store';
import { decideLeave, type Leave, leaveBalance, requestLeave, requirePending } from './leaves';
import { leaveHistory } from './leaves.seed';

class LeaveRecords {
  readonly leaves = new Collection<Leave>();
}

/**
 * Joins the employee's name to the leave. The balance is worked out anew for each row, and is left
 * undefined for those who can't approve.
 */
function leaveRow(leave: Stored<Leave>, { records, can }: MemberContext) {
  const employee = records.employees.get(leave.employeeId);
  return {
    ...leave,
    employee: { fullName: fullName(employee) },
    // For whoever decides on it.
    remainingDays: can('hr.leaveApprove') ? leaveBalance(records, employee).remaining : undefined,
  };
}

/** The employees' leave. */
export const leave: Area<LeaveRecords> = {
  module: 'hr',
  records: LeaveRecords,
  routes: [
    get('hr/leaves/my-balance', requireMember('hr.leaveRequest'), (context) => {
      const card = cardOf(context);
      // An account without an employee card has no balance, which is answered with null and not as
      // an error.
      return card ? leaveBalance(context.records, card) : null;
    }),
    get('hr/leaves', requireMember('hr.leaveRequest'), (context) => {
      const { scope, ...query } = context.query(leaveListQuerySchema);
      // The route itself is open to all who may request leave, so seeing everybody's needs this
      // second check.
      if (scope === 'all' && !context.can('hr.leaveApprove')) throw forbidden();
      const ownId = cardOf(context)?.id;
      // Without a card ownId is undefined and matches no leave, so the caller gets an empty list.
      // Filtering comes before the rows are built, which spares the balances of the others.
      const rows = context.records.leaves
        .all()
        .filter(({ employeeId }) => scope === 'all' || employeeId === ownId)
        .map((one) => leaveRow(one, context));
      return new Page(matching(rows, query, {}), query);
    }),
    post('hr/leaves', requireMember('hr.leaveRequest'), (context) => {
      const card = cardOf(context);
      if (!card) throw conflict('Hesabınız bir çalışan kaydına bağlı değil.');
      // The employee comes from the caller's card and is written last, so a body can't ask for
      // leave in another's name.
      const request = { ...context.body(createLeaveRequestSchema), employeeId: card.id };
      return leaveRow(requestLeave(context.records, request), context);
    }),
    patch('hr/leaves/:id/decide', requireMember('hr.leaveApprove'), (context) => {
      const { records, param, body } = context;
      return leaveRow(
        decideLeave(records, records.leaves.get(param('id')), body(decideLeaveRequestSchema)),
        context,
      );
    }),
    patch('hr/leaves/:id/cancel', requireMember('hr.leaveRequest'), (context) => {
      const { leaves } = context.records;
      const own = leaves.get(context.param('id'));
      // Another's leave is answered as if it didn't exist.
      if (own.employeeId !== cardOf(context)?.id) throw notFound();
      // Only a pending leave can be cancelled. An approved one has already filled attendance days,
      // which this route doesn't take back.
      requirePending(own);
      return leaveRow(leaves.update(own.id, { status: 'CANCELLED' }), context);
    }),
  ],
  history: { furniture: leaveHistory },
};
