import { apiClient, apiPath, createQueries } from '@/data';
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
  decidedByName?: string | null;
  decisionNote?: string | null;
  /** Why the operation could not be carried out once it was approved. */
  error?: string | null;
  canDecide: boolean;
  canCancel: boolean;
};

/** Begins the keys of the requests. */
export const APPROVAL_KEYS = 'approvals:';

const { get } = createQueries(APPROVAL_KEYS);

export const approvalsApi = {
  list: (box: ApprovalBox) => get<ApprovalRequest[]>('approvals', { query: { box } }),
  decide: (id: string, verdict: 'approve' | 'reject', body: ApprovalDecisionRequest) =>
    apiClient.post<Pick<ApprovalRequest, 'status' | 'error'>>(apiPath`approvals/${id}/${verdict}`, body),
  cancel: (id: string) => apiClient.post(apiPath`approvals/${id}/cancel`, {}),
};
