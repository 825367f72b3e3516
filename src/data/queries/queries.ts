import { apiClient, offlineCacheKey, requestName } from '../http/api-client';
import type { ApiClient, PagedResult, QueryParams, RequestOptions } from '../http/client';

/** What whoever reads may add to a request. */
export type FetchOptions = Pick<RequestOptions, 'signal' | 'fresh' | 'onStored'>;

/** One read of the service, declared beside the writes of its area. */
export type Query<T> = {
  /** Names the request, and begins with the family that writes drop it by. */
  key: string;
  /** How long an answer counts as fresh; half a minute unless it says otherwise. */
  staleMs?: number;
  fetch: (options?: FetchOptions) => Promise<T>;
};

/** A read that goes to the service as it stands, and whose answer is kept for reading offline. */
export type ServiceQuery<T> = Query<T> & { offlineKey: string };

/** A long list, read page by page. */
export type PagedQuery<Page extends PagedResult<unknown>> = {
  key: string;
  pageSize: number;
  fetchPage: (page: number, options?: FetchOptions & { pageSize?: number }) => Promise<Page>;
};

type ReadOptions = Pick<RequestOptions, 'secret' | 'skipAuth' | 'skipTenantHeaders'> & {
  query?: QueryParams;
};

/**
 * Declares the reads of one family, such as "finance:cash:". What is written as "`cash-accounts`"
 * here is cached as "finance:cash:cash-accounts", and a write drops it with the family's name.
 */
export function createQueries(family: string, client: Pick<ApiClient, 'get'> = apiClient) {
  const keyOf = (path: string, query?: QueryParams) => family + requestName(path, query);

  return {
    get: <T>(
      path: string,
      { staleMs, ...request }: ReadOptions & { staleMs?: number } = {},
    ): ServiceQuery<T> => ({
      key: keyOf(path, request.query),
      staleMs,
      offlineKey: offlineCacheKey(path, request.query),
      fetch: (options) => client.get(path, { ...request, ...options }),
    }),

    list: <Item>(
      path: string,
      { pageSize = 30, ...request }: ReadOptions & { pageSize?: number } = {},
    ): PagedQuery<PagedResult<Item>> => ({
      key: keyOf(path, request.query),
      pageSize,
      fetchPage: (page, { pageSize: size = pageSize, ...options } = {}) =>
        client.get(path, { ...request, ...options, query: { ...request.query, page, pageSize: size } }),
    }),
  };
}

/** One page of a long list, for whoever shows no more than that. */
export const pageOf = <Page extends PagedResult<unknown>>(
  { key, fetchPage }: PagedQuery<Page>,
  page = 1,
): Query<Page> => ({ key: `${key}#${page}`, fetch: (options) => fetchPage(page, options) });

/** A read whose answer differs from one user or company to the next; none as long as there is no owner. */
export const queryOf = <T>(owner: string | null | undefined, query: Query<T>): Query<T> | null =>
  owner ? { ...query, key: `${query.key}@${owner}` } : null;
