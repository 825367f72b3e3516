import type { CompanyAppearance, CurrentAccountStatus, CurrentAccountType, DecimalString } from '@/domain';
import { apiClient } from '../http/api-client';
import { apiPath } from '../http/api-path';
import type { PagedResult } from '../http/client';
import { createQueries } from '../queries/queries';
import { bank, cash, incomeExpense } from './finance/cash';
import { cheques } from './finance/cheques';
import { invoices, paymentLinks, paymentSubscriptions } from './finance/collections';
import { currency } from './finance/currency';
import { reportBuilder } from './finance/report-builder';
import { operations, reports } from './finance/reports';
import { purchaseSuggestions, recurring, trade } from './finance/trade';

export type CurrentAccountListItem = {
  id: string;
  code: string;
  name: string;
  type: CurrentAccountType;
  status: CurrentAccountStatus;
  phone?: string | null;
  /** Above 0 the account owes the company; null for users who may not see balances. */
  balance?: DecimalString | null;
  currency: string;
  riskStatus: 'NORMAL' | 'RISKY';
};

const appearance = createQueries('settings:appearance:');

/** Money, trade documents and their reports as the service keeps them. */
export const finance = {
  appearance: () => appearance.get<CompanyAppearance>('customization/appearance', { staleMs: 300_000 }),
  cash,
  currency,
  operations,
  incomeExpense,
  reports,
  reportBuilder,
  invoices,
  paymentLinks,
  paymentSubscriptions,
  recurring,
  purchaseSuggestions,
  cheques,
  bank,
  trade,
  /** What forms need of an account that was chosen before they opened. */
  account: (id: string) => apiClient.get<CurrentAccountListItem>(apiPath`current-accounts/${id}`),
  /** The first accounts that match, for pickers. */
  accounts: (search: string) =>
    apiClient.get<PagedResult<CurrentAccountListItem>>('current-accounts', {
      query: { search: search || undefined, page: 1, pageSize: 50 },
    }),
};
