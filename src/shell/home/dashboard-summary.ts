/*
 * Reads the figures of the home for the selected company and keeps them up to date.
 * useDashboardSummary listens for invalidated queries and answers those from other areas by
 * invalidating everything under 'dashboard:', which makes the summary be read again. What it
 * returns is the query itself, with the blocks of switched-off modules taken out of its data.
 */
import { useEffect } from 'react';
import {
  createPrefetch,
  createQueries,
  invalidateQueries,
  isWithin,
  type ModuleSwitches,
  onQueriesInvalidated,
  queryFor,
  useCompanyModules,
  useQuery,
  useTenant,
} from '@/data';
import type { DecimalString } from '@/domain';

/** How the selected company stands. What the user may not see is missing. */
export type DashboardSummary = {
  /**
   * Sales and purchases are optional one by one, so a reader must test for both.
   */
  tradeSummary?: {
    currency?: string;
    sales?: {
      overdueCount: number;
      overdueTotal: DecimalString;
      receivableTotal: DecimalString;
      openOrders: number;
    };
    purchases?: { dueIn7DaysCount: number; payableTotal: DecimalString };
  };
  inventorySummary?: {
    lowStockCount: number;
    outOfStockCount: number;
    activeProducts: number;
    warehouses: number;
  };
  /**
   * The balances are optional while the two counts are not, so this block may come without any
   * money in it.
   */
  currentAccountSummary?: {
    netBalance?: DecimalString;
    totalDebit?: DecimalString;
    totalCredit?: DecimalString;
    accountsOverRiskLimit?: number;
    totalCustomers: number;
    totalSuppliers: number;
    /** The latest first. */
    recentTransactions: {
      id: string;
      accountId: string;
      accountName: string;
      description: string;
      direction: string;
      amount: DecimalString;
      currency: string;
      createdAt: string;
    }[];
  };
  financeSummary?: {
    netTotal: DecimalString;
    cashTotal: DecimalString;
    bankTotal: DecimalString;
    currency: string;
    /** The oldest week first. */
    weeklyFlow: { inflow: DecimalString; outflow: DecimalString }[];
  };
  /**
   * The one block that is required, and no module switch removes it.
   */
  notificationSummary: { unreadCount: number; latestTitle?: string };
};

/**
 * Created once at module level, so the hook and others who read the summary share one definition.
 */
export const summaryRead = createPrefetch(
  createQueries('dashboard:').get<DashboardSummary>('dashboard/summary'),
);

export function useDashboardSummary() {
  const { companyId } = useTenant().selection;

  // Whatever the user writes, the figures may follow from it.
  useEffect(
    () =>
      onQueriesInvalidated((prefixes) => {
        // Skipping the two prefixes keeps the listener from answering its own invalidation without
        // end, and a mere change of preferences from reading the figures again. ['prefs:'] does
        // nothing, while ['prefs:', 'finance:'] refreshes, since one foreign prefix is enough. The
        // keys of the report widgets begin with 'dashboard:' too, so they are refreshed along with
        // the summary.
        if (!prefixes.every((prefix) => isWithin(prefix, ['dashboard:', 'prefs:'])))
          invalidateQueries('dashboard:');
      }),
    [],
  );

  // The switches are applied on each render, not when the summary is fetched, so turning a module
  // off hides its figures without waiting for a new summary. Only an explicit false hides a block;
  // a switch that is missing counts as on.
  const modules = useCompanyModules();
  const summary = useQuery(queryFor(companyId, summaryRead));
  return { ...summary, data: summary.data && ofModules(summary.data, modules) };
}

/** The figures of the areas that the company has switched on. */
const ofModules = (
  { tradeSummary, inventorySummary, currentAccountSummary, financeSummary, ...summary }: DashboardSummary,
  modules: ModuleSwitches,
): DashboardSummary => ({
  ...summary,
  tradeSummary: modules.sales === false ? undefined : tradeSummary,
  inventorySummary: modules.inventory === false ? undefined : inventorySummary,
  currentAccountSummary: modules.currentAccounts === false ? undefined : currentAccountSummary,
  financeSummary: modules.finance === false ? undefined : financeSummary,
});
