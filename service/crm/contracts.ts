/*
 * Lists contracts with a status and a number of remaining days worked out for the current Turkish
 * day. The filters, search and sorting work on the row from `contractRow`, not on the stored
 * contract.
 */
import type { z } from 'zod';
import { type ContractStatus, contractListQuerySchema, type upsertContractRequestSchema } from '@/domain';
import { daysBetween, turkishDay } from '@/lib';
import { resource } from '../resource';
import type { MemberContext } from '../route';
import { now, type Stored } from '../store';

export type Contract = z.output<typeof upsertContractRequestSchema> & { number: string };

/**
 * An expired contract no longer has the status ACTIVE in its row, so this covers 0 days up to the
 * notice period.
 */
const isEnding = ({ status, daysLeft, renewalNoticeDays }: ReturnType<typeof contractRow>) =>
  status === 'ACTIVE' && daysLeft !== null && daysLeft <= renewalNoticeDays;

function contractRow(contract: Stored<Contract>, { records }: MemberContext) {
  const { currentAccountId, endDate } = contract;
  // On its last day a contract has 0 days left and is still active; the day after it has -1 and
  // shows as EXPIRED, while the stored status stays as it was.
  const daysLeft = endDate ? daysBetween(turkishDay(now()), endDate) : null;
  const hasExpired = contract.status === 'ACTIVE' && daysLeft !== null && daysLeft < 0;
  const status: ContractStatus = hasExpired ? 'EXPIRED' : contract.status;
  const account = records.currentAccounts.find(currentAccountId ?? '');
  return { ...contract, status, daysLeft, currentAccount: account ? { name: account.name } : null };
}

/** Contracts are made and changed in the web client. */
export const contractRoutes = resource('contracts', {
  collection: ({ contracts }) => contracts,
  view: contractRow,
  can: { read: 'currentAccount.view' },
  query: contractListQuerySchema,
  paged: false,
  search: ({ number, title, currentAccount }) => [number, title, currentAccount?.name],
  filters: {
    status: (contract, status) =>
      status === 'ALL' || (status === 'ENDING' ? isEnding(contract) : contract.status === status),
  },
  // Sorts contracts without an end date behind all dated ones.
  sortBy: ({ endDate }) => endDate ?? '9999',
});
