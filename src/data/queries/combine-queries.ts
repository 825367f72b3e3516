/*
 * Merges several query results into one of the same shape, so a screen can treat them as a single
 * read. Data appears only when no answer is undefined, while one failure or one running load
 * already shows in the whole.
 */
import type { QueryResult } from './use-query';

type Answers = Readonly<Record<string, unknown>>;
type Queries<Data extends Answers> = { readonly [Name in keyof Data]: QueryResult<Data[Name]> };

/** Several answers that are of use only together, read as one: it has data once all of them have. */
export function combineQueries<Data extends Answers>(queries: Queries<Data>): QueryResult<Data> {
  const all = Object.values<QueryResult<unknown>>(queries);
  // The first failure in the order of the members gives `error`, `offline` and `denied` together,
  // so they describe the same query.
  const failed = all.find(({ error }) => error !== null);
  return {
    data: dataOf(queries),
    error: failed?.error ?? null,
    offline: failed?.offline ?? false,
    denied: failed?.denied ?? false,
    loading: all.some(({ loading }) => loading),
    refreshing: all.some(({ refreshing }) => refreshing),
    refresh: async () => void (await Promise.all(all.map(({ refresh }) => refresh()))),
    revalidate: async () => void (await Promise.all(all.map(({ revalidate }) => revalidate()))),
  };
}

function dataOf<Data extends Answers>(queries: Queries<Data>): Data | undefined {
  const data: Partial<Data> = {};
  for (const name in queries) data[name] = queries[name].data;
  return isComplete(data) ? data : undefined;
}

/**
 * Null counts as an answer; only undefined means that one is still missing.
 */
const isComplete = <Data extends Answers>(data: Partial<Data>): data is Data =>
  Object.values(data).every((answer) => answer !== undefined);
