import { useEffect, useState, useSyncExternalStore } from 'react';
import { describeError, isOfflineError, isRefusedAccess } from '../http/describe-error';
import type { Query } from './queries';
import { dropCachedQuery, fetchShared, getCachedQuery, getFreshQuery, setQueryData } from './query-cache';
import { QueryObserver } from './query-observer';
import { useIsScreenFocused } from './use-is-screen-focused';

type QueryState<T> = {
  /** The last answer; it stays while later loads run and after they fail. */
  data: T | undefined;
  error: string | null;
  /** The last load failed for want of a connection. */
  offline: boolean;
  /** The last load was refused because the user lacks the right. */
  denied: boolean;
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

export type QueryOptions<T = unknown> = {
  enabled?: boolean;
  /** Shows only what the service says from now on: for whoever edits, no earlier answer will do. */
  fresh?: boolean;
  /** Reloads after a write at once, also while another screen covers this one. */
  refetchUnfocused?: boolean;
  /** Asks again after so many milliseconds, until the answer to it is false. */
  refetchInterval?: (data: T | undefined) => number | false;
};

const defaultStaleMs = 30_000;
const settled = { loading: false, refreshing: false };

class SingleQueryObserver<T> extends QueryObserver<QueryState<T>> {
  constructor(
    private readonly query: Query<T> | null,
    private readonly fresh: boolean,
    previous?: QueryState<T>,
  ) {
    // One key names one kind of answer. A reader that is switched off keeps what it shows.
    const kept = () => (query && !fresh ? (getCachedQuery(query.key) as T | undefined) : undefined);
    const data = query ? kept() : previous?.data;
    super(query?.key ?? null, {
      data,
      error: null,
      offline: false,
      denied: false,
      loading: query !== null && data === undefined,
      refreshing: false,
    });
  }

  start(): Promise<void> {
    return this.fresh ? this.load() : this.revalidate();
  }

  private freshAnswer() {
    const { query } = this;
    return query ? getFreshQuery(query.key, query.staleMs ?? defaultStaleMs) : undefined;
  }

  readonly revalidate = async (): Promise<void> => {
    const kept = this.freshAnswer();
    if (!kept) return this.load();
    // A load that has begun before may bring less than this.
    this.beginLoad();
    this.show({ data: kept.data as T, error: null, offline: false, denied: false, ...settled });
  };

  readonly refresh = async (): Promise<void> => {
    if (this.key === null) return;
    dropCachedQuery(this.key);
    this.update({ refreshing: true });
    await this.load();
  };

  /** Loads without a word to the user, who sees the last answer meanwhile. */
  readonly load = async (): Promise<void> => {
    if (!this.query) return;
    const isLatest = this.beginLoad();
    if (this.getState().data === undefined) this.update({ loading: true });
    try {
      const data = await fetchShared(this.query, this.fresh);
      if (isLatest()) this.show({ data, error: null, offline: false, denied: false, ...settled });
    } catch (error) {
      if (isRefusedAccess(error)) dropCachedQuery(this.query.key);
      if (!isLatest()) return;
      const text = describeError(error, 'Veriler yüklenemedi.');
      this.update({
        error: text,
        offline: isOfflineError(error),
        denied: isRefusedAccess(error),
        ...settled,
      });
    }
  };

  protected getAnswer(): unknown {
    return this.getState().data;
  }

  async readAgain() {
    const { query } = this;
    if (!query) throw new Error('Nothing is read.');
    const answer = await query.fetch({ fresh: true, maxRetries: 0 });
    return { answer, show: async () => setQueryData(query, answer) };
  }

  protected resume(): void {
    if (this.getState().error === null) this.revalidate();
    else this.load();
  }

  protected isAnswered(): boolean {
    return !this.fresh && this.freshAnswer() !== undefined;
  }

  protected reloadAfterWrite(): Promise<void> {
    return this.start();
  }
}

/**
 * Reads through the shared cache: an answer that is still fresh shows without a request, and
 * everybody who reads the same at once shares one request. No query reads nothing.
 */
export function useQuery<T>(
  query: Query<T> | null,
  { enabled = true, fresh = false, refetchUnfocused = false, refetchInterval }: QueryOptions<T> = {},
): QueryResult<T> {
  const active = enabled ? query : null;
  const [kept, setReader] = useState(() => new SingleQueryObserver<T>(active, fresh));
  let reader = kept;
  if (kept.key !== (active?.key ?? null)) {
    reader = new SingleQueryObserver<T>(active, fresh, kept.getState());
    setReader(reader);
  }

  const state = useSyncExternalStore(reader.subscribe, reader.getState, reader.getState);
  const isFocused = useIsScreenFocused();
  const inFront = isFocused || refetchUnfocused;
  const pause = (active && isFocused && refetchInterval?.(state.data)) || false;

  useEffect(() => reader.watch(), [reader]);
  useEffect(() => void reader.start(), [reader]);
  useEffect(() => reader.setInFront(inFront), [reader, inFront]);
  // Each answer, and each failure, is a new state and starts the next pause.
  useEffect(() => {
    if (pause === false || state.loading) return;
    const timer = setTimeout(reader.load, pause);
    return () => clearTimeout(timer);
  }, [reader, state, pause]);

  return { ...state, refresh: reader.refresh, revalidate: reader.revalidate };
}

/** Reads a list to choose from. Whoever may not see it has nothing to choose, and nothing to wait for: it is empty. */
export function useChoices<Item>(query: Query<Item[]>, options?: QueryOptions<Item[]>): QueryResult<Item[]> {
  const list = useQuery(query, options);
  return list.denied ? { ...list, data: list.data ?? [], error: null, denied: false } : list;
}
