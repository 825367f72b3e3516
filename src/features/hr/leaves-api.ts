import { apiPath, createQueries, createWrites } from '@/data';
import type { CreateLeaveRequest, DecideLeaveRequest, LeaveStatus, LeaveType } from '@/domain';

/** Days of annual leave. */
export type OwnLeaveBalance = { entitlement: number; used: number; pending: number; remaining: number };

export type LeaveRow = {
  id: string;
  employee: { fullName: string };
  type: LeaveType;
  startDate: string;
  endDate: string;
  /** Working days. */
  days: number;
  status: LeaveStatus;
  note?: string;
  decisionNote?: string;
  /** What the employee has left of the annual leave, for whoever decides. */
  remainingDays?: number;
};

/** The user's own leaves, or everybody's that wait for a decision. */
export type LeaveTab = 'mine' | 'pending';

const { get, list } = createQueries('hr:leaves:');
const { post, patch } = createWrites('hr:', 'personnel:');

export const leaves = {
  /** Null for a user without an employee's card. */
  balance: () => get<OwnLeaveBalance | null>('hr/leaves/my-balance'),
  list: (tab: LeaveTab) =>
    list<LeaveRow>('hr/leaves', {
      query: { pageSize: 30, ...(tab === 'mine' ? { scope: 'mine' } : { scope: 'all', status: 'PENDING' }) },
    }),
  request: (body: CreateLeaveRequest) => post('hr/leaves', body),
  decide: (id: string, body: DecideLeaveRequest) => patch(apiPath`hr/leaves/${id}/decide`, body),
  withdraw: (id: string) => patch(apiPath`hr/leaves/${id}/cancel`, {}),
};
