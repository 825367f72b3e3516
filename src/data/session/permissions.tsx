import {
  createContext,
  type ReactNode,
  useContext,
  useEffect,
  useEffectEvent,
  useRef,
  useState,
} from 'react';
import { onRefusedAccess } from '../http/api-client';
import { describeError, isRefusedAccess } from '../http/describe-error';
import { onResume } from '../offline/connectivity';
import { createPrefetch } from '../queries/prefetch';
import { createQueries } from '../queries/queries';
import { useAuth } from './auth';
import { hasAnyPermission, hasPermission } from './permission-catalog';
import { useTenant } from './tenant';

export type PermissionsState = {
  permissions: readonly string[];
  loading: boolean;
  /** Why the keys didn't load: that none is held then says nothing about the user. */
  error: string | null;
  /** Whether the user holds the key, or every key of a list. */
  can: (permission: string | readonly string[]) => boolean;
  /** Whether the user holds at least one of the keys. */
  canAny: (permissions: readonly string[]) => boolean;
  reload: () => Promise<void>;
};

/** The keys with the user and company that they were granted for. */
type Held = { owner: string; permissions: readonly string[]; error: string | null };

export const permissionsRead = createPrefetch(
  createQueries('session:').get<{ permissions: string[] }>('users/me/permissions'),
);

const NO_KEYS: readonly string[] = [];

/** How old the answer may be when the app comes to the front, as phones stay open for days. */
const freshMs = 5 * 60_000;
/** A screen with several refused reads asks once. */
const refusalPauseMs = 10_000;
/** How often a right is asked for again that was taken away from under the user's hands. */
const recheckMs = 10_000;

export const PermissionsContext = createContext<PermissionsState | null>(null);

/** What somebody may do who holds these keys. */
export const rightsOf = (permissions: readonly string[]) => ({
  permissions,
  can: (permission: string | readonly string[]) => hasPermission(permissions, permission),
  canAny: (keys: readonly string[]) => hasAnyPermission(permissions, keys),
});

export function PermissionsProvider({ children }: { children: ReactNode }) {
  const { user, status } = useAuth();
  const { selection, reload: reloadCompanies } = useTenant();
  const owner = user && selection.companyId ? `${user.id}:${selection.companyId}` : null;
  const [held, setState] = useState<Held>();
  const latestLoad = useRef(0);
  const askedAt = useRef(0);

  const current = held?.owner === owner ? held : undefined;
  const error = current?.error ?? null;
  const areKnown = current !== undefined && error === null;

  const load = async () => {
    latestLoad.current += 1;
    const number = latestLoad.current;
    if (owner === null) return;
    askedAt.current = Date.now();
    try {
      // Keys that are known give way only to what the service says by now.
      const { permissions } = await permissionsRead.fetch({ fresh: areKnown });
      if (number === latestLoad.current) setState({ owner, permissions, error: null });
    } catch (failure) {
      // Perhaps the company is no longer the user's.
      if (isRefusedAccess(failure)) reloadCompanies().catch(() => {});
      if (areKnown || number !== latestLoad.current) return;
      setState({ owner, permissions: [], error: describeError(failure, 'Yanıt alınamadı.') });
    }
  };
  const loadForOwner = useEffectEvent(load);
  const loadIfOlder = useEffectEvent((ms: number) => {
    if (Date.now() - askedAt.current > ms) load();
  });

  useEffect(() => {
    if (owner === null) return;
    loadForOwner();
    // Back in the same company, the user may hold other keys than before.
    return () => setState(undefined);
  }, [owner]);

  // An administrator may have changed them. Without any every screen refuses, so a failed load is made up for at once.
  useEffect(() => onResume(() => loadIfOlder(areKnown ? freshMs : 0)), [areKnown]);
  useEffect(() => onRefusedAccess(() => loadIfOlder(refusalPauseMs)), []);

  const state: PermissionsState = {
    ...rightsOf(current?.permissions ?? NO_KEYS),
    // Until the session and the company are known, nothing can be said about the user's rights.
    loading: owner === null ? status !== 'unauthenticated' : current === undefined,
    error,
    reload: load,
  };

  return <PermissionsContext value={state}>{children}</PermissionsContext>;
}

export function usePermissions(): PermissionsState {
  const permissions = useContext(PermissionsContext);
  if (!permissions) throw new Error('usePermissions, PermissionsProvider içinde kullanılmalıdır.');
  return permissions;
}

/**
 * Leaves a screen the rights that it had while it holds something typed, which would go with the part that needs
 * them. They may be off for a moment alone, and until then the service refuses what is no longer allowed.
 */
export function KeptPermissions({ isKept, children }: { isKept: boolean; children: ReactNode }) {
  const state = usePermissions();
  const { permissions, reload } = state;
  const [known, setKnown] = useState(permissions);
  if (!isKept && known !== permissions) setKnown(permissions);
  const lost = isKept ? known.filter((key) => !permissions.includes(key)) : NO_KEYS;
  const isLost = lost.length > 0;

  const askAgain = useEffectEvent(reload);
  useEffect(() => {
    if (!isLost) return;
    const timer = setInterval(askAgain, recheckMs);
    return () => clearInterval(timer);
  }, [isLost]);

  const rights = isLost ? { ...state, ...rightsOf([...permissions, ...lost]) } : state;
  return <PermissionsContext value={rights}>{children}</PermissionsContext>;
}
