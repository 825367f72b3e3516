import { createMutex, isRecord } from '@/lib';
import { ApiRequestError } from '../http/errors';
import { createPrefetch } from '../queries/prefetch';
import { createQueries, type Query, queryFor } from '../queries/queries';
import { fetchShared, getFreshQuery, invalidateQueries } from '../queries/query-cache';
import { useQuery } from '../queries/use-query';
import { createWrites } from '../queries/writes';
import { useOptionalAuth } from '../session/auth';
import { currentSession } from '../session/session';

/** What the service keeps for a user on all clients and in all companies, field by field. */
export type PreferencesRecord = Readonly<Record<string, unknown>>;

/** The fields to replace, worked out from the record as it is when their turn comes. */
type Change = (now: PreferencesRecord) => PreferencesRecord;

const path = 'settings/preferences';
const options = { skipTenantHeaders: true };
const family = 'prefs:';
const staleMs = 60_000;
const runExclusive = createMutex();

export const preferencesRead = createPrefetch(
  createQueries(family).get<unknown>(path, { ...options, staleMs }),
);

const recordOf = (userId: string | undefined) =>
  queryFor<PreferencesRecord>(userId, {
    ...preferencesRead,
    async fetch(request) {
      const record = await preferencesRead.fetch(request);
      return isRecord(record) ? record : {};
    },
  });

/** What a change may build upon: an answer of the service itself, no older than a minute. */
async function readCurrent(query: Query<PreferencesRecord>): Promise<PreferencesRecord> {
  const kept = getFreshQuery(query.key, staleMs);
  return kept ? (kept.data as PreferencesRecord) : fetchShared(query, true);
}

/**
 * Lists and maps are replaced whole, so the changes go one after another, each upon the
 * record that the one before has left.
 */
function save(query: Query<PreferencesRecord>, change: Change): Promise<void> {
  const session = currentSession();
  return runExclusive(async () => {
    if (session !== currentSession()) throw new ApiRequestError('Oturum sona erdi.', 401, 'UNAUTHORIZED');
    await createWrites(family).patch(path, change(await readCurrent(query)), options);
    await fetchShared(query).catch(() => {});
  });
}

/** The signed-in user's record; every reader follows a change at once. */
export function usePreferencesRecord() {
  const userId = useOptionalAuth()?.user?.id;
  const query = recordOf(userId);
  const { data, error, offline } = useQuery(query, { refetchUnfocused: true });
  const record = query ? data : undefined;
  return {
    /** Absent until it has arrived once. */
    record,
    error,
    offline,
    /** Asks again, for every reader. */
    refresh: () => invalidateQueries(family),
    /** Ends when the changed record has been read again. */
    async change(change: Change): Promise<void> {
      if (!query || !record) throw new Error('The preferences have not been read yet.');
      await save(query, change);
    },
  };
}
