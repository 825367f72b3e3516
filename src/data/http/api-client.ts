import { createEmitter } from '@/lib';
import { noteAnswer } from '../offline/connectivity';
import {
  forgetPersisted,
  getOfflineCacheScope,
  noteServedFromCache,
  readPersisted,
  writePersisted,
} from '../offline/offline-cache';
import { readReachability } from '../offline/reachability';
import { noteDecision } from '../queries/decisions';
import { beginChange, invalidateQueries } from '../queries/query-cache';
import { currentSession, expireSession, getUsableAccessToken, refreshSession } from '../session/session';
import { loadStoredTenant, type TenantContext } from '../session/tenant-selection';
import { ApiClient, type QueryParams, type RequestOptions } from './client';
import { isRefusedAccess } from './describe-error';
import { mobileEnv } from './env';
import { isUnreachableError } from './errors';

/** A read by its path and query, whatever order their members come in. */
export function requestName(path: string, query: QueryParams = {}): string {
  const members = Object.keys(query)
    .filter((name) => query[name] !== undefined)
    .sort()
    .map((name) => `${name}=${query[name]}`);
  return `${path}?${members.join('&')}`;
}

/** The name under which a read's answer is kept for reading offline. */
export const offlineCacheKey = (path: string, query?: QueryParams) => `GET ${requestName(path, query)}`;

const belongsTo = (scope: string, { organizationId, companyId }: TenantContext) =>
  scope.endsWith(`:${organizationId}:${companyId}`);

/** Keeps the answers of reads on the device and falls back on them when the service can't be reached. */
class CachingApiClient extends ApiClient {
  override async get<T>(path: string, options: RequestOptions = {}): Promise<T> {
    const scope = getOfflineCacheScope();
    const tenant = options.tenant ?? (await loadStoredTenant());
    const mayKeep = !options.skipAuth && !options.secret && !options.inPassing;
    const cacheable = mayKeep && scope !== null && belongsTo(scope, tenant);
    if (!cacheable) return super.get<T>(path, { ...options, tenant });

    // An answer that arrives after a switch of company belongs to neither.
    const scopeHolds = () => getOfflineCacheScope() === scope;
    const key = offlineCacheKey(path, options.query);
    const hasFallback = async () => !options.fresh && (await readPersisted(key)) !== null;
    try {
      const answer = await super.get<T>(path, { ...options, tenant, hasFallback });
      if (scopeHolds()) writePersisted(key, answer);
      return answer;
    } catch (error) {
      if (isRefusedAccess(error) && scopeHolds()) forgetPersisted(key);
      const mayServe = isUnreachableError(error) && !options.fresh && !options.signal?.aborted;
      const kept = mayServe ? await readPersisted<T>(key) : null;
      if (!kept || !scopeHolds()) throw error;
      noteServedFromCache(kept.savedAt);
      options.onStored?.(kept.savedAt);
      return kept.data;
    }
  }
}

const written = createEmitter();

/** Calls `listener` whenever the service has taken a write. */
export const onWritten = written.subscribe;

const refusedAccess = createEmitter();

/** Calls `listener` whenever the service says that the user lacks a right. */
export const onRefusedAccess = refusedAccess.subscribe;

/** How the service is reached, whoever speaks to it. */
export const serviceConfig = {
  baseUrl: mobileEnv.apiUrl,
  extraHeaders: { 'X-Client-Platform': 'MOBILE' },
  isOnline: async () => (await readReachability()).connected === true,
};

export const apiClient = new CachingApiClient({
  ...serviceConfig,
  getAccessToken: getUsableAccessToken,
  getTenantContext: loadStoredTenant,
  refreshTokens: refreshSession,
  onAuthExpired: expireSession,
  currentSession,
  currentUser: getOfflineCacheScope,
  noteDecision,
  beginChange,
  onWritten: written.emit,
  onRefusedAccess: refusedAccess.emit,
  // The log tells of every write.
  onChanged: (families) => invalidateQueries(...families, 'settings:audit-logs:'),
  onAnswer: noteAnswer,
});
