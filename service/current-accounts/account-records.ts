import type { MemberContext } from '../route';

/** What belongs to one account, whose id stands in the path. */
export type AccountRecord = { currentAccountId: string };

/** The account that the path names. */
export const accountOf = ({ records, param }: MemberContext): AccountRecord => ({
  currentAccountId: records.currentAccounts.get(param('accountId')).id,
});

export const isOfAccount = ({ currentAccountId }: AccountRecord, { param }: MemberContext) =>
  currentAccountId === param('accountId');
