/*
 * Serves current accounts: list, card, creation, update, deletion and a look at the next code.
 * Balances are not stored but added up from the account's transactions whenever a card is built,
 * and the balance filters then read the result from that card.
 */
import type { z } from 'zod';
import {
  type CurrentAccountStatus,
  type CurrentAccountTransactionDirection,
  type CurrentAccountTransactionType,
  createCurrentAccountRequestSchema,
  currentAccountListQuerySchema,
  type DecimalString,
  updateCurrentAccountRequestSchema,
} from '@/domain';
import { nextNumber, takeNumber } from './numbering';
import type { CompanyRecords } from './records';
import { resource } from './resource';
import { get, type MemberCall, member } from './route';
import type { Stored } from './store';

/**
 * The code and status are set by the service when an account is created, not taken from the
 * creation request.
 */
export type CurrentAccount = z.output<typeof createCurrentAccountRequestSchema> & {
  code: string;
  status: CurrentAccountStatus;
};

export type AccountTransaction = {
  currentAccountId: string;
  type: CurrentAccountTransactionType;
  direction: CurrentAccountTransactionDirection;
  /**
   * balanceOf takes the sign from direction, so a negative amount here would work against it.
   */
  amount: DecimalString;
  description: string;
};

/**
 * Goes through all the company's transactions on each call, and accountCard makes that call once
 * for each account.
 */
const transactionsOf = ({ accountTransactions }: CompanyRecords, accountId: string) =>
  accountTransactions.all().filter(({ currentAccountId }) => currentAccountId === accountId);

/** Debit less credit: above 0 the account owes the company. */
export const balanceOf = (records: CompanyRecords, accountId: string) =>
  transactionsOf(records, accountId).reduce(
    (balance, { direction, amount }) => balance + (direction === 'DEBIT' ? 1 : -1) * Number(amount),
    0,
  );

/**
 * The body is read before the number is taken, so a body that throws uses up no code.
 */
const newAccount = ({ body, records }: MemberCall): CurrentAccount => ({
  ...body(createCurrentAccountRequestSchema),
  code: takeNumber(records, 'CURRENT_ACCOUNT'),
  status: 'ACTIVE',
});

/**
 * Risk needs a balance strictly above the limit: with a limit of 50000, 62400 is RISKY but exactly
 * 50000 is NORMAL, as is any account without a limit.
 */
function accountCard(account: Stored<CurrentAccount>, { records, can }: MemberCall) {
  const balance = balanceOf(records, account.id);
  return {
    ...account,
    balance: can('currentAccount.viewBalance') ? balance.toFixed(2) : null,
    riskStatus: account.riskLimit && balance > Number(account.riskLimit) ? 'RISKY' : 'NORMAL',
  };
}

export const currentAccountRoutes = [
  ...resource('current-accounts', {
    collection: ({ currentAccounts }) => currentAccounts,
    view: accountCard,
    can: {
      read: 'currentAccount.view',
      create: 'currentAccount.create',
      update: 'currentAccount.update',
      delete: 'currentAccount.delete',
    },
    query: currentAccountListQuerySchema,
    search: ({ name, code, taxIdentifier, phone }) => [name, code, taxIdentifier, phone],
    filters: {
      ids: ({ id }, ids) => ids.includes(id),
      tagId: ({ tagIds }, tagId) => tagIds.includes(tagId),
      hasBalance: ({ balance }) => Number(balance) !== 0,
      // A zero balance is on neither side. Nor is one hidden from the user, since Number(null) is
      // 0.
      balanceDirection: ({ balance }, side) => (side === 'DEBIT' ? Number(balance) > 0 : Number(balance) < 0),
    },
    sortBy: 'name',
    create: newAccount,
    update: updateCurrentAccountRequestSchema,
    // Transactions refer to the account by id, so one is enough to keep it, even if the balance is
    // 0.
    deletable: ({ id }, { records }) => transactionsOf(records, id).length === 0,
  }),
  get('current-accounts/next-code', member('currentAccount.view'), ({ records }) => ({
    code: nextNumber(records, 'CURRENT_ACCOUNT'),
  })),
];
