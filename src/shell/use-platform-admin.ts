import { ApiRequestError, apiClient, isUnreachableError, useAuth, useQuery } from '@/data';

/** A refusal is an answer; a lost request is none, and must not lock an operator out. */
async function askWhetherOperator(): Promise<boolean> {
  try {
    const me = await apiClient.get<{ isPlatformAdmin: boolean }>('platform/me', { skipTenantHeaders: true });
    return me.isPlatformAdmin;
  } catch (error) {
    const refused = error instanceof ApiRequestError && error.statusCode < 500 && !isUnreachableError(error);
    if (refused) return false;
    throw error;
  }
}

/** Whether the user runs the service itself; null until that is known. */
export function usePlatformAdmin(): boolean | null {
  const { user } = useAuth();
  const { data, error } = useQuery(user && `platform:me:${user.id}`, askWhetherOperator, {
    staleMs: 600_000,
  });
  if (!user) return false;
  return data ?? (error === null ? null : false);
}
