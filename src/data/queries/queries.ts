import { isRecord } from '@/lib';
import { apiClient, offlineCacheKey, requestName } from '../http/api-client';
import type { ApiClient, PagedResult, QueryParams, RequestOptions } from '../http/client';
import { ApiRequestError } from '../http/errors';
import type { QueryFamily } from './families';

/** What whoever reads may add to a request. */
export type FetchOptions = Pick<RequestOptions, 'signal' | 'fresh' | 'inPassing' | 'onStored' | 'maxRetries'>;

/** One read of the service, declared beside the writes of its area. */
export type Query<T> = {
  /** Names the request, and begins with the family that writes drop it by. */
  key: string;
  /** How long an answer counts as fresh; half a minute unless it says otherwise. */
  staleMs?: number;
  fetch: (options?: FetchOptions) => Promise<T>;
};

/** A read that goes to the service as it stands. Its answer is kept for reading offline, unless it is secret. */
export type ServiceQuery<T> = Query<T> & { offlineKey?: string };

/** A long list, read page by page. */
export type PagedQuery<Page extends PagedResult<unknown>> = {
  key: string;
  pageSize: number;
  fetchPage: (page: number, options?: FetchOptions & { pageSize?: number }) => Promise<Page>;
};

/** What a list can be asked for: everything but the page, which whoever reads it turns. */
export type ListFilters<ListQuery> = Omit<ListQuery, 'page' | 'pageSize'> & { pageSize?: number };

type ReadOptions = Pick<
  RequestOptions,
  'keepNulls' | 'secret' | 'skipAuth' | 'skipTenantHeaders' | 'timeoutMs'
>;
type GetOptions = ReadOptions & { query?: QueryParams; staleMs?: number };
type ListOptions = ReadOptions & { query?: QueryParams & { pageSize?: number } };

/** How reports answer a page: with figures over every match beside it. */
type ReportPage = { rows: unknown[]; pagination: { total: number } };

function toPage<Report extends ReportPage>(report: Report, pageSize: number) {
  const { total } = report.pagination;
  const items: Report['rows'] = report.rows;
  return { ...report, items, meta: { total, totalPages: Math.ceil(total / pageSize) } };
}

const isPage = (answer: unknown): answer is PagedResult<unknown> =>
  isRecord(answer) && 'items' in answer && 'meta' in answer;

/** A short list may come as the first page of one, and a long list as one that isn't turned. */
const withoutPage = <T>(answer: T): T => (isPage(answer) ? (answer.items as T) : answer);
const asPage = <Item>(answer: PagedResult<Item> | Item[]): PagedResult<Item> =>
  Array.isArray(answer) ? { items: answer, meta: { total: answer.length, totalPages: 1 } } : answer;

/**
 * Declares the reads of one family, such as "finance:cash:". Its name begins their keys, and a write
 * that names it, or the beginning of it, has them all read again.
 */
export function createQueries(family: QueryFamily, client: Pick<ApiClient, 'get'> = apiClient) {
  const pages = <Answer, Page extends PagedResult<unknown>>(
    path: string,
    { query = {}, ...request }: ListOptions,
    pageIn: (answer: Answer, pageSize: number) => Page,
  ): PagedQuery<Page> => ({
    key: family + requestName(path, query),
    pageSize: query.pageSize ?? 25,
    async fetchPage(page, { pageSize = query.pageSize ?? 25, ...options } = {}) {
      const members = { ...query, page, pageSize };
      return pageIn(await client.get<Answer>(path, { ...request, ...options, query: members }), pageSize);
    },
  });

  return {
    get: <T>(path: string, { staleMs, ...request }: GetOptions = {}): ServiceQuery<T> => ({
      key: family + requestName(path, request.query),
      staleMs,
      offlineKey: request.secret ? undefined : offlineCacheKey(path, request.query),
      fetch: async (options) => withoutPage(await client.get<T>(path, { ...request, ...options })),
    }),

    list: <Item>(path: string, options: ListOptions = {}) => pages(path, options, asPage<Item>),

    /** A report's rows, whose pages tell its totals as well. */
    rows: <Report extends ReportPage>(path: string, options: ListOptions = {}) =>
      pages(path, options, toPage<Report>),
  };
}

/** One page of a long list, for whoever shows no more than that. */
export const pageOf = <Page extends PagedResult<unknown>>(
  { key, fetchPage }: PagedQuery<Page>,
  page = 1,
): Query<Page> => ({ key: `${key}#${page}`, fetch: (options) => fetchPage(page, options) });

/** Every entry of a long list, for whoever acts on all of them or looks for one. */
export const allOf = <Item>({ key, fetchPage }: PagedQuery<PagedResult<Item>>): Query<Item[]> => ({
  key: `${key}#all`,
  async fetch(options) {
    const all: Item[] = [];
    for (let page = 1, last = 1; page <= last; page += 1) {
      const { items, meta } = await fetchPage(page, options);
      all.push(...items);
      last = meta.totalPages;
    }
    return all;
  },
});

/** A read whose answer differs from one user or company to the next; none as long as there is no owner. */
export const queryFor = <T>(owner: string | null | undefined, query: Query<T>): Query<T> | null =>
  owner ? { ...query, key: `${query.key}@${owner}` } : null;

/** One part of what a query reads, such as the lines of a record. */
export const partOf = <Data, Part>({ key, fetch }: Query<Data>, pick: (data: Data) => Part): Query<Part> => ({
  key: `${key}#part`,
  fetch: async (options) => pick(await fetch(options)),
});

/** One record out of a short list, for those that can't be read by themselves. */
export const entryOf = <Row extends { id: string }>(
  { key, fetch }: Query<readonly Row[]>,
  id: string,
  missing = 'Bu kayıt artık yok.',
): Query<Row> => ({
  key: `${key}#${id}`,
  async fetch(options) {
    const row = (await fetch(options)).find((entry) => entry.id === id);
    if (!row) throw new ApiRequestError(missing, 404, 'NOT_FOUND');
    return row;
  },
});
