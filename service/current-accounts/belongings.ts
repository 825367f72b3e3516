import type { MemberCall } from '../route';

/** What belongs to one account, whose id stands in the path. */
export type Belonging = { currentAccountId: string };

/** The account that the path names. */
export const owner = ({ records, param }: MemberCall): Belonging => ({
  currentAccountId: records.currentAccounts.get(param('accountId')).id,
});

export const belongs = ({ currentAccountId }: Belonging, { param }: MemberCall) =>
  currentAccountId === param('accountId');
