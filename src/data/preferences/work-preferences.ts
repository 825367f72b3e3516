/*
 * Narrows the user's preferences to the selected company and writes changes back into the maps of
 * all companies. What it shows comes from the last render, while a change to a map is worked out
 * from the preferences at its turn, so other companies' entries and quick earlier changes survive.
 * Without a company the lists are empty and changes to the maps do nothing.
 */
import {
  DEFAULT_HOME_SHORTCUTS,
  type HomeShortcutKey,
  pushRecent,
  toggleInList,
  type WorkDefaults,
} from '@/domain';
import { useOptionalTenant } from '../session/tenant';
import { useUserPreferences } from './user-preferences';

/** The user's preferences as they hold in the selected company. */
export function useWorkPrefs() {
  const companyId = useOptionalTenant()?.selection.companyId ?? '';
  const { preferences, loaded, update } = useUserPreferences();
  const favorites = preferences.favoriteAccounts[companyId] ?? [];
  const recents = preferences.recentAccounts[companyId] ?? [];

  return {
    loaded,
    /** Current accounts, the latest first. */
    favorites,
    recents,
    defaults: preferences.workDefaults[companyId] ?? {},
    /** The same in every company. */
    homeShortcuts: preferences.homeShortcuts ?? DEFAULT_HOME_SHORTCUTS,
    isFavorite: (accountId: string) => favorites.includes(accountId),
    async toggleFavorite(accountId: string): Promise<void> {
      if (!companyId) return;
      await update(({ favoriteAccounts: all }) => ({
        favoriteAccounts: { ...all, [companyId]: toggleInList(all[companyId], accountId) },
      }));
    },
    /** Notes that the user has opened the account. */
    recordRecent(accountId: string): void {
      if (!companyId || !loaded || recents[0] === accountId) return;
      // Nobody waits for this note, so its failure ends here instead of as an unhandled rejection.
      update(({ recentAccounts: all }) => ({
        recentAccounts: { ...all, [companyId]: pushRecent(all[companyId], accountId) },
      })).catch(() => {});
    },
    // Replaces the company's whole entry: `{ paymentDays: 30 }` over a stored `warehouseId` leaves
    // only the days.
    async setDefaults(defaults: WorkDefaults): Promise<void> {
      if (!companyId) return;
      await update(({ workDefaults: all }) => ({ workDefaults: { ...all, [companyId]: defaults } }));
    },
    setHomeShortcuts: (homeShortcuts: HomeShortcutKey[]) => update({ homeShortcuts }),
  };
}
