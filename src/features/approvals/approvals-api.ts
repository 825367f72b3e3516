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

/** What has become of a request, as far as the user may know. */
type Outcome = Partial<Pick<ApprovalRequest, 'status' | 'error'>>;

const list = (box: ApprovalBox) => get<ApprovalRequest[]>('approvals', { query: { box } });

export const approvalsApi = {
  list,
  decide: (id: string, verdict: 'approve' | 'reject', body: ApprovalDecisionRequest) =>
    post(apiPath`approvals/${id}/${verdict}`, body),
  /** Looks a decided request up where it stays: what was approved may have failed all the same. */
  async outcome(id: string, box: 'mine' | 'all'): Promise<Outcome> {
    const requests = await list(box)
      .fetch({ fresh: true })
      .catch(() => []);
    return requests.find((request) => request.id === id) ?? {};
  },
  cancel: (id: string) => post(apiPath`approvals/${id}/cancel`, {}),
};
