import { createContext, isValidElement, type ReactNode, useState } from 'react';
import { invalidateQueries, type QueryFamily, type QueryResult } from '@/data';
import { Button, EmptyState, type EmptyStateProps } from '@/design-system';
import { Notice } from '../feedback/notice';
import { ErrorState } from './error-state';
import { LoadingSkeleton } from './loading';
import { LoadingPage } from './loading-page';
import { AccessDenied, KeepContentContext, useKeptContent } from './require-permission';
import { Screen, type ScreenProps } from './screen';

type QueryScreenProps<Data> = QueryViewProps<Data> &
  Pick<ScreenProps, 'head' | 'footer' | 'scrollRef' | 'testID'> & {
    /** False for a content that is a screen by itself, such as a `FormScreen`. */
    ownScreen?: boolean;
    /** How the query keys of parts that read for themselves begin: they are read again with the answer. */
    refreshAlso?: QueryFamily;
  };

type ScreenQuery = Pick<QueryResult<unknown>, 'error' | 'refreshing' | 'refresh'>;

/** How the answer stands that a content shows which is a screen by itself. */
export const ScreenQueryContext = createContext<ScreenQuery>({
  error: null,
  refreshing: false,
  refresh: async () => {},
});

/**
 * A half-filled form of a record stays although that, read anew, calls for another screen, as after a colleague has
 * posted the document: what was typed isn't lost.
 */
function KeptContent<Data>({ data, children }: Pick<QueryViewProps<Data>, 'children'> & { data: Data }) {
  const { isKept, keep } = useKeptContent(({ outlivesRecord = false }) => outlivesRecord);
  const [shown, setShown] = useState({ data });
  const next = children(data);
  const takesNext = !isKept || isSameScreen(children(shown.data), next);
  if (takesNext && shown.data !== data) setShown({ data });
  return <KeepContentContext value={keep}>{takesNext ? next : children(shown.data)}</KeepContentContext>;
}

/** Whether the one takes the other's place with all that it holds, as React tells it. */
const isSameScreen = (before: ReactNode, after: ReactNode) =>
  isValidElement(before) && isValidElement(after) && before.type === after.type && before.key === after.key;

/** A screen that shows one answer, and reads it again when it is pulled down. */
export function QueryScreen<Data>({
  head,
  footer,
  scrollRef,
  testID,
  ownScreen = true,
  refreshAlso,
  ...view
}: QueryScreenProps<Data>) {
  const { data, error, denied, refreshing, refresh } = view.query;
  if (denied && data === undefined) return <AccessDenied reason={error} />;
  if (!ownScreen && data !== undefined) {
    return (
      <ScreenQueryContext value={view.query}>
        <KeptContent data={data}>{view.children}</KeptContent>
      </ScreenQueryContext>
    );
  }
  if (!ownScreen && view.query.loading && !head) return <LoadingPage label={view.loadingLabel} />;
  const refreshAll = () => {
    if (refreshAlso) invalidateQueries(refreshAlso);
    refresh();
  };
  return (
    <Screen
      head={head}
      refreshing={refreshing}
      onRefresh={refreshAll}
      footer={footer}
      scrollRef={scrollRef}
      testID={testID}
    >
      <QueryView {...view} />
    </Screen>
  );
}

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
  const { data, error, loading, offline, denied, refresh } = query;
  if (data === undefined) {
    if (loading) return <LoadingSkeleton label={loadingLabel} />;
    return (
      error && (
        <ErrorState
          title={errorTitle}
          message={error}
          offline={offline}
          onRetry={denied ? undefined : refresh}
        />
      )
    );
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

/** Stands above what was read before and still shows, when reading it again has failed. */
export function RefreshError({ message, onRetry }: { message: string; onRetry: () => void }) {
  return (
    <>
      <Notice tone="error">{message}</Notice>
      <Button label="Tekrar dene" variant="secondary" onPress={onRetry} />
    </>
  );
}

type Refreshable = { refreshing: boolean; refresh: () => unknown };

/** For a `Screen` that shows several answers: pulling it down asks for all of them again. */
export const pullToRefresh = (...queries: readonly Refreshable[]) => ({
  refreshing: queries.some(({ refreshing }) => refreshing),
  onRefresh: () => {
    for (const { refresh } of queries) refresh();
  },
});
