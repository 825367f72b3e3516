/*
 * Offers the branches as a plain resource and, at a second address, as cards with the manager's
 * name and counts of what is linked to each. The links are held by the other records through their
 * branchId, so both the counts and the check before deleting search those collections.
 */
import type { z } from 'zod';
import {
  type branchCardRequestSchema,
  createBranchRequestSchema,
  paginationQuerySchema,
  updateBranchRequestSchema,
} from '@/domain';
import { resource } from '../resource';
import { get, type MemberContext, requireMember } from '../route';
import type { Stored } from '../store';

export type Branch = z.output<typeof branchCardRequestSchema>;

function branchCard({ records, service }: MemberContext, { id, ...branch }: Stored<Branch>) {
  // Goes through the whole collection on each call, three times for every card.
  const count = (linked: { all(): { branchId?: string | null }[] }) =>
    linked.all().filter(({ branchId }) => branchId === id).length;
  return {
    id,
    ...branch,
    isActive: branch.isActive ?? true,
    isHeadquarters: branch.isHeadquarters ?? false,
    managerName: service.nameOf(branch.managerUserId) || null,
    warehouseCount: count(records.warehouses),
    currentAccountCount: count(records.currentAccounts),
    fixedAssetCount: count(records.fixedAssets),
  };
}

export const branchRoutes = [
  ...resource('branches', {
    collection: ({ branches }) => branches,
    view: (branch) => branch,
    can: { create: 'branch.create', update: 'branch.update', delete: 'branch.delete' },
    query: paginationQuerySchema,
    paged: false,
    sortBy: ({ name }) => name,
    create: createBranchRequestSchema,
    update: updateBranchRequestSchema,
    unique: 'code',
    // The headquarters can't be deleted, nor can a branch that a record still points to. Vehicles
    // block deletion as well, though the card doesn't count them.
    deletable: ({ id, isHeadquarters }, { records }) =>
      !isHeadquarters &&
      [records.warehouses, records.currentAccounts, records.fixedAssets, records.vehicles].every((linked) =>
        linked.all().every(({ branchId }) => branchId !== id),
      ),
  }),
  get('branches/cards', requireMember(), (context) =>
    context.records.branches.all().map((branch) => branchCard(context, branch)),
  ),
];
