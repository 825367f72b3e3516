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

/** Asks whether the user runs the service itself. */
export function useOperatorCheck() {
  const { user } = useAuth();
  return useQuery(queryFor(user?.id, isOperator));
}
