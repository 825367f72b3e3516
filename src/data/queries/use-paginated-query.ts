import { useEffect, useState, useSyncExternalStore } from 'react';
import type { PagedResult } from '../http/client';
import { describeError, isOfflineError } from '../http/describe-error';
import { readNotingAge } from './query-cache';
import { QueryObserver } from './query-observer';
import { useIsScreenFocused } from './use-is-screen-focused';

export type FetchPage<Item, Page> = (page: number, signal: AbortSignal) => Promise<PagedResult<Item> & Page>;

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
};
const idle = { loading: false, loadingMore: false, refreshing: false };

const idOf = (item: unknown) => (typeof item === 'object' && item !== null && 'id' in item ? item.id : item);

/** Adds a page. A list that grew meanwhile repeats on it what the page before ended with. */
function append<Item>(items: Item[], next: Item[]): Item[] {
  const known = new Set(items.map(idOf));
  return [...items, ...next.filter((item) => !known.has(idOf(item)))];
}

class PagedQueryObserver<Item, Page> extends QueryObserver<PagedState<Item, Page>> {
  private fetchPage?: FetchPage<Item, Page>;
  /** The running load's handle. */
  private request?: AbortController;
  private latest: Load = { first: 1, last: 1, indicator: 'loading' };
  private isOld = false;

  constructor(key: string | null, previous: PagedState<Item, Page> = { ...atStart, ...idle }) {
    super(key, key === null ? { ...previous, ...idle } : { ...atStart, ...idle, loading: true });
  }

  use(fetchPage: FetchPage<Item, Page>): void {
    this.fetchPage = fetchPage;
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

  protected resume(): void {
    if (this.getState().error !== null) this.load(this.latest);
    else if (this.isOld) this.reloadAfterWrite();
  }

  /** Reads the pages on screen again, so that the user keeps the place in the list. */
  protected reloadAfterWrite(): void {
    const { page } = this.getState();
    this.load(page === 0 ? { first: 1, last: 1, indicator: 'loading' } : { first: 1, last: page });
  }

  private async load(load: Load): Promise<void> {
    const { fetchPage } = this;
    if (this.key === null || !fetchPage) return;
    const { first, last, indicator } = load;
    this.latest = load;
    this.request?.abort();
    const request = new AbortController();
    this.request = request;
    const isLatest = this.beginLoad();
    this.update({ ...idle, ...(indicator && { [indicator]: true }) });

    try {
      let items = first === 1 ? [] : this.getState().items;
      for (let page = first; ; page += 1) {
        const { data, isOld } = await readNotingAge(() => fetchPage(page, request.signal));
        if (!isLatest()) return;
        items = append(items, data.items);
        this.isOld = page === 1 ? isOld : this.isOld || isOld;
        if (page < Math.min(last, data.meta.totalPages)) continue;
        const { total, totalPages } = data.meta;
        this.settle({ items, total, totalPages, page, lastPage: data, error: null, offline: false });
        return;
      }
    } catch (error) {
      if (!isLatest() || request.signal.aborted) return;
      const text = describeError(error, 'Liste yüklenemedi.');
      this.settle({ error: text, offline: isOfflineError(error) });
    }
  }

  private settle(outcome: Partial<PagedState<Item, Page>>): void {
    this.request = undefined;
    this.update({ ...idle, ...outcome });
  }
}

/** Reads a long list page by page. The pages live in the screen alone; a new key starts the list anew. */
export function usePaginatedQuery<Item, Page>(
  key: string | null,
  fetchPage: FetchPage<Item, Page>,
): PaginatedQueryResult<Item, Page> {
  const [kept, setReader] = useState(() => new PagedQueryObserver<Item, Page>(key));
  let reader = kept;
  if (kept.key !== key) {
    reader = new PagedQueryObserver<Item, Page>(key, kept.getState());
    setReader(reader);
  }
  const { page, totalPages, ...state } = useSyncExternalStore(
    reader.subscribe,
    reader.getState,
    reader.getState,
  );
  const inFront = useIsScreenFocused();

  useEffect(() => reader.use(fetchPage), [reader, fetchPage]);
  useEffect(() => reader.watch(), [reader]);
  useEffect(() => reader.start(), [reader]);
  useEffect(() => reader.setInFront(inFront), [reader, inFront]);

  const { loadMore, refresh, reload, retry } = reader;
  return { ...state, hasMore: page > 0 && page < totalPages, loadMore, refresh, reload, retry };
}
