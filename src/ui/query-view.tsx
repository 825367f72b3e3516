import type { ReactNode } from 'react';
import type { QueryResult } from '@/data';
import { EmptyState, type EmptyStateProps } from '@/design-system';
import { ErrorState } from './error-state';
import { LoadingSkeleton } from './loading-skeleton';
import { RefreshError } from './reload-failed';

export type QueryViewProps<Data> = {
  query: QueryResult<Data>;
  /** What stands in place of a list without entries. */
  empty?: EmptyStateProps;
  /** What the skeleton says while there is nothing to show. */
  loadingLabel?: string;
  errorTitle?: string;
  children: (data: Data) => ReactNode;
};

/** What `useQuery` reads, in a part of a screen: on its way, failed, empty, or handed to `children`. */
export function QueryView<Data>({ query, empty, loadingLabel, errorTitle, children }: QueryViewProps<Data>) {
  const { data, error, loading, offline, refresh } = query;
  if (data === undefined) {
    if (loading) return <LoadingSkeleton label={loadingLabel} />;
    return error && <ErrorState title={errorTitle} message={error} offline={offline} onRetry={refresh} />;
  }
  return (
    <>
      {error && <RefreshError message={error} onRetry={refresh} />}
      {empty && isEmptyList(data) ? <EmptyState {...empty} /> : children(data)}
    </>
  );
}

/** Whether the answer is a list, or a page of one, that holds nothing. */
function isEmptyList(data: unknown): boolean {
  if (Array.isArray(data)) return data.length === 0;
  return typeof data === 'object' && data !== null && 'items' in data && isEmptyList(data.items);
}
