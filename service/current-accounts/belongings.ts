import type { MemberContext } from '../route';

/** What belongs to one account, whose id stands in the path. */
export type Belonging = { currentAccountId: string };

/** The account that the path names. */
export const owner = ({ records, param }: MemberContext): Belonging => ({
  currentAccountId: records.currentAccounts.get(param('accountId')).id,
});

export const belongs = ({ currentAccountId }: Belonging, { param }: MemberContext) =>
  currentAccountId === param('accountId');
