import { apiPath, createQueries, createWrites } from '@/data';
import type {
  ApprovalDecisionRequest,
  ApprovalListQuery,
  ApprovalStatus,
  ApprovalSubject,
  DecimalString,
} from '@/domain';

export type ApprovalBox = NonNullable<ApprovalListQuery['box']>;

export type ApprovalRequest = {
  id: string;
  subject: ApprovalSubject;
  /** Describes the operation that waits. */
  title: string;
  status: ApprovalStatus;
  amount: DecimalString;
  currency: string;
  requestedByName: string;
  createdAt: string;
  approverNames: string[];
  decidedByName?: string;
  decisionNote?: string;
  /** Why the operation could not be carried out once it was approved. */
  error?: string;
  canDecide: boolean;
  canCancel: boolean;
};

const { get } = createQueries('finance:approvals:');
const { post } = createWrites('finance:', 'inv:');

export const approvalsApi = {
  list: (box: ApprovalBox) => get<ApprovalRequest[]>('approvals', { query: { box } }),
  decide: (id: string, verdict: 'approve' | 'reject', body: ApprovalDecisionRequest) =>
    post<Pick<ApprovalRequest, 'status' | 'error'>>(apiPath`approvals/${id}/${verdict}`, body),
  cancel: (id: string) => post(apiPath`approvals/${id}/cancel`, {}),
};
