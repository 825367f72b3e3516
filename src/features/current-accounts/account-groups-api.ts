import { apiPath, createQueries, createWrites, useQuery } from '@/data';
import type { DecimalString, UpdateCurrentAccountGroupRequest } from '@/domain';

export type AccountGroupStats = {
  id: string;
  name: string;
  code: string;
  parentId?: string;
  /** The names from the top group down to this one. */
  path: string;
  /** 0 at the top. */
  depth: number;
  accountCount: number;
  /** With the accounts of the groups below. */
  totalAccountCount: number;
  /** Absent, like `payable`, for users who may not see balances. */
  receivable?: DecimalString;
  payable?: DecimalString;
};

const { get } = createQueries('finance:accounts:');
const { post, patch, remove } = createWrites('finance:', 'ref:account-groups:');

export const accountGroups = {
  stats: () => get<AccountGroupStats[]>('current-account-groups/stats', { staleMs: 0 }),
  /** Changes the group of this id, or makes a new one. */
  save: (id: string | undefined, body: UpdateCurrentAccountGroupRequest) =>
    id ? patch(apiPath`current-account-groups/${id}`, body) : post('current-account-groups', body),
  /** With null the accounts end up without a group. */
  moveMembers: (id: string, targetGroupId: string | null) =>
    post(apiPath`current-account-groups/${id}/move-members`, { targetGroupId }, { idempotent: true }),
  remove: (id: string) => remove(apiPath`current-account-groups/${id}`),
};

/** All groups as a tree, each after its parent. */
export const useGroupTree = () => useQuery(accountGroups.stats());

export const pathOf = ({ path }: AccountGroupStats) => path;
export const parentOf = ({ parentId }: AccountGroupStats) => parentId;
