/*
 * Joins the finance calls into one object and adds one read of its own, the company's appearance.
 */
import type { CompanyAppearance } from '@/domain';
import { createQueries } from '../queries/queries';
import { account, accounts } from './finance/accounts';
import { cash, incomeExpense } from './finance/cash';
import { operations } from './finance/operations';
import { paymentLinks } from './finance/payment-links';
import { rates } from './finance/rates';
import { reportBuilder } from './finance/report-builder';
import { trade } from './finance/trade';

/**
 * Sits under `settings:`, so writes that name `finance:` leave it alone.
 */
const appearance = createQueries('settings:appearance:');

/** Money, trade documents and their reports as the service keeps them. */
export const finance = {
  // 300,000 ms make five minutes, in which an earlier answer still counts as fresh.
  appearance: () => appearance.get<CompanyAppearance>('customization/appearance', { staleMs: 300_000 }),
  cash,
  operations,
  incomeExpense,
  reportBuilder,
  paymentLinks,
  rates,
  trade,
  account,
  accounts,
};
