/*
 * Keeps the company that the user works in and the list to choose from, and hands both down
 * through a context. The stored selection is read on mount; a sign-in loads the options for that
 * user and drops a selection that they don't contain. Options are held with their user's id, so
 * once the user changes, the old list is out of sight at once.
 */
import {
  createContext,
  type ReactNode,
  useContext,
  useEffect,
  useEffectEvent,
  useRef,
  useState,
} from 'react';
import { describeError } from '../http/describe-error';
import { offlineScope, tidyOfflineCache } from '../offline/offline-cache';
import { createPrefetch } from '../queries/prefetch';
import { createQueries } from '../queries/queries';
import { clearQueryCache } from '../queries/query-cache';
import { useAuth } from './auth';
import { loadStoredTenant, saveStoredTenant, type TenantContext } from './tenant-selection';

export type TenantOptions = {
  organizations: { id: string; name: string; companies: { id: string; name: string }[] }[];
};

export type TenantState = {
  /** What the user may choose from; absent until it has loaded once. */
  options: TenantOptions | undefined;
  /**
   * Also true until the stored selection has been read, so that an empty `selection` isn't taken
   * for "none chosen" too early.
   */
  loading: boolean;
  /** Why the options didn't load, while there are none. */
  error: string | null;
  selection: TenantContext;
  selectCompany: (organizationId: string, companyId: string) => Promise<void>;
  reload: () => Promise<void>;
};

/** The options with the user that they were loaded for: another one must not see them. */
type Loaded = { userId: string; options?: TenantOptions; error: string | null };

export const tenantOptionsRead = createPrefetch(
  createQueries('session:').get<TenantOptions>('tenant/options', { skipTenantHeaders: true }),
);

const TenantContextHolder = createContext<TenantState | null>(null);

export function TenantProvider({ children }: { children: ReactNode }) {
  const { user } = useAuth();
  const userId = user?.id;
  const [selection, setSelection] = useState<TenantContext>();
  const [loaded, setLoaded] = useState<Loaded>();
  const [reloading, setReloading] = useState(false);
  // Numbers the loads, so that one overtaken by a newer one can tell and leaves the state alone.
  const latestLoad = useRef(0);

  /** What another user chose on this device, or what was taken away since, counts no longer. */
  const dropForeignSelection = async ({ organizations }: TenantOptions) => {
    // Asks the stored selection, not the state, which may not be set yet when the options arrive.
    const { companyId } = await loadStoredTenant();
    const isOffered = organizations.some(({ companies }) => companies.some(({ id }) => id === companyId));
    if (!companyId || isOffered) return;
    clearQueryCache();
    setSelection({});
    await saveStoredTenant({});
  };

  const load = async (owner: string) => {
    latestLoad.current += 1;
    const number = latestLoad.current;
    const settle = (change: (last: Loaded | undefined) => Loaded) => {
      if (number !== latestLoad.current) return;
      setLoaded(change);
      setReloading(false);
    };
    setReloading(true);
    try {
      const options = await tenantOptionsRead.fetch();
      // Comes before `settle`, so that new options don't show beside a selection that they lack.
      if (number === latestLoad.current) await dropForeignSelection(options);
      settle(() => ({ userId: owner, options, error: null }));
      tidyOfflineCache(
        options.organizations.flatMap(({ id, companies }) =>
          companies.map((company) => offlineScope(owner, id, company.id)),
        ),
      );
    } catch (error) {
      const text = describeError(error, 'Şirketler yüklenemedi.');
      // A failed reload keeps the options that the same user already had and adds the error; those
      // of another user are left out, as spreading `false` adds nothing.
      settle((last) => ({ ...(last?.userId === owner && last), userId: owner, error: text }));
      throw error;
    }
  };
  const loadOnSignIn = useEffectEvent((owner: string) => load(owner).catch(() => {}));

  useEffect(() => {
    // A choice made while the device was still reading wins. So does the `{}` of a dropped
    // selection, since `??` passes over undefined alone.
    loadStoredTenant().then((stored) => setSelection((chosen) => chosen ?? stored));
  }, []);

  useEffect(() => {
    if (userId) loadOnSignIn(userId);
  }, [userId]);

  const current = loaded && loaded.userId === userId ? loaded : undefined;
  const state: TenantState = {
    options: current?.options,
    loading: selection === undefined || reloading || (userId !== undefined && current === undefined),
    error: current?.error ?? null,
    selection: selection ?? {},
    // The cache goes first, so that the new company doesn't start with the last one's answers.
    // `saveStoredTenant` takes the selection over before it first waits, and a failed write to the
    // device doesn't reject.
    async selectCompany(organizationId, companyId) {
      clearQueryCache();
      setSelection({ organizationId, companyId });
      await saveStoredTenant({ organizationId, companyId });
    },
    async reload() {
      if (userId) await load(userId);
    },
  };

  return <TenantContextHolder value={state}>{children}</TenantContextHolder>;
}

export const useOptionalTenant = () => useContext(TenantContextHolder);

export function useTenant(): TenantState {
  const tenant = useOptionalTenant();
  if (!tenant) throw new Error('useTenant, TenantProvider içinde kullanılmalıdır.');
  return tenant;
}

/** The companies that the user may choose from, once they have loaded. */
const companiesIn = (options?: TenantOptions) =>
  options?.organizations.flatMap(({ companies }) => companies) ?? [];

/** Names the company of what is told wherever the user is by then. That of the selected one needs no saying. */
export function useOtherCompany(): (companyId?: string) => string | undefined {
  // Outside a provider both are undefined, and the function then names nothing. With "a" selected,
  // "b" gives its name, or the general words if the options lack it.
  const { options, selection } = useOptionalTenant() ?? {};
  return (companyId) => {
    if (!companyId || !selection || companyId === selection.companyId) return undefined;
    return companiesIn(options).find(({ id }) => id === companyId)?.name ?? 'Başka bir şirket';
  };
}

export function useSelectedCompany() {
  const { options, selection } = useTenant();
  return companiesIn(options).find(({ id }) => id === selection.companyId);
}
