import {
  ApiRequestError,
  createQueries,
  isUnreachableError,
  type Query,
  queryFor,
  useAuth,
  useQuery,
} from '@/data';

const me = createQueries('platform:').get<{ isPlatformAdmin: boolean }>('platform/me', {
  skipTenantHeaders: true,
});

/** A refusal is an answer; a lost request is none, and must not lock an operator out. */
const isOperator: Query<boolean> = {
  key: me.key,
  staleMs: 600_000,
  async fetch(options) {
    try {
      return (await me.fetch(options)).isPlatformAdmin;
    } catch (error) {
      const refused =
        error instanceof ApiRequestError && error.statusCode < 500 && !isUnreachableError(error);
      if (refused) return false;
      throw error;
    }
  },
};

/** Whether the user runs the service itself; null until that is known. */
export function usePlatformAdmin(): boolean | null {
  const { user } = useAuth();
  const { data, error } = useQuery(queryFor(user?.id, isOperator));
  if (!user) return false;
  return data ?? (error === null ? null : false);
}
