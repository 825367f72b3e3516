import { useEffect, useState, useSyncExternalStore } from 'react';
import { describeError, isOfflineError } from '../http/describe-error';
import { dropCachedQuery, fetchShared, getCachedQuery, getFreshQuery } from './query-cache';
import { QueryObserver } from './query-observer';
import { useIsScreenFocused } from './use-is-screen-focused';

type QueryState<T> = {
  /** The last answer; it stays while later loads run and after they fail. */
  data: T | undefined;
  error: string | null;
  /** The last load failed for want of a connection. */
  offline: boolean;
  /** A load runs and there is nothing to show yet. */
  loading: boolean;
  refreshing: boolean;
};

export type QueryResult<T> = QueryState<T> & {
  /** Asks the service again, whatever is kept. */
  refresh: () => Promise<void>;
  /** Asks again only if the kept answer is missing or stale. */
  revalidate: () => Promise<void>;
};

export type QueryOptions = {
  enabled?: boolean;
  staleMs?: number;
  /** Reloads after a write at once, also while another screen covers this one. */
  refetchUnfocused?: boolean;
};

class SingleQueryObserver<T> extends QueryObserver<QueryState<T>> {
  private fetcher?: () => Promise<T>;
  private staleMs = 0;

  constructor(key: string | null, previous?: QueryState<T>) {
    // One key names one kind of answer. A reader that is switched off keeps what it shows.
    const data = key === null ? previous?.data : (getCachedQuery(key) as T | undefined);
    super(key, {
      data,
      error: null,
      offline: false,
      loading: key !== null && data === undefined,
      refreshing: false,
    });
  }

  use(fetcher: () => Promise<T>): void {
    this.fetcher = fetcher;
  }

  show(staleMs: number): void {
    this.staleMs = staleMs;
    this.revalidate();
  }

  readonly revalidate = async (): Promise<void> => {
    const fresh = this.key === null ? undefined : getFreshQuery(this.key, this.staleMs);
    if (fresh) this.update({ data: fresh.data as T, loading: false });
    else await this.load();
  };

  readonly refresh = async (): Promise<void> => {
    if (this.key === null) return;
    dropCachedQuery(this.key);
    this.update({ refreshing: true });
    await this.load();
  };

  protected resume(): void {
    if (this.getState().error === null) this.revalidate();
    else this.load();
  }

  protected reloadAfterWrite(): void {
    this.load();
  }

  private async load(): Promise<void> {
    if (this.key === null || !this.fetcher) return;
    const isLatest = this.beginLoad();
    if (this.getState().data === undefined) this.update({ loading: true });
    const settled = { loading: false, refreshing: false };
    try {
      const data = await fetchShared(this.key, this.fetcher);
      if (isLatest()) this.update({ data, error: null, offline: false, ...settled });
    } catch (error) {
      if (!isLatest()) return;
      const text = describeError(error, 'Veriler yüklenemedi.');
      this.update({ error: text, offline: isOfflineError(error), ...settled });
    }
  }
}

/**
 * Reads what `key` names through the shared cache: an answer younger than `staleMs` shows
 * without a request, and everybody who reads one key at once shares one request.
 */
export function useQuery<T>(
  key: string | null,
  fetcher: () => Promise<T>,
  { enabled = true, staleMs = 30_000, refetchUnfocused = false }: QueryOptions = {},
): QueryResult<T> {
  const activeKey = enabled ? key : null;
  const [kept, setReader] = useState(() => new SingleQueryObserver<T>(activeKey));
  let reader = kept;
  if (kept.key !== activeKey) {
    reader = new SingleQueryObserver<T>(activeKey, kept.getState());
    setReader(reader);
  }
  const state = useSyncExternalStore(reader.subscribe, reader.getState, reader.getState);
  const inFront = useIsScreenFocused() || refetchUnfocused;

  useEffect(() => reader.use(fetcher), [reader, fetcher]);
  useEffect(() => reader.watch(), [reader]);
  useEffect(() => reader.show(staleMs), [reader, staleMs]);
  useEffect(() => reader.setInFront(inFront), [reader, inFront]);

  return { ...state, refresh: reader.refresh, revalidate: reader.revalidate };
}
