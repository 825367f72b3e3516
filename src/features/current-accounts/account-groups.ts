import { type AccountGroupStats, extras, useQuery } from '@/data';
import { ACCOUNT_KEYS } from './accounts-api';

/** All groups as a tree, each after its parent. */
export const useGroupTree = () => useQuery(extras.groups.stats());

/** The query keys whose answers a change of a group makes outdated. */
export const CHANGED_BY_GROUPS = [ACCOUNT_KEYS, 'ref:current-account-groups'];

/** The groups that neither are this one nor lie below it. */
export function withoutBranch(id: string | undefined, tree: readonly AccountGroupStats[]) {
  const inside = new Set([id]);
  return tree.filter((group) => {
    const isInside = group.id === id || (group.parentId && inside.has(group.parentId));
    if (isInside) inside.add(group.id);
    return !isInside;
  });
}

export const pathOf = ({ path }: AccountGroupStats) => path;
