import { useEffect, useState, useSyncExternalStore } from 'react';
import type { PagedResult } from '../http/client';
import { describeError, isOfflineError, isRefusedAccess } from '../http/describe-error';
import { getConnectivity } from '../offline/connectivity';
import { type About, recordIn } from './decisions';
import type { PagedQuery } from './queries';
import { QueryObserver } from './query-observer';
import { useIsScreenFocused } from './use-is-screen-focused';

type ItemOf<Page extends PagedResult<unknown>> = Page['items'][number];

type PagedState<Item, Page> = {
  items: Item[];
  /** How many items the whole list has. */
  total: number;
  /** The last page loaded; 0 before the first. */
  page: number;
  totalPages: number;
  /** The last page as it came, for what it tells of the whole list beside its items. */
  lastPage: Page | undefined;
  loading: boolean;
  loadingMore: boolean;
  refreshing: boolean;
  error: string | null;
  offline: boolean;
  denied: boolean;
};

export type PaginatedQueryResult<Item, Page = unknown> = Omit<
  PagedState<Item, Page>,
  'page' | 'totalPages'
> & {
  hasMore: boolean;
  loadMore: () => void;
  /** Loads the first page again under the refresh indicator. */
  refresh: () => void;
  /** Loads the first page again under the loading state. */
  reload: () => void;
  /** Repeats the load that failed. */
  retry: () => void;
};

/** Which pages to read, and what the screen shows meanwhile; nothing for a load that nobody asked for. */
type Load = { first: number; last: number; indicator?: 'loading' | 'loadingMore' | 'refreshing' };

const atStart = {
  items: [],
  total: 0,
  page: 0,
  totalPages: 1,
  lastPage: undefined,
  error: null,
  offline: false,
  denied: false,
};
const idle = { loading: false, loadingMore: false, refreshing: false };

const idOf = (item: unknown) => (typeof item === 'object' && item !== null && 'id' in item ? item.id : item);

/** Adds a page. A list that grew meanwhile repeats on it what the page before ended with. */
function append<Item>(items: Item[], next: Item[]): Item[] {
  const known = new Set(items.map(idOf));
  return [...items, ...next.filter((item) => !known.has(idOf(item)))];
}

/** What every list of the service gives at once. */
const LARGEST_PAGE = 100;

/**
 * How many pages one request brings when a list is read again: as few requests as possible, all of
 * one size. Without a connection only the pages as they were first read lie on the device.
 */
function pagesAtOnce(pages: number, pageSize: number): number {
  const most = getConnectivity().online ? Math.max(1, Math.floor(LARGEST_PAGE / pageSize)) : 1;
  return Math.ceil(pages / Math.ceil(pages / most));
}

class PagedQueryObserver<Page extends PagedResult<unknown>> extends QueryObserver<
  PagedState<ItemOf<Page>, Page>
