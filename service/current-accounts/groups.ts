/*
 * Keeps the tree of account categories, in which each names its parent, and serves its routes. The
 * tree is not stored as such: the lines up to the top and down to the leaves are followed anew
 * through the parent ids whenever they are needed. These walks end because a category can't be
 * moved below itself, which the update checks. Statistics, the account list and the check for
 * deletion all build on them.
 */
import type { z } from 'zod';
import {
  createCurrentAccountGroupRequestSchema,
  moveCurrentAccountGroupMembersRequestSchema,
  paginationQuerySchema,
  updateCurrentAccountGroupRequestSchema,
} from '@/domain';
import { sum } from '@/lib';
import { invalid } from '../http';
import type { CompanyRecords } from '../records';
import { resource } from '../resource';
import { get, type MemberContext, post, requireMember } from '../route';
import type { Stored } from '../store';
import { balanceOf } from './ledger';

export type AccountGroup = z.output<typeof createCurrentAccountGroupRequestSchema>;

const path = 'current-account-groups';
/**
 * Turkish order puts ç after c and ş after s, so "Cuma" comes before "Çarşı". The function can be
 * taken off its collator because it is bound to it.
 */
const { compare } = new Intl.Collator('tr');

/**
 * A missing parent and a null one both mean the top level. The sort works in place, but on the new
 * array that filter gives, so the order in the store stays as it is.
 */
const childrenOf = ({ accountGroups }: CompanyRecords, parentId: string | null) =>
  accountGroups
    .all()
    .filter((group) => (group.parentId ?? null) === parentId)
    .sort((a, b) => compare(a.name, b.name));

/** The group and all below it, each after its parent. */
const withDescendants = (records: CompanyRecords, group: Stored<AccountGroup>): Stored<AccountGroup>[] => [
  group,
  ...childrenOf(records, group.id).flatMap((child) => withDescendants(records, child)),
];

/** The category and those above it, the topmost first. */
export function groupLine(
  records: CompanyRecords,
  groupId: string | null | undefined,
): Stored<AccountGroup>[] {
  const group = records.accountGroups.find(groupId ?? '');
  // Follows the parents until none is found. A loop among them would never end, so nothing may
  // store one.
  return group ? [...groupLine(records, group.parentId), group] : [];
}

/** Whether the account belongs to the category or to one below it; without a category each does. */
export const isInGroup = (
  records: CompanyRecords,
  account: { groupId?: string | null },
  groupId: string | undefined,
) => !groupId || groupLine(records, account.groupId).some(({ id }) => id === groupId);

/**
 * Those directly in the category; accounts of the categories below are not among them.
 */
const membersOf = ({ currentAccounts }: CompanyRecords, { id }: Stored<AccountGroup>) =>
  currentAccounts.with('groupId', id);

function stats({ records, can }: MemberContext) {
  // Each top category is followed by all below it, so the list can be shown as a tree by indenting
  // each line by its depth.
  const groups = childrenOf(records, null).flatMap((top) => withDescendants(records, top));
  return groups.map((group) => {
    const members = membersOf(records, group);
    const names = groupLine(records, group.id).map(({ name }) => name);
    // Amounts in different currencies can't be added up, so accounts in others than lira are left
    // out of the sums, though they still count as members.
    const balances = members
      .filter(({ currency }) => currency === 'TRY')
      .map(({ id }) => balanceOf(records, id));
    // Adds up one side without setting it off against the other: balances of 300, -120 and 50 give
    // 350.00 receivable and 120.00 payable. Without the right to see balances both are null.
    const amount = (side: 1 | -1) =>
      can('currentAccount.viewBalance')
        ? sum(balances.map((balance) => Math.max(0, side * balance))).toFixed(2)
        : null;
    // The sums and accountCount cover direct members, while totalAccountCount takes in the
    // categories below. A top category has depth 0, one with two above it depth 2.
    return {
      ...group,
      path: names.join(' › '),
      depth: names.length - 1,
      accountCount: members.length,
      totalAccountCount: sum(withDescendants(records, group).map((one) => membersOf(records, one).length)),
      receivable: amount(1),
      payable: amount(-1),
    };
  });
}

export const groupRoutes = [
  ...resource(path, {
    collection: ({ accountGroups }) => accountGroups,
    view: (group) => group,
    can: { write: 'currentAccount.manageGroups' },
    query: paginationQuerySchema,
    paged: false,
    sortBy: ({ name }) => name,
    unique: 'code',
    create: createCurrentAccountGroupRequestSchema,
    update({ records, body }, group) {
      const changes = body(updateCurrentAccountGroupRequestSchema);
      // The list starts with the category itself, so it can't become its own parent either. A
      // change without a parent matches no id and passes.
      if (withDescendants(records, group).some(({ id }) => id === changes.parentId)) {
        throw invalid('Bir kategori kendi altına taşınamaz.');
      }
      return changes;
    },
    // Both must be empty, or accounts and categories would be left pointing to one that is gone.
    deletable: (group, { records }) =>
      membersOf(records, group).length === 0 && childrenOf(records, group.id).length === 0,
  }),
  get(`${path}/stats`, requireMember('currentAccount.view'), stats),
  post(
    `${path}/:id/move-members`,
    requireMember('currentAccount.manageGroups'),
    ({ records, param, body }) => {
      const group = records.accountGroups.get(param('id'));
      const { targetGroupId } = body(moveCurrentAccountGroupMembersRequestSchema);
      if (targetGroupId === group.id) throw invalid('Başka bir kategori seçin.');
      // Called for its check alone, before the first account is moved. Without a target there is
      // nothing to look up.
      if (targetGroupId) records.accountGroups.get(targetGroupId);
      for (const { id } of membersOf(records, group)) {
        records.currentAccounts.update(id, { groupId: targetGroupId });
      }
    },
  ),
];
