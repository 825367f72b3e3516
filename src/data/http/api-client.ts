import {
  getOfflineCacheScope,
  noteServedFromCache,
  readPersisted,
  writePersisted,
} from '../offline/offline-cache';
import { readReachability } from '../offline/reachability';
import { currentSession, expireSession, getUsableAccessToken, refreshSession } from '../session/session';
import { loadStoredTenant, type TenantContext } from '../session/tenant-selection';
import { ApiClient, type Query, type RequestOptions } from './client';
import { mobileEnv } from './env';
import { isUnreachableError } from './errors';

/** Answers that hold secrets or signed addresses, which must not lie on the device in the clear. */
const secretPaths = [/^customer-portal\/accesses/, /^platform\/demo-access/, /calendar-feed/, /-url$/];

/** The name under which a read's answer is kept for reading offline. */
export function offlineCacheKey(path: string, query: Query = {}): string {
  const members = Object.keys(query)
    .filter((name) => query[name] !== undefined)
    .sort()
    .map((name) => `${name}=${query[name]}`);
  return `GET ${path}?${members.join('&')}`;
}

const belongsTo = (scope: string, { organizationId, companyId }: TenantContext) =>
  scope.endsWith(`:${organizationId}:${companyId}`);

/** Keeps the answers of reads on the device and falls back on them when the service can't be reached. */
class CachingApiClient extends ApiClient {
  override async get<T>(path: string, options: RequestOptions = {}): Promise<T> {
    const scope = getOfflineCacheScope();
    const tenant = options.tenant ?? (await loadStoredTenant());
    const isSecret = secretPaths.some((secret) => secret.test(path.replace(/^\//, '')));
    const mayKeep = !options.skipAuth && !options.fresh && !isSecret;
    const cacheable = mayKeep && scope !== null && belongsTo(scope, tenant);
    const read = super.get<T>(path, { ...options, tenant });
    if (!cacheable) return read;

    // An answer that arrives after a switch of company belongs to neither.
    const scopeHolds = () => getOfflineCacheScope() === scope;
    const key = offlineCacheKey(path, options.query);
    try {
      const answer = await read;
      if (scopeHolds()) writePersisted(key, answer);
      return answer;
    } catch (error) {
      const unreachable = isUnreachableError(error) && !options.signal?.aborted;
      const kept = unreachable ? await readPersisted<T>(key) : null;
      if (!kept || !scopeHolds()) throw error;
      noteServedFromCache(kept.savedAt);
      return kept.data;
    }
  }
}

export const apiClient = new CachingApiClient({
  baseUrl: mobileEnv.apiUrl,
  extraHeaders: { 'X-Client-Platform': 'MOBILE' },
  getAccessToken: getUsableAccessToken,
  getTenantContext: loadStoredTenant,
  refreshTokens: refreshSession,
  onAuthExpired: expireSession,
  currentSession,
  isOnline: async () => (await readReachability()).connected === true,
});
