import type { CurrentAccountStatus, CurrentAccountType, DecimalString } from '@/domain';
import { apiPath } from '../../http/api-path';
import { firstMatches, isNamed } from '../../queries/offline-search';
import { createQueries } from '../../queries/queries';

export type CurrentAccountListItem = {
  id: string;
  code: string;
  name: string;
  type: CurrentAccountType;
  status: CurrentAccountStatus;
  phone?: string;
  /** Above 0 the account owes the company; absent for users who may not see balances. */
  balance?: DecimalString;
  currency: string;
  riskStatus: 'NORMAL' | 'RISKY';
};

const { get, list } = createQueries('finance:accounts:');

/** What forms need of an account that was chosen before they opened. */
export const account = (id: string) => get<CurrentAccountListItem>(apiPath`current-accounts/${id}`);

/** The first accounts that match, for pickers; all of them, or those in one currency. */
export const accounts = (search: string, currency?: string) => {
  const path = 'current-accounts';
  const query = { search: search || undefined, currency, pageSize: 50 };
  return firstMatches(
    list<CurrentAccountListItem>(path, { query }),
    path,
    (account) => isNamed(account, search) && (!currency || account.currency === currency),
  );
};
