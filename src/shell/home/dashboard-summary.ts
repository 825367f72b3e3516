import { useEffect } from 'react';
import {
  apiClient,
  hasStoredSession,
  invalidateQueries,
  offlineCacheKey,
  onQueriesInvalidated,
  onQueryCacheCleared,
  useQuery,
  useTenant,
  writePersisted,
} from '@/data';
import type { DecimalString } from '@/domain';

/** How the selected company stands. What the user may not see is missing. */
export type DashboardSummary = {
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
  } | null;
  currentAccountSummary: {
    netBalance: DecimalString | null;
    totalDebit: DecimalString | null;
    totalCredit: DecimalString | null;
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
  } | null;
  notificationSummary: { unreadCount: number; latestTitle?: string | null };
};

/** The prefix of all that the home works out from the company's records. */
export const HOME_FIGURES = 'dashboard:';

const path = 'dashboard/summary';
const ask = () => apiClient.get<DashboardSummary>(path);

let askedAhead: Promise<DashboardSummary | null> | undefined;

// Another user or another company reads from now on.
onQueryCacheCleared(() => {
  askedAhead = undefined;
});

/**
 * Asks for the figures while the session is still being restored, so that the home needn't wait
 * for one answer after the other.
 */
export function askForFiguresAhead(): void {
  askedAhead = hasStoredSession()
    .then((stored) => (stored ? ask() : null))
    .catch(() => null);
}

async function read(): Promise<DashboardSummary> {
  const early = await askedAhead;
  askedAhead = undefined;
  if (!early) return ask();
  // It was asked for before anybody knew whose copy for reading offline this would be.
  writePersisted(offlineCacheKey(path), early);
  return early;
}

export function useDashboardSummary() {
  const { companyId } = useTenant().selection;

  // Whatever the user writes, the figures may follow from it.
  useEffect(
    () =>
      onQueriesInvalidated((family) => {
        if (!family.startsWith(HOME_FIGURES) && !family.startsWith('prefs:')) invalidateQueries(HOME_FIGURES);
      }),
    [],
  );

  return useQuery(companyId ? `${HOME_FIGURES}summary:${companyId}` : null, read);
}