> {
  /** The running load's handle. */
  private request?: AbortController;
  private latest: Load = { first: 1, last: 1, indicator: 'loading' };
  private isOld = false;

  constructor(
    private readonly query: PagedQuery<Page> | null,
    previous: PagedState<ItemOf<Page>, Page> = { ...atStart, ...idle },
  ) {
    super(query?.key ?? null, query ? { ...atStart, ...idle, loading: true } : { ...previous, ...idle });
  }

  /** Loads the first page, and stops what still runs when the list goes away. */
  start(): () => void {
    this.reload();
    return () => this.request?.abort();
  }

  readonly reload = () => void this.load({ first: 1, last: 1, indicator: 'loading' });
  readonly retry = () => void this.load(this.latest);
  readonly refresh = () => void this.load({ first: 1, last: 1, indicator: 'refreshing' });

  readonly loadMore = () => {
    const { page, totalPages, error } = this.getState();
    const next = page + 1;
    if (page > 0 && page < totalPages && !this.request && error === null)
      this.load({ first: next, last: next, indicator: 'loadingMore' });
  };

  protected getAnswer(): unknown {
    return this.getState().items;
  }

  /** As a rule one page tells: the one that the record stood on. Others' work may have moved it to a neighbour. */
  async readAgain(about: About) {
    const { query } = this;
    if (!query || typeof about !== 'string') throw new Error('Nothing is read.');
    const { items, page, totalPages } = this.getState();
    const place = items.findIndex((item) => recordIn(item, about) !== undefined);
    const own = Math.floor(place / query.pageSize) + 1;
    const answer: ItemOf<Page>[] = [];
    for (const next of [own, own - 1, own + 1]) {
      if (next < 1 || next > totalPages || recordIn(answer, about) !== undefined) continue;
      answer.push(...(await query.fetchPage(next, { fresh: true, maxRetries: 0 })).items);
    }
    return { answer, show: () => this.load({ first: 1, last: page }) };
  }

  protected resume(): void {
    if (this.getState().error !== null) this.load(this.latest);
    else if (this.isOld) this.reloadAfterWrite();
  }

  /** Reads the pages on screen again, so that the user keeps the place in the list. */
  protected reloadAfterWrite(): Promise<void> {
    const { page } = this.getState();
    return this.load(page === 0 ? { first: 1, last: 1, indicator: 'loading' } : { first: 1, last: page });
  }

  private async load(load: Load): Promise<void> {
    const { query } = this;
    if (!query) return;
    this.latest = load;
    this.request?.abort();
    const request = new AbortController();
    this.request = request;
    const isLatest = this.beginLoad();
    this.update({ ...idle, ...(load.indicator && { [load.indicator]: true }) });
    try {
      const { isOld, ...pages } = await this.readPages(query, load, request.signal);
      if (!isLatest()) return;
      this.isOld = isOld;
      this.settle({ ...pages, error: null, offline: false, denied: false });
    } catch (error) {
      if (!isLatest() || request.signal.aborted) return;
      const text = describeError(error, 'Liste yüklenemedi.');
      this.settle({ error: text, offline: isOfflineError(error), denied: isRefusedAccess(error) });
    }
  }

  private async readPages(query: PagedQuery<Page>, { first, last }: Load, signal: AbortSignal) {
    const { pageSize, fetchPage } = query;
    const span = pagesAtOnce(last - first + 1, pageSize);
    let isOld = first > 1 && this.isOld;
    const onStored = () => {
      isOld = true;
    };
    let items = first === 1 ? [] : this.getState().items;
    for (let next = first; ; next += span) {
      const options = { signal, onStored, pageSize: span * pageSize };
      const lastPage = await fetchPage(Math.ceil(next / span), options);
      items = append(items, lastPage.items);
      const { total } = lastPage.meta;
      const totalPages = span === 1 ? lastPage.meta.totalPages : Math.ceil(total / pageSize);
      const page = next + span - 1;
      if (page < Math.min(last, totalPages)) continue;
      return { items, total, totalPages, page, lastPage, isOld };
    }
  }

  private settle(outcome: Partial<PagedState<ItemOf<Page>, Page>>): void {
    this.request = undefined;
    const state = { ...idle, ...outcome };
    if (outcome.error === null) this.show(state);
    else this.update(state);
  }
}

/** Reads a long list page by page. The pages live in the screen alone; another query starts the list anew. */
export function usePaginatedQuery<Page extends PagedResult<unknown>>(
  query: PagedQuery<Page> | null,
): PaginatedQueryResult<ItemOf<Page>, Page> {
  const [kept, setReader] = useState(() => new PagedQueryObserver<Page>(query));
  let reader = kept;
  if (kept.key !== (query?.key ?? null)) {
    reader = new PagedQueryObserver<Page>(query, kept.getState());
    setReader(reader);
  }

  const { page, totalPages, ...state } = useSyncExternalStore(
    reader.subscribe,
    reader.getState,
    reader.getState,
  );
  const inFront = useIsScreenFocused();

  useEffect(() => reader.watch(), [reader]);
  useEffect(() => reader.start(), [reader]);
  useEffect(() => reader.setInFront(inFront), [reader, inFront]);

  const { loadMore, refresh, reload, retry } = reader;
  return { ...state, hasMore: page > 0 && page < totalPages, loadMore, refresh, reload, retry };
}
