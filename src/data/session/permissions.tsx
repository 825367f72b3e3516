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

const PermissionsContext = createContext<PermissionsState | null>(null);

export function PermissionsProvider({ children }: { children: ReactNode }) {
  const { user, status } = useAuth();
  const { selection } = useTenant();
  const owner = user && selection.companyId ? `${user.id}:${selection.companyId}` : null;
  const [held, setState] = useState<Held>();
  const latestLoad = useRef(0);

  const load = async () => {
    latestLoad.current += 1;
    const number = latestLoad.current;
    if (owner === null) return;
    const answer = await permissionsRead.fetch().then(
      ({ permissions }) => ({ permissions, error: null }),
      (error) => ({ permissions: [], error: describeError(error, 'Yanıt alınamadı.') }),
    );
    if (number === latestLoad.current) setState({ owner, ...answer });
  };
  const loadForOwner = useEffectEvent(load);

  const current = held?.owner === owner ? held : undefined;
  const error = current?.error ?? null;
  const failed = error !== null;

  useEffect(() => {
    if (owner === null) return;
    loadForOwner();
    // Back in the same company, the user may hold other keys than before.
    return () => setState(undefined);
  }, [owner]);

  // Without the keys every screen refuses, so a failed load is made up for as soon as possible.
  useEffect(() => (failed ? onResume(() => loadForOwner()) : undefined), [failed]);

  const permissions = current?.permissions ?? [];
  const state: PermissionsState = {
    permissions,
    // Until the session and the company are known, nothing can be said about the user's rights.
    loading: owner === null ? status !== 'unauthenticated' : current === undefined,
    error,
    can: (permission) => hasPermission(permissions, permission),
    canAny: (keys) => hasAnyPermission(permissions, keys),
    reload: load,
  };

  return <PermissionsContext value={state}>{children}</PermissionsContext>;
}

export function usePermissions(): PermissionsState {
  const permissions = useContext(PermissionsContext);
  if (!permissions) throw new Error('usePermissions, PermissionsProvider içinde kullanılmalıdır.');
  return permissions;
}
