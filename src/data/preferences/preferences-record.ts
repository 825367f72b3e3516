import { createMutex, isRecord } from '@/lib';
import { apiClient } from '../http/api-client';
import { ApiRequestError, NetworkOfflineError } from '../http/errors';
import { createPrefetch } from '../queries/prefetch';
import { fetchShared, getFreshQuery, invalidateQueries, readNotingAge } from '../queries/query-cache';
import { useQuery } from '../queries/use-query';
import { useOptionalAuth } from '../session/auth';
import { currentSession } from '../session/session';

/** What the service keeps for a user on all clients and in all companies, field by field. */
export type PreferencesRecord = Readonly<Record<string, unknown>>;

/** The fields to replace, worked out from the record as it is when their turn comes. */
type Change = (now: PreferencesRecord) => PreferencesRecord;

const path = 'settings/preferences';
const options = { skipTenantHeaders: true };
const staleMs = 60_000;
const runExclusive = createMutex();

export const preferencesRead = createPrefetch(path, () => apiClient.get<unknown>(path, options));

async function read(): Promise<PreferencesRecord> {
  const record = await preferencesRead.read();
  return isRecord(record) ? record : {};
}

/** What a change may build upon: an answer of the service itself, no older than a minute. */
async function readCurrent(key: string): Promise<PreferencesRecord> {
  const kept = getFreshQuery(key, staleMs);
  if (kept) return kept.data as PreferencesRecord;
  const { data, isOld } = await readNotingAge(() => fetchShared(key, read));
  if (isOld) throw new NetworkOfflineError();
  return data;
}

/**
 * Lists and maps are replaced whole, so the changes go one after another, each upon the
 * record that the one before has left.
 */
function save(key: string, change: Change): Promise<void> {
  const session = currentSession();
  return runExclusive(async () => {
    if (session !== currentSession()) throw new ApiRequestError('Oturum sona erdi.', 401, 'UNAUTHORIZED');
    await apiClient.patch(path, change(await readCurrent(key)), options);
    invalidateQueries('prefs:');
    await fetchShared(key, read).catch(() => {});
  });
}

/** The signed-in user's record; every reader follows a change at once. */
export function usePreferencesRecord() {
  const userId = useOptionalAuth()?.user?.id;
  const key = userId ? `prefs:user:${userId}` : null;
  const { data, error, offline } = useQuery(key, read, { staleMs, refetchUnfocused: true });
  const record = key === null ? undefined : data;
  return {
    /** Absent until it has arrived once. */
    record,
    error,
    offline,
    /** Asks again, for every reader. */
    refresh: () => invalidateQueries('prefs:'),
    /** Ends when the changed record has been read again. */
    async change(change: Change): Promise<void> {
      if (key === null || !record) throw new Error('The preferences have not been read yet.');
      await save(key, change);
    },
  };
}
