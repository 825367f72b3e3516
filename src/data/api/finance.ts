import type { CompanyAppearance } from '@/domain';
import { createQueries } from '../queries/queries';
import { account, accounts } from './finance/accounts';
import { bank, cash, incomeExpense } from './finance/cash';
import { cheques } from './finance/cheques';
import { invoices, paymentLinks, paymentSubscriptions } from './finance/collections';
import { currency } from './finance/currency';
import { reportBuilder } from './finance/report-builder';
import { operations, reports } from './finance/reports';
import { purchaseSuggestions, recurring, trade } from './finance/trade';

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
  account,
  accounts,
};
