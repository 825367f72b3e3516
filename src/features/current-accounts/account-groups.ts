import { type AccountGroupStats, extras, useQuery } from '@/data';

/** All groups as a tree, each after its parent. */
export const useGroupTree = () => useQuery(extras.groups.stats());

/** The query keys whose answers a change of a group makes outdated. */
export const pathOf = ({ path }: AccountGroupStats) => path;
export const parentOf = ({ parentId }: AccountGroupStats) => parentId;
